import dayjs from 'dayjs';
import 'dayjs/locale/en-gb';
import 'dayjs/locale/es';
import 'dayjs/locale/pt';
import localizedFormat from 'dayjs/plugin/localizedFormat';
import relativeTime from 'dayjs/plugin/relativeTime';
import { preferredLanguages } from '@/platform/languages';
import en from './tables/en.json';
import es from './tables/es.json';
import pt from './tables/pt.json';

export type TextKey = keyof typeof es;
export type Locale = 'en' | 'es' | 'pt';
type Values = Record<string, string | number | undefined>;
type TranslationTableRecord = Record<TextKey, string>;

const tables: Record<Locale, TranslationTableRecord> = { en, es, pt };

function getLocale(): Locale {
  try {
    const codes = preferredLanguages().map((tag) => tag.toLowerCase().split(/[-_]/)[0] ?? '');
    return codes.find((code): code is Locale => Object.hasOwn(tables, code)) ?? 'en';
  } catch {
    return 'en';
  }
}

const locale = getLocale();
const texts: Partial<Record<string, string>> = tables[locale];
dayjs.extend(localizedFormat);
dayjs.extend(relativeTime);
// The platform writes the day first, and a day must read the same way beside its texts.
dayjs.locale(locale === 'en' ? 'en-gb' : locale);

/** The text of a key. A key built at run time may be unknown, so it comes with the text to show in its place. */
export function t(key: TextKey, values?: Values): string;
export function t(key: string, values: Values & { defaultValue: string }): string;
export function t(key: string, values?: Values): string {
  const text = texts[key] ?? String(values?.defaultValue ?? key);
  return values ? text.replace(/{{(\w+)}}/g, (_, name: string) => String(values[name] ?? '')) : text;
}

/** The language is chosen once, while the program loads, and holds until the process ends. */
export const i18n = { locale, t } as const;
