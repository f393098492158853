import { setTimeout as sleep } from 'node:timers/promises';
import type { Page } from '@playwright/test';
import { storeSession } from '../e2e/support/session';
import type { Who } from '../sandbox/directory/accounts';
import type { Sandbox } from '../sandbox/server';
import { type Bench, type Both, inTurns, upTo } from './measure';

/** The home does its chores in the three seconds after it shows; they are no part of what is opened next. */
const CHORES_MS = 3100;

export const push = (route: string, params?: object) => `quelva.navigation.push('${route}', ${JSON.stringify(params)})`;
export const shows = (text: string) => `probe.shows(${JSON.stringify(text)})`;
export const has = (selector: string) => `document.querySelector(${JSON.stringify(selector)})`;

export const calm = (page: Page) => page.evaluate(() => probe.calm());

/** Calm, and rid of its earlier screens' garbage, which would be collected at the cost of what is opened next. */
export async function tidy(page: Page) {
  await calm(page);
  await page.requestGC();
}

/** Milliseconds from a script, run on a tidy page, until the condition holds. */
export async function time(page: Page, script: string, condition: string) {
  await tidy(page);
  return page.evaluate<number>(`probe.timeUntil(() => { ${script} }, () => ${condition})`);
}

/** The processor's milliseconds for a page's main thread so far: all, or those in scripts. */
export async function processorTime(page: Page, part: 'ThreadTime' | 'ScriptDuration') {
  const tools = await page.context().newCDPSession(page);
  await tools.send('Performance.enable', { timeDomain: 'threadTicks' });
  return async () => {
    const { metrics } = await tools.send('Performance.getMetrics');
    return 1000 * (metrics.find(({ name }) => name === part)?.value ?? NaN);
  };
}

export const goBack = (page: Page) => page.evaluate(() => window.quelva.navigation.goBack());

/** Screens left open below are laid out again with each change of the one above. */
export const goHome = (page: Page) =>
  page.evaluate(() => {
    const { getStackRoutes, goBack } = window.quelva.navigation;
    for (const _ of getStackRoutes().slice(1)) goBack();
  });

/** How many parts of each kind are drawn again by what is done. */
export async function redrawsBy(page: Page, kinds: string[], act: () => Promise<unknown>) {
  await calm(page);
  await page.evaluate(() => probe.watchRedraws());
  await act();
  await calm(page);
  return page.evaluate((kinds) => probe.redraws(...kinds), kinds);
}

/** A new phone that shows the home and has done its chores. */
export async function atHome(bench: Bench, sandbox: Sandbox, who: Who, beforeStart?: (page: Page) => unknown) {
  const page = await bench.newPhone(sandbox);
  await storeSession(page, sandbox, who);
  await beforeStart?.(page);
  await page.goto('/');
  await page.locator('[data-testid=next-and-recent]').waitFor({ state: 'attached' });
  await sleep(CHORES_MS);
  return page;
}

type Setting<Size, Grown> = {
  who: Who;
  sizes: Both<Size>;
  grow: (sandbox: Sandbox, size: Size) => Grown | Promise<Grown>;
  beforeStart?: (page: Page) => unknown;
  rounds?: number;
};

/**
 * A platform for each of two sizes, and on it a new phone for each round, so that every opening is a first one. They
 * start together, which is quick, and are then measured one at a time.
 */
export async function phonesOfTwoSizes<Size, Grown>(
  bench: Bench,
  { who, sizes, grow, beforeStart, rounds = 5 }: Setting<Size, Grown>,
) {
  async function start(size: Size) {
    const sandbox = await bench.newSandbox();
    const grown = await grow(sandbox, size);
    const pages = await Promise.all(upTo(rounds).map(() => atHome(bench, sandbox, who, beforeStart)));
    return { sandbox, size, grown, pages };
  }
  const sides = await Promise.all([start(sizes[0]), start(sizes[1])]);
  const [few, many] = sides;
  return {
    few,
    many,
    inTurns: <Result>(use: (page: Page, side: typeof few) => Promise<Result>, first = rounds) =>
      inTurns(first, sides, async (side, round) => {
        const page = side.pages[round] as Page;
        const result = await use(page, side);
        // What it still draws would slow the next phone.
        await calm(page);
        return result;
      }),
  };
}
