import '@/platform/atLoad';
// It also sets the language of dates.
import '@/i18n';
import { initDatabase } from '@/core/LocalStore';
import { getDeviceUniqueId } from '@/core/utils/deviceId';
import { catchErrors } from '@/service/errors/uncaught';
import { listenToEntrances } from './links/listenToEntrances';
import { createAppStore } from './store/createStore';

/** Runs once in every process, also in one that starts without a screen for a push message. */
export function startUp() {
  initDatabase();
  silenceConsole();
  const store = createAppStore();
  catchErrors(store);
  listenToEntrances(store);
  void getDeviceUniqueId();
}

/** Whatever a library prints lands in the system's log, and it may hold tokens or people's texts. */
function silenceConsole() {
  const operations =
    'assert clear count debug dir dirxml error exception group groupCollapsed groupEnd info log profile profileEnd table time timeEnd timeStamp trace warn';
  Object.assign(console, Object.fromEntries(operations.split(' ').map((name) => [name, () => {}])));
}
