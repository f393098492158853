/*
 * Tracks whether persons are connected, online or idle and tells those who follow them. A state
 * changes through the reporting methods or a lost link, and both ways lead to `setPresence`, which
 * stores it and messages the sessions of the following links. Subscriptions belong to a link, and
 * they take in just the acquaintances of its person.
 */
import { HOUR } from '../core/clock';
import { type Feature, method } from '../core/feature';
import { flag, ints } from '../core/params';
import { isOnline, type Link, pusher } from '../core/push';
import { defineState, type World } from '../core/world';
import { acquaintancesOf } from '../directory/memberships';
import { personById } from '../directory/persons';

const Presence = { disconnected: 0, connected: 1, online: 2, idle: 3 };

const presences = defineState(() => new Map<number, { estado: number; since: number }>());

/** The persons that each link follows. */
const subscriptions = defineState(() => new Map<Link, Set<number>>());

/**
 * `enLinea` is true for state 2 alone, so a person in state 1 or 3 has an entry but does not count
 * as online.
 */
export function presenceOf(world: World, idPersona: number) {
  // A person without an entry is disconnected, with an invented last connection 1 to 30 hours
  // before the world was created: 19 hours for person 18.
  const { estado, since } = presences(world).get(idPersona) ?? {
    estado: Presence.disconnected,
    since: world.createdAt - (1 + (idPersona % 30)) * HOUR,
  };
  return {
    estado,
    enLinea: estado === Presence.online,
    activo: personById(world, idPersona).activo,
    ultimaConexion: since,
  };
}

function setPresence(world: World, idPersona: number, estado: number) {
  // Repeating a state changes nothing, so `since` keeps the moment when it began and followers get
  // no second message.
  if (presenceOf(world, idPersona).estado === estado) return;
  presences(world).set(idPersona, { estado, since: world.clock.now() });
  const message = { tipo: 'comando', mensaje: 'cambioEstado', idPersona, estado, enLinea: estado === Presence.online };
  for (const [link, followed] of subscriptions(world)) {
    if (followed.has(idPersona)) pusher(world).toSession(link.session, message);
  }
}

function visibleAmong(world: World, idPersona: number, ids: number[]) {
  const visible = acquaintancesOf(world, idPersona);
  return ids.filter((id) => visible.has(id));
}

const report = (estado: number) => method({}, ({ world, me }) => setPresence(world, me.idPersona, estado));

export const presence: Feature = {
  methods: {
    personas_cambiarEstadoPersona_Conectado: report(Presence.connected),
    personas_cambiarEstadoPersona_EnLinea: report(Presence.online),
    personas_cambiarEstadoPersona_Inactivo: report(Presence.idle),

    personas_getEstadosPersonas: method(
      { idsPersonas: ints, getEstadoPersonal: flag, getEstadoChat: flag },
      ({ world, me }, { idsPersonas, getEstadoPersonal, getEstadoChat }) => {
        const ids = visibleAmong(world, me.idPersona, idsPersonas);
        // Gives an object keyed by person id. Ids that `visibleAmong` dropped are absent from it,
        // not null.
        const byPerson = (read: (id: number) => object) => Object.fromEntries(ids.map((id) => [id, read(id)]));
        return {
          estadoPorPersona: getEstadoPersonal ? byPerson((id) => personById(world, id).estado) : {},
          estadoChatPorPersona: getEstadoChat ? byPerson((id) => presenceOf(world, id)) : {},
        };
      },
    ),
  },

  events: {
    'personas.suscribirEstadosPersonas'(world, link, { idsPersonas }) {
      // The event has no parameter declaration as a method has, so `ints` is called by hand on its
      // data.
      const added = visibleAmong(world, link.idPersona, ints(idsPersonas, 'idsPersonas'));
      // Adds to what the link already follows, so a second request does not replace the first.
      subscriptions(world).set(link, new Set([...(subscriptions(world).get(link) ?? []), ...added]));
    },
    'personas.desuscribirEstadosPersonas'(world, link, { idsPersonas }) {
      for (const id of ints(idsPersonas, 'idsPersonas')) subscriptions(world).get(link)?.delete(id);
    },
  },

  onLinkLost(world, { idPersona }) {
    // Losing a link is not enough: a person whom `isOnline` still reports as online keeps their
    // state.
    if (!isOnline(world, idPersona)) setPresence(world, idPersona, Presence.disconnected);
  },
};
