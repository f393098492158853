/*
 * Draws a random film quote and stores it with its date and hour, reusing it until the hour
 * changes.
 */
import dayjs from 'dayjs';
import { read, write } from '@/core/storage/database';
import { i18n } from '@/i18n';
import { type FilmQuoteRecord, filmQuotes } from './filmQuotes';

const KEY = 'currentMovie';

/** One holds for each hour of the clock. */
export function quoteOfTheHour(): FilmQuoteRecord | undefined {
  const dateStr = dayjs().format('DD-MM-YYYY_HH');
  const kept = read<FilmQuoteRecord & { dateStr: string }>(KEY);
  if (kept?.dateStr === dateStr) return kept;
  const quotes = filmQuotes(i18n.locale);
  const drawn = quotes[Math.floor(Math.random() * quotes.length)];
  // An empty list draws undefined, which is not stored, so the next call draws again.
  if (drawn) write(KEY, { ...drawn, dateStr });
  return drawn;
}
