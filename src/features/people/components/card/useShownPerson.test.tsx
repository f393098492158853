/*
 * Checks which record the hook settles on for an opened card, and how often it asks the server.
 * The table covers the lookup on opening; the other tests cover merging with the directory and
 * live states, and reading again after a reconnection. Each renders the hook inside a Provider
 * with a signed-in store, against a fake server.
 */
import { fakeServer, offline } from '@test/fakeServer';
import { signedInStore } from '@test/store';
import { act, renderHook } from '@testing-library/react';
import { Provider } from 'react-redux';
import { expect, test, vi } from 'vitest';
import type { PersonRecord } from '@/core/records';
import { setPersonalStatus } from '../../actions/personalStatus';
import { usersSlice } from '../../usersSlice';
import { useShownPerson } from './useShownPerson';

/**
 * The two records differ only in their schema names, and those alone decide whether the hook looks
 * the person up.
 */
const partial: PersonRecord = { idPersona: 8, nombre: 'Given', __schema: ['persona-mensaje-chat-custom-movil'] };
const complete: PersonRecord = { ...partial, __schema: ['v2-persona-completa'] };
/**
 * Carries no schema, so it counts as partial as well; the expected single lookup shows that a
 * partial answer does not start another one.
 */
const found = () => [{ idPersona: 8, nombre: 'Found' }];

// After the title come the record given, the server's answer, the name expected in the end and the
// number of lookups.
test.each([
  ['a complete record', complete, found, 'Given', 0],
  ['a partial one, whose lookup is partial too', partial, found, 'Found', 1],
  ['a partial one of oneself', { ...partial, idPersona: 7 }, found, 'Ana', 0],
  ['a failing server', partial, offline, 'Given', 1],
  ['a person unknown to the server', partial, () => [], undefined, 1],
])('a card opened with %s', async (_, given, answer, shown, lookups) => {
  vi.useFakeTimers();
  const store = await signedInStore();
  const server = fakeServer({ personas_getPersonasDeIdsPersonas: answer });
  const { result } = renderHook(() => useShownPerson(given), {
    wrapper: ({ children }) => <Provider store={store}>{children}</Provider>,
  });
  // The very same object is expected on the first render, before any lookup has been answered.
  expect(result.current).toBe(given);
  // The second round leaves time for an unwanted repeated lookup, which the count below would then
  // reveal.
  for (const _round of [1, 2]) await act(() => vi.advanceTimersByTimeAsync(100));
  expect(result.current?.nombre).toBe(shown);
  expect(server.callsTo('personas_getPersonasDeIdsPersonas')).toHaveLength(lookups);
});

test("the directory's partial entry keeps the other fields, and a manager's change wins over an earlier push", async () => {
  const store = await signedInStore();
  fakeServer();
  const given = { ...complete, email: 'bea@example.org' };
  const { result } = renderHook(() => useShownPerson(given), {
    wrapper: ({ children }) => <Provider store={store}>{children}</Provider>,
  });
  await act(async () => {
    // This entry has no email, so the email expected below can only come from the record that the
    // card was opened with.
    store.dispatch(usersSlice.actions.USERS_GET_USERS_SUCCESS({ users: [{ ...partial, nombre: 'Renamed' }] }));
    store.dispatch(usersSlice.actions.USERS_GET_USERS_STATUS({ statusByUser: { 8: { idEstadoPersona: 4 } } }));
    // Runs after the push of state 4, so state 6 must be the one left.
    await store.dispatch(setPersonalStatus({ idPersonaEstado: 8, idEstadoPersona: 6 }));
  });
  expect(result.current).toMatchObject({ nombre: 'Renamed', email: given.email, estado: { idEstadoPersona: 6 } });
});

test('an open card is read again after a gap in the pushes, and keeps what it has when nobody is found', async () => {
  vi.useFakeTimers();
  const store = await signedInStore();
  // The fake server reads this variable at each call, so reassigning it changes the next answer.
  let answer: PersonRecord[] = [{ ...complete, nombre: 'Renamed' }];
  fakeServer({ personas_getPersonasDeIdsPersonas: () => answer });
  const { result } = renderHook(() => useShownPerson(complete), {
    wrapper: ({ children }) => <Provider store={store}>{children}</Provider>,
  });
  const reconnect = () =>
    act(async () => {
      store.dispatch({ type: 'SOCKET_CONNECTION_SUCCESS', data: {} });
      await vi.advanceTimersByTimeAsync(100);
    });
  await reconnect();
  expect(result.current?.nombre).toBe('Renamed');
  // A forced lookup that finds nobody leaves the earlier result in place, unlike the unforced one
  // in the table, which ends in undefined.
  answer = [];
  await reconnect();
  expect(result.current?.nombre).toBe('Renamed');
});
