/*
 * Asks the server for the person's own calendars and for the events of a span of months, and hands
 * each answer to the calendars slice. The prefetch starts both reads after a short wait: the
 * calendars in any case, the events only if the store has a user by then, whose time zone goes
 * with the request.
 */
import { sessionTimeout } from '@/core/sessionScope';
import type { Thunk } from '@/core/store/store';
import { callServer } from '@/service/callServer';
import { getParamsToGetEvents, type MonthWindow } from './CalendarUtils';
import { calendarsSlice } from './calendarsSlice';
import type { CalendarsById, EventsByCalendars } from './records';

const { actions } = calendarsSlice;
const errorType = 'CALENDARS_ERROR';

const PREFETCH_DELAY_MS = 500;

export const getOwnCalendars = () =>
  callServer<{ CalendariosPorId?: CalendarsById } | null>(
    'calendar_listOwnCalendars',
    {},
    { store: (data) => actions.CALENDARS_GET_SUCCESS({ calendars: data?.CalendariosPorId ?? {} }), errorType },
  );

export const getEventsCalendars = ({ timeZone, reset, ...months }: MonthWindow & { reset?: boolean }) =>
  callServer<{ eventosPorCalendario?: EventsByCalendars } | null>(
    'calendar_listEvents',
    { ...months, ...(timeZone && { timezone: timeZone }) },
    {
      // `reset` goes only to the reducer, the months and the zone only to the server.
      store: (data) =>
        actions.CALENDARS_GET_EVENTS_SUCCESS({ eventsByCalendars: data?.eventosPorCalendario ?? {}, reset }),
      errorType,
    },
  );

/** For the way in. It waits by itself, so that the home is drawn first. */
export const prefetchCalendars = (): Thunk => (dispatch, getState) => {
  sessionTimeout(() => {
    void dispatch(getOwnCalendars());
    const { user } = getState().user;
    if (!user) return;
    const today = new Date();
    // getMonth() counts from zero, so in March this asks from January to September.
    const around = { month: today.getMonth(), year: today.getFullYear(), numPreviousMonths: 2, numLaterMonths: 6 };
    void dispatch(getEventsCalendars(getParamsToGetEvents({ ...around, timeZone: user.timeZone })));
  }, PREFETCH_DELAY_MS);
};
