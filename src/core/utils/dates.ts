import dayjs from 'dayjs';
// It also sets up the language and the plugins that these formats need.
import '@/i18n';
import { parseServerTime } from './serverTime';

type Written = string | number | null | undefined;

/** From an instant or from the server's day-first text. */
export function readDate(text: Written) {
  const wall = typeof text === 'string' ? parseServerTime(text) : undefined;
  return dayjs(
    wall ? new Date(wall.year, wall.month - 1, wall.date, wall.hour, wall.minute, wall.second) : text || null,
  );
}

/** In the device's time zone. What is no date is no day at all. */
export const isToday = (text: Written) => readDate(text).isSame(dayjs(), 'day');

/** Empty for what is no date. */
export function formatDate(text: Written, format: string): string {
  const time = readDate(text);
  return time.isValid() ? time.format(format) : '';
}

/** "26/12/2026 10:30 - hace 2 horas". */
export function formatDateAndAge(text: Written, format: string): string {
  const time = readDate(text);
  return time.isValid() ? `${time.format(format)} - ${time.fromNow()}` : '';
}

/** "26/12/2026 10:30:00 (hace 2 horas)". */
export function dateWithAge(text: Written): string {
  const time = readDate(text);
  return time.isValid() ? `${time.format('DD/MM/YYYY HH:mm:ss')} (${time.fromNow()})` : '';
}
