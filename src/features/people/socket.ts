/*
 * Reacts to socket messages about persons. One tells that a record has changed and leads to
 * reading it again; the other carries a new state, which goes straight into the store.
 */
import type { PersonState } from '@/core/records';
import { sessionTimeout } from '@/core/sessionScope';
import { createRereads } from '@/core/utils/rereads';
import { type Id, sameId } from '@/core/utils/sameId';
import { getUserData } from '@/features/session/actions/userData';
import { defineHandler } from '@/service/socket/defineHandler';
import type { SocketMessage } from '@/service/socket/records';
import { getUserById } from './actions/users';
import { findPerson, usersSlice } from './usersSlice';

const OWN_RELOAD_DELAY_MS = 1000;

/**
 * Two separate instances, because both are keyed by person id and the signed-in person may need
 * both reads for one message.
 */
const rereadPerson = createRereads();
const rereadOwnRecord = createRereads();

export const manageUserMessages = defineHandler('User', {
  recargarUsuario: ({ data: { idPersona } }: SocketMessage<{ idPersona: Id }>, { user, users }, dispatch) => {
    // Without the list, a card that is open shows a person who was fetched alone.
    if (users.users?.length || findPerson(users.sigleUsers, idPersona)) {
      // `forzar` asks for a fresh read even though the person is already held.
      void rereadPerson(idPersona, () => dispatch(getUserById({ idPersona, forzar: true })));
    }
    // Independent of the check above: a message about the signed-in person can cause both reads,
    // this one a second later.
    if (sameId(idPersona, user.user?.idPersona)) {
      sessionTimeout(() => void rereadOwnRecord(idPersona, () => dispatch(getUserData())), OWN_RELOAD_DELAY_MS);
    }
  },
  cambioEstadoPersona: ({ data }: SocketMessage<PersonState & { idPersona: Id }>, _, dispatch) => {
    // Wrapped as a map of one entry, which the slice merges over the states it already holds.
    dispatch(usersSlice.actions.USERS_GET_USERS_STATUS({ statusByUser: { [data.idPersona]: data } }));
  },
});
