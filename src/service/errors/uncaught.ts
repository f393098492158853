import { getError, setError as storeError } from '@/core/LocalStore';
import type { AppStore, Thunk } from '@/core/store/store';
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

/** Sends the error whose report did not get through, for example because the app stopped. */
export const reportStoredError = (): Thunk => (_, getState) => {
  const stored = getError();
  if (!stored?.message) return;
  const { message, stack, isFatal } = stored.message;
  void sendReportError({ user: stored.user ?? getState().user, error: message, stack, isFatal });
};
