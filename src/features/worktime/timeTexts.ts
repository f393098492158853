import { formatDate } from '@/core/utils/dates';
import type { Moment } from './records';

const formatted = (format: string) => (moment?: Moment | Date | null) =>
  formatDate(moment instanceof Date ? moment.getTime() : moment, format);

/** In the language's own order of day and month. */
export const momentText = formatted('L HH:mm:ss');
export const dayText = formatted('LL');
/** The same in every language: what the server reads, and what notes show. */
export const plainMomentText = formatted('DD/MM/YYYY HH:mm:ss');
