/**
 * A record from the server over the one held. With its permissions it is whole: what it leaves out is false or empty,
 * but for the fields that `onlyInSome` of the server's answers. Without them it tells but a few fields.
 */
export function overHeld<Item extends { permisos?: unknown }>(
  held: Item | undefined,
  fresh: Item,
  onlyInSome: readonly (keyof Item)[] = [],
): Item {
  if (!held || !fresh.permisos) return { ...held, ...fresh };
  const kept = onlyInSome.filter((field) => held[field] !== undefined).map((field) => [field, held[field]]);
  return { ...Object.fromEntries(kept), ...fresh };
}
