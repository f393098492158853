/*
 * Tests the whole switch against a fake server with fake timers. One test starts two switches at
 * once; the others sign out at four different moments of a switch. The alert is replaced by a spy
 * that answers immediately, so a switch can finish without anyone pressing a button.
 */
import { fakeServer, never, refusal } from '@test/fakeServer';
import { signedInStore } from '@test/store';
import { beforeEach, expect, test, vi } from 'vitest';
import * as alerts from '@/components/ui/overlays/showAlert';
import { getCredentials } from '@/core/LocalStore';
import { logout } from '@/features/session/actions/signOut';
import { switchTo } from './switchTo';

const PERSON = 'personas_getDatosPersonaDeIdPersona';
/**
 * The bare number 1 is the one answer that allows a switch.
 */
const yes = () => Response.json(1);
const asked = ({ idPersona }: Record<string, unknown>) => ({ idPersona: Number(idPersona) });

// The switch pauses on a timer before it tells its outcome, so the tests move the clock
// themselves.
beforeEach(() => {
  vi.useFakeTimers();
});

/**
 * `methods` is spread last, so a test can replace a default answer. The spy is cleared because
 * calls from an earlier test would spoil the counts.
 */
async function setUp(methods: Parameters<typeof fakeServer>[0]) {
  const store = await signedInStore();
  const server = fakeServer({ 'u/9': yes, 'u/13': yes, [PERSON]: asked, ...methods });
  const told = vi.spyOn(alerts, 'showAlert').mockClear().mockResolvedValue(0);
  return { store, server, told };
}

test('a second switch is ignored while one runs, and works after it', async () => {
  const { store, server, told } = await setUp({});
  // The first call raises its flag before it waits for anything, so the second returns false
  // without a request to `u/13`.
  const results = Promise.all([store.dispatch(switchTo(9)), store.dispatch(switchTo(13))]);
  await vi.advanceTimersByTimeAsync(2000);
  expect(await results).toEqual([true, false]);
  expect(server.callsTo('u/13')).toEqual([]);
  expect(told).toHaveBeenCalledTimes(1);

  // Shows that the flag was lowered again after the first switch.
  void store.dispatch(switchTo(13));
  await vi.advanceTimersByTimeAsync(2000);
  expect((await getCredentials())?.idPersona).toBe(13);
});

test.each([
  ['is being asked for', { 'u/9': never }],
  ['loads the person', { [PERSON]: never }],
  ['is being undone', { [PERSON]: () => refusal('No'), 'u/7': never }],
  ['settles', {}],
])('a sign-out while the switch %s tells nothing and leaves nothing', async (_, methods) => {
  const { store, server, told } = await setUp(methods);
  const switched = store.dispatch(switchTo(9));
  // In the last row nothing hangs, so 100 ms lands inside the settling pause of 500 ms.
  await vi.advanceTimersByTimeAsync(100);
  const before = server.calls.length;
  void store.dispatch(logout('signOut'));
  await vi.advanceTimersByTimeAsync(5000);

  expect(await switched).toBe(false);
  expect(told).not.toHaveBeenCalled();
  // Only the sign-out's own calls may follow. A reload or an undo going on would add others.
  expect(server.calls.slice(before).map(({ method }) => method)).toEqual(['android_deleteDevice', 'salir']);
  expect([await getCredentials(), store.getState().user.user]).toEqual([null, null]);
});
