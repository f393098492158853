/**
 * The server's times are what a clock on the person's wall shows, without a zone. They are kept as those numbers:
 * passing them through a `Date` would read them in the device's zone, and move them across a change of summer time.
 */
export interface WallClock {
  year: number;
  /** 1 to 12. */
  month: number;
  date: number;
  hour: number;
  minute: number;
  second?: number;
}

export type ServerTimeFormat = 'DD/MM/YYYY' | 'DD/MM/YYYY HH:mm' | 'DD/MM/YYYY HH:mm:ss' | 'HH:mm' | 'HH:mm:ss';

const DAY_MS = 86_400_000;
const SERVER_TIME = /^(\d{1,2})[/-](\d{1,2})[/-](\d{4})(?:,? (\d{1,2}):(\d{2})(?::(\d{2}))?)?$/;

/** A number to sort, compare and subtract wall-clock times by. It is no instant: see `instantOf`. */
export function wallClockValue({ year, month, date, hour, minute, second = 0 }: WallClock): number {
  return Date.UTC(year, month - 1, date, hour, minute, second);
}

function fromValue(value: number): WallClock {
  const time = new Date(value);
  return {
    year: time.getUTCFullYear(),
    month: time.getUTCMonth() + 1,
    date: time.getUTCDate(),
    hour: time.getUTCHours(),
    minute: time.getUTCMinutes(),
    second: time.getUTCSeconds(),
  };
}

/** Reads "DD/MM/YYYY" with an optional "HH:mm" or "HH:mm:ss". Nothing for other texts and for impossible dates. */
export function parseServerTime(text: string | null | undefined): WallClock | undefined {
  const found = SERVER_TIME.exec(text?.trim() ?? '');
  if (!found) return undefined;
  const [date = 0, month = 0, year = 0, hour = 0, minute = 0, second = 0] = found.slice(1).map((n) => Number(n ?? 0));
  const time = fromValue(wallClockValue({ year, month, date, hour, minute, second }));
  const overflowed = time.month !== month || time.date !== date || time.hour !== hour || time.minute !== minute;
  return overflowed ? undefined : time;
}

/** The text to send: the same in every language. */
export function formatServerTime(time: WallClock, format: ServerTimeFormat = 'DD/MM/YYYY HH:mm:ss'): string {
  const fields: Record<string, number | undefined> = {
    YYYY: time.year,
    MM: time.month,
    DD: time.date,
    HH: time.hour,
    mm: time.minute,
    ss: time.second,
  };
  return format.replace(/\w+/g, (field) => String(fields[field] ?? 0).padStart(field.length, '0'));
}

// Making a formatter costs far more than using one.
const clocks = new Map<string | undefined, Intl.DateTimeFormat>();

function clockOf(timeZone: string | undefined): Intl.DateTimeFormat {
  let clock = clocks.get(timeZone);
  if (clock) return clock;
  try {
    clock = new Intl.DateTimeFormat('en-US', {
      timeZone,
      hourCycle: 'h23',
      year: 'numeric',
      month: 'numeric',
      day: 'numeric',
      hour: 'numeric',
      minute: 'numeric',
      second: 'numeric',
    });
  } catch (error) {
    if (timeZone === undefined) throw error;
    clock = clockOf(undefined);
  }
  clocks.set(timeZone, clock);
  return clock;
}

/** What a clock in the zone shows at an instant. Only a missing or unknown zone falls back to the device's. */
export function wallClockAt(instant: number | Date, timeZone: string | undefined): WallClock {
  const parts = clockOf(timeZone).formatToParts(instant);
  const read = (type: Intl.DateTimeFormatPartTypes) => Number(parts.find((part) => part.type === type)?.value);
  return {
    year: read('year'),
    month: read('month'),
    date: read('day'),
    // Some engines call midnight 24 whatever the hour cycle.
    hour: read('hour') % 24,
    minute: read('minute'),
    second: read('second'),
  };
}

/**
 * The instant (epoch milliseconds) at which a clock in the zone shows this time. When summer time repeats an hour it
 * is the first of the two; a skipped hour moves forward.
 */
export function instantOf(time: WallClock, timeZone: string | undefined): number {
  const value = wallClockValue(time);
  const shownAt = (instant: number) => wallClockValue(wallClockAt(instant, timeZone));
  const withOffsetOf = (instant: number) => value - (shownAt(instant) - instant);
  const before = withOffsetOf(value - DAY_MS);
  const after = withOffsetOf(value + DAY_MS);
  return shownAt(before) !== value && shownAt(after) === value ? after : before;
}
