/*
 * Takes the app from its start to the login, the home or the initial assistant. With a token and a
 * cached record of the same person it enters at once and checks the token alongside. Otherwise it
 * waits for an allowed version, a valid token and a fresh record before it enters. Both ways enter
 * through the same fingerprint gate, and both lead to the login when the server calls the token
 * expired.
 */
import { noAnswerText } from '@/components/ui/overlays/failures';
import { lockOverlays } from '@/components/ui/overlays/lock';
import { showAlert } from '@/components/ui/overlays/showAlert';
import {
  type Credentials,
  clearDatabase,
  getUserData as getCachedPerson,
  getNeedDestroyDatabase,
  getUserCredentialsToRequest,
} from '@/core/LocalStore';
import { getStackRoutes, resetTo } from '@/core/navigation/navigation';
import { watchSession } from '@/core/sessionScope';
import { wipeOwnFiles } from '@/core/storage/ownFiles';
import type { Thunk } from '@/core/store/store';
import { whenState } from '@/core/store/whenState';
import { cancelNotificationsBackground } from '@/core/utils/clearNotices';
import { isInvalidTokenError } from '@/core/utils/isInvalidTokenError';
import { sameId } from '@/core/utils/sameId';
import { sleep } from '@/core/utils/sleep';
import { t } from '@/i18n';
import { clearImageCache } from '@/platform/imageCache';
import { webCookies } from '@/platform/webCookies';
import { closeAppUntilReturn } from '../gates/closeAppUntilReturn';
import { isActiveFingerprint } from '../gates/gateState';
import { passGate } from '../gates/passGate';
import { enterApp, openAssistantIfDue } from './enterApp';
import { checkIfIsValidToken, updateLoginData } from './signIn';
import { logout, signOutFinished } from './signOut';
import { getUserData, setUserDataFromLocalStore } from './userData';

type Step<Result = void> = Thunk<Promise<Result>>;

const LOGIN_DELAY_MS = 500;

/** Everything between the app's start and its first screen. The signal fires when the splash is gone. */
export const launch =
  (splash: AbortSignal): Step =>
  async (dispatch) => {
    // A sign-out that an earlier window began goes on in this one, and its last reset also forgets the version.
    const versionAllowed = whenState(({ app }) => !!app.version && !app.version.deprecated);
    await signOutFinished();
    // Comes before the credentials and the cache are read, or the lines below could take up
    // remains of the ended session.
    if (getNeedDestroyDatabase()) await finishWipe();
    const credentials = await getUserCredentialsToRequest();
    const cached = getCachedPerson();

    // Both ids must agree: a cached person 7 with credentials of person 8 goes the slower way
    // below.
    if (credentials?.TOKEN && cached && sameId(cached.idPersona, credentials.idPersona)) {
      dispatch(takeUp(credentials));
      dispatch(setUserDataFromLocalStore({ user: cached }));
      return dispatch(resume(credentials, splash));
    }

    // A resumed session has already returned above, so only this slower way waits for the version.
    await versionAllowed;
    if (splash.aborted) return;
    if (!credentials?.TOKEN) {
      await sleep(LOGIN_DELAY_MS);
      return resetTo('login', { noAnimation: true });
    }
    if (!(await dispatch(insistOnValidToken(credentials, splash)))) return;
    dispatch(takeUp(credentials));
    if (await dispatch(insistOnRecord())) await dispatch(letIn(splash));
  };

/** Of a sign-out that the end of the process cut short. */
const finishWipe = () =>
  Promise.all([
    clearDatabase(),
    wipeOwnFiles(),
    clearImageCache(),
    webCookies.clear(),
    cancelNotificationsBackground(),
  ]);

const takeUp = ({ TOKEN, idPersona, SESSION_ID }: Credentials) =>
  updateLoginData({ token: TOKEN, idPersona, SESSION_ID });

/**
 * Gives undefined when no screen was opened, because the signal had fired or the gate wasn't
 * passed.
 */
const letIn =
  (splash: AbortSignal): Step<'home' | 'initialAssistant' | undefined> =>
  async (dispatch) => {
    if (splash.aborted) return;
    if (isActiveFingerprint()) {
      lockOverlays(splash);
      if (!(await passGate(splash))) return;
    }
    return dispatch(enterApp());
  };

