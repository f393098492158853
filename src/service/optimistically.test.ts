import { fakeServer, refusal } from '@test/fakeServer';
import { signedInStore } from '@test/store';
import { expect, test, vi } from 'vitest';
import { setShareUrl } from '@/core/navigation/routerSlice';
import { saveOnServer } from './callServer';
import { optimistically } from './optimistically';

const change = (value: string) =>
  optimistically(
    {
      key: 'url',
      show: setShareUrl(value),
      undo: ({ router }) => setShareUrl(router.shareUrl ?? ''),
      keepPushed: [setShareUrl('').type],
    },
    saveOnServer('m', { value }),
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
  if (pushed) store.dispatch(setShareUrl(pushed));
  await settled[0];
  expect(shown()).toBe(pushed ?? values.at(-1));
  await settled[1];
  expect(shown()).toBe(end);
});

test('a slow wrapping does not let the second change overtake the first', async () => {
  const store = await signedInStore();
  const waits = [300, 0];
  vi.useFakeTimers();
  const server = fakeServer({
    formatParams: () => new Promise((resolve) => setTimeout(() => resolve(new Response('')), waits.shift())),
  });
  for (const value of ['first', 'second']) void store.dispatch(change(value));
  await vi.advanceTimersByTimeAsync(1000);
  expect(server.callsTo('m').map(({ params }) => params.value)).toEqual(['first', 'second']);
});
