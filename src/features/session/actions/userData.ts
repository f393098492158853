import { isSoundPerson } from '@/core/isSoundPerson';
import { getUserCredentialsToRequest, setCredentials, setUserData } from '@/core/LocalStore';
import type { PersonRecord } from '@/core/records';
import { watchSession } from '@/core/sessionScope';
import { resetStates } from '@/core/store/resetStates';
import type { Thunk } from '@/core/store/store';
import { fillToken } from '@/core/utils/imageUrl';
import { isInvalidTokenError } from '@/core/utils/isInvalidTokenError';
import { canEmitChangeState } from '@/core/utils/UserUtils';
import { CANCELLED, callServer, type ServerAction } from '@/service/callServer';
import type { Failure } from '@/service/ServiceFailure';
import { userSlice } from '../userSlice';

const { actions } = userSlice;

function withDockPrepared(user: unknown): PersonRecord {
  if (!isSoundPerson(user)) throw new Error("The signed-in person's record is unreadable");
  if (!user.dock) return user;
  const dock = Object.fromEntries(Object.entries(user.dock).map(([id, entry]) => [id, { ...entry, id }]));
  return {
    ...user,
    dock: {
      ...dock,
      ...(dock.perfil && { perfil: { ...dock.perfil, urlImagen: user.urlImagen ?? '' } }),
      telefono: { visible: !!user.sipUser && !!dock.telefono?.visible, id: 'telefono' },
    },
  };
}

/** The token goes only into the copy in memory, never into the cached one. */
export function withTokenInDock(user: PersonRecord, token?: string | null): PersonRecord {
  const perfil = user.dock?.perfil;
  if (!perfil || !token) return user;
  const urlImagen = perfil.urlImagen && fillToken(perfil.urlImagen, token);
  return { ...user, dock: { ...user.dock, perfil: { ...perfil, urlImagen } } };
}

/** A busy or silent server says nothing about the person, and a dead session has its own handling. */
const deniesThePerson = ({ kind, status = 0, text }: Failure) =>
  kind === 'refused' && status < 500 && !isInvalidTokenError({ text });

/**
 * Loads the signed-in person's record. Only a caller that will ask again may pass `dropOnRefusal`: without a record
 * there is no dock to sign out from.
 */
export const getUserData =
  ({ dropOnRefusal = false, quiet = false } = {}): ServerAction<PersonRecord> =>
  async (dispatch) => {
    const sameSession = watchSession();
    const { TOKEN: token, SESSION_ID, idPersona } = (await getUserCredentialsToRequest()) ?? {};
    if (!token) {
      dispatch(actions.USER_LOGOUT());
      return CANCELLED;
    }
    const outcome = await dispatch(
      callServer('personas_getDatosPersonaDeIdPersona', { tratarVersion: true }, { pick: withDockPrepared, quiet }),
    );
    if (!outcome.ok) {
      if (dropOnRefusal && deniesThePerson(outcome.failure)) dispatch(actions.USER_GET_DATA_ERROR());
      return outcome;
    }

    const cached = outcome.data;
    await setCredentials({
      idEntorno: cached.entorno?.idEntorno,
      interno: cached.interno ? 1 : 0,
      idsEntornosPersona: cached.idsEntornosPersona?.join(','),
    });
    if (!sameSession()) return CANCELLED;
    setUserData(cached);
    const user = withTokenInDock(cached, token);
    dispatch(actions.USER_GET_DATA_SUCCESS({ user, token, SESSION_ID, idPersona }));
    // Indisposed and disconnected people are shown no nets.
    if (!canEmitChangeState(user)) dispatch(resetStates({ id: 'NETS_RESET' }));
    return { ok: true, data: user };
  };

export const setUserDataFromLocalStore =
  ({ user }: { user: PersonRecord }): Thunk =>
  (dispatch, getState) => {
    dispatch(actions.USER_SET_USER_DATA({ user: withTokenInDock(user, getState().user.token) }));
  };
