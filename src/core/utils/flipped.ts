/** A copy of the set with the value added, or taken out if it was there. */
export function flipped<Value>(set: ReadonlySet<Value>, value: Value): ReadonlySet<Value> {
  const after = new Set(set);
  if (!after.delete(value)) after.add(value);
  return after;
}
