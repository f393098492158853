import { formatDate, readDate } from '@/core/utils/dates';
import type { Moment } from './records';

/** In epoch milliseconds; 0 for none. Read as the texts are, so that both know the same forms. */
export function instantOf(moment?: Moment): number {
  // Grouping a long list asks thousands of times, and needs no date object for the server's usual form.
  const isUtc = typeof moment === 'string' && moment.endsWith('Z');
  return (isUtc ? Date.parse(moment) : readDate(moment).valueOf()) || 0;
}

const formatted = (format: string) => (moment?: Moment | Date) =>
  formatDate(moment instanceof Date ? moment.getTime() : moment, format);

/** In the language's own order of day and month. */
export const momentText = formatted('L HH:mm:ss');
export const dayText = formatted('LL');
/** The same in every language: what the server reads, and what notes show. */
export const plainMomentText = formatted('DD/MM/YYYY HH:mm:ss');
