// Runs every file of measures/, or those whose names contain one of the arguments.
import { readdirSync } from 'node:fs';
import { type Browser, chromium } from '@playwright/test';
import { launchOptions, phone } from '../e2e/support/browser';
import { startSandbox } from '../sandbox/server';
import { distOf } from '../scripts/dist';
import { exportApp } from '../scripts/exportApp';
import type { Bench, Figure, Measure } from './measure';
import { processorTime } from './phones';
import { probeScript } from './probe';

/**
 * An argument matches any part of a file name: timeline picks timeline.ts and
 * timelineCards.inApp.tsx, while timelineCards picks only the second.
 */
const wanted = process.argv.slice(2);
const files = readdirSync(new URL('measures', import.meta.url)).filter(
  (file) => wanted.length === 0 || wanted.some((part) => file.includes(part)),
);
const runsInApp = (file: string) => file.includes('.inApp.');

/**
 * Only the export is skipped when no chosen file needs the target. The server starts in any case,
 * so the code below can use all three without asking whether they exist.
 */
async function serve(target: 'web' | 'blank' | 'bench', isNeeded: boolean) {
  if (isNeeded) await exportApp(target);
  return startSandbox({ web: distOf(target) });
}

const [sandbox, blank, inApp] = await Promise.all([
  serve('web', !files.every(runsInApp)),
  serve('blank', files.includes('coldStart.ts')),
  serve('bench', files.some(runsInApp)),
]);
const browser = await chromium.launch(launchOptions());

/** What the running measure has opened. */
const opened: { close(): Promise<unknown> }[] = [];

const benchOn = (browser: Browser): Bench => ({
  sandbox,
  blankUrl: blank.url,
  async onPhone(work) {
    // This context closes itself, even when the work fails, and so is not added to the opened
    // list.
    const context = await browser.newContext({ ...phone, baseURL: sandbox.url });
    return work(await context.newPage()).finally(() => context.close());
  },
  async newSandbox() {
    const another = await startSandbox({ web: distOf('web') });
    opened.push(another);
    return another;
  },
  async newPhone({ url }) {
    const context = await browser.newContext({ ...phone, baseURL: url });
    opened.push(context);
    // Ten phones that start together may take that long on a busy machine.
    context.setDefaultTimeout(120_000);
    // Must precede the first navigation, for the probe replaces fetch and sets the hook that React
    // looks for as it loads.
    await context.addInitScript(probeScript);
    return context.newPage();
  },
  async withoutCompiler() {
    const options = launchOptions();
    const another = await chromium.launch({ ...options, args: [...options.args, '--js-flags=--jitless'] });
    opened.push(another);
    // The same platforms in another browser: phones asked of this bench run without the compiler.
    return benchOn(another);
  },
});
const bench = benchOn(browser);

async function run(file: string): Promise<Figure[]> {
  if (runsInApp(file)) {
    const page = await bench.newPhone(inApp);
    await page.exposeFunction('processorTime', await processorTime(page, 'ThreadTime'));
    await page.goto('/');
    return page.evaluate((name) => globalThis.runMeasure(name), file);
  }
  const { measure }: { measure: Measure } = await import(`./measures/${file}`);
  sandbox.reset();
  return measure(bench);
}

const failures: string[] = [];

function report({ name, value, unit, goal, failsNothing, detail = '' }: Figure) {
  // Written as a negation so that NaN counts as over: NaN > 1.5 is false and would pass as ok.
  const over = goal !== undefined && !(value <= goal);
  const verdict = goal === undefined ? '' : `${over ? (failsNothing ? 'over' : 'MISSED') : 'ok'} (at most ${goal})`;
  console.log(
    `${name.padEnd(58)}${value.toFixed(2).padStart(8)} ${unit.padEnd(3)}${verdict.padEnd(23)}${detail}`.trimEnd(),
  );
  if (over && !failsNothing) failures.push(name);
}

const secondsSince = (began: number) => `${Math.round((performance.now() - began) / 1000)} s`;

try {
  for (const file of files) {
    const began = performance.now();
    try {
      const figures = await run(file);
      console.log(`\n${file}, ${secondsSince(began)}`);
      figures.forEach(report);
    } catch (error) {
      // A file that throws is noted as a failure, and the remaining files still run.
      console.log(`\n${file} FAILED: ${error}`);
      failures.push(file);
    }
    // Taking everything out empties the list for the next file. The newest goes first, so a phone
    // closes before the platform or browser it was opened on.
    for (const thing of opened.splice(0).reverse()) await thing.close();
  }
  console.log(
    `\n${secondsSince(0)} in all. ${failures.length ? `Missed:\n${failures.join('\n')}` : 'No goal is missed.'}`,
  );
  // Setting the code instead of exiting lets the finally block close the browser and the servers.
  if (failures.length) process.exitCode = 1;
} finally {
  await Promise.all([browser.close(), sandbox.close(), blank.close(), inApp.close()]);
}
