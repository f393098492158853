export type SetUncaughtErrorHandler = (handler: (error: Error, isFatal: boolean) => void) => void;

const systemHandler = ErrorUtils.getGlobalHandler();

export const setUncaughtErrorHandler: SetUncaughtErrorHandler = (handler) =>
  ErrorUtils.setGlobalHandler((thrown: unknown, isFatal) => {
    handler(thrown instanceof Error ? thrown : new Error(String(thrown)), Boolean(isFatal));
    // Developers keep their red error screen; in a release the system's handler would end the process.
    if (__DEV__) systemHandler(thrown, isFatal);
  });
