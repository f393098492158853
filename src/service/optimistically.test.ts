/*
 * Drives optimistic changes of the router's share URL against a fake server and checks which value
 * is on show before, between and after the answers. Changes made by `change` share the key 'url',
 * so those dispatched together are sent in turn and fall back to one common confirmed value.
 * Refusals, pushes, lost answers and slow wrapping then decide what remains.
 */
import { fakeServer, never, offline, refusal } from '@test/fakeServer';
import { signedInStore } from '@test/store';
import { expect, test, vi } from 'vitest';
import { setShareUrl } from '@/core/navigation/routerSlice';
import { callServer, type LookUp, saveOnServer } from './callServer';
import { found } from './found';
import { optimistically } from './optimistically';

const change = (value: string, lookUp?: LookUp<boolean>) =>
  optimistically(
    {
      key: 'url',
      show: setShareUrl(value),
      // Only the change that opens the record for 'url' has this called, before its own `show`.
      // With 'no1' and 'no2' it therefore yields 'before', and the second change never takes 'no1'
      // for a confirmed value.
      undo: ({ router }) => setShareUrl(router.shareUrl ?? ''),
      keepPushed: [setShareUrl('').type],
    },
    saveOnServer('m', { value }, { lookUp }),
  );

test.each([
  [['no1', 'no2'], undefined, 'before'],
  [['yes1', 'no2'], undefined, 'yes1'],
  [['no1', 'yes2'], undefined, 'yes2'],
  [['no1', 'no2'], 'pushed', 'pushed'],
])('the changes %j, with the push %s meanwhile, end as %s', async (values, pushed, end) => {
  const store = await signedInStore();
  const shown = () => store.getState().router.shareUrl;
  fakeServer({ m: ({ value }) => (String(value).startsWith('no') ? refusal('No') : {}) });
  store.dispatch(setShareUrl('before'));
  const settled = values.map((value) => store.dispatch(change(value)));
  expect(shown()).toBe(values.at(-1));
  // Dispatched outside `unnoted`, so it counts as news from the server and is replayed over
  // whatever a rollback restores.
  if (pushed) store.dispatch(setShareUrl(pushed));
  await settled[0];
  expect(shown()).toBe(pushed ?? values.at(-1));
  await settled[1];
  // For 'yes1' then 'no2', the first answer makes 'yes1' the confirmed value, and the refusal of
  // 'no2' brings it back.
  expect(shown()).toBe(end);
});

test('an answer that stores its own value leaves the newer change on show', async () => {
  const store = await signedInStore();
  // The second call stays open, so nothing but the handling of the first answer can put 'second'
  // back after `store` wrote 'first'.
  fakeServer({ m: ({ value }) => (value === 'second' ? never() : {}) });
  const send = (value: string) => {
    const stores = saveOnServer('m', { value }, { store: () => setShareUrl(value) });
    return store.dispatch(optimistically({ key: 'url', show: setShareUrl(value), undo: setShareUrl('') }, stores));
  };
  const [first] = ['first', 'second'].map(send);
  await first;
  expect(store.getState().router.shareUrl).toBe('second');
});

test('a slow wrapping does not let the second change overtake the first', async () => {
  const store = await signedInStore();
  // The first wrapping takes 300 ms and the second none: sent side by side, 'second' would arrive
  // first.
  const waits = [300, 0];
  vi.useFakeTimers();
  const server = fakeServer({
    formatParams: () => new Promise((resolve) => setTimeout(() => resolve(new Response('')), waits.shift())),
  });
  for (const value of ['first', 'second']) void store.dispatch(change(value));
  await vi.advanceTimersByTimeAsync(1000);
  expect(server.callsTo('m').map(({ params }) => params.value)).toEqual(['first', 'second']);
});

test.each([
  ['the server holds the change', 'new', [], 'new'],
  ['the server does not hold it', 'before', [], 'before'],
  ['nobody can tell', undefined, [], 'before'],
  ['nobody can tell, but a push has brought it', undefined, ['new'], 'new'],
])('after a lost answer a change stays until the look-up is in: %s', async (_, held, pushed, end) => {
  const store = await signedInStore();
  const shown = () => store.getState().router.shareUrl;
  const shownAtLookUp: unknown[] = [];
  const read = () => {
    shownAtLookUp.push(shown());
    for (const value of pushed) store.dispatch(setShareUrl(value));
    // Without a held value the look-up loses its answer too, and the change is rolled back to
    // 'before', with any push noted meanwhile put on top.
    return held ?? offline();
  };
  fakeServer({ m: offline, read });
  store.dispatch(setShareUrl('before'));
  const lookUp = found(callServer<string>('read'), (value) => value === 'new');
  await store.dispatch(change('new', lookUp));
  expect([shownAtLookUp, shown()]).toEqual([['new'], end]);
});
