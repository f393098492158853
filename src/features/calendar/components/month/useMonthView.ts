import { useEffect, useMemo, useState } from 'react';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useOnReturn } from '@/components/ui/screen/useOnReturn';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { getOwnCalendars, saveCalendarLocalPreferences } from '../../actions/calendars';
import { getEventsCalendars } from '../../actions/events';
import { dayKey, filterCalendarsNotHidden, getParamsToGetEvents } from '../../CalendarUtils';
import { coversDay, INVITATIONS } from '../../mapEvents';
import type { CalendarSelection } from '../../records';
import type { Wall } from '../../wallClock';

const MONTHS_AROUND = 2;
const PAGING_REST_MS = 1000;

export type CalendarChoice = ReturnType<typeof useCalendarChoice>;

/** Which calendars show, and in which time zone. It lasts as long as the session. */
export function useCalendarChoice() {
  const dispatch = useAppDispatch();
  const held = useAppSelector((state) => state.calendars.calendars);
  const preferences = useAppSelector((state) => state.calendars.localPreferences);
  const ownZone = useAppSelector(({ user }) => user.user?.timeZone);
  const { selectedCalendars: saved, timeZone = ownZone, showEventsInvitation = true } = preferences;
  // Always asked for: those that came with events are only the ones that have some.
  useOnReturn(useLoad(getOwnCalendars).refresh);

  // A saved choice leaves out the calendars that it didn't know. Those that arrive while it is on show join it.
  const [knownAtFirst] = useState(() => (saved ? held : null));
  const selectedCalendars = useMemo((): CalendarSelection => {
    const entries = Object.keys(filterCalendarsNotHidden(held)).map((id) => [
      id,
      id === INVITATIONS ? { selected: showEventsInvitation } : (saved?.[id] ?? { selected: !knownAtFirst?.[id] }),
    ]);
    return { ...saved, ...Object.fromEntries(entries) };
  }, [held, saved, knownAtFirst, showEventsInvitation]);

  useEffect(() => {
    if (saved && Object.keys(selectedCalendars).some((id) => !saved[id]))
      dispatch(saveCalendarLocalPreferences({ selectedCalendars }));
  }, [dispatch, saved, selectedCalendars]);

  return useMemo(
    () => ({ calendars: held ?? {}, selectedCalendars, timeZone, showEventsInvitation }),
    [held, selectedCalendars, timeZone, showEventsInvitation],
  );
}

const monthsAround = (centre: number, timeZone?: string) =>
  getParamsToGetEvents({
    year: Math.floor(centre / 12),
    month: centre % 12,
    timeZone,
    numPreviousMonths: MONTHS_AROUND,
    numLaterMonths: MONTHS_AROUND,
  });

/** Keeps the months around the one on show loaded. They move once the paging rests beyond them, or in another year. */
export function useMonthsLoad(month: number, day: Wall, timeZone?: string) {
  const [centre, setCentre] = useState(month);
  const isFar = Math.abs(month - centre) > MONTHS_AROUND || Math.floor(month / 12) !== Math.floor(centre / 12);
  useEffect(() => {
    if (!isFar) return;
    const timer = setTimeout(() => setCentre(month), PAGING_REST_MS);
    return () => clearTimeout(timer);
  }, [isFar, month]);

  const load = useLoad(getEventsCalendars, monthsAround(centre, timeZone));

  const { months: held, isBehind } = useAppSelector((state) => state.calendars);
  const inZone = !!held && held.timeZone === timeZone;
  const isAwaited =
    coversDay(monthsAround(isFar ? month : centre))(dayKey(day)) && !(inZone && coversDay(held)(dayKey(day)));
  // A cancelled reading has given way to a newer one of the same months.
  const hasFailed = !!load.failure && (load.failure.kind !== 'cancelled' || isAwaited);
  return {
    retry: load.retry,
    failed: hasFailed || (isBehind && !load.loading),
    /** The held events are in the zone on show. */
    inZone,
    /** Nothing can be said yet about the day. */
    isAwaited: isAwaited || !inZone,
  };
}
