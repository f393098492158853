import { clearDatabase, getNeedDestroyDatabase, setNeedDestroyDatabase } from '@/core/LocalStore';
import { resetTo } from '@/core/navigation/navigation';
import type { SessionEnd } from '@/core/sessionScope';
import { wipeCopies, wipeOwnFiles } from '@/core/storage/ownFiles';
import { removePinCode } from '@/core/storage/secure';
import { resetStates } from '@/core/store/resetStates';
import type { Thunk } from '@/core/store/store';
import { cancelNotificationsBackground } from '@/core/utils/clearNotices';
import { sleep } from '@/core/utils/sleep';
import { clearImageCache } from '@/platform/imageCache';
import { isIOS } from '@/platform/os';
import { callServer } from '@/service/callServer';
import { leaveSession } from '@/service/leaveSession';
import { cancelPendingRequest } from '@/service/pendingRequests';
import type { UserState } from '../records';
import { userSlice } from '../userSlice';
import { deleteDevice } from './device';

type Reason = Exclude<SessionEnd, 'switch'>;

const UNREGISTER_WAIT_MS = 3000;

let running: Promise<void> | undefined;

/** A sign-in that began earlier would be wiped by the sign-out's last steps. */
export const signOutFinished = async () => running;

export const salir = ({ SESSION_ID }: Pick<UserState, 'SESSION_ID'>) =>
  callServer('salir', { sessionID: SESSION_ID }, { type: 'WWW', quiet: true });

/** Signs out by the person's choice. The login screen does the rest; the flag makes sure that a restart would too. */
export function leaveForLogin() {
  setNeedDestroyDatabase();
  resetTo('login');
}

/** For the login screen when it appears: ends the session that whoever sent the person here has left behind. */
export const finishPendingSignOut = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  if (!getState().user.loggedUser) return;
  const chosen = getNeedDestroyDatabase();
  if (chosen) setNeedDestroyDatabase();
  await dispatch(logout(chosen ? 'signOut' : 'expired', 500));
};

export const logout =
  (reason: Reason, delay = 0): Thunk<Promise<void>> =>
  (dispatch, getState) => {
    // Read before the wait: a window that closes meanwhile empties the slice.
    const { user } = getState();
    running ??= sleep(delay)
      .then(() => dispatch(wipeSession(reason, user)))
      .finally(() => {
        running = undefined;
      });
    return running;
  };

const wipeSession =
  (reason: Reason, { token, SESSION_ID }: UserState): Thunk<Promise<void>> =>
  async (dispatch) => {
    leaveSession(reason);
    if (token) {
      await Promise.race([dispatch(deleteDevice()), sleep(UNREGISTER_WAIT_MS)]);
      // The credentials were still there meanwhile, so new calls may have started.
      leaveSession(reason);
    }
    await clearDatabase({ keepWriting: reason === 'expired' });
    await (reason === 'signOut' ? wipeOwnFiles() : wipeCopies());
    await sleep(500);
    if (isIOS) await removePinCode();
    dispatch(userSlice.actions.USER_LOGOUT());
    cancelPendingRequest();
    void cancelNotificationsBackground();
    void clearImageCache();
    if (token) void dispatch(salir({ SESSION_ID }));
    await sleep(1000);
    dispatch({ type: 'RESET' });
    dispatch(resetStates());
  };
