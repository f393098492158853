/*
 * Checks what saveOnServer makes of a write whose answer is lost, refused or unreadable. The
 * look-up decides: found reads from the server and searches the result, while heard waits for a
 * push with the same transactionID. The outcome is a success, a proven failure, or a failure
 * marked mayBeDone where nobody can tell. Handlers of the fake server can do their work and then
 * return offline(), which stands for a write that succeeded unheard. Tests that have to wait
 * shorten patience.ms, which they share.
 */
import { fakeServer, offline, refusal } from '@test/fakeServer';
import { signedInStore } from '@test/store';
import { expect, test, vi } from 'vitest';
import { endSessionScope } from '@/core/sessionScope';
import { afterAction } from '@/core/store/afterAction';
import { callServer, type Outcome, type ServerAction, saveOnServer } from './callServer';
import { heard, hearEcho, patience } from './echoes';
import { found, newSince } from './found';
import { overNewest } from './overNewest';
import { afterReading } from './soon';

/**
 * The look-up takes the first name in the list as the result of the write. An empty list gives
 * undefined, which means that the write wasn't done.
 */
const write = (name: string) =>
  saveOnServer<string>('write', { name }, { lookUp: found(callServer<string[]>('read'), ([first]) => first) });

test('a second try that is refused because the first one did it after all is a success', async () => {
  const store = await signedInStore();
  const made: string[] = [];
  const server = fakeServer({ read: () => [...made], write: offline });
  // The list was read and is empty, so the failure is certain and mayBeDone stays unset.
  expect(await store.dispatch(write('a'))).toMatchObject({ failure: { kind: 'noAnswer', mayBeDone: undefined } });
  // The record appears just before the refusal, as if the first try had arrived late. The look-up
  // finds it, and that outweighs the refusal.
  server.methods.write = () => {
    made.push('a');
    return refusal('Ya existe');
  };
  expect(await store.dispatch(write('a'))).toEqual({ ok: true, data: 'a' });
});

test('a look that finds nothing proves a failure, but not while the server may still be at work', async () => {
  patience.ms = 50;
  const store = await signedInStore();
  const made: string[] = [];
  const server = fakeServer({ read: () => [...made] });
  for (const status of [502, 504]) {
    server.methods.write = () => new Response('', { status });
    const outcome = await store.dispatch(write(`${status}`));
    // Both looks find an empty list. After a 502 that settles it, but after a 504 the server may
    // still be working, so the write may yet be done.
    expect(!outcome.ok && !!outcome.failure.mayBeDone).toBe(status === 504);
  }
  server.methods.write = () => {
    // The record appears 20 ms after the 504, within the 50 ms of patience, so a look that came
    // too early must not be the last one.
    setTimeout(() => made.push('slow'), 20);
    return new Response('', { status: 504 });
  };
  expect(await store.dispatch(write('slow'))).toEqual({ ok: true, data: 'slow' });
});

test('only the same content is another try', async () => {
  const store = await signedInStore();
  const server = fakeServer({ read: () => [], write: offline });
  for (const name of ['a', 'a', 'b']) await store.dispatch(write(name));
  // The second write of 'a' has to carry the transactionID of the first, so that it can be
  // recognised as a repeat. 'b' is other content and gets an id of its own.
  const [first, second, changed] = server.callsTo('write').map(({ params }) => params.transactionID);
  expect(second).toBe(first);
  expect(changed).not.toBe(first);
});

test('a password that was sent is not kept for another try', async () => {
  const store = await signedInStore();
  fakeServer({ read: () => [], write: offline });
  // Watching the prototype catches the password in whichever map it might be kept. The spy affects
  // every Map, so it has to be restored at the end.
  const kept = vi.spyOn(Map.prototype, 'set');
  await store.dispatch(write('Una.clave.2026'));
  expect(kept.mock.calls.filter((entry) => JSON.stringify(entry).includes('Una.clave.2026'))).toEqual([]);
  kept.mockRestore();
});

// In the first row the session ends inside the handler, before the answer is lost. In the second
// it ends 20 ms later, while heard still has most of its 150 ms to wait. Neither may go on to the
// read that heard would fall back on.
test.each([
  ['that ends before the answer is lost', undefined],
  ['that ends while a push is awaited', 20],
])('a session %s looks for nothing', async (_, later) => {
  patience.ms = 150;
  const store = await signedInStore();
  const end = () => endSessionScope('switch');
  const server = fakeServer({
    write() {
      if (later) setTimeout(end, later);
      else end();
      return offline();
    },
  });
  const write = saveOnServer('write', {}, { lookUp: heard(undefined, found(callServer('read'), Boolean)) });
  expect(await store.dispatch(write)).toMatchObject({ failure: { kind: 'cancelled' } });
  expect(server.callsTo('read')).toEqual([]);
});

