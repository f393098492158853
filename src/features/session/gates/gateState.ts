import { readFlag, remove, write } from '@/core/storage/database';
import type { RootState } from '@/core/store/store';

const KEY = 'isActiveFingerprint';

export const isActiveFingerprint = () => readFlag(KEY);

export const setActiveFingerprint = ({ active }: { active?: boolean }) => (active ? write(KEY, true) : remove(KEY));

export const isOnSplash = ({ router }: RootState) => !router.routeName || router.routeName === 'splash';

/** The splash has a gate of its own, and the login screen nothing to guard. The setting is read anew each time. */
export const isGuarded = (state: RootState) =>
  !!state.user.loggedUser && !isOnSplash(state) && state.router.routeName !== 'login' && isActiveFingerprint();

export const isGateDue = (state: RootState) => state.app.needShowSecurityBiometricModal && isGuarded(state);

/** Whether a link, a pressed notice or shared content may open its screen now: the app is in view, with its home. */
export const mayOpenTargets = (state: RootState) =>
  !!state.user.loggedUser &&
  state.app.currentStateApp === 'active' &&
  !isOnSplash(state) &&
  !['login', 'initialAssistant'].includes(state.router.routeName ?? '') &&
  !isGateDue(state);
