/*
 * Tests the switch through the hook, as components use it. Each mount is a separate hook instance
 * on one shared store, which shows that the guard against a second switch reaches across
 * instances. The sign-out cases stop a switch at four stages and check that it leaves no alert, no
 * further requests and no stored person.
 */
import { fakeServer, never, refusal } from '@test/fakeServer';
import { signedInStore } from '@test/store';
import { renderHook } from '@testing-library/react';
import { Provider } from 'react-redux';
import { beforeEach, expect, test, vi } from 'vitest';
import * as alerts from '@/components/ui/overlays/showAlert';
import { getCredentials } from '@/core/LocalStore';
import { logout } from '@/features/session/actions/signOut';
import { useAccountSwitch } from './useAccountSwitch';

/**
 * The call that loads a person's record. Holding or refusing it picks the stage at which a switch
 * stops.
 */
const PERSON = 'personas_getDatosPersonaDeIdPersona';
const yes = () => Response.json(1);
/**
 * Echoes the requested id as a number, so the loaded record shows which person was asked for.
 */
const asked = ({ idPersona }: Record<string, unknown>) => ({ idPersona: Number(idPersona) });

beforeEach(() => {
  vi.useFakeTimers();
});

/**
 * The given methods override the defaults, so a row names only what differs from a smooth switch.
 */
async function setUp(methods: Parameters<typeof fakeServer>[0]) {
  const store = await signedInStore();
  const server = fakeServer({ 'u/9': yes, 'u/13': yes, [PERSON]: asked, ...methods });
  const told = vi.spyOn(alerts, 'showAlert').mockClear().mockResolvedValue(0);
  // Returns just the `switchTo` of a new instance, with its own `switching` state.
  const mount = () =>
    renderHook(useAccountSwitch, { wrapper: ({ children }) => <Provider store={store}>{children}</Provider> }).result
      .current.switchTo;
  return { store, server, told, mount };
}

test("the dock's switch is ignored while the screen's runs, and works after it", async () => {
  const { server, told, mount } = await setUp({});
  // Two instances stand for the screen and the dock, both mounted before either switch starts.
  const [fromScreen, fromDock] = [mount(), mount()];
  const results = Promise.all([fromScreen(9), fromDock(13)]);
  await vi.advanceTimersByTimeAsync(2000);
  expect(await results).toEqual([true, false]);
  expect(server.callsTo('u/13')).toEqual([]);
  // The one alert is the first switch's success; the ignored call tells nothing.
  expect(told).toHaveBeenCalledTimes(1);

  void fromDock(13);
  await vi.advanceTimersByTimeAsync(2000);
  expect((await getCredentials())?.idPersona).toBe(13);
});

test.each([
  ['is being asked for', { 'u/9': never }],
  ['loads the person', { [PERSON]: never }],
  ['is being undone', { [PERSON]: () => refusal('No'), 'u/7': never }],
  ['settles', {}],
])('a sign-out while the switch %s tells nothing and leaves nothing', async (_, methods) => {
  const { store, server, told, mount } = await setUp(methods);
  // Started but not awaited, as in three of the rows it would hang until the sign-out.
  const switched = mount()(9);
  await vi.advanceTimersByTimeAsync(100);
  // Marks where the switch's calls end, so that the later ones can be checked apart.
  const before = server.calls.length;
  void store.dispatch(logout('signOut'));
  await vi.advanceTimersByTimeAsync(5000);

  expect(await switched).toBe(false);
  expect(told).not.toHaveBeenCalled();
  expect(server.calls.slice(before).map(({ method }) => method)).toEqual(['android_deleteDevice', 'salir']);
  expect([await getCredentials(), store.getState().user.user]).toEqual([null, null]);
});
