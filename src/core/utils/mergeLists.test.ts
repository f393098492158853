/*
 * Checks a three-way merge, one kind of edit per row.
 */
import { expect, test } from 'vitest';
import { mergeLists } from './mergeLists';

const [ana, ben, eva] = [{ id: 1 }, { id: 2 }, { id: 3 }];
const renamed = { id: 1, name: 'Ana' };
const before = [ana, ben];

// The rows reuse the same objects because an untouched item is recognised by identity: `ana` is
// unchanged in `mine`, so somebody else's `renamed` replaces her. `ben` was in `before`, so his
// absence from `mine` is a removal and he is not added again.
test.each([
  ['an own addition', [ana, ben, eva], before, [ana, ben, eva]],
  ['an own removal', [ana], before, [ana]],
  ['an own change', [renamed, ben], before, [renamed, ben]],
  ['an own order', [ben, ana], before, [ben, ana]],
  ['an addition by somebody else', [ana], [ana, ben, eva], [ana, eva]],
  ['a removal by somebody else', [ana, ben, eva], [ana], [ana, eva]],
  ['a change by somebody else', [ana], [renamed, ben], [renamed]],
  ['the same addition by both', [ana, ben, eva], [ana, ben, eva], [ana, ben, eva]],
])('%s stands', (_, mine, now, merged) => {
  expect(mergeLists<{ id: number; name?: string }>(mine, before, now, ({ id }) => id)).toEqual(merged);
});
