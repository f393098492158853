/*
 * Keeps the list of open sessions, newest use first. A fetched list passes through `stored`, which
 * adds a numeric sort key to each record, and is then sorted once. Closing a session filters the
 * list, so the order holds without another sort.
 */
import { defineSlice } from '@/core/store/defineSlice';
import { parseServerTime, wallClockValue } from '@/core/utils/serverTime';

export type SessionRecord = {
  key: string;
  /** Of the client that opened it. */
  nombre: string;
  ua?: { os?: { family?: string } };
  ip?: string;
  fechaUltimoAcceso?: string;
  /** The session of this very app. */
  actual?: boolean;
};

/** `lastAccessMilliseconds` only sorts; an unreadable time sorts last. */
type StoredSession = SessionRecord & { lastAccessMilliseconds: number };

/**
 * A missing or unreadable time gets the key 0, which puts it at the end of the descending sort.
 * One client name is reworded here, so readers of the slice see just the new form.
 */
function stored(session: SessionRecord): StoredSession {
  const lastAccess = parseServerTime(session.fechaUltimoAcceso);
  return {
    ...session,
    nombre: session.nombre === 'App de Quelva' ? 'Quelva App' : session.nombre,
    lastAccessMilliseconds: lastAccess ? wallClockValue(lastAccess) : 0,
  };
}

/**
 * Null until a list has come, which differs from an empty list.
 */
const initial: { sessions: StoredSession[] | null } = { sessions: null };

export const sessionsSlice = defineSlice(initial, 'SESSIONS_RESET', {
  SESSIONS_GET_SESSIONS: (_, { sessions }: { sessions: SessionRecord[] }) => ({
    sessions: sessions.map(stored).sort((a, b) => b.lastAccessMilliseconds - a.lastAccessMilliseconds),
  }),
  // With no list loaded there is nothing to remove, and the state itself is returned unchanged.
  SESSIONS_CLOSE_SESSION: (state, { keySession }: { keySession: string }) =>
    state.sessions ? { sessions: state.sessions.filter(({ key }) => key !== keySession) } : state,
});
