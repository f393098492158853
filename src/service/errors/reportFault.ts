import { getUserFromStore } from '@/core/store/selectors';
import { failureText } from '../ServiceFailure';
import { sendReportError } from './sendReportError';

/** For an exception of our own that was caught. Its text is for developers: it is reported and never shown. */
export function reportFault(error: unknown, where: string) {
  const stack = error instanceof Error ? error.stack : undefined;
  void sendReportError({ ws: where, user: { user: getUserFromStore() }, error: failureText(error), stack });
}

const reported = new Set<string>();

/** For what may fail alike for every row of a list, and again at each scroll. */
export function reportFaultOnce(error: unknown, where: string) {
  if (!reported.has(String(error))) reportFault(error, where);
  reported.add(String(error));
}
