/**
 * A list that the person has changed, over what others have made of it since: what they added is there, what they
 * removed is not, and what the person left alone is as they left it. `before` is the list that the person changed.
 */
export function mergeLists<Item>(
  mine: readonly Item[],
  before: readonly Item[],
  now: readonly Item[],
  keyOf: (item: Item) => unknown,
): Item[] {
  const find = (list: readonly Item[], item: Item) => list.find((one) => keyOf(one) === keyOf(item));
  const kept = mine.flatMap((item) => {
    const was = find(before, item);
    if (was === undefined) return [item];
    const is = find(now, item);
    return is === undefined ? [] : [item === was ? is : item];
  });
  const added = now.filter((item) => find(before, item) === undefined && find(mine, item) === undefined);
  return [...kept, ...added];
}
