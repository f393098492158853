import { getStackRoutes, resetTo } from '@/app/navigation/navigation';
import type { Thunk } from '@/app/store/store';
import { showInitialAssistant } from '@/app/utils/UserUtils';
import { prefetchCalendars } from '@/calendar/actions';
import { getMissedCalls } from '@/contacts/actions/phone';

/** Opens the first screen of a signed-in person, and tells which. */
export const enterApp = (): Thunk<'home' | 'initialAssistant'> => (dispatch, getState) => {
  const route = showInitialAssistant(getState().user.user) ? 'initialAssistant' : 'home';
  resetTo(route);
  if (route === 'home') dispatch(loadFirstData());
  return route;
};

/** For a record that has come after the home opened: the home gives way to whatever that person has pending. */
export const openAssistantIfDue = (): Thunk => (_, getState) => {
  if (getStackRoutes()[0]?.name === 'home' && showInitialAssistant(getState().user.user)) resetTo('initialAssistant');
};

export const loadFirstData = (): Thunk => (dispatch) => {
  void dispatch(getMissedCalls());
  dispatch(prefetchCalendars());
};
