/*
 * Brings people into nets and passes nets on to new owners. An offer, be it an invitation or a
 * transfer, is stored under an id that its notification carries too; the answer finds it through
 * myOffer, changes the net, and then close removes it and marks the notification. Someone invited
 * is pending and already has seats, and accepting only lifts the pending mark and settles them.
 * Suggestions are kept in a map of their own and turn into invitations when a manager accepts
 * them.
 */
import { HOUR } from '../../core/clock';
import { type Call, type Feature, method } from '../../core/feature';
import { int, ints, optional, type Reader, record, text, wrongParam } from '../../core/params';
import { demand, refuse } from '../../core/refusal';
import { defineState, newSecret, type World } from '../../core/world';
import { accounts } from '../../directory/accounts';
import { acquaintancesOf } from '../../directory/memberships';
import { hashPassword } from '../../directory/person';
import { personById } from '../../directory/persons';
import { markRead, notify } from '../notifications/ledger';
import { allNets, groupById, isInNet, myNet, netById } from './access';
import { demoNets } from './demoNets';
import { GENERAL_GROUP, isSeated, type Net, NO_TEAM, seat, settle, unseat } from './model';

/**
 * Types of notification. `invitation` and `transfer` are also the two types of a stored offer.
 */
const N = { invitation: 1, accepted: 6, transfer: 15, transferred: 16, suggestion: 24, suggestionAccepted: 25 };

/**
 * Each number in N needs its entry here, as tell and offer look the text up without a fallback.
 */
const TEXTS = {
  [N.invitation]: 'Le ha invitado a la red.',
  [N.accepted]: 'Ha aceptado su invitación a la red.',
  [N.transfer]: 'Quiere traspasarle la red.',
  [N.transferred]: 'Ha aceptado el traspaso de la red.',
  [N.suggestion]: 'Ha sugerido personas para la red.',
  [N.suggestionAccepted]: 'Ha aceptado su sugerencia.',
};

/** An invitation to a net, or the offer of its ownership. `key` opens an encrypted net once, to set a password. */
type Offer = { type: number; idRed: number; from: number; to: number; key?: string };
/**
 * `idPersona` is the one proposed for the group and `idPersonaSugiere` the one who proposed them.
 */
type Suggestion = { idRed: number; idGrupo: number; idPersona: number; idPersonaSugiere: number };

/**
 * Not exported: offers are added by offer and removed by close, which keeps them in step with
 * their notifications.
 */
const offers = defineState(() => new Map<number, Offer>());
export const suggestions = defineState(() => new Map<number, Suggestion>());

/** "12:-1,15:3" */
const items =
  <Item extends number[]>(length: Item['length']): Reader<Item[]> =>
  (value, name) =>
    text(value, name)
      .split(',')
      .map((item) => item.split(':').map((field) => int(field, name)))
      .map((item) => (item.length === length ? (item as Item) : wrongParam(name)));

/**
 * A person with a team or, for suggestions, with a group. "12:-1,15:3" gives [12, -1] and [15, 3];
 * one item of another length refuses the whole text.
 */
const pairs = items<[number, number]>(2);
/**
 * Person, group and team, in this order.
 */
const triples = items<[number, number, number]>(3);

/**
 * For news that needs no answer. The notification's id is that of the net, not of an offer.
 */
function tell(world: World, type: number, { idRed }: Net, from: number, to: number) {
  notify(world, [to], {
    idTipoNotificaciones: type,
    texto: TEXTS[type],
    id: String(idRed),
    idPersonaEmite: from,
    idRed,
  });
}

/**
 * One new id serves both the stored offer and its notification; without that, close could not find
 * the entry again. The date can be given so that seed can place offers in the past.
 */
function offer(world: World, type: number, net: Net, from: number, to: number, fecha = world.clock.now()) {
  const id = world.newId();
  // Only an invitation to an encrypted net has a key. A transfer needs none, because it goes to
  // someone who is already a member.
  const key = type === N.invitation && net.passwords ? newSecret(8) : undefined;
  offers(world).set(id, { type, idRed: net.idRed, from, to, key });
  const details = { idEquipo: NO_TEAM, passwordDeCifrado: key };
  notify(world, [to], {
    idTipoNotificaciones: type,
    texto: TEXTS[type],
    id: String(id),
    idPersonaEmite: from,
    idRed: net.idRed,
    fecha,
    details,
  });
}

