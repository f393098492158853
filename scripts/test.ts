// Runs every check, those that do not depend on each other side by side. A step's output is shown when it fails.
// With --android the Android bundle is built too.
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { existsSync, mkdirSync, openSync, readFileSync, rmSync } from 'node:fs';
import path from 'node:path';
import { projectRoot } from './dist';

const results = path.join(projectRoot, '.ci/results');
rmSync(results, { recursive: true, force: true });
mkdirSync(results, { recursive: true });

const failedSteps: string[] = [];

async function step(name: string, command: string): Promise<boolean> {
  const began = Date.now();
  const log = path.join(results, `${name}.log`);
  const output = openSync(log, 'w');
  const env = { ...process.env, PLAYWRIGHT_JSON_OUTPUT_NAME: path.join(results, 'browser.json') };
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

async function buildAndBrowse() {
  const built = await Promise.all([step('web', 'npm run -s build:web'), step('gallery', 'npm run -s build:gallery')]);
  await Promise.all([
    built.every(Boolean) && step('browser', 'npx playwright test --reporter=line,json'),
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

const specsOf = ({ suites = [], specs = [] }: Suite): NonNullable<Suite['specs']> => [
  ...specs,
  ...suites.flatMap(specsOf),
];

const browser = report<Suite & { stats: { expected: number; flaky: number; unexpected: number } }>('browser');
let passed = (browser.stats?.expected ?? 0) + (browser.stats?.flaky ?? 0);
let failed = browser.stats?.unexpected ?? 0;
for (const name of ['unit', 'walk']) {
  const { numPassedTests = 0, numFailedTests = 0 } = report<{ numPassedTests: number; numFailedTests: number }>(name);
  passed += numPassedTests;
  failed += numFailedTests;
}

for (const { file, title, tests } of specsOf(browser))
  if (tests.some(({ status }) => status === 'flaky')) console.log(`Flaky, to be mended: ${file}: ${title}`);
if (failedSteps.length > 0) console.log(`Failed steps: ${failedSteps.join(', ')}`);
console.log(`${passed} passed, ${failed} failed`);
process.exitCode = failedSteps.length > 0 ? 1 : 0;
