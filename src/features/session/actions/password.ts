import type { PersonRecord } from '@/core/records';
import type { Id } from '@/core/utils/sameId';
import { decodeEntities } from '@/core/utils/textWithoutHtml';
import { callServer, type ServerAction, saveOnServer } from '@/service/callServer';
import { found, holds } from '@/service/found';
import type { PersonalNames } from './profile';
import { login } from './signIn';
import { signOutFinished } from './signOut';
import { WITHOUT_SESSION } from './withoutSession';

/** A request to choose a password: for an account's activation, or because it was forgotten. */
export type ReminderRecord = {
  caducada?: boolean;
  usada?: boolean;
  persona?: Pick<PersonRecord, 'idPersona' | 'email' | 'nombre' | 'apellido1' | 'apellido2'>;
  regexp?: string;
  formatoPassword?: string;
};

/** Quiet, because a refusal's text could tell whether the address has an account. */
export const passwordReset =
  ({ email }: { email: string }): ServerAction =>
  async (dispatch) => {
    await signOutFinished();
    return dispatch(callServer('login_recordarPassword_Email', { email }, { quiet: true }));
  };

export const getUserDataResetPassword = ({ x }: { x: string }) =>
  callServer(
    'login_getDatosRecordatorioPassword',
    { idRecordarPassword_crypt: x },
    { pick: (reminder: ReminderRecord = {}) => reminder, quiet: true },
  );

/** Asks whether this is the signed-in person's password. It opens no session, stores nothing and tells nothing. */
export const checkPassword =
  (password: string): ServerAction =>
  (dispatch, getState) => {
    const email = decodeEntities(getState().user.user?.email);
    return dispatch(
      login({ email, password, recordar: 'NUNCA', actualizarSession: 0, noUpdateData: true, quiet: true }),
    );
  };

/** Of the signed-in person. To try it may count as a failed attempt, so that waits for a refused repetition. */
export const updatePassword = ({ password }: { password: string }) =>
  saveOnServer<unknown>(
    'login_updatePassword',
    { password },
    { repeatable: true, lookUp: () => checkPassword(password) },
  );

/** Who was sent the reminder `x`, and has no session. */
type Reminded = { x: string; idPersona?: Id };

/** A reminder takes a password once, and the names once. */
export const choosePassword = ({ x, ...params }: Reminded & { password: string }) =>
  saveOnServer(
    'login_updatePassword',
    { ...params, idRecordarPassword: x },
    { ...WITHOUT_SESSION, lookUp: found(getUserDataResetPassword({ x }), ({ usada }) => !!usada) },
  );

export const completeNames = ({ x, idPersona, ...names }: Reminded & PersonalNames) =>
  saveOnServer(
    'personas_cambiarDatosPersonales',
    { ...names, idPersona },
    { ...WITHOUT_SESSION, lookUp: found(getUserDataResetPassword({ x }), ({ persona }) => holds(persona, names)) },
  );
