/*
 * Drives the foreground and background thunk against a signed-in store, a fake server and fake
 * timers. The tests cover the limits for resuming the socket and raising the security gate, a
 * phone clock that was changed during the absence, and the delayed clearing of notices.
 */
import { fakeServer } from '@test/fakeServer';
import { signedInStore } from '@test/store';
import { beforeEach, expect, test, vi } from 'vitest';
import { notices } from '@/platform/notices';
import { updateCurrentStateApp } from './appLifecycle';

beforeEach(() => {
  vi.useFakeTimers();
});

// Both limits are exclusive: 5000 ms still resumes and 5001 does not, 180,000 ms spares the gate
// and 180,001 raises it.
test.each([
  [5000, 1, false],
  [5001, 0, false],
  [180_000, 0, false],
  [180_001, 0, true],
])('back after %i ms the socket resumes: %i, the gate is due: %s', async (away, resumes, due) => {
  // Noon keeps the absences within one date, so no row crosses into a new day.
  vi.setSystemTime(new Date(2026, 5, 15, 12));
  const store = await signedInStore();
  const server = fakeServer();
  store.dispatch({ type: 'SOCKET_CONNECTION_SUCCESS' });
  // The second, short absence must not lift a gate that is due.
  for (const ms of [away, 100]) {
    store.dispatch(updateCurrentStateApp('background'));
    await vi.advanceTimersByTimeAsync(ms);
    store.dispatch(updateCurrentStateApp('active'));
  }
  const { socket, app } = store.getState();
  expect([socket.reanudarSesion, app.needShowSecurityBiometricModal]).toEqual([resumes, due]);
  // The long absence checks the version once, and the 100 ms one after it adds no call.
  expect(server.callsTo('apps_checkVersion')).toHaveLength(Number(due));
});

// In the first row the clock differs by an hour though only 1000 ms passed; in the second it shows
// 1000 ms while the uptime grew by 600,000. Either measure alone would miss one of them.
test.each([
  ['far behind the leaving', 1000, -3_600_000],
  ['to just after the leaving', 600_000, 1000],
])('a clock that is set %s does not spare the gate', async (_, awake, shownSinceLeaving) => {
  const store = await signedInStore();
  fakeServer();
  const leftAt = Date.now();
  store.dispatch(updateCurrentStateApp('background'));
  await vi.advanceTimersByTimeAsync(awake);
  vi.setSystemTime(leftAt + shownSinceLeaving);
  store.dispatch(updateCurrentStateApp('active'));
  expect(store.getState().app.needShowSecurityBiometricModal).toBe(true);
});

test('a notice that comes after the person has left again is there until their next return', async () => {
  const store = await signedInStore();
  fakeServer();
  const go = (state: 'active' | 'background') => {
    window.quelva.appState.set(state);
    store.dispatch(updateCurrentStateApp(state));
  };
  go('background');
  go('active');
  go('background');
  await notices.show({ channel: { id: 'chats', name: 'Chats' }, body: 'Are you coming?', data: {} });
  // The first return planned a clearing after 3000 ms. It falls due within this wait, while the
  // person is away, and must leave the notice alone.
  await vi.advanceTimersByTimeAsync(4000);
  expect(await notices.displayed()).toHaveLength(1);
  go('active');
  await vi.advanceTimersByTimeAsync(4000);
  expect(await notices.displayed()).toEqual([]);
});
