import { fakeServer, offline, refusal } from '@test/fakeServer';
import { signedInStore } from '@test/store';
import { expect, test, vi } from 'vitest';
import { endSessionScope } from '@/core/sessionScope';
import { callServer, saveOnServer } from './callServer';
import { found, newSince } from './found';

const write = (name: string) =>
  saveOnServer<string>('write', { name }, { lookUp: found(callServer<string[]>('read'), ([first]) => first) });

test('a second try that is refused because the first one did it after all is a success', async () => {
  const store = await signedInStore();
  const made: string[] = [];
  const server = fakeServer({ read: () => [...made], write: offline });
  expect(await store.dispatch(write('a'))).toMatchObject({ failure: { kind: 'noAnswer', mayBeDone: undefined } });
  server.methods.write = () => {
    made.push('a');
    return refusal('Ya existe');
  };
  expect(await store.dispatch(write('a'))).toEqual({ ok: true, data: 'a' });
});

test('only the same content is another try', async () => {
  const store = await signedInStore();
  const server = fakeServer({ read: () => [], write: offline });
  for (const name of ['a', 'a', 'b']) await store.dispatch(write(name));
  const [first, second, changed] = server.callsTo('write').map(({ params }) => params.transactionID);
  expect(second).toBe(first);
  expect(changed).not.toBe(first);
});

test('a password that was sent is not kept for another try', async () => {
  const store = await signedInStore();
  fakeServer({ read: () => [], write: offline });
  const kept = vi.spyOn(Map.prototype, 'set');
  await store.dispatch(write('Una.clave.2026'));
  expect(kept.mock.calls.filter((entry) => JSON.stringify(entry).includes('Una.clave.2026'))).toEqual([]);
  kept.mockRestore();
});

test('an ended session looks for nothing', async () => {
  const store = await signedInStore();
  const server = fakeServer({
    write: () => {
      endSessionScope('switch');
      return offline();
    },
  });
  expect(await store.dispatch(write('a'))).toMatchObject({ failure: { kind: 'cancelled' } });
  expect(server.callsTo('read')).toEqual([]);
});

test('a look-up that stumbles over a record keeps nobody from trying again', async () => {
  const store = await signedInStore();
  const server = fakeServer({ read: () => [{}], write: offline });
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
  const write = (before?: { id: number }[]) =>
    saveOnServer('write', { before }, { lookUp: found(read, (now) => newSince(before, now, 'id')[0]) });
  expect(await store.dispatch(write())).toMatchObject({ failure: { mayBeDone: true } });
  expect(await store.dispatch(write([]))).toMatchObject({ ok: true });
});
