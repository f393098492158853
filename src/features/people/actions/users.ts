/*
 * Looks persons up by id and fetches the lists of those to chat with, write to or invite.
 * `getUserById` tries the store through `knownUser` first, so lists that were loaded earlier save
 * requests. Most calls put their answer into the users slice; `getUsersByIds` and
 * `getRelatedUsers` just return it.
 */
import type { PersonRecord } from '@/core/records';
import type { Thunk } from '@/core/store/store';
import { listOrEmpty } from '@/core/utils/listOrEmpty';
import { type Id, sameId } from '@/core/utils/sameId';
import { callServer, type ServerAction } from '@/service/callServer';
import { withHeadStart } from '@/service/headStart';
import { sortToMessage } from '../sortToMessage';
import { findPerson, PERSON_CHANGES, usersSlice } from '../usersSlice';

const { actions } = usersSlice;

/**
 * Never fetches: it gives undefined when the person is not held. The own record comes first, then
 * the chat list, then the message list. Persons kept alone in `sigleUsers` are not searched, so
 * they are asked for again.
 */
const knownUser =
  (idPersona: Id): Thunk<PersonRecord | undefined> =>
  (_, getState) => {
    const { user, users } = getState();
    // The own record comes from the session, not from a list. `activo` is set after the spread, so
    // it is true whatever the record says.
    if (sameId(user.user?.idPersona, idPersona)) return { ...user.user, activo: true };
    return findPerson(users.users, idPersona) ?? findPerson(users.usersToMessage, idPersona);
  };

/** Answers from memory when it can, unless `forzar`. The data is undefined when the server knows no such person. */
export const getUserById =
  ({ idPersona, forzar }: { idPersona: Id; forzar?: boolean }): ServerAction<PersonRecord | undefined> =>
  async (dispatch) => {
    // With `forzar` even the own record is asked for from the server.
    const known = forzar ? undefined : dispatch(knownUser(idPersona));
    if (known) return { ok: true, data: known };
    return dispatch(
      callServer(
        'personas_getPersonasDeIdsPersonas',
        { idsPersonas: idPersona },
        {
          // The method answers with a list even for one id; an empty or missing one gives
          // undefined.
          pick: (persons?: PersonRecord[]) => persons?.[0],
          store: (user) => actions.USERS_SINGLE_USER_SUCCESS({ user }),
          keepPushed: PERSON_CHANGES,
        },
      ),
    );
  };

export const getUsersInNetGroupToChat = () =>
  callServer(
    'personas_getPersonasEnRedGrupoConPersonaParaChat',
    { idRed: 0, idGrupo: 1 },
    {
      pick: listOrEmpty<PersonRecord>,
      store: (users) => actions.USERS_GET_USERS_SUCCESS({ users }),
      keepPushed: PERSON_CHANGES,
    },
  );

export const getUsersInNetGroupToMessage = (): ServerAction<PersonRecord[]> => (dispatch, getState) =>
  dispatch(
    callServer(
      'personas_getPersonasEnRedGrupoConPersonaParaMensajes',
      {},
      {
        // The user's state is read when the answer arrives, not when the call is made, so the
        // order follows the messages and organisation known by then.
        pick: (persons: PersonRecord[] = []) => sortToMessage(persons, getState().user),
        store: (users) => actions.USERS_GET_USERS_TO_MESSAGE_SUCCESS({ users }),
      },
    ),
  );

/**
 * Passes a function rather than a call, so that the call is built when that function runs.
 */
export const organizationPersons = withHeadStart(() => getUsersInNetGroupToChat());

/**
 * From these persons the slice also gathers their organisations, each one once and in order of
 * first appearance.
 */
export const getUserToInvite = () =>
  callServer(
    'personas_getPersonasParaInvitar',
    {},
    { pick: listOrEmpty<PersonRecord>, store: (users) => actions.USERS_GET_USERS_TO_INVITE_SUCCESS({ users }) },
  );

/** `idsPersonas` are the ids joined by commas. The persons go to the caller only. */
export const getUsersByIds = ({ idsPersonas }: { idsPersonas: string }) =>
  callServer('personas_getPersonasDeIdsPersonas', { idsPersonas }, { pick: listOrEmpty<PersonRecord> });

export const getRelatedUsers = () =>
  callServer(
    'personas_getPersonasRelacionadas',
    {},
    {
      // A missing answer becomes an empty list with a total of 0, so callers need no checks of
      // their own.
      pick: (related?: { arrayPersonas?: PersonRecord[]; total?: number }) => ({
        users: related?.arrayPersonas ?? [],
        total: related?.total ?? 0,
      }),
    },
  );
