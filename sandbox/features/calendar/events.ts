/*
 * Answers the calendar's calls on events: listing, adding, importing, changing and deleting them,
 * answering invitations and cancelling a loan. A handler that changes something first finds its
 * target and checks the caller's rights, through `writable` for a calendar or `existing` for an
 * occurrence. It then alters the event objects kept in the world, and last informs people through
 * `tell` (a notice in the ledger) and `announce` (a push). Times are wall-clock numbers in the
 * event's own zone, so they must pass through `instantAt` before being compared with the real
 * clock.
 */
import ICAL from 'ical.js';
import { parseServerTime, wallClockValue } from '../../../src/core/utils/serverTime';
import { DAY, HOUR, MINUTE } from '../../core/clock';
import { type Call, type Feature, method } from '../../core/feature';
import {
  fixed,
  flag,
  int,
  ints,
  optional,
  type ParamsOf,
  readParams,
  text,
  upload,
  wrongParam,
} from '../../core/params';
import { pusher } from '../../core/push';
import { demand, refuse } from '../../core/refusal';
import type { World } from '../../core/world';
import { permissionsOf } from '../../directory/permissions';
import { personById } from '../../directory/persons';
import { markRecent } from '../home/recents';
import { myGroup } from '../nets/access';
import { markRead, notify } from '../notifications/ledger';
import {
  agendaOf,
  calendarRecord,
  eventRecord,
  eventRights,
  INVITATIONS,
  invitationOf,
  LOAN,
  mayRead,
  noticeAbout,
} from './agenda';
import {
  addEvent,
  allEvents,
  BY_EMAIL,
  calendarById,
  dayOf,
  type Event,
  findOccurrence,
  firstOccurrence,
  type Guest,
  groupCalendar,
  instantAt,
  inZone,
  type Occurrence,
  occurrencesOf,
  readersOf,
  wallOf,
  wallText,
} from './model';
import { askReport, downloadReport, monthWindow, spanOf } from './reports';

/**
 * The keys ACEPTADO and RECHAZADO equal the states of a guest, because `answerInvitation` picks
 * the notice type by the new state.
 */
const NOTICES = { invitation: 29, ACEPTADO: 30, RECHAZADO: 47, cancellation: 36 };
/**
 * An alarm unit that is not listed here gives a lead of 0 in `setAlarms`, so that alarm rings at
 * the start itself.
 */
const UNIT_MS: Record<string, number> = { M: MINUTE, H: HOUR, D: DAY, W: 7 * DAY };

const scope = { soloEsteEvento: flag, todosEnAdelante: flag };
/**
 * Adding and updating share this form. An update is therefore no patch: `readEvent` rebuilds its
 * fields from what is sent, and an optional text left out becomes empty.
 */
const fields = {
  titulo: text,
  descripcion: optional(text),
  ubicacion: optional(text),
  latitud: optional(text),
  longitud: optional(text),
  fechaInicio: text,
  horaInicio: text,
  fechaFin: text,
  horaFin: text,
  timezone: text,
  repeticionFreq: optional(text),
  repeticionUnidad: int,
  repeticionFin: text,
  avisos: text,
  invitados: ints,
  diaCompleto: flag,
  ocupado: flag,
  indefinido: flag,
  idReunion: flag,
  aceptarInvitacionPropia: flag,
  comprobarColisiones: flag,
  marcarReciente: fixed(true),
};
/**
 * A non-zero `idCalendario` wins over `idRed` and `idGrupo`. `idEntidad` and `id` don't choose the
 * calendar; they tie the new event to something else.
 */
const owner = {
  idCalendario: optional(int),
  idEntidad: optional(int),
  id: optional(text),
  idRed: optional(int),
  idGrupo: optional(int),
};

const readWall = (written: string) => wallClockValue(parseServerTime(written) ?? wrongParam(written));

/**
 * Builds the fields that the form decides and leaves calendar, owner and event id to the caller.
 * It stores no event, so a refusal here leaves the calendar as it was. `before` is the event being
 * changed; guests' answers and the meeting id survive through it.
 */
