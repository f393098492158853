// Runs every check, those that do not depend on each other side by side. A step's output is shown when it fails.
// With --android the Android bundle is built too. Where no browser starts, one is installed first.
import { spawn, spawnSync } from 'node:child_process';
import { once } from 'node:events';
import { existsSync, mkdirSync, openSync, readFileSync, rmSync } from 'node:fs';
import path from 'node:path';
import { chromium } from '@playwright/test';
import { launchOptions } from '../e2e/support/browser';
import { projectRoot } from './dist';

const results = path.join(projectRoot, '.ci/results');
// `report` takes a missing file for an empty result, so a file left by an earlier run would be
// counted as if it were new.
rmSync(results, { recursive: true, force: true });
mkdirSync(results, { recursive: true });

/**
 * Filled by `step`; it decides the exit code at the end.
 */
const failedSteps: string[] = [];

/**
 * Runs a shell command with its output in a log file, so that parallel steps do not mix their
 * lines. A failing command resolves to false instead of rejecting, which lets the other steps
 * finish.
 */
async function step(name: string, command: string): Promise<boolean> {
  const began = Date.now();
  const log = path.join(results, `${name}.log`);
  const output = openSync(log, 'w');
  // Tells Playwright's JSON reporter where to write; `report('browser')` reads that same file.
  const env = { ...process.env, PLAYWRIGHT_JSON_OUTPUT_NAME: path.join(results, 'browser.json') };
  // `close` brings the exit code first. It is null when a signal ended the command, and that too
  // counts as failed.
  const [code] = await once(
    spawn(command, { cwd: projectRoot, shell: true, stdio: ['ignore', output, output], env }),
    'close',
  );
  console.log(`${code === 0 ? 'ok    ' : 'FAILED'}  ${name} (${Math.round((Date.now() - began) / 1000)} s)`);
  if (code !== 0) {
    failedSteps.push(name);
    console.log(readFileSync(log, 'utf8').split('\n').slice(-150).join('\n'));
  }
  return code === 0;
}

const reportAs = (name: string) => `--reporter=dot --reporter=json --outputFile.json=.ci/results/${name}.json`;

/** Where no browser starts, one is installed: from the system's packages if they may be touched, else Playwright's. */
async function getBrowser() {
  // Starting one is the test: a browser that is present but cannot launch is treated as missing.
  const browser = await chromium.launch(launchOptions()).catch(() => undefined);
  await browser?.close();
  if (browser) return true;

  // `sudo -n` fails at once where it would need a password, instead of waiting for one that nobody
  // can type.
  const apt = `${process.getuid?.() === 0 ? '' : 'sudo -n '}env DEBIAN_FRONTEND=noninteractive apt-get`;
  const packages = 'chromium-headless-shell fonts-liberation fonts-noto-color-emoji';
  const own = 'npx playwright install --only-shell chromium';
  // Asking for the version changes nothing, yet succeeds only if both `sudo`, where needed, and
  // `apt-get` work.
  const mayInstall = spawnSync(`${apt} --version`, { shell: true }).status === 0;
  console.log(`No Chrome or Chromium here: getting one ${mayInstall ? 'with apt-get' : 'from Playwright'}`);
  // In the first command `||` covers both halves before it: if either the update or the install
  // fails, Playwright's own browser is fetched.
  const isInstalled = await step(
    'chromium',
    mayInstall
      ? `${apt} update -qq && ${apt} install -y -qq --no-install-recommends ${packages} || ${own} --with-deps`
      : own,
  );
  if (!isInstalled)
    console.log('The browser tests are left out: put Chrome or Chromium on PATH, or its path in CHROME.');
  return isInstalled;
}

/**
 * Both builds come before the browser tests and the walk. The tests are skipped if there is no
 * browser or a build failed; the run still fails then, as the install or build is already in
 * `failedSteps`. The walk runs regardless.
 */
async function buildAndBrowse() {
  const hasBrowser = await getBrowser();
  const built = await Promise.all([step('web', 'npm run -s build:web'), step('gallery', 'npm run -s build:gallery')]);
  await Promise.all([
    hasBrowser && built.every(Boolean) && step('browser', 'npx playwright test --reporter=line,json'),
    walkAndroid(),
  ]);
}

async function walkAndroid() {
  await step('walk', `npm run -s walk:android -- ${reportAs('walk')}`);
  if (process.argv.includes('--android')) await step('android', 'npm run -s build:android');
}

await Promise.all([
  step('types', 'npx tsc --noEmit && npx tsc -p tsconfig.android.json'),
  step('lint', 'npx biome ci --colors=off .'),
  step('unit', `npx vitest run ${reportAs('unit')}`),
  buildAndBrowse(),
]);

function report<Report>(name: string): Partial<Report> {
  const file = path.join(results, `${name}.json`);
  return existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : {};
}

type Suite = { suites?: Suite[]; specs?: { file: string; title: string; tests: { status: string }[] }[] };

/**
 * Suites nest to any depth, so the specs are gathered recursively into one flat list.
 */
const specsOf = ({ suites = [], specs = [] }: Suite): NonNullable<Suite['specs']> => [
  ...specs,
  ...suites.flatMap(specsOf),
];

const browser = report<Suite & { stats: { expected: number; flaky: number; unexpected: number } }>('browser');
/**
 * A flaky test passed on a later try, so it counts as passed and is named below.
 */
let passed = (browser.stats?.expected ?? 0) + (browser.stats?.flaky ?? 0);
let failed = browser.stats?.unexpected ?? 0;
for (const name of ['unit', 'walk']) {
  const { numPassedTests = 0, numFailedTests = 0 } = report<{ numPassedTests: number; numFailedTests: number }>(name);
  passed += numPassedTests;
  failed += numFailedTests;
}

// This only prints: a flaky test does not change the exit code.
for (const { file, title, tests } of specsOf(browser))
  if (tests.some(({ status }) => status === 'flaky')) console.log(`Flaky, to be mended: ${file}: ${title}`);
if (failedSteps.length > 0) console.log(`Failed steps: ${failedSteps.join(', ')}`);
console.log(`${passed} passed, ${failed} failed`);
// Judged by steps, not by failed tests: a type error fails the run though it adds nothing to
// `failed`.
process.exitCode = failedSteps.length > 0 ? 1 : 0;
