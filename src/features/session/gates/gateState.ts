import { isActiveFingerprint } from '@/core/LocalStore';
import type { RootState } from '@/core/store/store';

export const isOnSplash = ({ router }: RootState) => !router.routeName || router.routeName === 'splash';

/** The splash has a gate of its own, and the login screen nothing to guard. The setting is read anew each time. */
export const isGuarded = (state: RootState) =>
  !!state.user.loggedUser && !isOnSplash(state) && state.router.routeName !== 'login' && isActiveFingerprint();

export const isGateDue = (state: RootState) => state.app.needShowSecurityBiometricModal && isGuarded(state);
