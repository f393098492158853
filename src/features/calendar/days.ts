import { AppColors } from '@/components/ui/theme';
import { DAY_MS } from '@/core/utils/durations';
import { wallClockValue } from '@/core/utils/serverTime';
import { sortByKeys } from '@/core/utils/sortByKeys';
import type { CalendarSelection, CalendarsById, MappedCalendarEvent } from './records';
import { hourText, startOfDay, type Wall } from './wallClock';

export const DAYS_IN_VIEW = 42;
const MOST_DOTS = 4;

/** Months are counted from January of the year 0, so that they can be added and compared. */
export const monthOf = (day: Wall) => new Date(day).getUTCFullYear() * 12 + new Date(day).getUTCMonth();
export const firstDayOf = (month: number): Wall => Date.UTC(Math.floor(month / 12), month % 12);

/** The Monday with which a month's six weeks begin. */
export function firstInView(month: number): Wall {
  const first = firstDayOf(month);
  return first - ((new Date(first).getUTCDay() + 6) % 7) * DAY_MS;
}

type Choice = { calendars: CalendarsById; selectedCalendars: CalendarSelection; showEventsInvitation: boolean };

export function isShown({ idCalendar, estasInvitado }: MappedCalendarEvent, choice: Choice) {
  const calendar = choice.calendars[idCalendar];
  if (estasInvitado?.estado === 'RECHAZADO') return false;
  if (estasInvitado && choice.showEventsInvitation) return true;
  return !!calendar && !calendar.oculto && !!choice.selectedCalendars[idCalendar]?.selected;
}

/** Worked out once, since each month and each day that is looked at goes through every event. */
export type EventOnDays = { event: MappedCalendarEvent; first: Wall; last: Wall };

/** With its first and last day. An end at midnight takes nothing of that day, and an open end runs up to today. */
export function onItsDays(event: MappedCalendarEvent, today: Wall): EventOnDays {
  const first = startOfDay(wallClockValue(event.startDateObj));
  const end = wallClockValue(event.endDateObj);
  const last = event.isAllDay ? startOfDay(end) - DAY_MS : startOfDay(end - 1);
  return { event, first, last: Math.max(first, event.fechaFinIndeterminada ? Math.min(last, today) : last) };
}

/** The colours of the dots of each day in view. Its work is bounded by those days, however long an event lasts. */
export function getMarkedDates(events: EventOnDays[], calendars: CalendarsById, from: Wall) {
  const dots = Array.from({ length: DAYS_IN_VIEW }, (): string[] => []);
  for (const { event, first, last } of events) {
    const calendar = calendars[event.idCalendar];
    const color = calendar ? calendar.color || AppColors.darkGray : 'red';
    const until = Math.min(DAYS_IN_VIEW - 1, (last - from) / DAY_MS);
    for (let index = Math.max(0, (first - from) / DAY_MS); index <= until; index++) {
      if (dots[index]?.length !== MOST_DOTS) dots[index]?.push(color);
    }
  }
  return dots;
}

/** How a timed event of several days shows on one of them: filling it, or ending in it at that time. */
export type DayEvent = MappedCalendarEvent & { fakeData?: { isAllDay?: boolean; endsAt?: string } };

export type DayRow = {
  event: DayEvent;
  /** "all-day", or the time at which it begins on this day. */
  section: string;
  opensSection: boolean;
};

export const ALL_DAY = 'all-day';

export function prepareData(events: EventOnDays[], day: Wall): DayRow[] {
  const rows = events.flatMap(({ event, first, last }): Omit<DayRow, 'opensSection'> | [] => {
    if (day < first || day > last) return [];
    if (event.isAllDay) return { event, section: ALL_DAY };
    if (day === first) return { event, section: hourText(wallClockValue(event.startDateObj)) };
    const end = wallClockValue(event.endDateObj);
    if (end >= day + DAY_MS) return { event: { ...event, fakeData: { isAllDay: true } }, section: ALL_DAY };
    return { event: { ...event, fakeData: { endsAt: hourText(end).replace(/^0/, '') } }, section: '00:00' };
  });
  return sortByKeys(
    rows,
    ({ section }) => Number(section !== ALL_DAY),
    ({ event }) => wallClockValue(event.startDateObj),
  ).map((row, index, sorted) => ({ ...row, opensSection: row.section !== sorted[index - 1]?.section }));
}
