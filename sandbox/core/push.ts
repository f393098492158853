/*
 * Sends live payloads to a session, a person or a set of persons. A pusher picks among the world's
 * links by a predicate; each chosen link emits to its open sockets or, with none open, keeps the
 * payload. Links are added and their missed payloads drained when a socket announces itself, and
 * closing a session deletes its link.
 */
import type { Socket } from 'socket.io';
import { isRecord } from './params';
import type { Session } from './sessions';
import { traffic } from './traffic';
import { defineState, type World } from './world';

/** A session's live channel. It outlasts its socket, to keep what a resumed session has missed. */
export type Link = { session: Session; idPersona: number; sockets: Set<Socket>; missed: unknown[] };

export type Pusher = ReturnType<typeof pusher>;

const MISSED_LIMIT = 500;

export const linksOf = defineState(() => new Map<Session, Link>());

export const isOnline = (world: World, idPersona: number) =>
  [...linksOf(world).values()].some((link) => link.idPersona === idPersona && link.sockets.size > 0);

function deliver(link: Link, payload: unknown, isForgetful: boolean) {
  for (const socket of link.sockets) socket.emit('send', payload);
  // The clone holds the payload as it was when sent, whatever later happens to its records. Past
  // the limit the oldest goes first: the 501st pushes out the 1st.
  if (link.sockets.size === 0 && !isForgetful)
    link.missed = [...link.missed, structuredClone(payload)].slice(-MISSED_LIMIT);
}

export function pusher(world: World, transactionID?: unknown) {
  const send = (reaches: (link: Link) => boolean, payload: unknown) => {
    const { pushesMuted, missedForgotten } = traffic(world);
    if (pushesMuted) return;
    // Stamps a copy, so the sender's object stays as it was. Payloads without a `data` record,
    // such as bare strings, go out unstamped.
    const stamped =
      transactionID && isRecord(payload) && isRecord(payload.data)
        ? { ...payload, data: { ...payload.data, transactionID } }
        : payload;
    for (const link of linksOf(world).values()) if (reaches(link)) deliver(link, stamped, missedForgotten);
  };
  return {
    toSession: (session: Session, payload: unknown) => send((link) => link.session === session, payload),
    toPerson: (idPersona: number, payload: unknown) => send((link) => link.idPersona === idPersona, payload),
    toPersons(ids: Iterable<number>, payload: unknown) {
      // The ids may come from an iterator that can be read only once, while the predicate runs for
      // each link.
      const audience = new Set(ids);
      send((link) => audience.has(link.idPersona), payload);
    },
  };
}