function readEvent({ world, me }: Call, sent: ParamsOf<typeof fields>, before?: Event) {
  const { titulo, timezone, diaCompleto, ocupado, indefinido, repeticionFreq: freq } = sent;
  // The hours sent with an all-day event are ignored. One that lasts a single date thus has equal
  // start and end, which the check below must let through.
  const start = readWall(`${sent.fechaInicio} ${diaCompleto ? '00:00' : sent.horaInicio}`);
  const end = readWall(`${sent.fechaFin} ${diaCompleto ? '00:00' : sent.horaFin}`);
  if (!titulo.trim()) refuse('El evento necesita un título');
  if (end < start) refuse('La fecha de fin no puede ser anterior a la de inicio');
  // The Set keeps a person sent twice from becoming two guests. Former guests whose ids are not
  // sent drop out.
  const guests = [...new Set(sent.invitados)].flatMap((idPersona): Guest[] => {
    const known = before?.guests.filter((guest) => guest.idPersona === idPersona) ?? [];
    // Known guests keep their object, and with it their answer and reason. All guests invited by
    // email share the id BY_EMAIL, so that one id brings back the whole group; a new one can't be
    // made from it.
    if (known.length > 0 || idPersona === BY_EMAIL) return known;
    const accepts = idPersona === me.idPersona && sent.aceptarInvitacionPropia;
    return [{ idPersona: personById(world, idPersona).idPersona, estado: accepts ? 'ACEPTADO' : 'PENDIENTE' }];
  });
  const coordinates = sent.latitud && { latitud: Number(sent.latitud), longitud: Number(sent.longitud) };
  // A step of 0 would put every occurrence on the same date, and the loop in `occurrencesOf` would
  // never reach its end.
  const unidad = Math.max(1, sent.repeticionUnidad);
  return {
    titulo,
    timezone,
    diaCompleto,
    ocupado,
    indefinido,
    start,
    end,
    guests,
    descripcion: sent.descripcion ?? '',
    place: { ubicacion: sent.ubicacion ?? '', ...coordinates },
    repeat: freq ? { freq, unidad, until: readWall(sent.repeticionFin), skipped: new Set<number>() } : undefined,
    avisos: sent.avisos
      .split(',')
      .filter(Boolean)
      .map((alarm) => {
        // For example, "DISPLAY:H:2" becomes accion DISPLAY, unidad H, cantidad 2. Each reading
        // makes a new array, even with equal contents, and `setAlarms` relies on that.
        const [accion = '', unidad = '', cantidad] = alarm.split(':');
        return { accion, unidad, cantidad: int(cantidad, 'avisos') };
      }),
    idReunion: before?.idReunion ?? (sent.idReunion ? world.newId() : undefined),
  };
}

/** What the person has confirmed for the same hours. */
function collisionsOf(
  call: Call,
  { start, end, timezone, diaCompleto }: Pick<Event, 'start' | 'end' | 'timezone' | 'diaCompleto'>,
  except?: Event,
) {
  // Confirmed means an accepted invitation, or an own event marked as busy.
  const isConfirmed = (event: Event) =>
    invitationOf(event, call.me.idPersona)?.estado === 'ACEPTADO' ||
    (event.ocupado && event.idPersona === call.me.idPersona);
  // All-day events neither cause nor suffer collisions. `except` is compared by identity, so
  // callers must pass the stored event and not a copy.
  const eventos = (diaCompleto ? [] : agendaOf(call, start, end, timezone))
    .filter(({ event }) => event !== except && !event.diaCompleto && isConfirmed(event))
    .map(({ event }) => ({ titulo: event.titulo }));
  // Returns undefined instead of an empty list, so that callers can take any truthy result as the
  // answer to send.
  return eventos.length > 0 ? { colisiones: { eventos } } : undefined;
}

const guestIds = (guests: Guest[]) => guests.flatMap(({ idPersona }) => (idPersona === BY_EMAIL ? [] : idPersona));

const EVENT = 22;

/**
 * An id may occur twice here, when a reader of the calendar is also a guest. `calendar_listEvents`
 * uses the same list to decide who may see a single event.
 */
const audienceOf = (world: World, event: Event) => [
  ...readersOf(world, calendarById(world, event.idCalendario)),
  ...guestIds(event.guests),
];

/**
 * The push carries ids but no title or times. The default audience comes from the event passed in,
 * so passing an earlier copy reaches the guests of that time.
 */
function announce(
  { world, push }: Call,
  subtipo: string,
  { event, idEvento }: Occurrence,
  audience = audienceOf(world, event),
) {
  const data = { idCalendario: String(event.idCalendario), idEvento, recurrente: !!event.repeat };
  push.toPersons(audience, { tipo: 'calendar', subtipo, data });
}

function tell({ world, me }: Call, type: number, event: Event, recipients: number[]) {
  notify(world, recipients, { idTipoNotificaciones: type, ...noticeAbout(event), idPersonaEmite: me.idPersona });
}

