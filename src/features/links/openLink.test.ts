/*
 * Checks what a press on a link in a text does: open it outside, refuse it with a toast, ignore
 * it, or decode it as one of the app's own. `press` runs the real `openLink` against a new store
 * with `linking.openURL` replaced by a spy, so the tests read the spy's calls and the toast list.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { createAppStore } from '@/app/store/createStore';
import { toasts } from '@/components/ui/overlays/noticeList';
import { getStore } from '@/core/store/store';
import { t } from '@/i18n';
import { linking } from '@/platform/linking';
import { setLinkRouter } from './decodeLink';
import { openLink } from './openLink';

// The toast list is not part of the new store, so it is emptied separately; a toast left by one
// case would fail the next.
beforeEach(() => {
  createAppStore();
  toasts.set([]);
});

/**
 * The action is not awaited: the result has just the addresses opened by the time `dispatch`
 * returns.
 */
function press(address: string | undefined, setBusy?: (busy: boolean) => void) {
  const openURL = vi.spyOn(linking, 'openURL').mockResolvedValue();
  getStore().dispatch(openLink(address, setBusy));
  return openURL.mock.calls.flat();
}

test.each([
  ['HTTPS://Example.org/A?b=C', 'HTTPS://Example.org/A?b=C'],
  ['mailto:ana@example.org', 'mailto:ana@example.org'],
  ['tel:600123123', 'tel:600123123'],
  [' www.example.org ', 'http://www.example.org'],
  ['example.org/http-guide?next=https://a.b', 'http://example.org/http-guide?next=https://a.b'],
  ['example.org:8080/a', 'http://example.org:8080/a'],
  ['//example.org/a', 'http://example.org/a'],
])('%s opens as %s', (address, opened) => {
  expect(press(address)).toEqual([opened]);
});

// An "http" further on in the text does not make up for the scheme at its start.
test.each([
  'javascript:alert(1)//http',
  'java\nscript:alert(1)',
  'intent://scan/#Intent;scheme=http;end',
  'file:///data/data/app/secrets',
  'data:text/html,<script>1</script>',
  'quelvaapp://quelva?x=1',
  'sms:600123123',
  '/a/path/without/host',
])('%j is refused, and the person is told', (address) => {
  expect(press(address)).toEqual([]);
  expect(toasts.get()).toEqual([{ text: t('MSG_no_se_pudo_abrir_el_enlace') }]);
});

test.each([undefined, '', '#'])('%j leads nowhere and says nothing', (address) => {
  expect(press(address)).toEqual([]);
  expect(toasts.get()).toEqual([]);
});

test('a mention is decoded on the device, and keeps the text busy until the person is open', async () => {
  const opened: unknown[] = [];
  setLinkRouter((link) => async () => void opened.push(link.data));
  const setBusy = vi.fn();
  expect(press(`${location.origin}/abrir-ventana-personas#57`, setBusy)).toEqual([]);
  // Right after the press only `true` has been reported. The `false` follows once the router's
  // promise settles, hence the wait below.
  expect([opened, setBusy.mock.calls]).toEqual([[{ tipo: 'persona', idPersona: 57 }], [[true]]]);
  await vi.waitFor(() => expect(setBusy).toHaveBeenLastCalledWith(false));
});
