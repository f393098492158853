/** Null differs from absent in these: a virus scan under way, and a comment that has been read. */
const MEANT: ReadonlySet<string> = new Set(['clamav', 'idNotificacion']);

const isId = (key: string) => key >= '0' && key < ':';

/**
 * Makes null mean nothing in what the server has sent: a null field is undefined, which default values cover, and a
 * list or map of records holds records only. The field stays, so that merged over an older record it still empties it.
 * It changes the value itself, as answers may have several megabytes.
 */
export function withoutNulls<Value>(value: Value): Value {
  if (Array.isArray(value)) {
    let hasValues = false;
    let kept = 0;
    for (const one of value) {
      if (typeof one === 'object') withoutNulls(one);
      else hasValues = true;
    }
    // Among plain values a null may hold a place.
    if (hasValues) return value;
    for (const one of value) if (one !== null) value[kept++] = one;
    value.length = kept;
  } else if (typeof value === 'object' && value) {
    const fields = value as Record<string, unknown>;
    for (const key in fields) {
      const inner = fields[key];
      if (typeof inner !== 'object') continue;
      if (inner) withoutNulls(inner);
      else if (isId(key)) delete fields[key];
      else if (!MEANT.has(key)) fields[key] = undefined;
    }
  }
  return (value ?? undefined) as Value;
}

/** A record that goes back to the server as it came: its empty fields are null again. */
export const asItCame = <Value>(value: Value): Value =>
  JSON.parse(JSON.stringify(value, (_, inner) => (inner === undefined ? null : inner)));
