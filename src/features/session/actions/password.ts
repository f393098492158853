import type { PersonRecord } from '@/core/records';
import type { Id } from '@/core/utils/sameId';
import { callServer, type ServerAction, saveOnServer } from '@/service/callServer';
import { found } from '@/service/found';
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
    const email = getState().user.user?.email ?? '';
    return dispatch(
      login({ email, password, recordar: 'NUNCA', actualizarSession: 0, noUpdateData: true, quiet: true }),
    );
  };

/** Without `idPersona` it is the signed-in person's; with it, that of the person whom the reminder was sent to. */
export const updatePassword = (params: { password: string; idPersona?: Id; idRecordarPassword?: string }) =>
  saveOnServer('login_updatePassword', params, {
    ...(params.idPersona && WITHOUT_SESSION),
    repeatable: true,
    // A reminder serves once.
    lookUp:
      params.idRecordarPassword === undefined
        ? undefined
        : found(getUserDataResetPassword({ x: params.idRecordarPassword }), ({ usada }) => !!usada),
  });
