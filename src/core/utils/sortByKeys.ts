type Key = number | string | null | undefined;

function compare(a: Key, b: Key) {
  if (a == null || b == null) return Number(a == null) - Number(b == null);
  return a < b ? -1 : a > b ? 1 : 0;
}

/** A copy, sorted upwards and stably by each key in turn. Texts go by character codes, and a missing key comes last. */
export function sortByKeys<Item>(items: readonly Item[], ...keys: ((item: Item) => Key)[]): Item[] {
  return items
    .map((item, index) => ({ item, index, values: keys.map((key) => key(item)) }))
    .sort((a, b) => {
      for (let at = 0; at < keys.length; at++) {
        const order = compare(a.values[at], b.values[at]);
        if (order) return order;
      }
      return a.index - b.index;
    })
    .map(({ item }) => item);
}
