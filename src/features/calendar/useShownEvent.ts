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
  const ownZone = useAppSelector(({ user }) => user.user?.timeZone);
  const heldZone = useAppSelector(({ calendars }) => calendars.months?.timeZone);
  const inAnyZone = useAppSelector(({ calendars }) =>
    calendars.mappedEvents?.find((event) => event.idEvento === idEvento),
  );
  // The month hands an event over in the zone that it shows; other screens, in the person's own.
  const [zone] = useState(inAnyZone && spanOf(inAnyZone) === spanOf(given) ? heldZone : ownZone);
  const held = heldZone === zone ? inAnyZone : undefined;
  // What was held before may be older than what the screen was opened with. A deleted event stays as it was last.
  const [shown, setShown] = useState({ held, event: given });
  if (held && held !== shown.held)
    setShown({ held, event: spanOf(held) === spanOf(given) ? { ...held, fakeData } : held });
  return shown.event;
}
