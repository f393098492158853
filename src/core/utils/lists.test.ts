/*
 * Checks list loading when calls overlap: paging by marks, a reload overtaking another, and
 * repeated rereads of one record.
 */
import { expect, test, vi } from 'vitest';
import type { Outcome } from '@/service/callServer';
import { createPager, type Page } from '@/service/paging';
import { endSessionScope } from '../sessionScope';
import { createRereads } from './rereads';

const page = (next: number | null, empty = false): Outcome<Page<number>> => ({ ok: true, data: { empty, next } });

test('a pager asks each mark once, follows empty pages, retries a failure and stops at a mark that repeats', async () => {
  // The reload gets an empty page and goes straight on to mark 1. Two simultaneous `more` calls
  // share one request for mark 2, which fails; the next call repeats it and receives mark 1 again,
  // already asked, so the last call loads nothing.
  const answers = [page(1, true), page(2), { ok: false, failure: { kind: 'noAnswer', text: '' } } as const, page(1)];
  const load = vi.fn(async (_mark?: number) => answers.shift() ?? page(null));
  const pager = createPager(load);
  await pager.reload();
  await Promise.all([pager.more(), pager.more()]);
  await pager.more();
  await pager.more();
  expect(load.mock.calls.map(([mark]) => mark)).toEqual([undefined, 1, 2, 2]);
  expect(pager.hasMore()).toBe(false);
});

test('a reload drops the answers of the load before it', async () => {
  const wanted: boolean[] = [];
  const pager = createPager<number>(async (_, stillWanted) => {
    // Waiting here lets the second reload start before the first looks at `stillWanted`; the
    // first's mark 5 is then ignored.
    await Promise.resolve();
    wanted.push(stillWanted());
    return page(wanted.length === 1 ? 5 : null);
  });
  await Promise.all([pager.reload(), pager.reload()]);
  expect([wanted, pager.hasMore()]).toEqual([[false, true], false]);
});

test('many pushes for one record read it twice, and the waiting read ends with the session', async () => {
  const reread = createRereads();
  const read = vi.fn(async () => {});
  // `1` and `'1'` are one record: its first read runs and the other three calls share a second.
  // Record 2 adds the third.
  await Promise.all([1, '1', 1, 1, 2].map((id) => reread(id, read)));
  expect(read).toHaveBeenCalledTimes(3);

  // The first read starts at once and is the fourth; the second is still waiting when the session
  // ends, but its promise settles all the same.
  const burst = [reread(1, read), reread(1, read)];
  endSessionScope('signOut');
  await Promise.all(burst);
  expect(read).toHaveBeenCalledTimes(4);
});
