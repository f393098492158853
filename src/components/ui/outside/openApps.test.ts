/*
 * Checks the three answers of `maybeOpenURL` and what each one opens. The addresses opened are
 * read from the `window.quelva.linking` object, where `installedSchemes` decides which apps exist,
 * and the alert is a mock whose button the test presses itself. Both are shared by the tests, so
 * they are reset before each.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { linking } from '@/platform/linking';
import { showAlert } from '../overlays/showAlert';
import { maybeOpenURL } from './openApps';

vi.mock('../overlays/showAlert', () => ({ showAlert: vi.fn() }));

const STORE_PAGE = 'https://play.google.com/store/apps/details?id=com.example.phone';
const phone = { url: 'phoneapp://call/1', config: { appName: 'phone', playStoreId: 'com.example.phone' } };
const opened = () => window.quelva.linking.opened;

beforeEach(() => {
  vi.mocked(showAlert).mockClear();
  vi.spyOn(window, 'open').mockReturnValue(null);
  Object.assign(window.quelva.linking, { opened: [], installedSchemes: [] });
});

it('opens an installed app and nothing else', async () => {
  window.quelva.linking.installedSchemes = ['phoneapp'];
  expect(await maybeOpenURL({ ...phone, alertMessage: { title: 'Falta', body: 'Instálala' } })).toBe('opened');
  expect(opened()).toEqual([phone.url]);
  expect(showAlert).not.toHaveBeenCalled();
});

it('opens the store page of a missing app', async () => {
  expect(await maybeOpenURL(phone)).toBe('missing');
  // The answer does not wait for the store page to open, hence the polling.
  await vi.waitFor(() => expect(opened()).toEqual([STORE_PAGE]));
});

it("opens the store page only after the alert's button", async () => {
  const callback = vi.fn();
  await maybeOpenURL({ ...phone, alertMessage: { title: 'Falta', body: 'Instálala', callback } });
  await vi.waitFor(() => expect(showAlert).toHaveBeenCalled());
  const [, , buttons, options] = vi.mocked(showAlert).mock.calls[0] ?? [];
  // Nothing may open while the alert is up, and it must not be cancelable, so its button is the
  // one way on.
  expect([opened(), options]).toEqual([[], { cancelable: false }]);

  buttons?.[0]?.onPress?.();
  expect(callback).toHaveBeenCalledOnce();
  expect(opened()).toEqual([STORE_PAGE]);
});

it('answers that an installed app refused, and opens no store page', async () => {
  // The error carries no `code`, so it must not be taken for a missing app.
  vi.spyOn(linking, 'openURL').mockRejectedValueOnce(new Error('denied'));
  expect([await maybeOpenURL(phone), opened()]).toEqual(['failed', []]);
});
