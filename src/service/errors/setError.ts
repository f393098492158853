import { afterAction } from '@/core/store/afterAction';
import type { Dispatch } from '@/core/store/store';
import { isInvalidTokenError } from '@/core/utils/isInvalidTokenError';
import { failureText } from '../ServiceFailure';
import { errorsSlice, type FailedCall } from './errorsSlice';
import { sendReportError } from './sendReportError';

type Options = {
  dispatch: Dispatch;
  data: Pick<FailedCall, 'error' | 'ws' | 'user'>;
};

/** The one path of a failed call: the toast and the report. */
export function setError({ dispatch, data: { error, ws, user } }: Options) {
  const text = failureText(error);
  dispatch(errorsSlice.actions.ERRORS_NET_ERROR({ ws, user, error: text, originalError: error }));
}

// When a session dies every call in flight fails alike: one report tells it.
const BURST_MS = 2000;
let lastInvalidTokenAt = Number.NEGATIVE_INFINITY;

afterAction('ERRORS_NET_ERROR', (failed: FailedCall) => {
  const error = failureText(failed.error);
  if (isInvalidTokenError({ text: error })) {
    const inBurst = Date.now() - lastInvalidTokenAt < BURST_MS;
    lastInvalidTokenAt = Date.now();
    if (inBurst) return;
  }
  void sendReportError({ ...failed, error });
});
