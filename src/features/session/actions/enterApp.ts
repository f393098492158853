import { getStackRoutes, resetTo } from '@/core/navigation/navigation';
import type { Thunk } from '@/core/store/store';
import { showInitialAssistant } from '@/core/utils/UserUtils';

/** Opens the first screen of a signed-in person, and tells which. */
export const enterApp = (): Thunk<'home' | 'initialAssistant'> => (_, getState) => {
  const route = showInitialAssistant(getState().user.user) ? 'initialAssistant' : 'home';
  resetTo(route);
  return route;
};

/** For a record that has come after the home opened: the home gives way to whatever that person has pending. */
export const openAssistantIfDue = (): Thunk => (_, getState) => {
  if (getStackRoutes()[0]?.name === 'home' && showInitialAssistant(getState().user.user)) resetTo('initialAssistant');
};
