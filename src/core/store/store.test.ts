/*
 * Checks the root reducer, the reset lists and the effects together. Much rests on object
 * identity: a reducer that has nothing to change must return the very object it was given.
 */
import { signedInStore } from '@test/store';
import { expect, test, vi } from 'vitest';
import { rootReducer } from '@/app/store/reducers';
import { errorsSlice } from '@/service/errors/errorsSlice';
import { setRoute } from '../navigation/routerSlice';
import { afterAction } from './afterAction';
import { AFTER_SWITCH_RESETS, resetStates } from './resetStates';
import type { Action, ActionType, RootState } from './store';

const initial = rootReducer(undefined, { type: 'RESET' });

// The second type guards the lookup of cases: in a plain object, "toString" would find an
// inherited function.
test('an action that no slice answers does not compile, and would change nothing', () => {
  // @ts-expect-error: a misspelt type
  expect(rootReducer(initial, { type: 'USERS_GET_USER_STATUS' })).toBe(initial);
  // @ts-expect-error: what every object has
  expect(rootReducer(initial, { type: 'toString' })).toBe(initial);
});

test('"RESET" starts every slice anew but the router', async () => {
  const store = await signedInStore();
  store.dispatch(setRoute({ route: 'login' }));
  store.dispatch(errorsSlice.actions.ERRORS_NET_ERROR({ error: 'Roto' }));
  const { router } = store.getState();
  store.dispatch({ type: 'RESET' });
  expect(store.getState()).toEqual({ ...initial, router });
});

test('every listed reset type is answered, and only the slices that must survive a switch or a window do', () => {
  const types: ActionType[] = [];
  resetStates()(((action: Action) => types.push(action.type)) as never, () => initial);
  // Each slice is a shallow copy: equal to its initial state but another object, so even a reset
  // that changes no value shows as a new reference.
  const used = Object.fromEntries(Object.entries(initial).map(([key, slice]) => [key, { ...slice }])) as RootState;
  const all = [...types, ...AFTER_SWITCH_RESETS];
  // Whatever remains here is a type that left every slice untouched.
  expect(all.filter((type) => rootReducer(used, { type }) === used)).toEqual([]);

  const after = all.reduce((state, type) => rootReducer(state, { type }), used);
  const kept = (Object.keys(after) as (keyof RootState)[]).filter((key) => after[key] === used[key]);
  // A slice added without a listed reset type would turn up here.
  expect(kept).toEqual(['router', 'errors', 'audioPlayer']);
});

test('an effect sees the state before and after its action', async () => {
  const store = await signedInStore();
  const seen = vi.fn();
  afterAction('USER_LOGOUT', (_, { before, after }) => seen(before.user.loggedUser, after.user.loggedUser));
  store.dispatch({ type: 'USER_LOGOUT' });
  expect(seen.mock.calls).toEqual([[true, false]]);
});
