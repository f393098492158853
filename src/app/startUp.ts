import { loadFonts } from '@/platform/fonts';
import { catchErrors } from '@/service/errors/uncaught';
import { initDatabase } from './LocalStore';
import { createAppStore } from './store/createStore';
import { getDeviceUniqueId } from './utils/deviceId';

/** Runs once in every process, also in one that starts without a screen for a push message. */
export function startUp() {
  initDatabase();
  silenceConsole();
  catchErrors(createAppStore());
  void getDeviceUniqueId();
  void loadFonts();
}

/** Whatever a library prints lands in the system's log, and it may hold tokens or people's texts. */
function silenceConsole() {
  const operations =
    'assert clear count debug dir dirxml error exception group groupCollapsed groupEnd info log profile profileEnd table time timeEnd timeStamp trace warn';
  Object.assign(console, Object.fromEntries(operations.split(' ').map((name) => [name, () => {}])));
}
