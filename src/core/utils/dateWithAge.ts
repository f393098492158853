/*
 * Shows a date together with its age; the `relativeTime` plugin must be registered before
 * `fromNow` is called.
 */
import dayjs from 'dayjs';
import relativeTime from 'dayjs/plugin/relativeTime';
import { parseServerTime } from './serverTime';

dayjs.extend(relativeTime);

/** "26/12/2026 10:30:00 (hace 2 horas)", from an instant or from the server's day-first text. */
export function dateWithAge(text: string | number | null | undefined): string {
  const wall = typeof text === 'string' ? parseServerTime(text) : undefined;
  // `Date` counts months from 0. Empty text and 0 become null, which dayjs holds invalid, so the
  // result is empty.
  const time = dayjs(
    wall ? new Date(wall.year, wall.month - 1, wall.date, wall.hour, wall.minute, wall.second) : text || null,
  );
  return time.isValid() ? `${time.format('DD/MM/YYYY HH:mm:ss')} (${time.fromNow()})` : '';
}
