import { accessSync, constants } from 'node:fs';
import path from 'node:path';

const names = [
  'chromium-headless-shell',
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
  'chrome',
  'msedge',
  'microsoft-edge',
];
const elsewhere = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
  ...[process.env.PROGRAMFILES, process.env['PROGRAMFILES(X86)'], process.env.LOCALAPPDATA].flatMap((folder) =>
    folder
      ? [
          path.join(folder, 'Google/Chrome/Application/chrome.exe'),
          path.join(folder, 'Microsoft/Edge/Application/msedge.exe'),
        ]
      : [],
  ),
];

/** The browser named by CHROME, else the first one on PATH, else one in its usual place. */
function findBrowser(): string | undefined {
  const onPath = (process.env.PATH ?? '')
    .split(path.delimiter)
    .flatMap((folder: string) => names.map((name) => path.join(folder, name)));
  return [process.env.CHROME ?? '', ...onPath, ...elsewhere].find((file) => {
    try {
      accessSync(file, constants.X_OK);
      return file !== '';
    } catch {
      return false;
    }
  });
}

/** Where none is found, Playwright looks for its own, and says how to install that. */
export const launchOptions = (...more: string[]) => ({
  executablePath: findBrowser(),
  args: ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream', '--disable-quic', ...more],
});

/** For pages that live a few seconds, where a graphics card done in software and optimised code never pay. */
export const SHORT_LIVED = ['--disable-gpu', '--js-flags=--no-maglev --no-flush-bytecode --no-turbofan'];

const [width = 400, height = 800] = process.env.SIZE?.split('x').map(Number) ?? [];

/** `SIZE=360x640` runs any browser test, the walk and `npm run screens` on a phone of another size. */
export const phone = {
  viewport: { width, height },
  isMobile: true,
  hasTouch: true,
  locale: 'es-ES',
  timezoneId: 'Europe/Madrid',
};
