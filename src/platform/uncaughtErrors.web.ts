import type { SetUncaughtErrorHandler } from './uncaughtErrors';

export const setUncaughtErrorHandler: SetUncaughtErrorHandler = (handler) => {
  window.onerror = (_message, _source, _line, _column, thrown: unknown) => {
    // Browsers also report here what nobody threw, such as a resize observer that skipped a frame.
    if (thrown != null) handler(thrown instanceof Error ? thrown : new Error(String(thrown)), true);
  };
};
