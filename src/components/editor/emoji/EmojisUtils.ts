/*
 * Builds the emoji tables from the data set, holds the current ones and tells listeners when they
 * are replaced. `prepareEmojis` loads the records and builds everything anew, while
 * `setCategoryEmojis` swaps one category's list, and both go through `publish`. The most used
 * emojis are not in the tables: they are made from the stored uses at each call, with their tones
 * looked up in `emojisSkin`, so the tables should be prepared first.
 */
import { createListeners } from '@/platform/listeners';
import { type EmojiRecord, loadEmojiData } from './emojiData';
import { getEmojisMoreUsed } from './emojiUses';

/**
 * `code` is the text to draw and `unified` its hexadecimal code points joined by "-". `skins` is
 * missing when there are no tones to offer.
 */
export interface EmojiEntry {
  code: string;
  unified: string;
  skins?: readonly EmojiEntry[];
}

/**
 * `emojisSkin` is keyed by the drawn emoji, not by its unified id, since the stored uses hold the
 * drawn form.
 */
interface EmojiTables {
  emojisByCategory: Readonly<Record<string, readonly EmojiEntry[]>>;
  emojisSkin: ReadonlyMap<string, readonly EmojiEntry[]>;
}

/**
 * The skin tone modifiers from lightest to darkest, in the same upper-case hexadecimal that
 * `codePointsOf` gives.
 */
export const _emojiSkinTones = ['1F3FB', '1F3FC', '1F3FD', '1F3FE', '1F3FF'];

/** Older phones draw later emojis as boxes. */
const NEWEST_VERSION = 10;
/** These look the same as other records. */
const DUPLICATES = ['1F926', '1F937', '1F938', '1F939', '1F93D', '1F93E'];

let tables: EmojiTables = { emojisByCategory: {}, emojisSkin: new Map() };
const listeners = createListeners<void>();

export const getEmojiTables = () => tables;
export const onEmojiTables = listeners.add;

/**
 * The tables are set before the listeners run, so a listener that calls `getEmojiTables` gets the
 * new ones.
 */
function publish(next: EmojiTables) {
  tables = next;
  listeners.emit();
}

const isTooNew = (addedIn: string) => Number.parseFloat(addedIn) > NEWEST_VERSION;

/**
 * "1F44D-1F3FD" becomes two code points in one string, which is drawn as a single toned thumb.
 */
const entryOf = (unified: string): EmojiEntry => ({
  code: String.fromCodePoint(...unified.split('-').map((point) => Number.parseInt(point, 16))),
  unified,
});

/**
 * `Array.from` walks by code point, not by UTF-16 unit, so a toned thumb gives "1F44D" and "1F3FD"
 * rather than four surrogates.
 */
export const codePointsOf = (code: string) =>
  Array.from(code, (character) => (character.codePointAt(0) ?? 0).toString(16).toUpperCase());

function buildTables(records: EmojiRecord[]): EmojiTables {
  // Records that obsolete nothing add undefined to the set, which matches no id.
  const dropped = new Set([...DUPLICATES, ...records.map(([, , , , , obsoletes]) => obsoletes)]);
  const kept = records.filter(([unified, , , addedIn]) => !dropped.has(unified) && !isTooNew(addedIn));
  const emojisByCategory: Record<string, EmojiEntry[]> = {};
  const emojisSkin = new Map<string, EmojiEntry[]>();
  // `filter` has made a new array, so sorting in place leaves the loaded records as they were. The
  // order within a category comes from this sort.
  for (const [unified, category, , , variations = []] of kept.sort(([, , a], [, , b]) => a - b)) {
    const entry = entryOf(unified);
    // One tone that is old enough brings in all of them; only when every tone is too new does the
    // emoji stay without.
    if (variations.some(([, addedIn]) => !isTooNew(addedIn))) {
      const skins = variations.map(([toned]) => entryOf(toned));
      entry.skins = skins;
      emojisSkin.set(entry.code, skins);
    }
    emojisByCategory[category] ??= [];
    emojisByCategory[category].push(entry);
  }
  return { emojisByCategory, emojisSkin };
}

/** Fills the tables anew, which also forgets the chosen tones. Answers whether the data could be loaded. */
export async function prepareEmojis(): Promise<boolean> {
  // A failed load becomes undefined: the earlier tables stay, no listener is called and the answer
  // is false.
  const records = await loadEmojiData().catch(() => undefined);
  if (records) publish(buildTables(records));
  return !!records;
}

export function setCategoryEmojis(category: string, emojis: readonly EmojiEntry[]) {
  // Copies both levels instead of changing them, so that holders of the earlier tables keep what
  // they had. `emojisSkin` is carried over.
  publish({ ...tables, emojisByCategory: { ...tables.emojisByCategory, [category]: emojis } });
}

function usedEntry(code: string): EmojiEntry {
  const points = codePointsOf(code);
  // Two code points, such as base and tone, make a full id, and no tones are offered. Any other
  // length takes the first point as its id, so a family of man, woman and girl gets "1F468".
  if (points.length === 2) return { code, unified: points.join('-') };
  return { code, unified: points[0] ?? '', skins: tables.emojisSkin.get(code) };
}

/** The emojis that the person has used, newest first. */
export function getLocalStoreEmojis(): EmojiEntry[] {
  try {
    // Entries without an id or a timestamp are left out. The sort works on the filtered copy and
    // leaves the stored order alone.
    return (getEmojisMoreUsed() ?? [])
      .filter(({ id, timestamp }) => id && timestamp)
      .sort((a, b) => b.timestamp - a.timestamp)
      .map(({ id }) => usedEntry(id));
  } catch {
    return [];
  }
}
