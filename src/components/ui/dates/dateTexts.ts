/*
 * Formats a moment in its own locale and capitalises the first letter, since Spanish writes
 * weekdays and months in lower case.
 */
import type { Dayjs } from 'dayjs';
import { i18n } from '@/i18n';

const formats = {
  day: 'LL',
  shortDay: 'ddd D MMM YYYY',
  month: i18n.locale === 'en' ? 'MMMM YYYY' : 'MMMM [de] YYYY',
};

export function dateText(moment: Dayjs, format: keyof typeof formats) {
  const text = moment.format(formats[format]);
  return text.charAt(0).toUpperCase() + text.slice(1);
}
