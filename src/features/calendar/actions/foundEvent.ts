/*
 * Finds out whether an event that was sent has reached the server, by reading the day on which it
 * starts and comparing the records there with what was sent. An event that keeps its id is matched
 * by that id and by its fields. A new event, or a changed part of a series, is sought among the
 * events that were not held before. A match becomes a saved event without collisions; no match
 * gives nothing.
 */
import { readDate } from '@/core/utils/dates';
import { type Id, sameId } from '@/core/utils/sameId';
import { parseServerTime } from '@/core/utils/serverTime';
import { CLOCK_SLACK_MS } from '@/features/activities/actions/lookUps';
import { callServer, type LookUp } from '@/service/callServer';
import { found, holds, newSince } from '@/service/found';
import type { CalendarEventRecord, EventsByCalendars } from '../records';
import { readWall } from '../wallClock';
import type { EventParams, SavedEvent, Scope } from './events';

type Sent = EventParams & Scope & { idEvento?: Id };

/** The events of the day on which the event starts, in the time zone in which it was written. */
function eventsOfItsDay({ fechaInicio, timezone }: Sent) {
  // Parsed months count from one, the request's from zero: 03/05/2041 asks for month 4, date 3, as
  // both start and end.
  const { year, month = 1, date } = parseServerTime(fechaInicio) ?? {};
  const from = { yearStart: year, monthStart: month - 1, dateStart: date };
  return callServer(
    'calendar_listEvents',
    { ...from, yearEnd: year, monthEnd: month - 1, dateEnd: date, timezone },
    {
      pick: (data?: { eventosPorCalendario?: EventsByCalendars }) =>
        Object.values(data?.eventosPorCalendario ?? {}).flatMap(({ eventos }) => eventos ?? []),
    },
  );
}

/**
 * An all-day event is compared by its date alone, others by date and hour.
 */
const startsAsSent = (event: CalendarEventRecord, { titulo, fechaInicio, horaInicio, diaCompleto }: Sent) =>
  event.titulo === titulo &&
  readWall(event.fechaInicioStr) === readWall(diaCompleto ? fechaInicio : `${fechaInicio} ${horaInicio}`);

/**
 * An edit counts as arrived only if the fields match too, since the id was there before it. The
 * end of an all-day event is not compared.
 */
function isAsSent(event: CalendarEventRecord, sent: Sent) {
  const { descripcion, ocupado, fechaFinIndeterminada, diaCompleto } = sent;
  // An alarm with action 1, unit 2 and quantity 10 becomes "1:2:10". Alarms are compared in the
  // order they stand in, guests after sorting both sides, so "3,2" matches guests 2 and 3.
  const alarms = Object.values(event.avisos ?? {}).map((one) => `${one.accion}:${one.unidad}:${one.cantidad}`);
  const guests = event.invitados?.map(({ persona }) => String(persona?.idPersona)) ?? [];
  return (
    startsAsSent(event, sent) &&
    holds(event, { descripcion, ocupado, fechaFinIndeterminada, diaCompleto: !!diaCompleto }) &&
    (!!diaCompleto || readWall(event.fechaFinStr) === readWall(`${sent.fechaFin} ${sent.horaFin}`)) &&
    holds(event.ubicacion?.ubicacion, { ubicacion: sent.ubicacion }) &&
    holds(event.repeticion, { freq: sent.repeticionFreq }) &&
    alarms.join(',') === sent.avisos &&
    guests.sort().join(',') === sent.invitados.split(',').filter(Boolean).sort().join(',')
  );
}

/** A new event, and what is changed of a series' part, stands there with an id of its own. */
export function foundEvent(sent: Sent): LookUp<SavedEvent> {
  const { idEvento, soloEsteEvento, todosEnAdelante } = sent;
  const keepsId = idEvento && !soloEsteEvento && !todosEnAdelante;
  return found(eventsOfItsDay(sent), (events, { before, since, isMe }) => {
    // The phone may not have read the month of a new event, so the time tells too.
    const held = before.calendars.mappedEvents ?? (idEvento ? undefined : []);
    // A new event can share its title and start with an earlier one, which its creation time rules
    // out. Clocks may differ by the slack.
    const isOlder = ({ fechaCreacion }: CalendarEventRecord) =>
      !idEvento && readDate(fechaCreacion).valueOf() < since - CLOCK_SLACK_MS;
    // An occurrence is matched through `idPadre`, the id of its series.
    const event = keepsId
      ? events.find((one) => sameId(one.idPadre ?? one.idEvento, idEvento) && isAsSent(one, sent))
      : newSince(held, events, 'idEvento').find((one) => isMe(one.persona) && startsAsSent(one, sent) && !isOlder(one));
    return event && { idEvento: idEvento ?? event.idPadre ?? event.idEvento, collisions: [] };
  });
}
