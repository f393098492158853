import { useState } from 'react';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { useOnReconnect } from '@/service/socket/useOnReconnect';
import { refreshEvent } from './actions/events';
import type { DayEvent } from './days';

const spanOf = ({ startDateObj, endDateObj }: DayEvent) => JSON.stringify([startDateObj, endDateObj]);

/** The event that a screen was opened with, as it is now: another phone or a colleague may change it meanwhile. */
export function useShownEvent(given: DayEvent): DayEvent {
  const dispatch = useAppDispatch();
  const { idEvento, repeat, fakeData } = given;
  useOnReconnect(() => dispatch(refreshEvent({ idEvento, isRecurrent: !!repeat?.esRepeticion })));
  // Events held in another time zone would show other hours.
  const held = useAppSelector(({ calendars, user }) =>
    calendars.months?.timeZone === user.user?.timeZone
      ? calendars.mappedEvents?.find((event) => event.idEvento === idEvento)
      : undefined,
  );
  // What was held before may be older than what the screen was opened with. A deleted event stays as it was last.
  const [shown, setShown] = useState({ held, event: given });
  if (held && held !== shown.held)
    setShown({ held, event: spanOf(held) === spanOf(given) ? { ...held, fakeData } : held });
  return shown.event;
}
