import type { Page } from '@playwright/test';
import { storeSession } from '../../e2e/support/session';
import { growOrganisation } from '../../sandbox/directory/growOrganisation';
import { ALMENDRAL } from '../../sandbox/directory/organisations';
import { type Figure, type Measure, median } from '../measure';

const FEW = 50;
const MANY = 5000;
const ROUNDS = 9;
/** Finds more than a screenful in both sizes, so that both draw as many tiles; but not the first tile. */
const SEARCH = 's';

declare global {
  var stopwatch: Promise<number>;
}

/**
 * The dock's closing and the search's rest are pauses of half a second, the same at every size. They are left out:
 * the watch runs from the end of that pause until the awaited tiles are laid out. The list is asked for when the dock
 * is pressed, so an opening counts only the part of the fetch that outlasts the dock's pauses.
 */
const STOPWATCH = `(text, wanted) => {
  const { setTimeout } = window;
  let began;
  window.setTimeout = (run, ms, ...rest) =>
    setTimeout(ms === 500 ? () => { began ??= performance.now(); run(); } : run, ms, ...rest);
  window.stopwatch = new Promise((resolve) => {
    const observer = new MutationObserver(() => {
      const first = document.querySelector('[data-testid=tiles] [role=button]');
      if (!first || first.textContent.includes(text) !== wanted) return;
      observer.disconnect();
      window.setTimeout = setTimeout;
      first.getBoundingClientRect();
      resolve(performance.now() - began);
    });
    observer.observe(document.body, { subtree: true, childList: true });
  });
}`;

async function time(page: Page, act: () => Promise<void>, { meFirst }: { meFirst: boolean }) {
  await page.waitForTimeout(1000);
  await page.evaluate(`(${STOPWATCH})('Diego Navarro Gil', ${meFirst})`);
  await act();
  return page.evaluate(() => globalThis.stopwatch);
}

const STEPS = {
  first: 'first opening',
  again: 'opening with the list held',
  search: 'search',
} as const;
type Step = keyof typeof STEPS;

export const measure: Measure = async ({ sandbox, onPhone }) => {
  const use = (size: number) =>
    onPhone(async (page): Promise<Record<Step, number>> => {
      sandbox.reset();
      growOrganisation(sandbox.world, ALMENDRAL, size);
      await storeSession(page, sandbox, 'regular');
      await page.goto('/');
      const press = (name: string) => page.getByRole('button', { name }).first().click();
      await page.getByTestId('home').waitFor();
      const first = await time(page, () => press('Organización'), { meFirst: true });
      const search = await time(page, () => page.getByRole('searchbox').fill(SEARCH), { meFirst: false });
      await press('Menú principal');
      await press('Calendario');
      await page.getByTestId('tiles').waitFor({ state: 'detached' });
      await press('Menú principal');
      const again = await time(page, () => press('Organización'), { meFirst: true });
      return { first, again, search };
    });

  const rounds: Record<'few' | 'many', Record<Step, number>>[] = [];
  for (let round = 0; round < ROUNDS; round++) rounds.push({ few: await use(FEW), many: await use(MANY) });

  return (Object.keys(STEPS) as Step[]).flatMap((step): Figure[] => {
    const few = median(rounds.map((round) => round.few[step]));
    const many = median(rounds.map((round) => round.many[step]));
    return [
      { name: `Organisation of ${FEW}: ${STEPS[step]}`, value: few, unit: 'ms' },
      { name: `Organisation of ${MANY}: ${STEPS[step]}`, value: many, unit: 'ms' },
      { name: `  ${MANY} against ${FEW}`, value: many / few, unit: '×', goal: 2 },
    ];
  });
};
