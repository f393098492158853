/*
 * Changes the signed-in person while keeping the token. `switchAccount` writes the new id to the
 * credentials, empties the stores and loads the new record; callers first have the server move its
 * session with `canSwitchAccount`. If the record can't be loaded, the server and the credentials
 * go back to the former person. After a success the caller must dispatch `reloadAfterSwitch`
 * itself, while the undo does so here.
 */
import { forgetFormerPerson, getUserCredentialsToRequest, setCredentials } from '@/core/LocalStore';
import { closeAllBut } from '@/core/navigation/navigation';
import { watchSession } from '@/core/sessionScope';
import { wipeCopies } from '@/core/storage/ownFiles';
import { AFTER_SWITCH_RESETS, resetStates, SWITCH_RESETS } from '@/core/store/resetStates';
import type { Thunk } from '@/core/store/store';
import { cancelDeliveredNotifications } from '@/core/utils/clearNotices';
import type { Id } from '@/core/utils/sameId';
import { prefetchCalendars } from '@/features/calendar/actions/events';
import { getChatsFromPerson } from '@/features/chats/actions/chats';
import { getMissedCalls } from '@/features/contacts/actions';
import { getNotifications } from '@/features/notifications/actions';
import { getVotingResults } from '@/features/quizzes/actions';
import { openAssistantIfDue } from '@/features/session/actions/enterApp';
import { getUserDefaults } from '@/features/session/actions/preferences';
import { getUserData } from '@/features/session/actions/userData';
import { userSlice } from '@/features/session/userSlice';
import { loadOwnTags } from '@/features/tags/actions';
import { getTimes } from '@/features/worktime/actions';
import { clearImageCache } from '@/platform/imageCache';
import { callServer } from '@/service/callServer';
import { leaveSession } from '@/service/leaveSession';
import { forceDisconnection } from '@/service/socket/socketSession';

/** Moves the server's session to a linked person. Only the bare number 1 is a yes. */
export const canSwitchAccount = (idOtraPersona: Id, { quiet = false } = {}) =>
  callServer(`u/${idOtraPersona}`, { recordar: 'SIEMPRE' }, { type: 'WWW', pick: (answer) => answer === 1, quiet });

/**
 * Runs only once the new record is in, because until then the switch may be undone and the former
 * person would need these things. The last three clean-ups aren't waited for.
 */
const dropWhatTheFormerLeft = (): Thunk => (dispatch) => {
  dispatch(userSlice.actions.USER_ACCOUNT_SWITCHED());
  dispatch(resetStates({ ids: AFTER_SWITCH_RESETS }));
  forgetFormerPerson();
  void cancelDeliveredNotifications();
  void clearImageCache();
  void wipeCopies();
};

/** The token stays, the person changes. When the other person's record can't be loaded, everything is put back. */
export const switchAccount =
  (idPersona: Id): Thunk<Promise<'switched' | 'failed' | 'signedOut'>> =>
  async (dispatch) => {
    // Taken before the first wait, so that a sign-out during the reading or writing of credentials
    // is noticed.
    const stillFormer = watchSession();
    // Kept whole, as the undo writes it back.
    const before = await getUserCredentialsToRequest();
    if (!before?.idPersona) return 'signedOut';
    // Must come before the record is requested, which has to be asked for as the new person.
    await setCredentials({ idPersona: Number(idPersona) });
    if (!stillFormer()) return 'signedOut';
    leaveSession('switch');
    // Any other screen holds the former person's records, and would ask for them again as the new one.
    closeAllBut(['home', 'configuration', 'switchAccount']);
    // Empties the stores before loading, so the former person's data doesn't stand beside the new
    // record.
    dispatch(resetStates({ ids: SWITCH_RESETS }));

    const loaded = await dispatch(getUserData());
    if (loaded.ok) {
      dispatch(dropWhatTheFormerLeft());
      dispatch(openAssistantIfDue());
      return 'switched';
    }
    // The person has signed out meanwhile: nothing may be written back.
    if (loaded.failure.kind === 'cancelled') return 'signedOut';

    // A new watch, because `leaveSession` has been called since the first one was taken.
    const sameSession = watchSession();
    // Moves the server's session back. Its outcome isn't used: the local side is restored either
    // way, unless the session has ended meanwhile.
    await dispatch(canSwitchAccount(before.idPersona, { quiet: true }));
    if (!sameSession()) return 'signedOut';
    // `idEntorno` stands after the spread, so it wins over a value of that name in `before`.
    await setCredentials({ ...before, idEntorno: before.idEntornoPersona });
    leaveSession('switch');
    // A second reset drops whatever was stored under the other person during the attempt.
    dispatch(resetStates({ ids: SWITCH_RESETS }));
    // Not waited for, so the caller can tell the failure without waiting for this load.
    void dispatch(getUserData());
    dispatch(reloadAfterSwitch());
    return 'failed';
  };

/**
 * Needs the credentials of the person who is to stay, since everything here is requested for them.
 * The socket is dropped first, and the loads then run side by side. `getUserDefaults` refills what
 * `USER_ACCOUNT_SWITCHED` set to null.
 */
export const reloadAfterSwitch = (): Thunk => (dispatch, getState) => {
  dispatch(forceDisconnection());
  void dispatch(getUserDefaults());
  void dispatch(getChatsFromPerson());
  void dispatch(getNotifications());
  void dispatch(getVotingResults(getState().voting));
  void dispatch(getTimes({ activos: true }));
  dispatch(loadOwnTags());
  void dispatch(getMissedCalls());
  dispatch(prefetchCalendars());
};