/**
 * Rings for the owner and the guests who accepted; the Set stops an owner who is also a guest from
 * being rung twice. Each gets the start in their own zone: 10:00 in Europe/Madrid reads 09:00 for
 * someone in Europe/London.
 */
export function soundAlarm(world: World, one: Occurrence) {
  const { event, idEvento } = one;
  for (const idPersona of new Set([
    event.idPersona,
    ...guestIds(event.guests.filter(({ estado }) => estado === 'ACEPTADO')),
  ])) {
    const fechaInicio = wallText(inZone(one, personById(world, idPersona).timeZone).start);
    const data = {
      titulo: event.titulo,
      idEvento,
      idCalendario: event.idCalendario,
      fechaInicio,
      responseParams: { idEvento, idPersona },
    };
    pusher(world).toPerson(idPersona, { tipo: 'alarma', subtipo: 'display', data });
  }
}

/** The sandbox seldom lives longer than a day. */
function setAlarms(world: World, event: Event) {
  const { avisos } = event;
  const now = wallOf(world.clock.now(), event.timezone);
  for (const { accion, unidad, cantidad } of avisos) {
    const lead = cantidad * (UNIT_MS[unidad] ?? 0);
    // The window is shifted by the lead, so it holds the occurrences whose alarm is due within a
    // day. At 09:00 with a lead of two hours it runs from 11:00 to 11:00 tomorrow; an occurrence
    // at 15:00 waits four hours and rings at 13:00.
    for (const one of occurrencesOf(event, now + lead, now + lead + DAY)) {
      // The wait is taken between instants, not wall times, so a change to or from summer time in
      // between doesn't shift the alarm.
      const wait = instantAt(one.start, event.timezone) - lead - world.clock.now();
      // Checked when the timer fires, since timers are not cancelled. A removed occurrence is no
      // longer found, and an edited event holds another `avisos` array, so old timers stay silent.
      const sound = () => findOccurrence(world, one.idEvento)?.event.avisos === avisos && soundAlarm(world, one);
      // Occurrences already under way also fall in the window; their wait is not positive. `unref`
      // lets the process end while alarms are pending.
      if (accion === 'DISPLAY' && wait > 0) setTimeout(sound, wait).unref();
    }
  }
}

/**
 * Returns the id of the calendar to add to, after checking the general permission, the right to
 * publish if it is a group's, and the right to read it.
 */
function writable(call: Call, { idCalendario, idRed = 0, idGrupo = 0 }: ParamsOf<typeof owner>) {
  demand(permissionsOf(call.me).puedeCrearEventosEnCalendario);
  const calendar = idCalendario ? calendarById(call.world, idCalendario) : groupCalendar(call.world, idRed, idGrupo);
  if (calendar.place) myGroup(call, calendar.place.idRed, calendar.place.idGrupo, 'puedePublicar');
  demand(mayRead(call, calendar));
  return calendar.idCalendario;
}

function existing(call: Call, idEvento: string, right?: keyof ReturnType<typeof eventRights>) {
  const one = findOccurrence(call.world, idEvento) ?? refuse(`No se encontró el evento ${idEvento}`, { http: 404 });
  // With `right`, the caller must hold that right over the event; without it, the caller must be
  // one of its guests.
  demand(right ? eventRights(call, one.event)[right] : invitationOf(one.event, call.me.idPersona));
  return one;
}

/** Takes an occurrence, or it and all that follow, out of its series. */
function remove(world: World, { event, index, start }: Occurrence, { soloEsteEvento }: ParamsOf<typeof scope>) {
  // Later occurrences keep their index, so ids already handed out stay valid. For a daily series
  // from 1 March, removing index 4 and what follows sets `until` to 4 March, leaving indexes 0 to
  // 3. From index 0 on, the whole series goes.
  if (event.repeat && soloEsteEvento) event.repeat.skipped.add(index);
  else if (event.repeat && index > 0) event.repeat.until = dayOf(start) - DAY;
  else allEvents(world).delete(event.id);
}

/**
 * Adds the file's events as single events in the importer's zone, without guests or alarms, and
 * answers with their records.
 */
