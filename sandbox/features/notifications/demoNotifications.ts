/*
 * Fills the ledger with demo notifications for two accounts. `rowsFor` builds a table of notices
 * about seeded activities, nets, events and meetings, and `growNotifications` goes round that
 * table until it has made the number asked for. Each goes through `notify`, so the usual rules on
 * recipients, refresh signals and pushes hold here too.
 */
import { HOUR } from '../../core/clock';
import type { Feature } from '../../core/feature';
import type { World } from '../../core/world';
import { accounts } from '../../directory/accounts';
import { demoActivities } from '../activities/demoActivities';
import { activityById } from '../activities/model';
import { allEvents, occurrence, ownCalendar } from '../calendar/model';
import { demoMeetings } from '../meetings';
import { demoNets } from '../nets/demoNets';
import { type Notice, notify } from './ledger';

/**
 * `from` is the id of the person who sends it, and `about` holds the fields that override the
 * defaults set in `growNotifications`.
 */
type Row = [type: number, from: number, texto: string, about: Partial<Notice>];

/**
 * Looks up activities and events in the world while building the table, so what the rows mention
 * must have been seeded before.
 */
function rowsFor(world: World, idPersona: number): Row[] {
  // The key has a colon in it, which lets `markNamedRead` find the notification by key as well as
  // by number.
  const inActivity = (idActividad: number, more?: Partial<Notice>) => {
    const { idRed, idGrupo } = activityById(world, idActividad);
    return { id: `${idActividad}:0`, idRed, idGrupo, ...more };
  };
  // The key is the bare number of the net, so such a notification can be marked as read by its own
  // number but not by its key.
  const inNet = (idRed: number, more?: Partial<Notice>) => ({ id: String(idRed), idRed, ...more });
  const { idCalendario } = ownCalendar(world, idPersona);
  // Takes the first event found in the person's own calendar; the event rows all speak of this
  // one.
  const event = [...allEvents(world).values()].find((one) => one.idCalendario === idCalendario);
  const inEvent = { id: `${idCalendario}:${event && occurrence(event).idEvento}` };
  const identity = { details: { identidadEmite: { idIdentidad: 1, nombre: 'Comunicación interna' } } };
  // The order counts: the rows above the remark further down are the ones meant to be unread, and
  // their number is `PENDING`.
  return [
    [8, 14, '@equipo, he subido las muestras de piedra. ¿Cuál elegimos?', inActivity(demoActivities.two)],
    [9, 16, 'Lo revisamos el jueves con @Álvaro.Quintana en la obra.', inActivity(demoActivities.six)],
    [
      41,
      12,
      'Debe confirmar que ha leído <b>el protocolo de seguridad</b>.',
      inActivity(demoActivities.acknowledged, identity),
    ],
    [46, 4, 'Tiene un documento <strong>pendiente de firma</strong>.', inActivity(demoActivities.withFiles)],
    [6, 22, 'Ha aceptado su invitación a la red.', inNet(demoNets.lake)],
    [30, 13, `Asistirá a <b>${event?.titulo}</b>.`, inEvent],
    [38, 17, 'Asistirá a la reunión semanal.', { id: String(demoMeetings.weekly) }],
    [44, 35, 'Ha solicitado la baja de su cuenta.', {}],
    [45, 40, 'Este invitado ha dado de baja su cuenta.', {}],
    [50, 25, 'Ha compartido un secreto con usted: <b>Wifi de invitados</b>.', {}],
    [33, 31, 'Se le ha asignado el <b>medidor láser</b>.', {}],
    // From here on they have been read.
    [1, 18, 'Le ha invitado a la red.', inNet(demoNets.market, { estado: 'ACEPTADA' })],
    [1, 19, 'Le ha invitado a la red.', inNet(demoNets.foreign, { estado: 'RECHAZADA' })],
    [29, 12, 'Le ha invitado a un evento que ya no existe.', { ...inEvent, estado: 'ELIMINADA' }],
    [16, 11, 'Ha aceptado el traspaso de la red.', inNet(demoNets.contests)],
    [25, 11, 'Ha aceptado sus sugerencias de invitación.', inNet(demoNets.market)],
    [47, 20, `No asistirá a <b>${event?.titulo}</b>.`, inEvent],
    [36, 15, 'Ha cancelado su asistencia.', inEvent],
    [49, 25, 'Le ha invitado a la bóveda <b>Sistemas</b>.', { estado: 'ACEPTADA' }],
    [31, 34, 'Ha reservado la sala grande.', {}],
    [32, 31, 'Le ha invitado al almacén de muestras.', {}],
    [34, 31, 'Ha devuelto el <b>proyector</b>.', {}],
    [35, 31, 'Ha ampliado el préstamo de la <b>furgoneta</b>.', {}],
  ];
}

/**
 * The number of unread rows at the top of the table. Adding or removing one there means changing
 * this too.
 */
const PENDING = 11;

/** `count` notifications over the types that no other feature seeds, the first `pending` of them unread. */
export function growNotifications(world: World, idPersona: number, count: number, pending = count) {
  // The remainder starts the table again when it runs out: with 23 rows, index 23 is the first row
  // once more. Dates go back 7 hours per step, from 3 hours before the world's creation at index 0
  // to 73 hours at index 10, so lower indexes are newer.
  const rows = rowsFor(world, idPersona);
  for (let index = 0; index < count; index++) {
    const [idTipoNotificaciones, idPersonaEmite, texto, about] = rows[index % rows.length] as Row;
    const fecha = world.createdAt - (3 + index * 7) * HOUR;
    // An invitation, or a row that already has an `estado`, counts as read even when its index is
    // below `pending`.
    const nueva = index < pending && !about.estado && idTipoNotificaciones !== 1;
    // `about` comes last so that its `id` replaces the empty one. `notify` leaves out a person's
    // own doings, so a row sent by the recipient adds nothing and the total can fall below
    // `count`.
    notify(world, [idPersona], { idTipoNotificaciones, idPersonaEmite, texto, id: '', fecha, nueva, ...about });
  }
}

/** It points at what the other features have seeded, so it comes after them. */
export const demoNotifications: Feature = {
  seed(world) {
    // Goes through the 23 rows twice and then takes the first 14 again. Only the first round has
    // unread ones.
    growNotifications(world, accounts.manager.idPersona, 60, PENDING);
    growNotifications(world, accounts.regular.idPersona, 7, 2);
  },
};