/** The cached record lets the person in at once. Only a definite answer of the server takes that back. */
const resume =
  (credentials: Credentials, splash: AbortSignal): Step =>
  async (dispatch, getState) => {
    const sameSession = watchSession();
    // Asked again after a wait, since the person may have signed out meanwhile. A login at the
    // bottom of the stack means the same.
    const stillIn = () => sameSession() && getStackRoutes()[0]?.name !== 'login';
    // Not awaited yet: the gate may take long, and the token is checked beside it.
    const entering = dispatch(letIn(splash));

    const verdict = await dispatch(checkToken(credentials));
    if (!stillIn()) return;
    // 'unknown' goes on like 'valid', so a lost connection doesn't end a cached session.
    if (verdict === 'expired') return dispatch(expire());

    await dispatch(getUserData({ dropOnRefusal: true }));
    // A refusal has emptied the record, and no screen can do without it.
    const { loggedUser, user } = getState().user;
    if (stillIn() && loggedUser && !user) await askToRetry().then(() => dispatch(insistOnRecord()));
    // The gate may still be open, so this waits for the entry. If the assistant was opened first,
    // nothing needs replacing.
    if ((await entering) === 'home' && sameSession()) dispatch(openAssistantIfDue());
  };

const checkToken =
  ({ TOKEN, idPersona }: Credentials): Step<'valid' | 'expired' | 'unknown'> =>
  async (dispatch) => {
    const outcome = await dispatch(checkIfIsValidToken({ TOKEN, idPersona }));
    // A successful call without data proves nothing, so it is 'unknown'; false data is a definite
    // 'expired'.
    if (outcome.ok) return outcome.data === undefined ? 'unknown' : outcome.data ? 'valid' : 'expired';
    return isInvalidTokenError({ text: outcome.failure.text }) ? 'expired' : 'unknown';
  };

const signOut =
  (reason: 'signOut' | 'expired'): Thunk =>
  (dispatch) => {
    // The screens go first, because `logout` isn't awaited and ends up emptying the record they
    // show.
    resetTo('login', { noAnimation: true });
    void dispatch(logout(reason));
  };

const expire = (): Step => async (dispatch) => {
  // Started before the alert, so an alert left unanswered doesn't keep the session alive.
  dispatch(signOut('expired'));
  await showAlert(t('MSG_atencion'), t('MSG_sesion_caducada'), [{ text: t('MSG_continuar') }]);
};

/** False when the session has ended instead. */
const insistOnValidToken =
  (credentials: Credentials, splash: AbortSignal): Step<boolean> =>
  async (dispatch) => {
    const verdict = await dispatch(checkToken(credentials));
    // The window has closed: the next one asks for itself.
    if (splash.aborted) return false;
    if (verdict === 'expired') await dispatch(expire());
    // Only 'unknown' gets past this line to the question below.
    if (verdict !== 'unknown') return verdict === 'valid';

    const pressed = await showAlert(
      t('MSG_atencion'),
      noAnswerText(),
      [
        { text: t('MVL_volver_a_intentar') },
        { text: t('MSG_cerrar_sesion'), style: 'destructive' },
        { text: t('MSG_salir'), style: 'cancel' },
      ],
      { cancelable: false },
    );
    // The alert answers with the button's index: 0 tries again, 1 signs out, 2 closes the app and
    // tries again on the return.
    if (pressed === 1) {
      dispatch(signOut('signOut'));
      return false;
    }
    if (pressed === 2) await closeAppUntilReturn();
    return dispatch(insistOnValidToken(credentials, splash));
  };

async function askToRetry() {
  const pressed = await showAlert(
    t('MSG_se_ha_producido_un_error'),
    '',
    [{ text: t('MVL_volver_a_intentar') }, { text: t('MSG_salir'), style: 'cancel' }],
    { cancelable: false },
  );
  // The caller repeats its request after either button; this one closes the app first and waits
  // for the return.
  if (pressed === 1) await closeAppUntilReturn();
}

/** False when the session has ended instead. */
const insistOnRecord = (): Step<boolean> => async (dispatch) => {
  const outcome = await dispatch(getUserData({ dropOnRefusal: true }));
  if (outcome.ok) return true;
  // A cancelled call gets no alert, just the login. An invalid token expires the session, and
  // other failures ask and repeat until one of these ends is reached.
  if (outcome.failure.kind === 'cancelled') resetTo('login');
  else if (isInvalidTokenError({ text: outcome.failure.text })) await dispatch(expire());
  else return askToRetry().then(() => dispatch(insistOnRecord()));
  return false;
};