function importFile(call: Call, idCalendario: number) {
  const { world, me } = call;
  const { icsFile, addEventosPasados } = readParams({ icsFile: upload, addEventosPasados: flag }, call.raw);
  const wallAt = (time: ICAL.Time, zone: unknown) => {
    // ical.js counts months from 1 and `Date.UTC` from 0.
    const wall = Date.UTC(time.year, time.month - 1, time.day, time.hour, time.minute);
    if (time.isDate) return wall;
    // A time whose zone ical.js knows goes through its instant: 08:00 UTC in January becomes 09:00
    // for an importer in Europe/Madrid.
    if (time.zone !== ICAL.Timezone.localTimezone) return wallOf(time.toUnixTime() * 1000, me.timeZone);
    // Otherwise the zone named in the file is applied, and a time with no zone keeps its written
    // hour.
    return typeof zone === 'string' ? wallOf(instantAt(wall, zone), me.timeZone) : wall;
  };
  function read() {
    // The whole file is read before the first event is added, so one unreadable event refuses the
    // file and leaves nothing half imported.
    try {
      return new ICAL.Component(ICAL.parse(icsFile.bytes.toString())).getAllSubcomponents('vevent').map((component) => {
        const { uid, summary, description, location, startDate, endDate } = new ICAL.Event(component);
        const zone = component.getFirstProperty('dtstart')?.getParameter('tzid');
        const times = { start: wallAt(startDate, zone), end: wallAt(endDate, zone), diaCompleto: startDate.isDate };
        return {
          uid,
          titulo: summary ?? '',
          descripcion: description ?? '',
          place: { ubicacion: location ?? '' },
          ...times,
        };
      });
    } catch {
      return refuse('No se ha podido leer el fichero');
    }
  }
  // Importing the same file again into this calendar adds nothing, while another calendar may
  // still take it. The set is not extended during the import, so entries of one file that share a
  // uid are all added.
  const known = new Set(
    [...allEvents(world).values()].flatMap((one) => (one.idCalendario === idCalendario && one.uid) || []),
  );
  const now = wallOf(world.clock.now(), me.timeZone);
  return read()
    .filter(({ uid, end }) => !known.has(uid) && (addEventosPasados || end >= now))
    .map((one) => {
      const added = firstOccurrence(
        addEvent(world, { ...one, idCalendario, idPersona: me.idPersona, timezone: me.timeZone }),
      );
      announce(call, 'addEvent', added);
      return eventRecord(call, added);
    });
}

function byCalendar(call: Call, occurrences: Occurrence[], zone?: string) {
  const answer: Record<string, { eventos: unknown[] }> = {};
  for (const one of occurrences) {
    const calendar = calendarById(call.world, one.event.idCalendario);
    const own = mayRead(call, calendar);
    // Events that reach the caller only as a guest are gathered under one invented calendar, so
    // the group's or owner's calendar record isn't shown.
    const key = own ? calendar.idCalendario : INVITATIONS;
    answer[key] ??= {
      ...(own ? calendarRecord(call, calendar) : { nombre: INVITATIONS, color: '#e8387c' }),
      eventos: [],
    };
    answer[key].eventos.push(eventRecord(call, one, zone));
  }
  return { eventosPorCalendario: answer };
}

function answerInvitation(call: Call, idEvento: string, estado: 'ACEPTADO' | 'RECHAZADO', motivo?: string) {
  const one = existing(call, idEvento);
  const { event } = one;
  // An empty reason is stored as undefined, which also wipes the reason given with an earlier
  // answer.
  Object.assign(invitationOf(event, call.me.idPersona) ?? {}, { estado, motivo: motivo || undefined });
  markRead(
    call.world,
    call.me.idPersona,
    (entry) => entry.idTipoNotificaciones === NOTICES.invitation && entry.id === noticeAbout(event).id,
    estado === 'ACEPTADO' ? 'ACEPTADA' : 'RECHAZADA',
  );
  tell(call, NOTICES[estado], event, [event.idPersona]);
  announce(call, 'updateEvent', one);
  return { idEvento };
}

