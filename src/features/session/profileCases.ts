/*
 * Holds the state changes for the person's record and preferences. Cases answer with just the part
 * they change, or with the state itself when a preference operation is unknown. Record changes go
 * through `change`, a single preference through `withValueAt`, and both copy instead of mutating.
 */
import type { PersonOccupation, PersonRecord } from '@/core/records';
import type { Cases } from '@/core/store/defineSlice';
import type { Id } from '@/core/utils/sameId';
import type { PreferenceTree, UserState } from './records';

export type PreferenceChange = { clave: string; path: string; op?: string; valor?: unknown };

/**
 * Without a user the fields are dropped and `user` stays null. The merge is shallow: a nested
 * object such as `estado` is replaced whole.
 */
const change = ({ user }: UserState, fields: Partial<PersonRecord>) => ({ user: user && { ...user, ...fields } });

/**
 * Copies the maps along the path and shares the rest. With { a: { b: 1, c: 2 } }, the path ['a',
 * 'b'] and 5 it gives { a: { b: 5, c: 2 } }.
 */
function withValueAt(tree: unknown, [key, ...rest]: string[], value: unknown): unknown {
  if (key === undefined) return value;
  // A missing level, or a plain value where a map is needed, starts as an empty map.
  const level = (tree && typeof tree === 'object' ? tree : {}) as PreferenceTree;
  return { ...level, [key]: withValueAt(level[key], rest, value) };
}

export const profileCases = {
  USER_UPDATE_OCCUPATION_SUCCESS: (state, ocupacion: PersonOccupation) => change(state, { ocupacion }),
  USER_ACCEPT_PRIVACY_POLICY: (state) => change(state, { aceptaPoliticaPrivacidad: true }),
  USER_UPDATE_TIMEZONE_SUCCESS: (state, { timeZone }: Pick<PersonRecord, 'timeZone'>) => change(state, { timeZone }),
  USER_UPDATE_AVATAR_SUCCESS: (state, picture: Pick<PersonRecord, 'urlImagen' | 'dock'>) => change(state, picture),
  // `estado` is rebuilt, so without an `idEstadoPrevio` the earlier one is gone, not kept.
  USER_SET_STATUS_SUCCESS: (state, { idEstadoPersona, idEstadoPrevio }: { idEstadoPersona: Id; idEstadoPrevio?: Id }) =>
    change(state, {
      estado: {
        idEstadoPersona: Number(idEstadoPersona),
        ...(idEstadoPrevio !== undefined && { idEstadoPrevio: Number(idEstadoPrevio) }),
      },
    }),
  USER_SET_USER_MOOD: (state, { mood }: { mood: PersonRecord['estadoAnimo'] }) => change(state, { estadoAnimo: mood }),
  USER_DEFAULTS_GET_SUCCESS: (_, userDefaults: PreferenceTree) => ({ userDefaults }),
  /** For "push" the server answers with the whole list, so both operations replace the value. */
  USER_DEFAULTS_SET_PREFERENCE: (state, { clave, path, op, valor }: PreferenceChange) => {
    if (op !== 'set' && op !== 'push') return state;
    const value = op === 'push' ? (valor ?? []) : valor;
    // Dots in either part separate levels: 'chat' and 'list.order' lead to chat, then list, then
    // order.
    return { userDefaults: withValueAt(state.userDefaults, `${clave}.${path}`.split('.'), value) as PreferenceTree };
  },
} satisfies Cases<UserState>;
