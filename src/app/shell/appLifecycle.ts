/*
 * Turns changes between foreground and background into store state and follow-up work. Leaving
 * records both the clock and the uptime; coming back compares them to decide whether the socket
 * may resume, data must be reloaded and the security gate is due. The thunk reads the old state
 * first and writes the new one last, so everything between still sees how the app was left.
 */
import { appSlice } from '@/core/appSlice';
import { sessionTimeout } from '@/core/sessionScope';
import type { Thunk } from '@/core/store/store';
import { clearSeenNotices } from '@/core/utils/clearNotices';
import { getMissedCalls } from '@/features/contacts/actions';
import { dropEndedCountdown } from '@/features/countdown/countdown';
import { updateUserState } from '@/features/session/actions/presence';
import { getUserData } from '@/features/session/actions/userData';
import { checkAppVersion } from '@/features/session/actions/version';
import type { AppStateName } from '@/platform/appState';
import type { NetworkReport } from '@/platform/network';
import { socketSlice } from '@/service/socket/socketSlice';

const RESUMABLE_ABSENCE_MS = 5000;
const LONG_ABSENCE_MS = 180_000;

const { actions } = appSlice;

export const setNetworkStatus = (networkStatus: NetworkReport | null) => actions.APP_NETWORK_STATUS({ networkStatus });

let cancelNoticeClearing: (() => void) | undefined;
/**
 * Kept outside the store, this belongs with `appInBackgroundDate`: both are set on the same
 * leaving and read together on the return.
 */
let uptimeAtLeaving = 0;

/** Whoever holds the phone can set its clock back, but not its uptime, which in turn stands still while it sleeps. */
const absenceSince = (leftAt: number) => Math.max(Math.abs(Date.now() - leftAt), performance.now() - uptimeAtLeaving);

const backFromBackground =
  (leftAt: number): Thunk =>
  (dispatch) => {
    if (Date.now() - leftAt > RESUMABLE_ABSENCE_MS) {
      dispatch(socketSlice.actions.SOCKET_RESET_RESUME_SESSION({ reanudarSesion: 0 }));
    }
    // Crossing midnight reloads the user data even after a short absence, for example from 23:59
    // to 00:01.
    if (new Date().getDate() !== new Date(leftAt).getDate()) void dispatch(getUserData());
    dispatch(dropEndedCountdown());
    // Leaving and returning twice within three seconds leaves one clearing pending, counted from
    // the latest return.
    cancelNoticeClearing?.();
    cancelNoticeClearing = sessionTimeout(clearSeenNotices, 3000);
  };

export const updateCurrentStateApp =
  (next: AppStateName): Thunk =>
  (dispatch, getState) => {
    const { app, router, user } = getState();
    const now = Date.now();
    // A gate that is due stays due until it is passed: leaving the app and coming back must not lift it.
    let { appInBackgroundDate, needShowSecurityBiometricModal } = app;

    if (user.loggedUser && next === 'active') {
      if (app.currentStateApp === 'background') dispatch(backFromBackground(app.updatedLastTime));
      const isChatting = router.routeName === 'chat' || router.routeName === 'conversation';
      void dispatch(updateUserState({ newState: isChatting ? 'enLinea' : 'conectado' }));
      // With the clock set back an hour after one second away, the larger of 3,600,000 and 1000
      // counts, so the gate is raised. A null date means that no leaving is open, and nothing is
      // measured.
      if (appInBackgroundDate !== null && absenceSince(appInBackgroundDate) > LONG_ABSENCE_MS) {
        void dispatch(checkAppVersion());
        void dispatch(getUserData());
        void dispatch(getMissedCalls());
        needShowSecurityBiometricModal = true;
      }
      // The absence is used up here; a second `active` without a leaving in between must not count
      // it again.
      appInBackgroundDate = null;
    } else if (user.loggedUser && next === 'background') {
      appInBackgroundDate = now;
      uptimeAtLeaving = performance.now();
      void dispatch(updateUserState({ newState: 'inactivo' }));
    }

    // The time moves on only when the state being left is `active`. It therefore marks when the
    // app was last in front, which is what `backFromBackground` receives on the return.
    const updatedLastTime = app.currentStateApp === 'active' ? now : app.updatedLastTime;
    dispatch(
      actions.APP_UPDATE_STATE({
        currentStateApp: next,
        updatedLastTime,
        needShowSecurityBiometricModal,
        appInBackgroundDate,
      }),
    );
  };
