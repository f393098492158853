import { getError, setError as storeError } from '@/core/LocalStore';
import { type AppStore, getStore, type Thunk } from '@/core/store/store';
import { crashReporter } from '@/platform/crashReporter';
import { setUncaughtErrorHandler } from '@/platform/uncaughtErrors';
import { withoutToken } from './reportedParams';
import { sendReportError } from './sendReportError';

export function catchErrors(store: AppStore) {
  setUncaughtErrorHandler((error, isFatal) => {
    const { user } = store.getState();
    const message = withoutToken(error.message, user.token);
    const stack = withoutToken(error.stack, user.token);
    if (isFatal) {
      crashReporter.setUserId(String(user.idPersona));
      crashReporter.recordError(Object.assign(new Error(message), { name: error.name, stack }));
      return;
    }
    // Only the person is kept, less the dock (its picture address holds the session token) and the phone's login.
    const person = user.user && { ...user.user, dock: undefined, sipUser: undefined };
    storeError({ user: { user: person }, message: { stack, message, isFatal } });
    void sendReportError({ user, error: message, stack, isFatal });
  });
}

const reported = new Set<string>();

/** An exception of our own that was caught. Each is reported once in a run, however many rows or pushes repeat it. */
export function reportFault(thrown: unknown) {
  const { message, stack } = thrown instanceof Error ? thrown : new Error(String(thrown));
  if (reported.has(message)) return;
  reported.add(message);
  void sendReportError({ user: getStore().getState().user, error: message, stack, isFatal: false });
}

/** Sends the error whose report did not get through, for example because the app stopped. */
export const reportStoredError = (): Thunk => (_, getState) => {
  const stored = getError();
  if (!stored?.message) return;
  const { message, stack, isFatal } = stored.message;
  void sendReportError({ user: stored.user ?? getState().user, error: message, stack, isFatal });
};
