import type { Dayjs } from 'dayjs';
import { i18n } from '@/i18n';

const formats =
  i18n.locale === 'en'
    ? { day: 'MMMM D, YYYY', shortDay: 'ddd, MMM D, YYYY', month: 'MMMM YYYY' }
    : { day: 'D [de] MMMM [de] YYYY', shortDay: 'ddd D MMM YYYY', month: 'MMMM [de] YYYY' };

export function dateText(moment: Dayjs, format: keyof typeof formats) {
  const text = moment.format(formats[format]);
  return text.charAt(0).toUpperCase() + text.slice(1);
}
