import type { CalendarsById } from './records';

const CALENDAR_TYPE_IDS = { personal: 1, tasks: 2, activities: 3 } as const;
const STORE_NET = 11;
const VISITS_NET = 20;

export const getTypeCalendarId = (type: keyof typeof CALENDAR_TYPE_IDS) => CALENDAR_TYPE_IDS[type];

export const prepareCalendarsToView = (calendars: CalendarsById): CalendarsById =>
  Object.fromEntries(
    Object.entries(calendars).map(([key, calendar]) => {
      const netType = calendar.red?.tipoRed?.idTipoRed;
      const isOwn = !(calendar.red && calendar.grupo);
      return [key, { ...calendar, isOwn, isReservation: netType === STORE_NET, isVisiting: netType === VISITS_NET }];
    }),
  );

type Around = { month: number; year: number; timeZone?: string; numPreviousMonths: number; numLaterMonths: number };

export type MonthWindow = ReturnType<typeof getParamsToGetEvents>;

/** From the first day of one month to the last of another. Months count from 0. */
export function getParamsToGetEvents({ month, year, timeZone, numPreviousMonths, numLaterMonths }: Around) {
  const first = new Date(year, month - numPreviousMonths, 1);
  const last = new Date(year, month + numLaterMonths + 1, 0);
  return {
    yearStart: first.getFullYear(),
    monthStart: first.getMonth(),
    dateStart: 1,
    yearEnd: last.getFullYear(),
    monthEnd: last.getMonth(),
    dateEnd: last.getDate(),
    timeZone,
  };
}
