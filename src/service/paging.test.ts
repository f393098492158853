/*
 * Feeds the pager scripted answers and checks which marks it asks for and which rows it then
 * holds. `pagerOf` hands out one answer to each load, in order, and records the mark and whether
 * the answer was still wanted. Loads started together draw on the same script, so a superseded
 * load uses up its page as well.
 */
import { fakeServer } from '@test/fakeServer';
import { expect, test } from 'vitest';
import { createAppStore } from '@/app/store/createStore';
import type { Outcome } from './callServer';
import { createPager, type Page } from './paging';

type Answer = Outcome<Page<string, number>>;

/**
 * Each character is one row id, so 'ab' is a page of two rows.
 */
const page = (ids: string, next?: number): Answer => ({ ok: true, data: { ids: [...ids], next } });
const FAILED: Answer = { ok: false, failure: { kind: 'noAnswer', text: '' } };

function pagerOf(...answers: Answer[]) {
  const asked: [mark: number | undefined, wanted: boolean][] = [];
  const pager = createPager<string, number>(async ({ mark, stillWanted }) => {
    const answer = answers.shift() ?? FAILED;
    // Lets a call made in the same tick supersede this one before `stillWanted` is read.
    await Promise.resolve();
    asked.push([mark, stillWanted()]);
    return answer;
  });
  return { pager, asked, marks: () => asked.map(([mark]) => mark) };
}

test('each mark is asked once, a page that adds nothing is followed, and a mark that repeats ends the list', async () => {
  const { pager, marks } = pagerOf(page('', 0), page('ab', 2), FAILED, page('b', 3), page('bc', 2));
  await pager.reload();
  // The second call finds `asking` already set and loads nothing, so mark 2 is asked once here and
  // once more by the retry.
  await Promise.all([pager.more(), pager.more()]);
  await pager.retry();
  await pager.more();
  // The retry's 'b' adds no row to 'ab', so mark 3 follows unasked. Its page names mark 2 again,
  // which has been answered, and that ends the list.
  expect(marks()).toEqual([undefined, 0, 2, 2, 3]);
  expect(pager.getState()).toEqual({ ids: ['a', 'b', 'c'], hasMore: false });
});

test('an action that throws is a reported fault, and the list can be asked for again', async () => {
  const server = fakeServer();
  createAppStore();
  const answers = [() => Promise.reject(new Error('no list')), async () => page('a')];
  const pager = createPager<string, number>(() => answers.shift()?.() ?? Promise.resolve(FAILED));
  await pager.reload();
  expect(pager.getState()).toMatchObject({ failed: 'first', failure: { kind: 'fault' } });
  // Polled, because nothing in the test awaits the sending of the report.
  await expect.poll(() => server.callsTo('error_enviarInformeDeError')).toHaveLength(1);
  await pager.retry();
  expect(pager.getState().ids).toEqual(['a']);
});

test('a failed reload keeps the pages and their next mark', async () => {
  const { pager, marks } = pagerOf(page('a', 1), FAILED, page('b'));
  await pager.reload();
  await pager.reload();
  // The failed reload left `next` at 1, since only a page that came in can move it.
  await pager.more();
  expect([marks(), pager.getState().ids]).toEqual([
    [undefined, undefined, 1],
    ['a', 'b'],
  ]);
});

test('a reload drops the page that was on its way, and may ask for its mark again', async () => {
  const { pager, asked } = pagerOf(page('a', 1), page('b'), page('z', 1), page('y'));
  await pager.reload();
  // The overtaken `more` uses up 'b', which is dropped, and the reload gets 'z'. Mark 1 was never
  // noted as answered, so the next `more` may ask for it.
  await Promise.all([pager.more(), pager.reload()]);
  await pager.more();
  expect(asked[1]).toEqual([1, false]);
  expect(pager.getState().ids).toEqual(['z', 'y']);
});

test('a refresh reads as many rows again as there were, and shows them at once', async () => {
  const { pager, marks } = pagerOf(page('ab', 1), page('cd', 2), page('xa', 1), page('cd', 2), page('e'));
  await pager.reload();
  await pager.more();
  const shown: (string[] | undefined)[] = [];
  pager.subscribe(() => shown.push(pager.getState().ids));
  await Promise.all([pager.refresh(), pager.refresh()]);
  // One notice comes when the refresh begins, with the old rows, and one when all four are read
  // again. The halfway state 'xa' is never shown, and the second `refresh` returns at once.
  expect(shown).toEqual([[...'abcd'], [...'xacd']]);
  await pager.more();
  expect([marks(), pager.getState().ids]).toEqual([[undefined, 1, undefined, 1, 2], [...'xacde']]);
});

test.each([
  ['at once leaves the list', [FAILED], 'abcd'],
  ['halfway ends the list there', [page('xa', 1), FAILED], 'xa'],
])('a refresh that fails %s, and its next page can be asked for', async (_, answers, left) => {
  const { pager } = pagerOf(page('ab', 1), page('cd', 2), ...answers, page('z'));
  await pager.reload();
  await pager.more();
  await pager.refresh();
  // With no page in, the old rows and their next mark 2 stand. After 'xa' the list is cut to those
  // two rows and goes on from mark 1.
  expect(pager.getState()).toEqual({ ids: [...left], hasMore: true });
  await pager.more();
  expect(pager.getState().ids).toEqual([...left, 'z']);
});
