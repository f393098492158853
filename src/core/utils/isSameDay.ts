import dayjs, { type ConfigType } from 'dayjs';

/** In the device's time zone. An absent date is the present moment; an invalid one is no day at all. */
export function isSameDay(a: ConfigType, b: ConfigType): boolean {
  return dayjs(a).isSame(dayjs(b), 'day');
}