function close(world: World, id: number, estado: 'ACEPTADA' | 'RECHAZADA') {
  // Read before the deletion, since type and receiver are needed to find the notification.
  const { type, to = 0 } = offers(world).get(id) ?? {};
  offers(world).delete(id);
  // The type has to match as well as the id: notices sent by tell carry net ids, which may equal
  // the id of an offer.
  markRead(world, to, (entry) => entry.idTipoNotificaciones === type && entry.id === String(id), estado);
}

/** An offer to the caller that still stands. */
function myOffer({ world, me }: Call, type: number, id: number) {
  const found = offers(world).get(id);
  // The type is compared so that a transfer can't be answered as an invitation, or the reverse. An
  // offer made to somebody else gets the same answer as one that is gone.
  if (found?.type !== type || found.to !== me.idPersona) refuse('La invitación ya no está disponible');
  const net = netById(world, found.idRed);
  // An offer can outlive the seats it was about, for instance when the person has been taken out
  // of the groups one by one. It then counts as withdrawn.
  if (!isSeated(net, me.idPersona)) refuse('La invitación ya no está disponible');
  return { ...found, net };
}

function invite({ world, me }: Call, net: Net, idPersona: number, idEquipo: number) {
  // Asked before the seat is given below, which would make the answer yes each time. Someone with
  // a seat gets no second offer, so inviting them again with a team only adds that team's claim.
  if (!isSeated(net, idPersona)) {
    net.pending.add(idPersona);
    offer(world, N.invitation, net, me.idPersona, idPersona);
  }
  // Whatever group the invitation is for, the person also gets a seat in the general one.
  seat(world, net, groupById(world, net.idRed, GENERAL_GROUP), idPersona, idEquipo);
}

/**
 * Looks only at the first field of each item, so pairs and triples both fit. The whole list is
 * checked before anyone is invited: one unknown or inactive person stops the call.
 */
function checkKnown({ world, me }: Call, list: number[][]) {
  const known = acquaintancesOf(world, me.idPersona);
  demand(list.every(([idPersona = 0]) => known.has(idPersona)));
  if (list.some(([idPersona = 0]) => !personById(world, idPersona).activo)) refuse('La persona está dada de baja');
}

/**
 * Keeps the removal of invitations away from full members, who are no longer pending.
 */
function checkPending(net: Net, list: number[][]) {
  if (list.some(([idPersona = 0]) => !net.pending.has(idPersona))) refuse('La persona no tiene invitación pendiente');
}

const suggestionById = (world: World, id: number) => suggestions(world).get(id) ?? refuse('No existe la sugerencia');

/**
 * Makes the accepting and the rejecting method, which differ only in what follows the deletion of
 * the suggestion.
 */
const decidesSuggestions = (accepts: boolean) =>
  method({ idRed: int, idsSugerenciasInvitaciones: ints }, (call, { idRed, idsSugerenciasInvitaciones }) => {
    const { world, me } = call;
    const net = myNet(call, idRed, 'puedeInvitar');
    for (const id of idsSugerenciasInvitaciones) {
      const { idGrupo, idPersona, idPersonaSugiere, ...suggestion } = suggestionById(world, id);
      // The right was checked for the net in the call, so the suggestion has to be for that same
      // net.
      demand(suggestion.idRed === idRed);
      suggestions(world).delete(id);
      // A rejected suggestion just disappears; its author is not notified.
      if (!accepts) continue;
      invite(call, net, idPersona, NO_TEAM);
      // invite seats the person in the general group, and this adds the group that was suggested.
      seat(world, net, groupById(world, idRed, idGrupo), idPersona);
      // Other people may have proposed the same person for the same group, and their suggestions
      // are now settled as well. In the demo data, accepting 15 for group 4 clears the entries of
      // both `regular` and `developer`, while 15 for group 5 stays. Deleting from a map during its
      // own loop is allowed.
      for (const [other, same] of suggestions(world)) {
        if (same.idRed === idRed && same.idGrupo === idGrupo && same.idPersona === idPersona) {
          suggestions(world).delete(other);
        }
      }
      tell(world, N.suggestionAccepted, net, me.idPersona, idPersonaSugiere);
    }
  });

/**
 * Gives the pending people of the demo nets a real offer to answer, then adds one transfer and
 * some suggestions.
 */
