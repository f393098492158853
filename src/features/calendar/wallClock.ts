import dayjs from 'dayjs';
import { DAY_MS, HOUR_MS } from '@/core/utils/durations';
import {
  formatServerTime,
  parseServerTime,
  type ServerTimeFormat,
  wallClockAt,
  wallClockValue,
} from '@/core/utils/serverTime';

/** A `wallClockValue`: days and hours add up on it, whatever the clocks do in any zone. */
export type Wall = number;

export const wallNow = (timeZone?: string): Wall => wallClockValue({ ...wallClockAt(Date.now(), timeZone), second: 0 });

export const startOfDay = (wall: Wall): Wall => Math.floor(wall / DAY_MS) * DAY_MS;

export function readWall(text?: string): Wall | undefined {
  const time = parseServerTime(text);
  return time && wallClockValue(time);
}

export const serverText = (wall: Wall, format: ServerTimeFormat) => formatServerTime(wallClockAt(wall, 'UTC'), format);

export const hourText = (wall: Wall) => new Date(wall).toISOString().slice(11, 16);

/** The same numbers on the device's clock, which is what the date picker speaks. */
export function toDeviceDate(wall: Wall) {
  const time = new Date(wall);
  return new Date(
    time.getUTCFullYear(),
    time.getUTCMonth(),
    time.getUTCDate(),
    time.getUTCHours(),
    time.getUTCMinutes(),
  );
}

export const fromDeviceDate = (date: Date): Wall =>
  Date.UTC(date.getFullYear(), date.getMonth(), date.getDate(), date.getHours(), date.getMinutes());

/** The day in the person's language. It goes through midday, which no change of clocks moves into another day. */
export const dayText = (wall: Wall, format: string) =>
  dayjs(toDeviceDate(startOfDay(wall) + 12 * HOUR_MS)).format(format);

export const momentText = (wall: Wall) => `${dayText(wall, 'DD MMM YYYY')} (${hourText(wall)})`;

export const shortMomentText = (wall: Wall) => `${dayText(wall, 'L')} ${hourText(wall)}`;

export function spanText(start?: Wall, end?: Wall) {
  if (start === undefined || end === undefined) return '';
  return `${shortMomentText(start)} - ${startOfDay(start) === startOfDay(end) ? hourText(end) : shortMomentText(end)}`;
}
