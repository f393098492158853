import { sortByKeys } from '@/core/utils/sortByKeys';
import type { CalendarRecord, CalendarsById, MappedCalendarEvent } from './records';

const CALENDAR_TYPE_IDS = { personal: 1, tasks: 2, activities: 3 } as const;
const STORE_NET = 11;
const VISITS_NET = 20;
const GENERAL_GROUP = 1;

/** "YYYY-MM-DD" of a `wallClockValue`. Such keys compare as their days do. */
export const dayKey = (wallClock: number) => new Date(wallClock).toISOString().slice(0, 10);

export const getTypeCalendarId = (type: keyof typeof CALENDAR_TYPE_IDS) => CALENDAR_TYPE_IDS[type];

export const prepareCalendarsToView = (calendars: CalendarsById): CalendarsById =>
  Object.fromEntries(
    Object.entries(calendars).map(([key, calendar]) => {
      const netType = calendar.red?.tipoRed?.idTipoRed;
      const isOwn = !(calendar.red && calendar.grupo);
      return [key, { ...calendar, isOwn, isReservation: netType === STORE_NET, isVisiting: netType === VISITS_NET }];
    }),
  );

export const filterCalendarsNotHidden = (calendars: CalendarsById | null): CalendarsById =>
  Object.fromEntries(Object.entries(calendars ?? {}).filter(([, { oculto }]) => !oculto));

type Guarded = Pick<MappedCalendarEvent, 'permisos'>;

export const canEdit = ({ permisos }: Guarded) => !!permisos?.puedeEditar;
export const canDelete = ({ permisos }: Guarded) => !!permisos?.puedeEliminar;
export const canCancelResourceReservation = ({ permisos }: Guarded) => !!permisos?.puedeCancelar;

/** As with publishing: where a one-way net's group has identities, only those who hold one may add to it. */
export function userCanAccessSharedCalendar({ red, grupo }: Pick<CalendarRecord, 'red' | 'grupo'>) {
  if (Number(grupo?.idGrupo) === GENERAL_GROUP) return false;
  return (
    !(red?.unidireccionalidad && Number(grupo?.numIdentidadesGrupo) > 0) || Number(grupo?.numIdentidadesPersona) > 0
  );
}

/** The calendars of a type that new events may go into, the person's own first. */
export const filterCalendarsToSelector = (calendars: CalendarsById | null, idTypeCalendar?: number) =>
  sortByKeys(
    Object.values(filterCalendarsNotHidden(calendars)),
    ({ isOwn }) => Number(!isOwn),
    ({ nombre }) => nombre,
  )
    .filter(({ tipoCalendario }) => !!idTypeCalendar && tipoCalendario?.idTipoCalendario === idTypeCalendar)
    .filter((calendar) => !calendar.isReservation && (calendar.isOwn || userCanAccessSharedCalendar(calendar)));

type Around = { month: number; year: number; timeZone?: string; numPreviousMonths: number; numLaterMonths: number };

export type MonthWindow = Omit<ReturnType<typeof getParamsToGetEvents>, 'timeZone'> & { timeZone?: string };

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