function seed(world: World) {
  const ago = (hours: number) => world.createdAt - hours * HOUR;
  for (const net of allNets(world).values()) {
    // Spreads the dates over one to twelve hours ago: net 33 gives 33 % 12 = 9, so ten hours, and
    // net 34 eleven.
    for (const idPersona of net.pending)
      offer(world, N.invitation, net, net.idCreador, idPersona, ago(1 + (net.idRed % 12)));
  }
  const { manager, regular, developer } = accounts;
  // `regular` is the owner of this net. The sender has to be the owner, or accepting the transfer
  // would be refused.
  offer(world, N.transfer, netById(world, demoNets.contests), regular.idPersona, manager.idPersona, ago(30));

  const idRed = demoNets.lake;
  // Author, proposed person and group. Person 15 is proposed twice for group 4, so that accepting
  // one suggestion has another to clear.
  const demo = [
    [regular, 15, 4],
    [regular, 15, 5],
    [developer, 15, 4],
    [developer, 23, 9],
  ] as const;
  for (const [{ idPersona: idPersonaSugiere }, idPersona, idGrupo] of demo) {
    suggestions(world).set(world.newId(), { idRed, idGrupo, idPersona, idPersonaSugiere });
  }
  const notice = {
    idTipoNotificaciones: N.suggestion,
    texto: TEXTS[N.suggestion],
    id: String(idRed),
    idRed,
    fecha: ago(20),
  };
  // Uses notify directly because tell has no way to set a past date.
  notify(world, [manager.idPersona], { ...notice, idPersonaEmite: regular.idPersona });
}

