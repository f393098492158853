/*
 * Runs `callServer` through a real store against a fake server and checks both the outcome handed
 * back and what the store holds afterwards. The cases cover how failures are sorted and told, when
 * an answer is dropped, what an exception in a callback does, and which value stays when reads and
 * pushes overlap. Each test starts with a newly signed-in store, and `shareUrl` serves as the
 * sample value that calls write.
 */
import { fakeServer, offline, refusal } from '@test/fakeServer';
import { signedInStore } from '@test/store';
import { beforeEach, expect, test } from 'vitest';
import { setShareUrl } from '@/core/navigation/routerSlice';
import { endSessionScope } from '@/core/sessionScope';
import type { AppStore } from '@/core/store/store';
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

// A failure with a response is `refused`, even with HTTP 200, unless the status is 500 or more and
// the body holds no error text. That makes the bare 502 a `noAnswer`. JSON that is not a response
// record is given no response at all, so it counts as `noAnswer` too.
test.each([
  ['a refusal', () => refusal('No puede', 403, '17'), { kind: 'refused', text: 'No puede', errorCodeQel: '17' }],
  ['a refusal inside an HTTP 200', () => refusal('Lleno', 200), { kind: 'refused', text: 'Lleno' }],
  ['an error given as an object', () => refusal({ message: 'Roto' }), { kind: 'refused', text: 'Roto' }],
  ['a gateway without a server', () => new Response('<html>', { status: 502 }), { kind: 'noAnswer', status: 502 }],
  ["a proxy's page with an HTTP 200", () => new Response('<html>'), { kind: 'noAnswer', text: 'Network Error' }],
  ['no connection', offline, { kind: 'noAnswer', text: 'Network Error' }],
  ['a bare null', () => Response.json(null), { kind: 'noAnswer' }],
  ['a bare list', () => Response.json([]), { kind: 'noAnswer' }],
  ['JSON of something on the way', () => Response.json({ message: 'maintenance' }), { kind: 'noAnswer' }],
])('%s settles as a failure and reaches the toast', async (_, m, failure) => {
  fakeServer({ m });
  const outcome = await store.dispatch(callServer('m', {}, { pick: (data: { url: string }) => data.url }));
  expect(outcome).toMatchObject({ ok: false, failure });
  // The toast must show the very text of the outcome. Had the call succeeded, the expected value
  // would be false and the test would fail.
  expect(store.getState().errors.globalError).toBe(!outcome.ok && outcome.failure.text);
});

test.each([
  ['an answer', () => 'late'],
  ['a refusal', () => refusal('late')],
])('%s for an ended session or an older load changes nothing', async (_, m) => {
  fakeServer({ m });
  // This call notes its session when dispatched, so it has to start before the scope ends. The
  // other starts afterwards, in a session that still holds, so that only `stillWanted` can drop
  // it.
  const ofEndedSession = store.dispatch(callServer('m', {}, { store: setShareUrl }));
  endSessionScope('switch');
  const unwanted = store.dispatch(callServer('m', {}, { store: setShareUrl, stillWanted: () => false }));
  for (const outcome of [await ofEndedSession, await unwanted]) {
    expect(outcome).toMatchObject({ ok: false, failure: { kind: 'cancelled' } });
  }
  expect([stored(), store.getState().errors.globalError]).toEqual([null, null]);
});

test('a refused wrapping is the failure of its call, which is not sent', async () => {
  const server = fakeServer({ formatParams: () => refusal('Sin permiso', 200) });
  expect(await store.dispatch(callServer('m'))).toMatchObject({ failure: { kind: 'refused', text: 'Sin permiso' } });
  expect(server.callsTo('m')).toEqual([]);
});

const stumble = () => {
  throw new Error('Cannot destructure');
};

// The last column is the expected `ok`. A read whose callback throws has brought nothing and
// fails, while a write is already done on the server and stays a success. `quiet` does not hold
// back the report in the last row.
test.each([
  ['pick', { pick: stumble }, false],
  ['the store of a read', { store: stumble }, false],
  ['the store of a write', { store: stumble, isWrite: true }, true],
  ['the store of a write whose screen tells its failures', { store: stumble, isWrite: true, quiet: true }, true],
])('an exception in %s is reported and never shown', async (_, options, ok) => {
  const server = fakeServer();
  expect(await store.dispatch(callServer('m', {}, options))).toMatchObject({ ok });
  expect(store.getState().errors.globalError).toBeNull();
  const reported = () => server.callsTo('error_enviarInformeDeError').map(({ params }) => params.errorStr);
  // The action does not wait for its error report, so the test polls for it.
  await expect.poll(reported).toContain('Cannot destructure');
});

// In the second row both reads are out when the push comes, and each puts it back over its own
// answer. In the third, the newer read's store action counts as such a change for the older read,
// whose late answer therefore does not win.
test.each([
  [['older', 'push'], 'pushed'],
  [['push', 'older', 'newer'], 'pushed'],
  [['newer', 'older'], 'newer'],
  [['older', 'newer'], 'newer'],
])('of two reads and a push that arrive as %j, %s stays', async (arrivals, end) => {
  // Each request waits under its name until the test answers it, which lets a row set the order of
  // arrival.
  const answers = new Map<unknown, (data: unknown) => void>();
  fakeServer({ m: ({ name }) => new Promise((resolve) => answers.set(name, resolve)) });
  const read = (name: string) =>
    store.dispatch(callServer('m', { name }, { store: setShareUrl, keepPushed: [setShareUrl('').type] }));
  const reads: Record<string, Promise<unknown>> = { older: read('older'), newer: read('newer') };
  // Both requests must be out before anything arrives; otherwise there would be no resolver to
  // call, and a push would not come during the reads.
  await expect.poll(() => answers.size).toBe(2);
  for (const name of arrivals) {
    if (name === 'push') store.dispatch(setShareUrl('pushed'));
    // `push` has no resolver and no read, so for it this line and the next do nothing.
    answers.get(name)?.(name);
    await reads[name];
  }
  expect(stored()).toBe(end);
  // The first row leaves the newer read unanswered. This settles it after the check, and resolving
  // the others a second time has no effect.
  for (const answer of answers.values()) answer('');
  await Promise.all(Object.values(reads));
});
