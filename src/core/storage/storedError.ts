import type { PersonRecord } from '../records';
import { read, remove, write } from './database';

/** A failure kept on the phone, so that it can be reported at the next start. */
export type StoredErrorRecord = {
  ws?: string;
  /** What a report reads of the user slice; never its token or session id. */
  user?: { user?: PersonRecord | null };
  message?: { message?: string; stack?: string; isFatal?: boolean };
};

export const setError = (record: StoredErrorRecord) => write('error', record);
export const clearError = () => remove('error');

/** Reading the record removes it. */
export function getError() {
  const record = read<StoredErrorRecord>('error');
  clearError();
  return record;
}
