import dayjs from 'dayjs';
import { t } from '@/i18n';
import { sentenceCase } from './text/letters';

/** Days are numbered from Monday (0) to Sunday (6), whatever day the language begins its week with. */
function dayName(day: number, format: 'dd' | 'ddd' | 'dddd'): string {
  return dayjs()
    .day((day + 1) % 7)
    .format(format);
}

export function getDefaultWeekdays(options: { shortMode?: boolean; veryShortMode?: boolean } = {}): string[] {
  const format = options.veryShortMode ? 'dd' : options.shortMode ? 'ddd' : 'dddd';
  return Array.from({ length: 7 }, (_, day) => dayName(day, format));
}

/** "Miércoles", "De lunes a viernes" or "lun., mié., vie.". */
export function getWeekDays({ days }: { days: readonly number[] }): string {
  const [first] = days;
  if (first === undefined) return '';
  const firstName = dayName(first, 'dddd');
  if (days.length === 1) return sentenceCase(firstName);
  if (days.every((day, index) => day === first + index)) {
    const lastName = dayName(first + days.length - 1, 'dddd');
    return t('MVL_de_DIA_a_DIA', { first: firstName, last: lastName });
  }
  return days.map((day) => dayName(day, 'ddd')).join(', ');
}
