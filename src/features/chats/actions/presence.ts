/*
 * Asks the server in one call for the chat presence and the personal state of several people, and
 * hands each half to the slice that holds it.
 */
import type { PersonState } from '@/core/records';
import { PERSON_CHANGES, usersSlice } from '@/features/people/usersSlice';
import { callServer } from '@/service/callServer';
import { chatsSlice } from '../chatsSlice';
import type { PresenceRecord } from '../records';

type Statuses = {
  estadoPorPersona?: Record<string, PersonState>;
  estadoChatPorPersona?: Record<string, PresenceRecord>;
};

export const getUsersStatusByIds = ({ idsPersonas }: { idsPersonas: string }) =>
  callServer<Statuses | undefined>(
    'personas_getEstadosPersonas',
    { idsPersonas, getEstadoPersonal: true, getEstadoChat: true },
    {
      // An empty answer becomes empty maps. The chats slice still clears its writing marks then.
      store: (statuses) => [
        chatsSlice.actions.CHAT_GET_USERS_STATUS({ statusByUser: statuses?.estadoChatPorPersona ?? {} }),
        usersSlice.actions.USERS_GET_USERS_STATUS({ statusByUser: statuses?.estadoPorPersona ?? {} }),
      ],
      keepPushed: PERSON_CHANGES,
    },
  );