export const invitations: Feature = {
  seed,

  methods: {
    invitaciones_invitarARed: method({ idRed: int, personasInvitadas: pairs }, (call, params) => {
      const net = myNet(call, params.idRed, 'puedeInvitar');
      checkKnown(call, params.personasInvitadas);
      for (const [idPersona, idEquipo] of params.personasInvitadas) invite(call, net, idPersona, idEquipo);
    }),

    invitaciones_invitarAGrupo: method({ idRed: int, personasInvitadas: triples }, (call, params) => {
      const net = myNet(call, params.idRed, 'puedeInvitar');
      checkKnown(call, params.personasInvitadas);
      for (const [idPersona, idGrupo, idEquipo] of params.personasInvitadas) {
        // Looked up first, so that an unknown group is refused before this person gets an
        // invitation.
        const group = groupById(call.world, net.idRed, idGrupo);
        // Newcomers need the pending mark and the offer; people with a seat, pending or not, only
        // get the further group below.
        if (!isSeated(net, idPersona)) invite(call, net, idPersona, idEquipo);
        seat(call.world, net, group, idPersona, idEquipo);
      }
    }),

    invitaciones_eliminarInvitacionesARed: method({ idRed: int, datosInvitaciones: pairs }, (call, params) => {
      const { world } = call;
      const net = myNet(call, params.idRed, 'puedeInvitar');
      checkPending(net, params.datosInvitaciones);
      for (const [idPersona, idEquipo] of params.datosInvitaciones) unseat(world, net, net.groups, idPersona, idEquipo);
      for (const [id, { idRed, to }] of offers(world)) {
        // Someone invited both alone and with a team may have seats left after one of the two is
        // withdrawn, and then the offer still stands. Only people without any seat have theirs
        // closed.
        if (idRed === net.idRed && !isSeated(net, to)) close(world, id, 'RECHAZADA');
      }
    }),

    invitaciones_eliminarInvitacionesAGrupo: method({ idRed: int, datosInvitaciones: triples }, (call, params) => {
      const net = myNet(call, params.idRed, 'puedeInvitar');
      checkPending(net, params.datosInvitaciones);
      for (const [idPersona, idGrupo] of params.datosInvitaciones) {
        // The offer itself is left alone here; once the person has no seat left, myOffer refuses
        // it.
        unseat(call.world, net, [groupById(call.world, net.idRed, idGrupo)], idPersona);
      }
    }),

    invitaciones_aceptarInvitacionARed: method(
      {
        idRedInvitacion: int,
        idRed: int,
        idPersonaInvita: int,
        passwordDeCifrado: optional(text),
        nuevoPasswordDeCifrado: optional(text),
      },
      (call, { idRedInvitacion, idRed, passwordDeCifrado, nuevoPasswordDeCifrado }) => {
        const { world, me } = call;
        const { net, from, key } = myOffer(call, N.invitation, idRedInvitacion);
        demand(net.idRed === idRed);
        if (key) {
          // The key arrives encoded in Base64, so the stored one is encoded before comparing: a
          // key "abcd" must come as "YWJjZA==". It opens the net only for this step, hence the
          // demand for a new password.
          if (passwordDeCifrado !== btoa(key) || !nuevoPasswordDeCifrado) refuse('Contraseña de cifrado incorrecta');
          // Hashed just as it arrived, because isUnlocked does the same with later calls.
          net.passwords?.set(me.idPersona, hashPassword(nuevoPasswordDeCifrado));
        }
        // The mark goes before settle is called, so that the person is settled as a member and no
        // longer as someone invited.
        net.pending.delete(me.idPersona);
        settle(world, net, me.idPersona);
        close(world, idRedInvitacion, 'ACEPTADA');
        tell(world, N.accepted, net, me.idPersona, from);
        return { idRed };
      },
    ),

    invitaciones_rechazarInvitacionARed: method({ idRedInvitacion: int, invitacion: record }, (call, params) => {
      const { net } = myOffer(call, N.invitation, params.idRedInvitacion);
      // Without a team, since a refusal covers the seats in all groups, whichever way the person
      // was invited.
      unseat(call.world, net, net.groups, call.me.idPersona);
      close(call.world, params.idRedInvitacion, 'RECHAZADA');
      return { idRed: net.idRed };
    }),

    invitaciones_sugerirInvitacion: method({ idRed: int, idsPersonasSugeridas: pairs }, (call, params) => {
      const { world, me } = call;
      const net = myNet(call, params.idRed, 'puedeSugerirInvitacion');
      checkKnown(call, params.idsPersonasSugeridas);
      for (const [idPersona, idGrupo] of params.idsPersonasSugeridas) {
        // Seats include those of pending people, so someone already invited to the group cannot be
        // suggested for it either.
        if (groupById(world, net.idRed, idGrupo).seats.has(idPersona)) refuse('La persona ya está en el grupo');
        suggestions(world).set(world.newId(), { idRed: net.idRed, idGrupo, idPersona, idPersonaSugiere: me.idPersona });
      }
      // One notice for the whole call, however many people it names, and to the owner only, not to
      // the supervisors.
      tell(world, N.suggestion, net, me.idPersona, net.idCreador);
    }),

    invitaciones_eliminarSugerenciaInvitaciones: method(
      { idsSugerenciasInvitaciones: ints },
      ({ world, me }, params) => {
        const ids = params.idsSugerenciasInvitaciones;
        // No right in the net is asked for: being the author is what counts. All ids are checked
        // before the first deletion, so a foreign or unknown one leaves every suggestion in place.
        demand(ids.every((id) => suggestionById(world, id).idPersonaSugiere === me.idPersona));
        for (const id of ids) suggestions(world).delete(id);
      },
    ),

    invitaciones_aceptarSugerenciaInvitacion: decidesSuggestions(true),
    invitaciones_rechazarSugerenciaInvitacion: decidesSuggestions(false),

    invitaciones_traspasarRed: method({ idRed: int, idEntornoRed: int, idPersonaPara: int }, (call, params) => {
      const net = myNet(call, params.idRed, 'puedeTransferirRed');
      demand(net.idEntorno === params.idEntornoRed);
      if (!isInNet(call.world, net, params.idPersonaPara)) refuse('La persona no pertenece a la red');
      // Nothing in the net changes yet; the caller remains its owner until the other person
      // accepts.
      offer(call.world, N.transfer, net, call.me.idPersona, params.idPersonaPara);
    }),

    invitaciones_aceptarTraspasoRed: method({ idTraspasoRed: int }, (call, { idTraspasoRed }) => {
      const { world } = call;
      const { net, from, to } = myOffer(call, N.transfer, idTraspasoRed);
      // Several transfers of one net can be open at once. The first to be accepted changes the
      // owner, and the others then fail here.
      if (net.idCreador !== from) refuse('La red ya ha cambiado de propietario');
      net.idCreador = to;
      // A role such as 'supervisor' is dropped, as ownership already brings the right to manage.
      net.roles.delete(to);
      // The new owner may have been in some of the groups only, and now gets a seat in all of
      // them.
      for (const group of net.groups) seat(world, net, group, to);
      // Comes after the change of owner, so that the former one is settled as an ordinary member.
      settle(world, net, from);
      close(world, idTraspasoRed, 'ACEPTADA');
      tell(world, N.transferred, net, to, from);
    }),

    invitaciones_rechazarTraspasoRed: method({ idTraspasoRed: int }, (call, { idTraspasoRed }) => {
      // Called for its refusal alone: only the receiver of a transfer that still stands may turn
      // it down.
      myOffer(call, N.transfer, idTraspasoRed);
      close(call.world, idTraspasoRed, 'RECHAZADA');
    }),
  },
};
