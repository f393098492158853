/*
 * Checks which failures reach the person, and whether as a toast, a banner or an alert. The three
 * overlays are mocked so that their calls can be read, while a fake server refuses, fails or stays
 * out of reach. The toast and banner tests render the component, which reacts to the error in the
 * store; the alert test only needs its module imported, because the watcher for failed links is
 * registered on loading.
 */
import { fakeServer, offline, refusal } from '@test/fakeServer';
import { signedInStore } from '@test/store';
import { act, render } from '@testing-library/react';
import { Provider } from 'react-redux';
import { expect, test, vi } from 'vitest';
import { noAnswerText } from '@/components/ui/overlays/failures';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { showBanner } from '@/components/ui/overlays/showBanner';
import { showToast } from '@/components/ui/overlays/showToast';
import { closeLinks, getExpiredLinks } from '@/features/links/actions';
import { t } from '@/i18n';
import { network } from '@/platform/network';
import { callServer, saveOnServer } from '@/service/callServer';
import { DropdownAlertError } from './DropdownAlertError';

vi.mock('@/components/ui/overlays/showAlert');
vi.mock('@/components/ui/overlays/showBanner');
vi.mock('@/components/ui/overlays/showToast');

const setValues = saveOnServer('m', {}, { repeatable: true });
/**
 * Makes a new response for each call, as a body can be read only once.
 */
const gateway = () => new Response('', { status: 502 });

// The expected texts are functions, so they are looked up when the row runs.
test.each([
  ['a refused write', saveOnServer('m'), () => refusal('No puede'), () => ['No puede']],
  ['a repeated write that meets a gateway', setValues, gateway, () => [t('MSG_se_ha_producido_un_error')]],
  ['a repeated write without a connection', setValues, offline, () => [noAnswerText()]],
  ['a write that may have gone through', saveOnServer('m'), gateway, () => [t('MVL_puede_que_ya_este_hecho')]],
  ['a write whose caller tells it', saveOnServer('m', {}, { quiet: true }), gateway, () => []],
  ['a read that meets a gateway', callServer('m'), gateway, () => []],
])('what the toast says of %s', async (_, action, m, told) => {
  vi.mocked(showToast).mockClear();
  fakeServer({ m });
  const store = await signedInStore();
  render(
    <Provider store={store}>
      <DropdownAlertError handleLogout={() => {}} />
    </Provider>,
  );
  // Lets the component's effect run on the new error before the toasts are counted.
  await act(() => store.dispatch(action));
  // Flattening the arguments checks their number too: one toast with nothing but its text, or none
  // at all.
  expect(vi.mocked(showToast).mock.calls.flat()).toEqual(told());
});

test.each([
  ['a read', callServer('m'), 1],
  ['a write, whose toast has said so', setValues, 0],
])('the banner of %s without a connection', async (_, action, banners) => {
  vi.useFakeTimers();
  // Stays offline for both of the component's checks; a single connected answer would end them
  // without a banner.
  vi.spyOn(network, 'fetch').mockResolvedValue({ isConnected: false });
  vi.mocked(showBanner).mockClear().mockResolvedValue('timeout');
  fakeServer({ m: offline });
  const store = await signedInStore();
  render(
    <Provider store={store}>
      <DropdownAlertError handleLogout={() => {}} />
    </Provider>,
  );
  await act(async () => {
    // Not awaited, because the clock has to be moved by hand meanwhile.
    void store.dispatch(action);
    // Two checks 500 ms apart put the banner about 1000 ms after the error, well inside this span.
    await vi.advanceTimersByTimeAsync(3000);
  });
  expect(showBanner).toHaveBeenCalledTimes(banners);
});

test.each([
  ['a refused link', closeLinks(4), () => refusal('Es de otra persona'), ['Es de otra persona']],
  ['links that meet a gateway', getExpiredLinks(), gateway, []],
  ['any other refusal', saveOnServer('m'), () => refusal('No puede'), []],
])('what an alert says of %s', async (_, action, m, told) => {
  vi.mocked(showAlert).mockClear();
  // The same answer serves all three methods. The alert goes by the method's prefix, so a refusal
  // from m raises none.
  fakeServer({ m, enlaces_cerrarEnlace: m, enlaces_getEnlacesCaducablesDeIdPersona: m });
  const store = await signedInStore();
  await store.dispatch(action);
  expect(vi.mocked(showAlert).mock.calls.map(([, text]) => text)).toEqual(told);
});
