import { fakeServer, offline, refusal } from '@test/fakeServer';
import { signedInStore } from '@test/store';
import { beforeEach, expect, test } from 'vitest';
import { setShareUrl } from '@/core/navigation/routerSlice';
import { endSessionScope } from '@/core/sessionScope';
import type { AppStore, RootState } from '@/core/store/store';
import { callServer } from './callServer';

let store: AppStore;
const stored = () => store.getState().router.shareUrl;

beforeEach(async () => {
  store = await signedInStore();
});

test('the result is stored before the caller gets it', async () => {
  fakeServer({ m: () => ({ url: 'new' }) });
  const pick = (data: { url: string }) => data.url;
  const outcome = await store.dispatch(callServer('m', {}, { pick, store: setShareUrl }));
  expect([outcome, stored()]).toEqual([{ ok: true, data: 'new' }, 'new']);
});

test.each([
  ['a refusal', () => refusal('No puede', 403, '17'), { kind: 'refused', text: 'No puede', errorCodeQel: '17' }],
  ['a refusal inside an HTTP 200', () => refusal('Lleno', 200), { kind: 'refused', text: 'Lleno' }],
  ['an error given as an object', () => refusal({ message: 'Roto' }), { kind: 'refused', text: 'Roto' }],
  ['a gateway without a server', () => new Response('<html>', { status: 502 }), { kind: 'noAnswer', status: 502 }],
  ["a proxy's page with an HTTP 200", () => new Response('<html>'), { kind: 'noAnswer', text: 'Network Error' }],
  ['no connection', offline, { kind: 'noAnswer', text: 'Network Error' }],
  ['an answer of another shape', () => null, { kind: 'fault' }],
])('%s settles as a failure and reaches the toast', async (_, m, failure) => {
  fakeServer({ m });
  const outcome = await store.dispatch(callServer('m', {}, { pick: (data: { url: string }) => data.url }));
  expect(outcome).toMatchObject({ ok: false, failure });
  expect(store.getState().errors.globalError).toBe(!outcome.ok && outcome.failure.text);
});

test.each([
  ['Login incorrecto', 'Login incorrecto'],
  ['TOKEN inválido: caducado', null],
])('"%s" leaves %s in the slice of the caller, who is told either way', async (text, inSlice) => {
  fakeServer({ m: () => refusal(text) });
  const outcome = await store.dispatch(callServer('m', {}, { errorType: 'USER_LOGIN_ERROR' }));
  expect(store.getState().user.error).toBe(inSlice);
  expect(outcome).toMatchObject({ failure: { text } });
});

test.each([
  ['an answer', () => 'late'],
  ['a refusal', () => refusal('late')],
])('%s for an ended session or an older load changes nothing', async (_, m) => {
  fakeServer({ m });
  const ofEndedSession = store.dispatch(callServer('m', {}, { store: setShareUrl }));
  endSessionScope('switch');
  const unwanted = store.dispatch(callServer('m', {}, { store: setShareUrl, stillWanted: () => false }));
  for (const outcome of [await ofEndedSession, await unwanted]) {
    expect(outcome).toMatchObject({ ok: false, failure: { kind: 'cancelled' } });
  }
  expect([stored(), store.getState().errors.globalError]).toEqual([null, null]);
});

test.each([
  [undefined, 'before'],
  ['pushed', 'pushed'],
])('a change shown at once is undone by a failure unless a newer record came (%s)', async (newer, end) => {
  fakeServer({ m: offline });
  const record = (state: RootState) => state.router.shareUrl;
  const optimistic = { show: setShareUrl('shown'), undo: setShareUrl('before'), record };
  const settled = store.dispatch(callServer('m', {}, { optimistic }));
  expect(stored()).toBe('shown');
  if (newer) store.dispatch(setShareUrl(newer));
  await settled;
  expect(stored()).toBe(end);
});
