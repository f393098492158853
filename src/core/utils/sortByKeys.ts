import { accentFold } from './accentFold';

type Key = number | string | null | undefined;

/** Accents and capitals don't count, and "ñ" is a letter of its own. Quicker on the phone than its `localeCompare`. */
const orderOf = (key: Key) => (typeof key === 'string' ? accentFold(key.replace(/ñ/gi, 'n\uffff')).toLowerCase() : key);

function compare(a: Key, b: Key) {
  if (a == null || b == null) return Number(a == null) - Number(b == null);
  return a < b ? -1 : a > b ? 1 : 0;
}

/** A copy, sorted upwards and stably by each key in turn. Texts go by the alphabet, and a missing key comes last. */
export function sortByKeys<Item>(items: readonly Item[], ...keys: ((item: Item) => Key)[]): Item[] {
  const columns = keys.map((key) => items.map((item) => orderOf(key(item))));
  return items
    .map((_, index) => index)
    .sort((a, b) => {
      for (let at = 0; at < columns.length; at++) {
        const column = columns[at] as Key[];
        const order = column[a] === column[b] ? 0 : compare(column[a], column[b]);
        if (order) return order;
      }
      return a - b;
    })
    .map((index) => items[index] as Item);
}
