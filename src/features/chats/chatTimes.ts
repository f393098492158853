/*
 * Formats the times that chats show: last changes, day separators and running lengths.
 */
import dayjs from 'dayjs';
import { isToday } from '@/core/utils/dates';
import { twoDigits } from '@/core/utils/durations';
import { t } from '@/i18n';

export function lastChangeText(ms: number | undefined) {
  const time = dayjs(ms);
  // dayjs takes undefined as now, so a missing time has to be caught here.
  if (!ms) return '';
  if (isToday(ms)) return time.format('HH:mm');
  return time.isSame(dayjs().subtract(1, 'day'), 'day') ? t('MSG_ayer') : time.format('D/M/YY');
}

/** The separator above a day's first message. */
export function dayTexts(ms: number | undefined) {
  const time = dayjs(ms);
  const today = dayjs().startOf('day');
  // Both sides are starts of days, so 23:00 seen at 01:00 counts as a day ago, not two hours.
  const distance = time.isSame(today, 'day') ? t('MSG_hoy') : time.startOf('day').from(today);
  return {
    infoText: distance.toUpperCase(),
    dateText: time.format('L'),
  };
}

/** "62:05" */
export const minutesAndSeconds = (seconds: number) => `${twoDigits(seconds / 60)}:${twoDigits(seconds % 60)}`;

/** "01:05:20", down to hundredths of a second. */
export const recordingTime = (ms: number) => `${minutesAndSeconds(ms / 1000)}:${twoDigits((ms % 1000) / 10)}`;
