import type { PersonEnvironment, PersonRecord, PersonState } from '@/core/records';
import { type Cases, defineSlice, typesOf } from '@/core/store/defineSlice';
import type { ActionType } from '@/core/store/store';
import { type Id, sameId } from '@/core/utils/sameId';

type Persons = { users: PersonRecord[] };

export interface UsersState {
  /** The persons who share nets with the signed-in one. */
  users: PersonRecord[] | null;
  /** Persons fetched one by one while `users` is not loaded. */
  sigleUsers: PersonRecord[];
  usersToMessage: PersonRecord[] | null;
  usersToInvite: PersonRecord[] | null;
  organizationsToUsersToInvite: PersonEnvironment[];
  /** Live states by person id. Where there is one, it stands for the record's `estado`. */
  usersGeneralStatus: Record<string, PersonState>;
}

const initial: UsersState = {
  users: null,
  sigleUsers: [],
  usersToMessage: null,
  usersToInvite: null,
  organizationsToUsersToInvite: [],
  usersGeneralStatus: {},
};

export const findPerson = (persons: readonly PersonRecord[] | null, id: Id | undefined) =>
  persons?.find(({ idPersona }) => sameId(idPersona, id));

function withPerson(persons: PersonRecord[], person: PersonRecord): PersonRecord[] {
  const index = persons.findIndex(({ idPersona }) => sameId(idPersona, person.idPersona));
  return index < 0 ? persons : persons.map((held, at) => (at === index ? person : held));
}

function merged({ users, sigleUsers }: UsersState, person: PersonRecord): Partial<UsersState> {
  if (users) return { users: withPerson(users, person) };
  const known = findPerson(sigleUsers, person.idPersona);
  return { sigleUsers: known ? withPerson(sigleUsers, person) : [...sigleUsers, person] };
}

/** Pushes are lost while the socket is down: a live state must not outlast a record that was read after it. */
function renewedStates({ usersGeneralStatus: held }: UsersState, persons: PersonRecord[]): Partial<UsersState> {
  const renewed = persons.flatMap(({ idPersona, estado }) =>
    estado && held[String(idPersona)] ? [[idPersona, estado]] : [],
  );
  return renewed.length ? { usersGeneralStatus: { ...held, ...Object.fromEntries(renewed) } } : {};
}

function organizationsOf(persons: PersonRecord[]): PersonEnvironment[] {
  const byId = new Map<number | undefined, PersonEnvironment>();
  for (const { entorno } of persons) if (entorno && !byId.has(entorno.idEntorno)) byId.set(entorno.idEntorno, entorno);
  return [...byId.values()];
}

const personChanges = {
  USERS_SINGLE_USER_SUCCESS: (state, { user }: { user?: PersonRecord }) =>
    user ? { ...merged(state, user), ...renewedStates(state, [user]) } : state,
  USERS_SET_STATUS_SUCCESS: (state, change: { idPersonaEstado: Id; idEstadoPersona: Id }) => {
    const person = findPerson(state.users, change.idPersonaEstado);
    const estado = { idEstadoPersona: Number(change.idEstadoPersona) };
    const live = state.usersGeneralStatus[String(change.idPersonaEstado)];
    // The change's own push, which knows more, may have come before this answer.
    const pushed = live?.idEstadoPersona === estado.idEstadoPersona;
    return {
      ...(person && merged(state, { ...person, estado })),
      ...(!pushed && { usersGeneralStatus: { ...state.usersGeneralStatus, [change.idPersonaEstado]: estado } }),
    };
  },
  USERS_GET_USERS_STATUS: (state, { statusByUser }: { statusByUser: UsersState['usersGeneralStatus'] }) => ({
    usersGeneralStatus: { ...state.usersGeneralStatus, ...statusByUser },
  }),
} satisfies Cases<typeof initial>;

export const usersSlice = defineSlice(initial, 'USERS_RESET', {
  ...personChanges,
  USERS_GET_USERS_SUCCESS: (state, { users }: Persons) => ({
    users,
    ...renewedStates(state, users),
  }),
  USERS_GET_USERS_TO_MESSAGE_SUCCESS: (_, { users }: Persons) => ({
    usersToMessage: users,
  }),
  USERS_GET_USERS_TO_INVITE_SUCCESS: (_, { users }: Persons) => ({
    usersToInvite: users,
    organizationsToUsersToInvite: organizationsOf(users),
  }),
});

/** Presence, which one answer brings for persons and chats, is among them. */
export const PERSON_CHANGES: ActionType[] = [...typesOf(personChanges), 'CHATS_USER_STATUS', 'CHATS_USERS_STATUS'];
