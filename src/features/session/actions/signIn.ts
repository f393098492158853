import { getNeedDestroyDatabase, setCredentials, setUserLogged } from '@/core/LocalStore';
import type { Id } from '@/core/utils/sameId';
import { t } from '@/i18n';
import { callServer, type ServerAction } from '@/service/callServer';
import type { UserState } from '../records';
import { userSlice } from '../userSlice';
import { salir, signOutFinished } from './signOut';

type LoginOptions = {
  email: string;
  password: string;
  recordar?: 'SIEMPRE' | 'NUNCA';
  actualizarSession?: 0 | 1;
  /** The second factor. */
  TOKEN_ID?: string;
  /** Keeps the session on the phone. */
  saveData?: boolean;
  /** Keeps the session on the phone, unless the account still asks for its second factor. */
  saveDataForce?: boolean;
  /** Only checks the password. */
  noUpdateData?: boolean;
  /** The caller tells the failure itself. */
  quiet?: boolean;
};

type LoginAnswer = {
  TOKEN?: string;
  SESSION_ID?: NonNullable<UserState['SESSION_ID']>;
  necesitaDobleFactor?: unknown;
  persona?: { idPersona?: number; idEntorno?: number; interno?: unknown };
};

const sessionOf = ({ TOKEN, SESSION_ID, necesitaDobleFactor, persona }: LoginAnswer) => ({
  token: TOKEN,
  idPersona: persona?.idPersona,
  idEntorno: persona?.idEntorno ?? -1,
  interno: persona?.interno ? 1 : 0,
  idsEntornosPersona: persona?.idEntorno,
  SESSION_ID,
  necesitaDobleFactor: !!necesitaDobleFactor,
});

export type LoginResult = ReturnType<typeof sessionOf>;

export const login =
  (options: LoginOptions): ServerAction<LoginResult> =>
  async (dispatch, getState) => {
    const { email, password, recordar = 'SIEMPRE', actualizarSession = 1, TOKEN_ID } = options;
    await signOutFinished();
    if (TOKEN_ID) void dispatch(salir({ SESSION_ID: getState().user.SESSION_ID }));
    const params = { login: email, password, recordar, actualizarSession, TOKEN_ID };
    const outcome = await dispatch(callServer('login_login', params, { pick: sessionOf, quiet: options.quiet }));
    if (!outcome.ok) return outcome;

    const session = outcome.data;
    if (session.idEntorno <= 0) {
      const text = t('MSG_no_puede_acceder_a_la_aplicacion');
      return { ok: false, failure: { kind: 'refused', text } };
    }
    if (options.saveData || (options.saveDataForce && !session.necesitaDobleFactor)) {
      // Reading the wipe flag removes it: one left from before would wipe this session at the next start.
      getNeedDestroyDatabase();
      await setCredentials(session);
      setUserLogged(session);
    }
    if (!options.noUpdateData) dispatch(userSlice.actions.USER_LOGIN_SUCCESS({ ...session, TOKEN_ID }));
    return outcome;
  };

/** Asks for the second factor, with the person and token of the first step. */
export const loginGetToken = (params: { idPersona?: Id; TOKEN?: string; enviarEmail: boolean }) =>
  callServer('login_getTOKEN', params, { quiet: true });

/** Without a token it checks the stored one. Undefined when the answer does not say. */
export const checkIfIsValidToken = ({ TOKEN, idPersona }: { TOKEN?: string; idPersona?: Id } = {}) =>
  callServer('login_isValidTOKEN', TOKEN ? { TOKEN, idPersona } : {}, {
    pick: (data?: { validTOKEN?: unknown }) => (data?.validTOKEN === undefined ? undefined : !!data.validTOKEN),
    quiet: true,
  });

/** Takes up the session that is stored on the phone. */
export const updateLoginData = (session: Pick<LoginResult, 'token' | 'idPersona' | 'SESSION_ID'>) =>
  userSlice.actions.USER_LOGIN_SUCCESS({ ...session, updateLoginFormLocalstore: true });
