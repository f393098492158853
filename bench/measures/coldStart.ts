import { gzipSync } from 'node:zlib';
import type { Locator, Page } from '@playwright/test';
import { storeSession } from '../../e2e/support/session';
import { type Measure, median } from '../measure';

const ROUNDS = 7;

type Start = { scripts: Buffer[]; scriptTime: number };

/** The scripts that are fetched, lazy chunks included, and the time spent in them, until the first screen shows. */
async function start(page: Page, url: string, firstScreen: Locator): Promise<Start> {
  const scripts: Promise<Buffer>[] = [];
  page.on('response', (response) => {
    if (response.request().resourceType() === 'script') scripts.push(response.body());
  });
  const tools = await page.context().newCDPSession(page);
  // The thread's own time does not grow when the machine is busy.
  await tools.send('Performance.enable', { timeDomain: 'threadTicks' });
  // The first screen must do without the rest of the code, which is asked for as soon as it shows.
  await tools.send('Network.enable');
  await tools.send('Network.setBlockedURLs', { urls: ['*/rest-*'] });
  await page.goto(url);
  await firstScreen.waitFor();
  const { metrics } = await tools.send('Performance.getMetrics');
  const seconds = metrics.find(({ name }) => name === 'ScriptDuration')?.value ?? NaN;
  return { scripts: await Promise.all(scripts), scriptTime: seconds * 1000 };
}

const time = (starts: Start[]) => median(starts.map(({ scriptTime }) => scriptTime));
/** Round by round, so that a busy spell of the machine weighs on both sides. */
const ratio = (starts: Start[], blank: Start[]) =>
  median(starts.map(({ scriptTime }, round) => scriptTime / (blank[round]?.scriptTime ?? NaN)));
const kilobytes = ([first]: Start[]) =>
  (first?.scripts.reduce((sum, script) => sum + gzipSync(script).length, 0) ?? NaN) / 1000;

export const measure: Measure = async ({ sandbox, blankUrl, onPhone }) => {
  const blank: Start[] = [];
  const login: Start[] = [];
  const home: Start[] = [];
  for (let round = 0; round < ROUNDS; round++) {
    blank.push(await onPhone((page) => start(page, blankUrl, page.getByTestId('blank'))));
    login.push(await onPhone((page) => start(page, '/', page.locator('input[type=password]'))));
    home.push(
      await onPhone(async (page) => {
        await storeSession(page, sandbox, 'regular');
        return start(page, '/', page.getByTestId('home'));
      }),
    );
  }
  return [
    { name: 'JavaScript, gzip: blank app', value: kilobytes(blank), unit: 'kB' },
    { name: 'JavaScript, gzip: up to the login', value: kilobytes(login), unit: 'kB', goal: 690 },
    { name: 'JavaScript, gzip: up to the home', value: kilobytes(home), unit: 'kB', goal: 690 },
    { name: 'Script time: blank app', value: time(blank), unit: 'ms' },
    { name: 'Script time: up to the login', value: time(login), unit: 'ms' },
    { name: 'Script time: up to the home', value: time(home), unit: 'ms' },
    { name: 'Script time: login against the blank app', value: ratio(login, blank), unit: '×', goal: 5.6 },
    { name: 'Script time: home against the blank app', value: ratio(home, blank), unit: '×', goal: 5.6 },
  ];
};