test('a look-up that stumbles over a record keeps nobody from trying again', async () => {
  const store = await signedInStore();
  const server = fakeServer({ read: () => [{}], write: offline });
  // The record {} has no trim, so this throws. A look-up that throws proves nothing either way:
  // the write may be done, and the next press is still sent.
  const lookUp = found(callServer<string[]>('read'), ([first]) => first?.trim());
  const write = saveOnServer('write', {}, { lookUp });
  expect(await store.dispatch(write)).toMatchObject({ failure: { mayBeDone: true } });
  server.methods.write = () => 'done';
  expect(await store.dispatch(write)).toEqual({ ok: true, data: 'done' });
});

test('an old record never passes for the new one where nobody had read the list before', async () => {
  const store = await signedInStore();
  fakeServer({ read: () => [{ id: 1, name: 'a' }], write: offline });
  const read = callServer<{ id: number; name: string }[]>('read');
  // Without an earlier list newSince throws, since record 1 could be an old one, and the write
  // stays uncertain. An empty list is knowledge: nothing was there before, so record 1 must be
  // new.
  const write = (before?: { id: number }[]) =>
    saveOnServer('write', { before }, { lookUp: found(read, (now) => newSince(before, now, 'id')[0]) });
  expect(await store.dispatch(write())).toMatchObject({ failure: { mayBeDone: true } });
  expect(await store.dispatch(write([]))).toMatchObject({ ok: true });
});

type Push = (transactionID: unknown) => void;
const ids: Push = (transactionID) => hearEcho({ idTarea: 7, transactionID });
/**
 * Here the id sits inside reciente and not at the top of the push. The same reader has to get 7
 * from both forms.
 */
const item: Push = (transactionID) => hearEcho({ reciente: { idTarea: 7 }, transactionID });
const make = saveOnServer<number>('make', {}, { lookUp: heard(({ idTarea }: { idTarea?: number }) => idTarea) });

// The late push comes after 80 ms, within the 150 ms of patience. The last row ignores the id it
// is given and names another call, so it must not count for this one.
test.each<[string, Push, boolean]>([
  ['before its answer is lost', ids, true],
  ['late, with the recent item', (id) => void setTimeout(() => item(id), 80), true],
  ['without the id that is needed', (id) => hearEcho({ transactionID: id }), false],
  ['about another call', () => ids('movil-other_1'), false],
])('a push %s', async (_, push, ok) => {
  patience.ms = 150;
  const store = await signedInStore();
  fakeServer({
    make({ transactionID }) {
      // The push goes out before the answer is lost, so it has to be remembered until the look-up
      // asks for it.
      push(transactionID);
      return offline();
    },
  });
  expect(await store.dispatch(make)).toMatchObject(ok ? { ok, data: 7 } : { ok, failure: { mayBeDone: true } });
});

test('what the first try did is heard by the next press, which sends nothing unless it is meant anew', async () => {
  patience.ms = 50;
  const store = await signedInStore();
  const server = fakeServer({ make: offline, stop: offline });
  const stop = saveOnServer('stop', {}, { meantAnew: true });
  // Both methods get the same push between the presses. For make it answers the second press, so
  // the server is called once. stop is meantAnew, so the second press is a new wish and is sent,
  // which makes two calls.
  for (const [method, write, sent] of [['make', make, 1] as const, ['stop', stop, 2] as const]) {
    expect(await store.dispatch<Promise<Outcome>>(write)).toMatchObject({ ok: false });
    ids(server.callsTo(method)[0]?.params.transactionID);
    // The server would now answer 7 as well, so the result alone can't show where it came from.
    // Only the number of calls tells.
    server.methods[method] = () => 7;
    expect(await store.dispatch<Promise<Outcome>>(write)).toEqual({ ok: true, data: 7 });
    expect(server.callsTo(method)).toHaveLength(sent);
  }
});

test('what the server takes once is found done an hour later too, where a press could only be refused', async () => {
  const store = await signedInStore();
  const server = fakeServer({ register: offline, read: offline });
  const lookUp = found(callServer('read'), Boolean);
  const register = saveOnServer('register', {}, { lookUp, onlyOnce: true });
  expect(await store.dispatch(register)).toMatchObject({ failure: { mayBeDone: true } });
  Object.assign(server.methods, { register: () => refusal('Ya se ha usado'), read: () => true });
  // Only Date is faked, so the clock jumps by an hour while real timers go on running and the
  // awaited calls can finish.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 3_600_000 });
  expect(await store.dispatch(register)).toMatchObject({ ok: true });
  vi.useRealTimers();
});

