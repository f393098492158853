/*
 * Measures what a dispatch costs when no slice handles its action, in a new store and in one whose
 * fields hold 5000 records each. Both stores are built once and then timed in every round.
 */
import { createAppStore } from '@/app/store/createStore';
import { rootReducer } from '@/app/store/reducers';
import type { AppStore, RootState } from '@/core/store/store';
import { type InAppMeasure, median } from '../measure';

const RECORDS = 5000;
const DISPATCHES = 5000;
const ROUNDS = 21;

const mapValues = (source: object, change: (value: never) => unknown) =>
  Object.fromEntries(Object.entries(source).map(([key, value]) => [key, change(value as never)]));

const records = () => Array.from({ length: RECORDS }, (_, id) => ({ id, nombre: `Registro ${id}` }));

/** Records go into every list, map and empty field, so that slices yet to come are filled too. */
const fill = (field: unknown) => {
  if (Array.isArray(field) || field === null || field === undefined) return records();
  // The field's own entries are spread last and win over a record with the same key; numbers,
  // strings and booleans stay as they are.
  return typeof field === 'object' ? { ...records(), ...field } : field;
};

function fullStore() {
  const store = createAppStore();
  const full = mapValues(store.getState(), (slice: object) => mapValues(slice, fill)) as RootState;
  // Replacing a reducer dispatches an action, so this constant one makes the filled state current.
  // The real reducer then takes over from that state.
  store.replaceReducer(() => full);
  store.replaceReducer(rootReducer);
  return store;
}

function microsecondsPerDispatch(store: AppStore) {
  const began = performance.now();
  for (let count = 0; count < DISPATCHES; count++) store.dispatch({ type: 'HANDLED_BY_NO_SLICE' as never });
  // Milliseconds to microseconds, per dispatch: 10 ms for 5000 dispatches gives 2 µs.
  return ((performance.now() - began) * 1000) / DISPATCHES;
}

export const measure: InAppMeasure = () => {
  const stores = { empty: createAppStore(), full: fullStore() };
  // In turns, so that a busy moment of the machine strikes both alike.
  const rounds = Array.from({ length: ROUNDS }, () => ({
    empty: microsecondsPerDispatch(stores.empty),
    full: microsecondsPerDispatch(stores.full),
  }));
  const ratio = median(rounds.map(({ empty, full }) => full / empty));
  return [
    { name: 'Unhandled action: empty store', value: median(rounds.map(({ empty }) => empty)), unit: 'µs' },
    { name: 'Unhandled action: full store', value: median(rounds.map(({ full }) => full)), unit: 'µs' },
    { name: 'Unhandled action: full against empty', value: ratio, unit: '×', goal: 1.5 },
  ];
};
