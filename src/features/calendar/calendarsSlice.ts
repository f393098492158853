import { defineSlice } from '@/core/store/defineSlice';
import { keepError } from '@/core/store/keepError';
import { prepareCalendarsToView } from './CalendarUtils';
import { getAllEvents, INVITATIONS } from './mapEvents';
import type { CalendarsById, EventsByCalendars, MappedCalendarEvent } from './records';

interface CalendarsState {
  calendars: CalendarsById | null;
  mappedEvents: MappedCalendarEvent[] | null;
  error: string | null;
  updatedCalendarsTimestamp: number | null;
  updatedEventsTimestamp: number | null;
}

type FetchedEvents = { eventsByCalendars: EventsByCalendars; reset?: boolean };

const initial: CalendarsState = {
  calendars: null,
  mappedEvents: null,
  error: null,
  updatedCalendarsTimestamp: null,
  updatedEventsTimestamp: null,
};

export const calendarsSlice = defineSlice(initial, 'CALENDARS_RESET', {
  CALENDARS_GET_SUCCESS: (state, { calendars }: { calendars: CalendarsById }) => ({
    calendars: { ...state.calendars, ...prepareCalendarsToView(calendars) },
    error: null,
    updatedCalendarsTimestamp: Date.now(),
  }),
  CALENDARS_GET_EVENTS_SUCCESS: (state, { eventsByCalendars, reset }: FetchedEvents) => {
    const calendars = { ...state.calendars };
    for (const [key, { eventos: _, ...calendar }] of Object.entries(eventsByCalendars)) {
      calendars[key] = { ...calendars[key], ...calendar, ...(key === INVITATIONS && { idCalendario: INVITATIONS }) };
    }
    const now = Date.now();
    return {
      calendars: prepareCalendarsToView(calendars),
      mappedEvents: getAllEvents({ currentEvents: state.mappedEvents, eventsByCalendars, reset }),
      error: null,
      updatedCalendarsTimestamp: now,
      updatedEventsTimestamp: now,
    };
  },
  CALENDARS_ERROR: keepError,
});
