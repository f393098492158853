export const MINUTE = 60_000;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;

export const iso = (time: number | undefined) => (time === undefined ? null : new Date(time).toISOString());

/** The platform's time. It runs with the machine's and can be moved. */
export class Clock {
  #offset = 0;

  now() {
    return Date.now() + this.#offset;
  }

  advance(milliseconds: number) {
    this.#offset += milliseconds;
  }

  set(time: Date | number) {
    this.#offset = Number(time) - Date.now();
  }
}

/** "DD/MM/YYYY HH:mm:ss" as a clock on the wall of that zone shows it. */
export const formatTime = (time: number, timeZone: string) =>
  new Date(time).toLocaleString('en-GB', { timeZone }).replace(',', '');

/** The instant of "DD/MM/YYYY", with or without a time, on the wall of that zone. Nothing for any other text. */
export function readTime(text: string, timeZone: string): number | undefined {
  const onWall = (shown: string) => {
    const [, date, month, year, hour = '00:00'] =
      /^(\d\d)\/(\d\d)\/(\d{4})(?: (\d\d:\d\d(?::\d\d)?))?$/.exec(shown) ?? [];
    return Date.parse(`${year}-${month}-${date}T${hour}Z`);
  };
  const wall = onWall(text);
  if (Number.isNaN(wall)) return undefined;
  const offsetAt = (instant: number) => onWall(formatTime(instant, timeZone)) - instant;
  return wall - offsetAt(wall - offsetAt(wall));
}

const UNITS = [
  ['year', 365 * DAY],
  ['month', 30 * DAY],
  ['day', DAY],
  ['hour', HOUR],
  ['minute', MINUTE],
] as const;

type Asked = { world: { clock: Clock }; headers?: { 'accept-language'?: string } };

/** "hace 3 días", in the language of the phone that asks. */
export function ageOf({ world, headers }: Asked, time: number) {
  const language = /\b(en|es|pt)\b/.exec(headers?.['accept-language'] ?? '')?.[0] ?? 'es';
  const elapsed = world.clock.now() - time;
  const [unit, size] = UNITS.find(([, length]) => elapsed >= length) ?? [];
  return unit && size
    ? new Intl.RelativeTimeFormat(language).format(-Math.floor(elapsed / size), unit)
    : new Intl.RelativeTimeFormat(language, { numeric: 'auto' }).format(0, 'second');
}
