/*
 * Pairs three lists from the store with the state of their loads, so that a form can show either.
 */
import { shallowEqual } from 'react-redux';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useAppSelector } from '@/core/store/hooks';
import {
  getFrequencyCalendar,
  getNotificationsActionsCalendar,
  getNotificationsUnitsCalendar,
} from './actions/calendars';

export type Catalogues = ReturnType<typeof useCatalogues>;

/** The names of repetitions, alarms and their units, each fetched while it is missing. */
export function useCatalogues() {
  // The selector builds a new object at each run. Without `shallowEqual` an unrelated change of
  // the store would render the screen again.
  const held = useAppSelector(
    ({ calendars: { frequency, notificationsActions, notificationsUnits } }) => ({
      frequency,
      notificationsActions,
      notificationsUnits,
    }),
    shallowEqual,
  );
  // The hook is called even with nothing to load, as hooks must run in the same order at each
  // render.
  const frequencyLoad = useLoad(held.frequency ? undefined : getFrequencyCalendar);
  const actionsLoad = useLoad(held.notificationsActions ? undefined : getNotificationsActionsCalendar);
  const unitsLoad = useLoad(held.notificationsUnits ? undefined : getNotificationsUnitsCalendar);
  return { ...held, frequencyLoad, alarmLoads: [actionsLoad, unitsLoad] };
}
