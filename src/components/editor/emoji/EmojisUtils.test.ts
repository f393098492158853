/*
 * Tests the emoji tables, the stored uses and the choice of tones together, on the real data set.
 * Each test starts from freshly built tables; `used` fills the stored uses, and the lookups read
 * the current tables at each call.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { initDatabase, write } from '@/core/storage/database';
import { getEmojiTables, getLocalStoreEmojis, prepareEmojis, setCategoryEmojis } from './EmojisUtils';
import { emojiPages } from './emojiPages';
import { getEmojisMoreUsed, refreshEmojisMoreUsed, updateEmojisMoreUsed } from './emojiUses';
import { withChosenTone } from './withChosenTone';

// Building the tables anew also undoes the tones that an earlier test chose.
beforeEach(async () => {
  initDatabase();
  await prepareEmojis();
});

const category = (name: string) => getEmojiTables().emojisByCategory[name] ?? [];
/**
 * Searches the base entries of all categories; tones sit inside `skins` and are not found by it.
 */
const offered = (unified: string) =>
  Object.values(getEmojiTables().emojisByCategory)
    .flat()
    .find((entry) => entry.unified === unified);

/**
 * Counts fall while timestamps rise: two ids get counts 9 and 8 with timestamps 1 and 2. Sorting
 * by count would thus give the opposite order. Timestamps start at 1 because a zero is filtered
 * out.
 */
function used(...oldestFirst: string[]) {
  const uses = oldestFirst.map((id, index) => [id, { id, count: 9 - index, timestamp: index + 1 }]);
  refreshEmojisMoreUsed(Object.fromEntries(uses));
  return getLocalStoreEmojis();
}

test("every page has its emojis, in the data set's sort order", () => {
  // The first page is skipped, as its emojis come from the person's uses and not from the tables.
  for (const page of emojiPages.slice(1)) expect(category(page.category).length, page.category).toBeGreaterThan(50);
  expect(category('Smileys & Emotion').slice(0, 4)).toMatchObject([...'😀😃😄😁'].map((code) => ({ code })));
});

// One case for each rule in `buildTables`: version 11 is above the limit of 10, two are in the
// fixed list of duplicates, and one is named as obsoleted by another record.
test.each([
  ['of version 11', '1F970'],
  ['a duplicate', '1F926'],
  ['a duplicate', '1F93E'],
  ['obsoleted', '1F3C3'],
])('an emoji that is %s (%s) is not offered', (_, unified) => {
  expect(offered(unified)).toBeUndefined();
});

test('tones come with an emoji unless all of them are too new', () => {
  expect(offered('1F44D')?.skins?.map(({ code }) => code)).toEqual(['👍🏻', '👍🏼', '👍🏽', '👍🏾', '👍🏿']);
  // All tones of this one are above the version limit, so the entry has no `skins` at all.
  expect(offered('1F91D')).toEqual({ code: '🤝', unified: '1F91D' });
});

test('a chosen tone replaces its base, also one with a variation selector, until the next preparation', async () => {
  const people = category('People & Body');
  const place = people.findIndex(({ unified }) => unified === '270C-FE0F');
  // The base is "270C-FE0F" and the tone "270C-1F3FE", so the base cannot be found by cutting the
  // tone off the id. The new entry keeps the base's place and its tones.
  setCategoryEmojis('People & Body', withChosenTone(people, { code: '✌🏾', unified: '270C-1F3FE' }));
  expect(category('People & Body')[place]).toMatchObject({ code: '✌🏾', skins: people[place]?.skins });
  await prepareEmojis();
  expect(category('People & Body')[place]?.unified).toBe('270C-FE0F');
});

test("uses are counted on top of the server's statistics", () => {
  // Fixes the clock, so that both updates are stamped 500.
  vi.useFakeTimers({ now: 500 });
  refreshEmojisMoreUsed({ a: { id: 'a', count: 3, timestamp: 1 }, b: { id: 'b', count: 9 } });
  for (const id of ['c', 'a']) updateEmojisMoreUsed(id);
  // "a" goes from 3 to 4 and keeps its place, "c" is appended with 1, and "b" was dropped for want
  // of a timestamp.
  expect(getEmojisMoreUsed()).toEqual([
    { id: 'a', cont: 4, timestamp: 500 },
    { id: 'c', cont: 1, timestamp: 500 },
  ]);
});

test('the most used come newest first whatever their counts, and a toned one offers no tones', () => {
  // The toned thumb was used last, so it comes first although its count is 8 against 9.
  const [toned, plain] = used('👍', '👍🏽');
  expect(toned).toEqual({ code: '👍🏽', unified: '1F44D-1F3FD' });
  expect(plain?.skins).toHaveLength(5);
});

test('a tone chosen among the most used neither doubles an entry nor takes the place of a family', () => {
  // The family starts with the same code point as the man, so `usedEntry` gives both the unified
  // id "1F468". The id alone therefore does not tell them apart.
  const list = withChosenTone(used('👨🏽', '👨', '👨‍👩‍👧'), { code: '👨🏽', unified: '1F468-1F3FD' });
  expect(list.map(({ code }) => code)).toEqual(['👨‍👩‍👧', '👨🏽']);
});

test.each([[{ not: 'a list' }], [[null]]])('the unreadable stored list %j gives an empty page', (stored) => {
  // An object has no `filter`, and null cannot be destructured. Both throw inside
  // `getLocalStoreEmojis`, whose catch answers with the empty list.
  write('emojis', stored);
  expect(getLocalStoreEmojis()).toEqual([]);
});
