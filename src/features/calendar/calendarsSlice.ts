import { type Cases, defineSlice, typesOf } from '@/core/store/defineSlice';
import type { ActionType } from '@/core/store/store';
import { type Id, sameId } from '@/core/utils/sameId';
import { type MonthWindow, prepareCalendarsToView } from './CalendarUtils';
import { getAllEvents, INVITATIONS } from './mapEvents';
import type {
  CalendarRecord,
  CalendarReportRecord,
  CalendarSelection,
  CalendarsById,
  CatalogueEntry,
  EventsByCalendars,
  MappedCalendarEvent,
  Place,
} from './records';

export type LocalPreferences = {
  selectedCalendars?: CalendarSelection;
  timeZone?: string;
  showEventsInvitation?: boolean;
};

interface CalendarsState {
  calendars: CalendarsById | null;
  mappedEvents: MappedCalendarEvent[] | null;
  /** The months last read. Every held event is in their time zone. */
  months: MonthWindow | null;
  /** Something has changed that could not be read. */
  isBehind: boolean;
  frequency: CatalogueEntry[] | null;
  notificationsActions: CatalogueEntry[] | null;
  notificationsUnits: CatalogueEntry[] | null;
  locations: Place[] | null;
  localPreferences: LocalPreferences;
  /** Announced, and waiting for the person to answer the banner. */
  reports: CalendarReportRecord[];
}

const initial: CalendarsState = {
  calendars: null,
  mappedEvents: null,
  months: null,
  isBehind: false,
  frequency: null,
  notificationsActions: null,
  notificationsUnits: null,
  locations: null,
  localPreferences: {},
  reports: [],
};

const withCalendars = (state: CalendarsState, calendars: CalendarsById) => ({
  calendars: { ...state.calendars, ...prepareCalendarsToView(calendars) },
});

/** An answer of events describes their calendars too, with fewer fields. */
function withCalendarsOf(state: CalendarsState, eventsByCalendars: EventsByCalendars) {
  const described = Object.entries(eventsByCalendars).map(([key, { eventos: _, ...calendar }]) => [
    key,
    { ...state.calendars?.[key], ...calendar, ...(key === INVITATIONS && { idCalendario: INVITATIONS }) },
  ]);
  return withCalendars(state, Object.fromEntries(described));
}

function changeCalendar(state: CalendarsState, id: Id, changes: CalendarRecord) {
  const held = state.calendars?.[id];
  return held ? withCalendars(state, { [id]: { ...held, ...changes } }) : state;
}

type Fetched = { eventsByCalendars: EventsByCalendars };
type Named = { idCalendario: Id; nombre: string; color: string };

const calendarChanges = {
  CALENDARS_ADD_CALENDAR: (state, calendar: Named) =>
    withCalendars(state, {
      [calendar.idCalendario]: state.calendars?.[calendar.idCalendario] ?? {
        ...calendar,
        oculto: false,
        permisos: { puedeEditar: true, puedeEliminar: true },
        tipoCalendario: { idTipoCalendario: 1, nombre: 'Personal' },
      },
    }),
  /** An event without a colour of its own carries its calendar's. */
  CALENDARS_EDIT_CALENDAR: (state, { idCalendario, ...changes }: Named) => {
    const held = state.calendars?.[idCalendario];
    if (!held) return state;
    const follows = ({ idCalendar, color }: MappedCalendarEvent) =>
      sameId(idCalendar, idCalendario) && (color || '') === (held.color || '');
    return {
      ...changeCalendar(state, idCalendario, changes),
      mappedEvents:
        state.mappedEvents?.map((event) => (follows(event) ? { ...event, color: changes.color } : event)) ?? null,
    };
  },
  CALENDARS_DELETE_CALENDAR: (state, { idCalendario }: { idCalendario: Id }) => {
    if (!state.calendars) return state;
    const { [idCalendario]: _, ...calendars } = state.calendars;
    // An event that the person takes part in would show without its calendar too.
    const mappedEvents = state.mappedEvents?.filter(({ idCalendar }) => !sameId(idCalendar, idCalendario)) ?? null;
    return { calendars, mappedEvents };
  },
  CALENDARS_TOGGLE_SHOW_CALENDAR_SUCCESS: (state, { idCalendar, show }: { idCalendar: Id; show: boolean }) =>
    changeCalendar(state, idCalendar, { oculto: !show }),
} satisfies Cases<typeof initial>;

const eventChanges = {
  /** One event comes in the person's own time zone, and would be hours off among events of another. */
  CALENDARS_GET_EVENT_SUCCESS: (state, { eventsByCalendars, timeZone }: Fetched & { timeZone?: string }) => ({
    ...withCalendarsOf(state, eventsByCalendars),
    ...(state.months &&
      state.months.timeZone === timeZone && {
        mappedEvents: getAllEvents({ eventsByCalendars, currentEvents: state.mappedEvents }),
      }),
  }),
  CALENDARS_DELETE_EVENT_SUCCESS: (state, { idEvento }: { idEvento: Id }) =>
    state.mappedEvents
      ? { mappedEvents: state.mappedEvents.filter((event) => !sameId(event.idEvento, idEvento)) }
      : state,
} satisfies Cases<typeof initial>;

export const calendarsSlice = defineSlice(initial, 'CALENDARS_RESET', {
  ...eventChanges,
  ...calendarChanges,
  CALENDARS_GET_SUCCESS: (state, { calendars }: { calendars: CalendarsById }) => withCalendars(state, calendars),

  CALENDARS_GET_EVENTS_SUCCESS: (state, answer: Fetched & { months: MonthWindow; reset?: boolean }) => {
    const reset = answer.reset || state.isBehind || answer.months.timeZone !== state.months?.timeZone;
    return {
      ...withCalendarsOf(state, answer.eventsByCalendars),
      mappedEvents: getAllEvents({ ...answer, reset, currentEvents: state.mappedEvents }),
      months: answer.months,
      isBehind: false,
    };
  },
  CALENDARS_FELL_BEHIND: () => ({ isBehind: true }),

  CALENDARS_GET_FREQUENCY_SUCCESS: (_, frequency: CatalogueEntry[]) => ({ frequency }),
  CALENDARS_GET_UNITS_SUCCESS: (_, notificationsUnits: CatalogueEntry[]) => ({ notificationsUnits }),
  CALENDARS_GET_ACTIONS_SUCCESS: (_, notificationsActions: CatalogueEntry[]) => ({ notificationsActions }),
  CALENDARS_GET_LOCATIONS_SUCCESS: (_, locations: Place[]) => ({ locations }),

  CALENDAR_REPORT: (state, report: CalendarReportRecord) =>
    state.reports.some(({ idPeticionInforme }) => idPeticionInforme === report.idPeticionInforme)
      ? state
      : { reports: [...state.reports, report] },
  CALENDARS_RESET_REPORT: () => ({ reports: [] }),
  CALENDARS_LOCAL_PREFERENCES: (state, changes: LocalPreferences) => ({
    localPreferences: { ...state.localPreferences, ...changes },
  }),
});

export const CALENDAR_CHANGES = typesOf(calendarChanges);

/** An answer of events describes their calendars too. */
export const EVENT_CHANGES: ActionType[] = [...typesOf(eventChanges), ...CALENDAR_CHANGES];
