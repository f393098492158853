import type { IncomingHttpHeaders } from 'node:http';
import type { Person } from '../directory/person';
import { personById } from '../directory/persons';
import { type ParamsOf, type RawParams, readParams, type Shape } from './params';
import type { Link, Pusher } from './push';
import { refuse } from './refusal';
import { findSession, type Session } from './sessions';
import type { World } from './world';

export type OpenCall = {
  world: World;
  /** All parameters, unwrapped: from the JSON body, the multipart form or the query. */
  raw: RawParams;
  headers: IncomingHttpHeaders;
  /** What follows the method's name in the address: "12" of "/u/12". */
  path: string;
  /** The address at which the caller reached the sandbox, for the addresses in its answer. */
  origin: string;
  ip: string;
  /** Its events carry the call's `transactionID`. */
  push: Pusher;
};
export type Call = OpenCall & { me: Person; session: Session };

/** Gives the envelope's `data`, or a `Reply` for any other body. */
export type Method = (call: OpenCall) => unknown;

export type Feature = {
  methods?: Record<string, Method>;
  /** Events that an announced socket may emit. */
  events?: Record<string, (world: World, link: Link, data: RawParams) => void>;
  /** Adds demo data to what others keep (mail, notifications, memberships) when a world is made. */
  seed?: (world: World) => void;
  /** Runs a few times a second, for what the platform does by its clock. */
  onTick?: (world: World) => void;
  onAnnounced?: (world: World, link: Link) => void;
  onLinkLost?: (world: World, link: Link) => void;
};

export const INVALID_TOKEN = 'TOKEN inválido. La sesión ha caducado o se ha cerrado.';

/** The caller behind `TOKEN` and `idPersona`, or a refusal. */
export function authenticate(call: OpenCall): Call {
  const { world, raw } = call;
  if (!raw.TOKEN || !raw.idPersona) {
    refuse('Todas las llamadas a los WS2.0 deben realizarse mediante un idPersona y un TOKEN', { http: 401 });
  }
  const session = findSession(world, raw.TOKEN, raw.idPersona) ?? refuse(INVALID_TOKEN, { http: 401 });
  session.lastAccess = world.clock.now();
  return { ...call, session, me: personById(world, Number(raw.idPersona)) };
}

/** A method for signed-in callers. */
export const method =
  <S extends Shape>(shape: S, run: (call: Call, params: ParamsOf<S>) => unknown): Method =>
  (call) =>
    run(authenticate(call), readParams(shape, call.raw));

/** A method that needs no session, or checks its caller in a way of its own. */
export const openMethod =
  <S extends Shape>(shape: S, run: (call: OpenCall, params: ParamsOf<S>) => unknown): Method =>
  (call) =>
    run(call, readParams(shape, call.raw));