test('an answer that the app can’t read is as good as lost, and the push tells', async () => {
  patience.ms = 50;
  const store = await signedInStore();
  fakeServer({
    make({ transactionID }) {
      hearEcho({ idTarea: 7, transactionID });
      return 'not a record';
    },
  });
  // The server did the work, but reading its answer throws. The push that came first holds the 7
  // that the answer should have given.
  const pick = () => {
    throw new TypeError('Cannot read it');
  };
  const lookUp = heard(({ idTarea }: { idTarea?: number }) => idTarea);
  expect(await store.dispatch(saveOnServer<number>('make', {}, { pick, lookUp }))).toEqual({ ok: true, data: 7 });
});

test('what only sets values is sent once more, and a refusal of that reads once', async () => {
  const store = await signedInStore();
  // Each press uses two answers. The first press is lost and then done, without a read. The second
  // is lost and then refused, and the read says 'mine', so it is a success. The third goes the
  // same way, but by then the list is empty and the read says another's, so the refusal 'No'
  // stands.
  const answers = [offline, () => 'done', offline, () => refusal('Ya es suyo'), offline, () => refusal('No')];
  const server = fakeServer({ set: () => answers.shift()?.(), read: () => (answers.length ? 'mine' : 'another’s') });
  const set = (value: number) =>
    saveOnServer('set', { value }, { repeatable: true, lookUp: found(callServer('read'), (held) => held === 'mine') });
  expect(await store.dispatch(set(1))).toMatchObject({ ok: true });
  expect(server.callsTo('read')).toHaveLength(0);
  expect(await store.dispatch(set(2))).toMatchObject({ ok: true });
  expect(await store.dispatch(set(3))).toMatchObject({ ok: false, failure: { text: 'No' } });
  expect(server.callsTo('set')).toHaveLength(6);
});

test.each([
  ['once, where its push tells of it', true, 1],
  ['once more, where nothing does', false, 2],
])('what the server should know again is sent %s', async (_, isPushed, calls) => {
  patience.ms = 50;
  const store = await signedInStore();
  let sent = 0;
  const server = fakeServer({
    publish({ transactionID }) {
      if (isPushed) ids(transactionID);
      // The first call is lost and any later one answers 7. With a push the 7 comes from the push
      // after one call, and without it from the second call.
      return sent++ ? 7 : offline();
    },
  });
  const lookUp = heard(({ idTarea }: { idTarea?: number }) => idTarea);
  const publish = saveOnServer<number>('publish', {}, { lookUp, repeatable: 'unlessFound' });
  expect(await store.dispatch(publish)).toEqual({ ok: true, data: 7 });
  expect(server.callsTo('publish')).toHaveLength(calls);
});

test.each<[string, (read: ServerAction, write: ServerAction) => ServerAction]>([
  ['over the newest record', (read, write) => overNewest(read, () => write)],
  ['after the reading of its list', (read, write) => afterReading(() => false, read, write)],
])('a write %s outlives one lost answer to it, and tells once of two', async (_, writing) => {
  const store = await signedInStore();
  const tell = vi.fn();
  const stop = afterAction('SAVE_FAILED', tell);
  // Counts the reads still to be lost. With 1 the second read succeeds and the write goes out.
  // With 2 both are lost, so the write is never sent and the count of writes stays at 1.
  let lost = 1;
  const server = fakeServer({ read: () => (lost-- > 0 ? offline() : []), write: () => 'done' });
  const press = () => store.dispatch(writing(callServer('read'), saveOnServer('write')));
  expect(await press()).toEqual({ ok: true, data: 'done' });
  expect(tell).not.toHaveBeenCalled();

  lost = 2;
  expect(await press()).toMatchObject({ ok: false });
  // Two reads were lost in this press, yet SAVE_FAILED may come only once, or the person would be
  // told twice.
  expect([tell.mock.calls.length, server.callsTo('write').length]).toEqual([1, 1]);
  stop();
});

// The first request deletes the record and loses its answer, so the repeat is refused with 'No
// existe'. That refusal may be the result of the deletion itself, and while the read is offline
// nothing can settle it.
test('a deletion that is refused the second time may be done until a look has told', async () => {
  const store = await signedInStore();
  let held = ['a'];
  const server = fakeServer({
    read: offline,
    delete() {
      if (!held.length) return refusal('No existe');
      held = [];
      return offline();
    },
  });
  const lookUp = found(callServer<string[]>('read'), (now) => !now.length);
  const press = () => store.dispatch(saveOnServer('delete', {}, { repeatable: true, lookUp }));
  for (const _ of [1, 2]) expect(await press()).toMatchObject({ failure: { mayBeDone: true } });
  server.methods.read = () => held;
  expect(await press()).toMatchObject({ ok: true });
  // The press before has settled the open deletion. This one is a new attempt with no lost answer
  // behind it, so its refusal is a plain failure.
  expect(await press()).toMatchObject({ ok: false, failure: { text: 'No existe' } });
});
