import type { Page } from '@playwright/test';
import { growOrganisation } from '../../sandbox/directory/growOrganisation';
import { ALMENDRAL } from '../../sandbox/directory/organisations';
import { type Measure, ratio } from '../measure';
import { calm, goBack, has, phonesOfTwoSizes } from '../phones';

/** Finds more than a screenful in both sizes, so that both draw as many tiles; but not the first tile. */
const SEARCH = 's';

/**
 * The dock's closing and the search's rest are pauses of half a second, the same at every size. They are left out:
 * the watch runs from the end of that pause until the awaited tiles are laid out. The list is asked for when the dock
 * is pressed, so an opening counts only the part of the fetch that outlasts the dock's pauses.
 */
const stopwatch = (meFirst: boolean) => `{
  const { setTimeout } = window;
  let began;
  window.setTimeout = (run, ms, ...rest) =>
    setTimeout(ms === 500 ? () => { began ??= performance.now(); run(); } : run, ms, ...rest);
  const isDone = () => ${has('[data-testid=tiles] [role=button]')}?.textContent.includes('Diego Navarro Gil') === ${meFirst};
  const pressed = performance.now();
  window.stopwatch = probe.timeUntil(() => {}, isDone).then((ms) => {
    window.setTimeout = setTimeout;
    return pressed + ms - began;
  });
  undefined;
}`;

async function time(page: Page, act: () => Promise<void>, { meFirst }: { meFirst: boolean }) {
  await calm(page);
  await page.evaluate(stopwatch(meFirst));
  await act();
  return page.evaluate<number>('stopwatch');
}

export const measure: Measure = async (bench) => {
  const phones = await phonesOfTwoSizes(bench, {
    who: 'regular',
    sizes: [50, 5000],
    grow: ({ world }, size) => growOrganisation(world, ALMENDRAL, size),
  });
  const open = (page: Page) =>
    time(page, () => page.getByRole('button', { name: 'Organización' }).first().click(), { meFirst: true });

  const first = await phones.inTurns(open);
  const search = await phones.inTurns(async (page) => {
    const ms = await time(page, () => page.getByRole('searchbox').fill(SEARCH), { meFirst: false });
    await goBack(page);
    return ms;
  });
  return [
    ratio('Organisation: first opening, 5000 against 50', first, 2),
    ratio('Organisation held: opening, 5000 against 50', await phones.inTurns(open), 2),
    ratio('Organisation: search, 5000 against 50', search, 2),
  ];
};
