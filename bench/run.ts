// Runs every file of measures/, or those whose names contain the argument.
import { readdirSync } from 'node:fs';
import { chromium } from '@playwright/test';
import { launchOptions, phone } from '../e2e/support/browser';
import { startSandbox } from '../sandbox/server';
import { distOf } from '../scripts/dist';
import { exportApp } from '../scripts/exportApp';
import type { Bench, Figure, Measure } from './measure';

async function serve(target: 'web' | 'blank' | 'bench') {
  await exportApp(target);
  return startSandbox({ web: distOf(target) });
}

const [sandbox, blank, inApp] = await Promise.all([serve('web'), serve('blank'), serve('bench')]);
const browser = await chromium.launch(launchOptions());

const onPhone: Bench['onPhone'] = async (work) => {
  const context = await browser.newContext({ ...phone, baseURL: sandbox.url });
  return work(await context.newPage()).finally(() => context.close());
};

async function run(file: string): Promise<Figure[]> {
  if (file.includes('.inApp.')) {
    return onPhone(async (page) => {
      await page.goto(inApp.url);
      return page.evaluate((name) => globalThis.runMeasure(name), file);
    });
  }
  const { measure }: { measure: Measure } = await import(`./measures/${file}`);
  sandbox.reset();
  return measure({ sandbox, blankUrl: blank.url, onPhone });
}

function report({ name, value, unit, goal }: Figure) {
  const missed = goal !== undefined && !(value <= goal);
  const verdict = goal === undefined ? '' : `${missed ? 'MISSED' : 'ok'} (at most ${goal})`;
  console.log(`${name.padEnd(52)}${value.toFixed(2).padStart(9)} ${unit.padEnd(4)}${verdict}`);
  if (missed) process.exitCode = 1;
}

try {
  const files = readdirSync(new URL('measures', import.meta.url)).filter((file) =>
    file.includes(process.argv[2] ?? ''),
  );
  for (const file of files) {
    console.log();
    try {
      (await run(file)).forEach(report);
    } catch (error) {
      console.log(`${file} FAILED: ${error}`);
      process.exitCode = 1;
    }
  }
} finally {
  await Promise.all([browser.close(), sandbox.close(), blank.close(), inApp.close()]);
}
