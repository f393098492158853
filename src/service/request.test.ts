/*
 * Sends calls through `request` to a fake server and checks what arrives: credentials, parameters
 * as text, the wrapping step that precedes most hosts' calls, and the position of what is
 * published. The fake server takes handlers by method name, with `formatParams` as the wrapping
 * step. Tests about waiting run on fake timers, so a whole minute passes at once.
 */
import { fakeServer, never, offline, refusal } from '@test/fakeServer';
import { session, signedInStore } from '@test/store';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { AppConfig } from '@/core/AppConfig';
import { geolocation } from '@/platform/geolocation';
import { formatDuration, getResponseRequestLogs } from './log/requestLog';
import { cancelPendingRequestById, existTransactionID } from './pendingRequests';
import { request } from './request';

beforeEach(async () => {
  await signedInStore();
});

test('a call is wrapped with the credentials, and its numbers travel as text', async () => {
  const { calls } = fakeServer();
  const data = { n: 12, zero: 0, yes: true, no: false, one: [7], none: [], two: [1, 2], word: ['a'], texto: 'añ😀' };
  // An `idPersona` that is undefined must not displace the one from the session, which is expected
  // below as '7'.
  await request({ method: 'm', data: { ...data, idPersona: undefined } });
  expect(Object.keys(calls[0]?.body ?? {})).toEqual(['idPersona', 'TOKEN', '_formatParams']);
  // 12 arrives as '12', true as '1' and [7] as '7', while 0, false, [1, 2] and ['a'] arrive
  // unchanged.
  expect(calls[0]?.params).toMatchObject({ ...data, n: '12', yes: '1', one: '7', none: '' });
  expect(calls[0]?.params).toMatchObject({ idPersona: '7', interno: '1', TOKEN: session.token });
  expect(calls[0]?.params.transactionID).toMatch(/^movil-.+_\d+$/);
});

test.each([
  { method: 'login_login' },
  { method: 'salir', type: 'WWW' as const },
  { method: 'chats_getConversacionExterna', header: { authorization: 'Bearer x' } },
])('$method gets the person and token, but no other credentials and no wrapping', async (call) => {
  const { calls } = fakeServer();
  await request({ ...call, data: { transactionID: 'kept' } });
  // The comparison is exact: the person stays the number 7 instead of text, and a transaction ID
  // that the caller gave is not replaced.
  expect(calls[0]?.body).toEqual({ idPersona: 7, TOKEN: session.token, transactionID: 'kept' });
});

test("the file host is always told the person's own environment", async () => {
  const { calls } = fakeServer();
  await request({ method: 'm', type: 'files', data: { idEntorno: 99 } });
  // The caller's 99 gives way to the session's environment.
  expect(calls[0]?.body.idEntorno).toBe('3');
});

test('an empty wrapping answer sends the call unwrapped; a failed one sends nothing', async () => {
  const server = fakeServer({ formatParams: () => new Response('') });
  await request({ method: 'plain', data: { a: 1 } });
  expect(server.callsTo('plain')[0]?.body.a).toBe('1');
  // Swaps the handler on the running server, so from here on each attempt at wrapping fails.
  server.methods.formatParams = offline;
  await expect(request({ method: 'unsent' })).rejects.toThrow('Network Error');
  expect(server.callsTo('unsent')).toEqual([]);
});

test('a wrapping answer that is lost once keeps no call back', async () => {
  let asked = 0;
  // `asked++` is 0 the first time, so the first attempt goes offline and the second gets its
  // answer.
  const server = fakeServer({ formatParams: () => (asked++ ? new Response('') : offline()) });
  await request({ method: 'sent' });
  expect([asked, server.callsTo('sent').length]).toEqual([2, 1]);
});

test('the time-out and the in-flight entry cover the wrapping step', async () => {
  vi.useFakeTimers();
  fakeServer({ formatParams: never });
  // The catch is attached at once, so that the rejection is already handled when the clock sets it
  // off.
  const failure = request({ method: 'm', data: { transactionID: 'slow' } }).catch((error) => error);
  // One millisecond short of the minute the call must still be listed. As the wrapping never
  // answers, the time-out can't have begun after it.
  await vi.advanceTimersByTimeAsync(59_999);
  expect(existTransactionID('slow')).toBe(true);
  await vi.advanceTimersByTimeAsync(1);
  expect((await failure).message).toBe('Función cancelada por timeout');
  expect(existTransactionID('slow')).toBe(false);
});

test('a call cancelled while it is prepared is never sent', async () => {
  vi.useFakeTimers();
  const { calls } = fakeServer();
  const failure = request({ method: 'm', data: { transactionID: 'mine' } }).catch((error) => error);
  // Comes in the same tick as the call, so it works only if `request` lists the call before its
  // first wait.
  cancelPendingRequestById('mine');
  await vi.advanceTimersByTimeAsync(100);
  expect((await failure).message).toBe('User cancelled upload');
  expect(calls).toEqual([]);
});

test('publishing carries the position, but does not wait for it for ever', async () => {
  vi.useFakeTimers();
  const { calls } = fakeServer();
  vi.spyOn(geolocation, 'hasPermission').mockResolvedValue(true);
  const position = vi
    .spyOn(geolocation, 'currentPosition')
    .mockResolvedValue({ coords: { latitude: 1.5, longitude: 2 } });
  await request({ method: 'mensajes_addMensaje' });
  await request({ method: 'mensajes_addMensaje', ignoreGetLocation: true });
  await request({ method: 'mensajes_getMensajes' });
  position.mockImplementation(never);
  // The clock has to move while the call waits: the position never comes, and after 5,000 ms the
  // message goes out without it.
  await Promise.all([request({ method: 'mensajes_addMensaje' }), vi.advanceTimersByTimeAsync(5000)]);
  // Only the first call carries a latitude. The second declined it, the third only reads, and the
  // fourth gave up waiting.
  expect(calls.map(({ params }) => params.latitude)).toEqual([1.5, undefined, undefined, undefined]);
});

test("only a developer's successful calls are logged, the wrapping step first", async () => {
  fakeServer({ refused: () => refusal('No') });
  await request({ method: 'unlogged' });
  const bosses = AppConfig.idsUsersBoss as number[];
  bosses.push(session.idPersona);
  // The list belongs to the shared configuration, so the added person is taken out again for the
  // tests that follow.
  onTestFinished(() => void bosses.pop());
  await request({ method: 'logged' });
  await request({ method: 'refused', type: 'files' }).catch(() => {});
  expect(getResponseRequestLogs().map(({ url }) => url)).toEqual(['/formatParams (logged)', '/logged']);
});

// 65,020 ms is 60,000 + 5,000 + 20. Units that come to nothing are left out, and a negative span
// reads like a positive one.
test.each([
  [65_020, '1 minute, 5 seconds, 20 milliseconds'],
  [3_600_000, '1 hour'],
  [-2 * 86_400_000, '2 days'],
  [0, ''],
])('%i ms read "%s"', (ms, words) => expect(formatDuration(ms)).toBe(words));
