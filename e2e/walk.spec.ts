import { AxeBuilder } from '@axe-core/playwright';
import type { Page } from '@playwright/test';
import { oddities } from '../sandbox/core/oddAnswers';
import type { Sandbox } from '../sandbox/server';
import { type Stop, stops } from '../test/walk/stops';
import { phone } from './support/browser';
import { test as base, expect } from './support/fixtures';
import { createWalk, isServiceCall, spinners, type Walk } from './support/walk';

/** A worker's rows share a page, in which the app goes on running. After a failure Playwright takes a new worker. */
const test = base.extend<object, { walkersPage: Page; walk: Walk }>({
  walkersPage: [async ({ browser }, use) => use(await browser.newPage(phone)), { scope: 'worker' }],
  walk: [
    async ({ walkersPage, runningSandbox }, use) => use(createWalk(walkersPage, runningSandbox)),
    { scope: 'worker' },
  ],
  // The walk resets it with each start of the app, whose session ends with that.
  sandbox: ({ runningSandbox }, use) => use(runningSandbox),
  page: async ({ walkersPage, walk, pageErrors }, use) => {
    const collect = (error: Error) => pageErrors.push(error);
    await use(walkersPage.on('pageerror', collect));
    await walk.leave();
    walkersPage.off('pageerror', collect);
  },
});

/** The palette is fixed, so contrast is left out; so is what only a web site needs, such as landmarks. */
const NAMES_AND_ROLES =
  `aria-allowed-attr aria-command-name aria-dialog-name aria-input-field-name aria-progressbar-name
  aria-required-attr aria-roles aria-toggle-field-name aria-valid-attr aria-valid-attr-value button-name frame-title
  image-alt input-button-name label link-name role-img-alt select-name`.split(/\s+/);

const ANSWERS = {
  'a 502': { status: 502, contentType: 'text/html', body: '<h1>502 Bad Gateway</h1>' },
  'null data': { json: { status: 'OK', funcName: '', error: null, errorCodeQel: '0', data: null, version: 2 } },
};

const emptyStates = (page: Page) =>
  page.getByTestId('empty-state').filter({ visible: true, hasNotText: 'Volver a intentar' }).allInnerTexts();

const REPORT = 'error_enviarInformeDeError';

const reports = (sandbox: Sandbox) => sandbox.calls(REPORT).map(({ params }) => JSON.stringify(params));

async function expectCalm(page: Page, sandbox: Sandbox, server: string) {
  await expect(spinners(page), `spinners that stay, with ${server}`).toHaveCount(0);
  // What is of the wrong kind may cost its row. A whole screen that fails offers another try.
  if (server === 'texts') return;
  const failedToDraw = reports(sandbox).filter((report) => /\brender\b/.test(report));
  expect(failedToDraw, `parts that fail to draw, with ${server}`).toEqual([]);
}

type Visit = { page: Page; walk: Walk; sandbox: Sandbox; stop: Stop };

async function walkUnkindly({ page, walk, sandbox, stop }: Visit, answer: keyof typeof ANSWERS) {
  await walk.open(stop, () =>
    page.route('**', (route) => {
      const request = route.request();
      const answered = isServiceCall(request) && !['formatParams', REPORT].some((name) => request.url().endsWith(name));
      return answered ? route.fulfill(ANSWERS[answer]) : route.fallback();
    }),
  );
  // An alert that tells the failure may lead out of the screen, and end its wait that way.
  const alert = page.getByRole('alertdialog').last();
  await page.addLocatorHandler(alert, () => alert.getByRole('button').first().click(), { noWaitAfter: true });
  await expectCalm(page, sandbox, answer);
  await page.removeLocatorHandler(alert);
}

/** `ODD=gaps` opens each row with careless answers only: some minutes more, so not in every run. */
const oddity = oddities.find((name) => name === process.env.ODD);

/** They ask for a single record: when that comes blank, its own lists are rightly empty. */
const OF_ONE_RECORD = ['incidence', 'newTask', 'taskInfo'];

// One person after the other, since each needs a start.
for (const stop of stops.toSorted((a, b) => String(a.as).localeCompare(String(b.as)))) {
  test(`opens ${stop.name}`, async ({ walk, page, sandbox }) => {
    if (oddity) {
      await walk.open(stop);
      const rightlyEmpty = await emptyStates(page);
      let lift = () => {};
      await walk.open(stop, async () => {
        lift = sandbox.oddRecords(oddity);
      });
      await expectCalm(page, sandbox, oddity);
      await expect(page.getByRole('button', { name: 'Volver a intentar' })).toHaveCount(0);
      const empty = (await emptyStates(page)).filter((text) => !rightlyEmpty.includes(text));
      const maySeemEmpty = oddity === 'texts' || (oddity === 'blanks' && OF_ONE_RECORD.includes(stop.route));
      if (!maySeemEmpty) expect(empty, `records that are passed over, with ${oddity}`).toEqual([]);
      return lift();
    }
    await walk.open(stop);
    await expectCalm(page, sandbox, 'a sound server');
    expect(reports(sandbox), 'error reports').toEqual([]);
    expect(await page.evaluate(() => window.quelva.navigation.getStackRoutes().at(-1)?.name)).toBe(
      stop.endsAt ?? stop.route,
    );
    await expect(page.getByRole('button', { name: 'Volver a intentar' })).toHaveCount(0);
    const axe = new AxeBuilder({ page }).options({ iframes: false }).withRules(NAMES_AND_ROLES).setLegacyMode();
    const { violations } = await axe.analyze();
    expect(violations.flatMap(({ id, nodes }) => nodes.map(({ html }) => `${id}: ${html.slice(0, 300)}`))).toEqual([]);
    const rightlyEmpty = await emptyStates(page);
    expect(sandbox.crashes()).toEqual([]);

    await walkUnkindly({ page, walk, sandbox, stop }, 'a 502');
    const empty = (await emptyStates(page)).filter((text) => !rightlyEmpty.includes(text));
    expect(empty, 'a 502 that passes for an empty list').toEqual([]);

    await walkUnkindly({ page, walk, sandbox, stop }, 'null data');
  });
}