export const events: Feature = {
  methods: {
    calendar_listEvents: method(
      { idEvento: optional(text), xlsx: flag, timezone: optional(text) },
      (call, { idEvento, xlsx, timezone }) => {
        if (xlsx) return askReport(call);
        if (!idEvento)
          return byCalendar(call, agendaOf(call, ...spanOf(readParams(monthWindow, call.raw)), timezone), timezone);
        // An unknown event and one the caller may not see both give an empty list, not a refusal.
        const one = findOccurrence(call.world, idEvento);
        return byCalendar(call, one && audienceOf(call.world, one.event).includes(call.me.idPersona) ? [one] : []);
      },
    ),

    calendar_addEvent: method(owner, (call, target) => {
      const { world, me } = call;
      const idCalendario = writable(call, target);
      if (call.raw.icsFile) return importFile(call, idCalendario);
      const sent = readParams(fields, call.raw);
      const read = readEvent(call, sent);
      const collisions = sent.comprobarColisiones && collisionsOf(call, read);
      // Collisions are a normal answer, sent before anything is stored. The client can repeat the
      // call without `comprobarColisiones` to go ahead.
      if (collisions) return collisions;
      const QuelvaData = target.idEntidad
        ? { idEntidad: target.idEntidad, id: target.id ?? wrongParam('id') }
        : undefined;
      const event = addEvent(world, { ...read, idCalendario, idPersona: me.idPersona, QuelvaData });
      setAlarms(world, event);
      tell(call, NOTICES.invitation, event, guestIds(event.guests));
      const first = firstOccurrence(event);
      announce(call, 'addEvent', first);
      markRecent(call, { idEntidad: EVENT, idEvento: first.idEvento, titulo: event.titulo });
      return { idEvento: String(event.id) };
    }),

    calendar_updateEvent: method({ idEvento: text, ...fields, ...scope }, (call, sent) => {
      const { world } = call;
      const one = existing(call, sent.idEvento, 'puedeEditar');
      // Shallow copy: `Object.assign` below replaces whole fields, so the old guest list stays
      // readable here, though the guest objects are shared.
      const before = { ...one.event };
      const read = readEvent(call, sent, before);
      const collisions = sent.comprobarColisiones && collisionsOf(call, read, one.event);
      if (collisions) return collisions;
      // Changing index 3 of a series splits it: the old one loses that occurrence, or all from
      // there on, and a new event takes over. A change from index 0 on is made in place.
      const splits = before.repeat && (sent.soloEsteEvento || one.index > 0);
      // Must come after the form is read and collisions are checked, or a refusal would leave a
      // hole in the series.
      if (splits) remove(world, one, sent);
      // `addEvent` gives the new event its own id despite the copied one. The guests are cloned so
      // that an answer to one event doesn't alter the other.
      const event = splits
        ? addEvent(world, {
            ...before,
            ...read,
            ...(sent.soloEsteEvento && { repeat: undefined }),
            guests: structuredClone(read.guests),
          })
        : Object.assign(one.event, read);
      setAlarms(world, event);
      const invited = guestIds(event.guests).filter((id) => !invitationOf(before, id));
      tell(call, NOTICES.invitation, event, invited);
      // Sent with the former state, so that guests who were just dropped also hear of it.
      announce(call, 'updateEvent', { ...one, event: before });
      announce(call, 'addEvent', firstOccurrence(event), invited);
      return {};
    }),

    calendar_delEvent: method({ idEvento: text, ...scope }, (call, sent) => {
      const one = existing(call, sent.idEvento, 'puedeEliminar');
      // The occurrence still holds its event after removal, which the notices below need.
      remove(call.world, one, sent);
      tell(
        call,
        NOTICES.cancellation,
        one.event,
        guestIds(one.event.guests.filter(({ estado }) => estado === 'ACEPTADO')),
      );
      announce(call, 'deleteEvent', one);
      return {};
    }),

    calendar_aceptarInvitacionAEvento: method(
      { idEvento: text, motivoAceptacion: optional(text), ignorarComprobacion: flag },
      (call, { idEvento, motivoAceptacion, ignorarComprobacion }) => {
        const { event } = existing(call, idEvento);
        // The event is passed twice: for its hours, and as the exception, so that it can't collide
        // with itself.
        return (
          (!ignorarComprobacion && collisionsOf(call, event, event)) ||
          answerInvitation(call, idEvento, 'ACEPTADO', motivoAceptacion)
        );
      },
    ),

    calendar_rechazarInvitacionAEvento: method({ idEvento: text, motivoRechazo: optional(text) }, (call, sent) =>
      answerInvitation(call, sent.idEvento, 'RECHAZADO', sent.motivoRechazo),
    ),

    almacenesYRecursos_gestionarPrestamoRecurso: method(
      { idEvento: text, fechaFin: text, cancelacion: fixed(true) },
      (call, { idEvento }) => {
        const one = existing(call, idEvento, 'puedeCancelar');
        // The booking stays in the calendar; only its loan state changes.
        one.event.idEstadoPrestamo = LOAN.cancelled;
        announce(call, 'updateEvent', one);
        return {};
      },
    ),

    alarmas_alarmaRecibida: method({ responseParams: text }, () => ({})),
    calendar_descargarInforme: downloadReport,
  },
};
