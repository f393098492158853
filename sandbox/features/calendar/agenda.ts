/*
 * Works out which calendars and events a person sees and turns them into the records sent to the
 * app. agendaOf starts from myCalendars, drops the hidden ones, adds events by invitation and
 * expands them into occurrences; eventRecord then describes one occurrence for the reader. Times
 * are kept as walls, the clock reading in the event's own zone, and are converted to the reader's
 * zone or to instants when needed. Rights are computed for each reader and not stored on the
 * event.
 */
import { DAY } from '../../core/clock';
import type { Call } from '../../core/feature';
import { escapeHtml } from '../../core/reply';
import type { World } from '../../core/world';
import { listedPerson } from '../../directory/personRecord';
import { personById } from '../../directory/persons';
import { groupById, netById } from '../nets/access';
import {
  allCalendars,
  allEvents,
  BY_EMAIL,
  type Calendar,
  calendarById,
  type Event,
  firstOccurrence,
  instantAt,
  inZone,
  type Occurrence,
  occurrencesOf,
  ownCalendar,
  partsOf,
  readersOf,
  type Wall,
  wallOf,
  wallText,
} from './model';

export { addEvent } from './model';

/**
 * The part of a call that these functions need, so they can also be used where there is no full
 * Call.
 */
type Asking = Pick<Call, 'world' | 'me' | 'origin'>;

export const INVITATIONS = 'Invitaciones';
/**
 * `waiting` is 0, so whether an event is a booking must be tested against undefined; a truth test
 * would miss the waiting ones.
 */
export const LOAN = { waiting: 0, onTime: 1, cancelled: 30 };
/**
 * Indexed by the calendar's type number; the empty first entry is there because the names start at
 * 1.
 */
const TYPE_NAMES = ['', 'Personal', 'Tareas', 'Actividades'];

export const mayRead = ({ world, me }: Asking, calendar: Calendar) => readersOf(world, calendar).includes(me.idPersona);

export function myCalendars(call: Asking) {
  const { world, me } = call;
  // Called for its effect, as the results are dropped. It must come before allCalendars is read,
  // so that the person's own three calendars are in the list.
  for (const kind of ['personal', 'tasks', 'activities'] as const) ownCalendar(world, me.idPersona, kind);
  // Following isn't enough: a follower who can no longer read the calendar stops seeing it, though
  // still kept in `followers`.
  return [...allCalendars(world).values()].filter(
    (calendar) =>
      calendar.idPersona === me.idPersona || (calendar.followers.has(me.idPersona) && mayRead(call, calendar)),
  );
}

export function calendarRecord({ world, me }: Asking, calendar: Calendar) {
  const { idCalendario, nombre, color, type, place, removable = false } = calendar;
  const record = {
    idCalendario: String(idCalendario),
    nombre,
    color,
    oculto: calendar.hiddenBy.has(me.idPersona),
    permisos: { puedeEditar: !place, puedeEliminar: removable },
    tipoCalendario: { idTipoCalendario: type, nombre: TYPE_NAMES[type] },
  };
  // A calendar with a place belongs to a group. It is named after net and group, as in "Casa del
  // lago > Obra", and puedeEditar was already set to false for it above.
  if (!place) return record;
  const net = netById(world, place.idRed);
  const group = groupById(world, place.idRed, place.idGrupo);
  return {
    ...record,
    nombre: `${net.nombre} > ${group.nombre}`,
    red: {
      idRed: net.idRed,
      nombre: net.nombre,
      tipoRed: { idTipoRed: net.idTipoRed },
      unidireccionalidad: net.unidireccionalidad,
    },
    grupo: {
      idGrupo: group.idGrupo,
      nombre: group.nombre,
      numIdentidadesGrupo: Number(!!group.idIdentidad),
      numIdentidadesPersona: Number(!!group.seats.get(me.idPersona)?.idIdentidad),
    },
  };
}

/** What a notification about the event says. */
export const noticeAbout = ({ id, idCalendario, titulo, avisos }: Event) => ({
  id: `${idCalendario}:${id}`,
  texto: `<b>${escapeHtml(titulo)}</b>`,
  details: { avisosOriginales: { ...avisos } },
});

/**
 * Gives the guest entry whatever its state, so a refused invitation is found as well. Undefined
 * means not invited.
 */
export const invitationOf = (event: Event, idPersona: number) =>
  event.guests.find((guest) => guest.idPersona === idPersona);

/**
 * Tasks give no rights here, and neither does an event of someone else or a read-only account. A
 * booking can't be edited; it is cancelled instead, once, and can be deleted only if it repeats.
 * Its description stays editable unless it has an idReunion.
 */
export function eventRights({ me }: Asking, event: Event) {
  const owns = event.idPersona === me.idPersona && !me.soloLectura && event.idEstadoTarea === undefined;
  const isBooking = event.idEstadoPrestamo !== undefined;
  return {
    puedeEditar: owns && !isBooking,
    puedeEditarDescripcion: owns && !event.idReunion,
    puedeEliminar: owns && (!isBooking || !!event.repeat),
    puedeCancelar: owns && isBooking && event.idEstadoPrestamo !== LOAN.cancelled,
  };
}

