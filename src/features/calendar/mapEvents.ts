/*
 * Turns the server's event records into the form that screens read, and merges newly fetched
 * events with those already held. `getEventsCalendar` maps a plain list through `mapEvent`;
 * `getAllEvents` does so for every calendar of an answer, then uses `coversDay` to decide which
 * held events the answer has made obsolete. Days are compared as text keys taken from the wall
 * clock.
 */
import dayjs from 'dayjs';
import { DAY_MS } from '@/core/utils/durations';
import { type WallClock, wallClockValue } from '@/core/utils/serverTime';
import { soundOnes } from '@/service/errors/soundOnes';
import { dayKey, type MonthWindow } from './CalendarUtils';
import type { CalendarEventRecord, EventsByCalendars, MappedCalendarEvent } from './records';

export const INVITATIONS = 'Invitaciones';

const isMidnight = ({ hour, minute }: WallClock) => hour === 0 && minute === 0;

function mapEvent(event: CalendarEventRecord): MappedCalendarEvent {
  // What is not named here passes through `details` under its own name, so a field that needs
  // another name or form has to be taken out in this list.
  const {
    fechaInicioObj: start,
    fechaFinObj: end,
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
  } = event;
  // Measured on the wall clock, so that a change of summer time takes no day away.
  const length = wallClockValue(end) - wallClockValue(start);
  // From the 3rd at 10:00 to the 5th at 09:00 is 47 hours, which gives 1 whole day and, for a
  // timed event, `days` of 2. An end before the start counts as 0.
  const wholeDays = Math.max(0, Math.trunc(length / DAY_MS));
  // Midnight on the 3rd to midnight on the 5th is all-day even without the flag, and lasts 2 days,
  // since the closing midnight adds none.
  const isAllDay = !!diaCompleto || (wholeDays > 0 && isMidnight(start) && isMidnight(end));
  // The record counts months from 1, `Date` from 0.
  const begins = dayjs(new Date(start.year, start.month - 1, start.date, start.hour, start.minute));
  const alarms = Object.values(avisos ?? {});
  return {
    ...details,
    id: String(event.idEvento),
    idEvento: String(event.idEvento),
    key: dayKey(wallClockValue(start)),
    idCalendar: String(idCalendario) === '-1' ? INVITATIONS : idCalendario,
    duration: {
      days: wholeDays + (isAllDay ? 0 : 1),
      str: (wholeDays > 1 && event.fechaFinStr) || begins.to(begins.add(length, 'ms'), true),
    },
    startDateObj: start,
    endDateObj: end,
    isAllDay,
    text: titulo,
    description: descripcion,
    location: ubicacion?.ubicacion,
    repeat: repeticion,
    hasAlarms: alarms.length > 0,
    alarms,
    color: color || colorCalendario,
  };
}

/**
 * A record without a start or an end is left out, because `mapEvent` reads the fields of both.
 */
export const getEventsCalendar = ({ events }: { events?: CalendarEventRecord[] }) =>
  soundOnes(events ?? [], (event) => (event.fechaInicioObj && event.fechaFinObj ? mapEvent(event) : []));

type Merge = {
  currentEvents: MappedCalendarEvent[] | null;
  eventsByCalendars: EventsByCalendars;
  reset?: boolean;
  /** The months that the answer is complete for: a held event that starts in them and is missing has been cancelled. */
  months?: MonthWindow;
};

export function coversDay(months: MonthWindow) {
  const first = dayKey(Date.UTC(months.yearStart, months.monthStart, months.dateStart));
  const last = dayKey(Date.UTC(months.yearEnd, months.monthEnd, months.dateEnd));
  // Keys are written "YYYY-MM-DD", so comparing text compares dates. Both ends belong to the
  // window: for June, "2041-06-30" is in and "2041-07-01" is out.
  return (day: string) => day >= first && day <= last;
}

/** A fetched event replaces the held one of its id; without `reset` the held events of other months stay. */
export function getAllEvents({ currentEvents, eventsByCalendars, reset, months }: Merge): MappedCalendarEvent[] {
  const fetched = Object.values(eventsByCalendars).flatMap(({ eventos }) => getEventsCalendar({ events: eventos }));
  const isCovered = months && coversDay(months);
  // Only the day of the start counts: an event that began in May and runs into June survives a
  // fetch of June.
  const kept = reset ? [] : (currentEvents ?? []).filter(({ key }) => !isCovered?.(key));
  const byId = new Map<string, MappedCalendarEvent>();
  // The first event of an id wins, so the fetched ones must come before the kept ones.
  for (const event of [...fetched, ...kept]) if (!byId.has(event.idEvento)) byId.set(event.idEvento, event);
  return [...byId.values()];
}
