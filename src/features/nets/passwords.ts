import type { RootState, Thunk } from '@/core/store/store';
import { utf8ToBase64 } from '@/core/utils/base64';
import type { Id } from '@/core/utils/sameId';
import { netsSlice } from './netsSlice';

/** What a password opens: one activity or, without one, a whole net. */
export type Locked = { idRed?: Id; idActividad?: Id };

/** The travelling form: the only one in which a password is sent, checked and remembered. It is plain ASCII. */
export const getEncryptedPassword = utf8ToBase64;

/** The policy for a new encryption password. */
export const isValidPassword = (password: unknown) =>
  typeof password === 'string' && /^(?=.*\d)(?=.*[a-z])(?=.*[A-Z])(?=.*[^A-Za-z0-9])\S{8,32}$/.test(password);

/** The activity's own password, else that of its net. The net of a stored activity need not be named. */
export function cryptedPass({ nets, activities }: RootState, { idRed, idActividad }: Locked): string | undefined {
  const id = Number(idActividad);
  const activity = activities.activities[id];
  return activities.activitiesEncryptPassword[id] ?? nets.netsEncryptPassword[activity?.red?.idRed ?? idRed ?? ''];
}

export const headerOf = (password?: string) => (password ? { 'crypted-pass': password } : undefined);

/** The `header` option of a call that reads what may be encrypted. */
export const cryptedHeader = (locked: Locked) => (state: RootState) => headerOf(cryptedPass(state, locked));

export const setDesencryptNetPassword =
  ({ idRed, idActividad, password }: Locked & { password: string }): Thunk =>
  (dispatch) => {
    if (idActividad) dispatch({ type: 'ACTIVITIES_DESENCRYPT_PASSWORD', data: { idActividad, password } });
    else if (idRed) dispatch(netsSlice.actions.NETS_DESENCRYPT_PASSWORD({ idRed, password }));
  };

/** Forgets every password that was typed for an encrypted net or activity. */
export const resetDesencryptNetPassword = (): Thunk => (dispatch) => {
  dispatch(netsSlice.actions.NETS_RESET_DESENCRYPT_PASSWORD());
  dispatch({ type: 'ACTIVITIES_RESET_DESENCRYPT_PASSWORD' });
};