/**
 * Start and end are walls of the event's zone, so that zone and not the reader's turns them into
 * instants.
 */
const instantsOf = ({ event, start, end }: Occurrence) => ({
  fechaInicio: new Date(instantAt(start, event.timezone)).toISOString(),
  fechaFin: new Date(instantAt(end, event.timezone)).toISOString(),
});

/**
 * `zone` changes only the wall texts and their parts. The ISO instants are the same for every
 * reader.
 */
export function eventRecord(call: Asking, one: Occurrence, zone = call.me.timeZone) {
  const { world, me } = call;
  const { event, idEvento } = one;
  const { titulo, descripcion, timezone, diaCompleto, ocupado, repeat, QuelvaData, idReunion, idEstadoTarea } = event;
  const calendar = calendarById(world, event.idCalendario);
  const { start, end } = inZone(one, zone);
  const instants = instantsOf(one);
  const mine = invitationOf(event, me.idPersona);
  // idEvento names this occurrence and idPadre the event behind it. Someone who was invited but
  // can't read the calendar gets '-1' as its id. A guest invited by email has no person record, so
  // only the address is given.
  return {
    idEvento,
    titulo,
    descripcion,
    timezone,
    diaCompleto,
    ocupado,
    QuelvaData,
    idReunion,
    idEstadoTarea,
    ...instants,
    idCalendario: mayRead(call, calendar) ? String(event.idCalendario) : '-1',
    idPadre: String(event.id),
    ubicacion: { ubicacion: event.place },
    fechaInicioStr: wallText(start),
    fechaFinStr: wallText(end),
    fechaInicioObj: partsOf(start),
    fechaFinObj: partsOf(end),
    fechaInicioUTC: instants.fechaInicio,
    fechaFinUTC: instants.fechaFin,
    fechaFinIndeterminada: event.indefinido,
    repeticion: repeat
      ? { esRepeticion: true, freq: repeat.freq, unidad: repeat.unidad, finStr: wallText(repeat.until).slice(0, 10) }
      : { esRepeticion: false },
    avisos: { ...event.avisos },
    invitados: event.guests.map(({ idPersona, email, estado, motivo }) => ({
      persona: idPersona === BY_EMAIL ? { idPersona, email } : listedPerson(call, personById(world, idPersona)),
      estado,
      motivo,
    })),
    estasInvitado: mine && { estado: mine.estado },
    permisos: eventRights(call, event),
    persona: listedPerson(call, personById(world, event.idPersona)),
    fechaCreacion: new Date(event.createdAt).toISOString(),
    esRecurso: event.idEstadoPrestamo !== undefined,
    estadoPrestamo: event.idEstadoPrestamo === undefined ? undefined : { idEstado: event.idEstadoPrestamo },
    color: event.color,
    colorCalendario: calendar.color,
  };
}

/** What the person sees between two times on a wall of the zone, from the shown calendars and by invitation. */
export function agendaOf(call: Asking, from: Wall, until: Wall, zone = call.me.timeZone): Occurrence[] {
  const { idPersona } = call.me;
  // Hiding is per person, so a calendar that others have hidden still counts. An invitation brings
  // an event in even when its calendar is hidden.
  const shown = new Set(myCalendars(call).flatMap((one) => (one.hiddenBy.has(idPersona) ? [] : one.idCalendario)));
  return [...allEvents(call.world).values()]
    .filter((event) => shown.has(event.idCalendario) || invitationOf(event, idPersona))
    .flatMap((event) => occurrencesOf(event, from - DAY, until + DAY))
    .filter((one) => {
      const { start, end } = inZone(one, zone);
      // An occurrence that ends exactly at `from` is out, and so is one that starts at `until`.
      // The test on the start keeps an event of no length that lies exactly at `from`.
      return start < until && (start >= from || end > from);
    })
    .sort((a, b) => a.start - b.start);
}

/** The records of the events that begin within the next days, the nearest first. */
export function upcomingEvents(call: Asking, days = 7) {
  const now = wallOf(call.world.clock.now(), call.me.timeZone);
  return agendaOf(call, now, now + days * DAY)
    .filter(({ event, start }) => start >= now && event.idEstadoTarea === undefined)
    .filter(({ event }) => invitationOf(event, call.me.idPersona)?.estado !== 'RECHAZADO')
    .map((one) => eventRecord(call, one));
}

/** The `eventos` of an activity ("12"), or of a comment: the activity's id and its own ("12:12:3"). */
export const eventsOfPost = (world: World, idEntidad: number, id: string | number) =>
  [...allEvents(world).values()]
    .filter(({ QuelvaData }) => QuelvaData?.idEntidad === idEntidad && QuelvaData.id === String(id))
    .map((event) => ({
      idEvento: String(event.id),
      idCalendario: String(event.idCalendario),
      titulo: event.titulo,
      color: event.color ?? calendarById(world, event.idCalendario).color,
      ...instantsOf(firstOccurrence(event)),
    }));
