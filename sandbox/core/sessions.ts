import { linksOf } from './push';
import { defineState, newSecret, type World } from './world';

export type Session = {
  /** The `SESSION_ID`. */
  id: string;
  token: string;
  /** Who signed in. */
  idPersona: number;
  /** For whom the token counts: that person, and the linked accounts that the session has switched to. */
  persons: Set<number>;
  client: string;
  userAgent: string;
  ip: string;
  lastAccess: number;
};

/** The open sessions by their token. */
const sessions = defineState(() => new Map<unknown, Session>());

type Device = Partial<Pick<Session, 'client' | 'userAgent' | 'ip' | 'lastAccess'>>;

export function openSession(world: World, idPersona: number, device: Device = {}): Session {
  const session: Session = {
    id: newSecret(16),
    token: newSecret(),
    idPersona,
    persons: new Set([idPersona]),
    client: device.client ?? 'App de Quelva',
    userAgent: device.userAgent ?? 'Android (QuelvaApp)',
    ip: device.ip ?? '127.0.0.1',
    lastAccess: device.lastAccess ?? world.clock.now(),
  };
  sessions(world).set(session.token, session);
  return session;
}

export const sessionByToken = (world: World, token: unknown) => sessions(world).get(token);

export const sessionById = (world: World, id: unknown) =>
  [...sessions(world).values()].find((session) => session.id === id);

export function findSession(world: World, token: unknown, idPersona: unknown): Session | undefined {
  const session = sessionByToken(world, token);
  return session?.persons.has(Number(idPersona)) ? session : undefined;
}

export const sessionsOf = (world: World, idPersona: number) =>
  [...sessions(world).values()].filter((session) => session.persons.has(idPersona));

/** Its socket stays open but hears nothing more: the device learns of the end from its next call. */
export function closeSession(world: World, session: Session) {
  sessions(world).delete(session.token);
  linksOf(world).delete(session);
}
