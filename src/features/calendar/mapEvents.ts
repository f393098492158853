import dayjs from 'dayjs';
import relativeTime from 'dayjs/plugin/relativeTime';
import { type WallClock, wallClockValue } from '@/core/utils/serverTime';
import type { CalendarEventRecord, EventsByCalendars, MappedCalendarEvent } from './records';

dayjs.extend(relativeTime);

export const INVITATIONS = 'Invitaciones';

const DAY_MS = 86_400_000;

const isMidnight = ({ hour, minute }: WallClock) => hour === 0 && minute === 0;

function mapEvent(event: CalendarEventRecord): MappedCalendarEvent {
  const {
    fechaInicioObj: start,
    fechaFinObj: end,
    fechaInicioStr,
    fechaFinStr,
    fechaInicioUTC,
    fechaFinUTC,
    ...rest
  } = event;
  const {
    idCalendario,
    titulo,
    descripcion,
    ubicacion,
    diaCompleto,
    repeticion,
    avisos,
    color,
    colorCalendario,
    ...details
  } = rest;
  // Measured on the wall clock, so that a change of summer time takes no day away.
  const length = wallClockValue(end) - wallClockValue(start);
  const wholeDays = Math.max(0, Math.trunc(length / DAY_MS));
  const isAllDay = !!diaCompleto || (wholeDays > 0 && isMidnight(start) && isMidnight(end));
  const begins = dayjs(new Date(start.year, start.month - 1, start.date, start.hour, start.minute));
  return {
    ...details,
    id: event.idEvento,
    key: begins.format('YYYY-MM-DD'),
    idCalendar: String(idCalendario) === '-1' ? INVITATIONS : idCalendario,
    duration: {
      days: wholeDays + (isAllDay ? 0 : 1),
      str: wholeDays > 1 ? fechaFinStr : begins.to(begins.add(length, 'ms'), true),
    },
    startDateUTC: fechaInicioUTC,
    endDateUTC: fechaFinUTC,
    startDateStr: fechaInicioStr,
    endDateStr: fechaFinStr,
    startDateObj: start,
    endDateObj: end,
    startDateMilliseconds: begins.valueOf(),
    isAllDay,
    text: titulo,
    description: descripcion,
    location: ubicacion?.ubicacion,
    eventsRecurrence: repeticion?.esRepeticion,
    repeat: repeticion,
    hasAlarms: Object.keys(avisos ?? {}).length > 0,
    alarms: avisos,
    color: color || colorCalendario,
  };
}

export const getEventsCalendar = ({ events }: { events?: (CalendarEventRecord | null)[] }) =>
  (events ?? []).filter((event) => !!event).map(mapEvent);

type Merge = { currentEvents: MappedCalendarEvent[] | null; eventsByCalendars: EventsByCalendars; reset?: boolean };

/** A fetched event replaces the held one of its id; without `reset` the held events of other months stay. */
export function getAllEvents({ currentEvents, eventsByCalendars, reset }: Merge): MappedCalendarEvent[] {
  const fetched = Object.values(eventsByCalendars).flatMap(({ eventos }) => getEventsCalendar({ events: eventos }));
  if (reset || !currentEvents?.length) return fetched;
  const byId = new Map<string, MappedCalendarEvent>();
  for (const event of [...fetched, ...currentEvents]) if (!byId.has(event.idEvento)) byId.set(event.idEvento, event);
  return [...byId.values()];
}
