import type { Page } from '@playwright/test';
import { storeSession } from '../../e2e/support/session';
import type { World } from '../../sandbox/core/world';
import { accounts } from '../../sandbox/directory/accounts';
import { growBoard } from '../../sandbox/features/workareas/cards';
import { growChronometers } from '../../sandbox/features/worktime/chronometerTable';
import { type Figure, type Measure, median } from '../measure';

const ROUNDS = 5;
const ME = accounts.regular.idPersona;
const ACTIVITY = 3;

/** From the push of a route until the first of its rows is laid out; the wait for the method's answer is left out. */
const OPEN = `(route, params, row, method) => new Promise((resolve) => {
  performance.clearResourceTimings();
  const began = performance.now();
  const observer = new MutationObserver(() => {
    const first = document.querySelector('[data-testid=' + row + ']');
    if (!first) return;
    observer.disconnect();
    first.getBoundingClientRect();
    const fetched = performance.getEntriesByType('resource').find(({ name }) => name.endsWith(method));
    resolve(performance.now() - began - fetched.duration);
  });
  observer.observe(document.body, { subtree: true, childList: true });
  window.quelva.navigation.push(route, params);
})`;

/** Notes which parts of the page change; the function that it leaves gives their number by kind, and starts anew. */
const WATCH = `(kinds) => {
  let changed = new Set();
  new MutationObserver((records) => {
    for (const { target } of records) changed.add((target.parentElement && target.nodeType === 3 ? target.parentElement : target).closest(Object.values(kinds).join()));
  }).observe(document.body, { subtree: true, childList: true, characterData: true, attributes: true });
  window.changes = () => {
    const parts = [...changed];
    changed = new Set();
    const counts = Object.entries(kinds).map(([kind, selector]) => [kind, parts.filter((part) => part?.matches(selector)).length]);
    return Object.fromEntries(counts);
  };
}`;

const run = <Result>(page: Page, script: string, ...args: unknown[]) =>
  page.evaluate<Result>(`(${script})(...${JSON.stringify(args)})`);

async function changesBy(page: Page, act: () => Promise<unknown>, ms = 200) {
  await page.evaluate('window.changes()');
  await act();
  await page.waitForTimeout(ms);
  return page.evaluate<Record<string, number>>('window.changes()');
}

async function dragging(page: Page): Promise<Figure[]> {
  await page.mouse.move(130, 160);
  await page.mouse.down();
  await page.getByTestId('lifted-card').waitFor();
  await page.waitForTimeout(1000);
  await run(page, WATCH, { lists: '[data-testid=board-list]', elsewhere: '[data-testid=board]' });
  const { lists = NaN, elsewhere = NaN } = await changesBy(page, () => page.mouse.move(140, 170, { steps: 5 }));
  const across = await changesBy(page, () => page.mouse.move(320, 170));
  return [
    { name: 'Board: parts redrawn by a movement of the finger', value: lists + elsewhere, unit: '', goal: 0 },
    { name: 'Board: lists redrawn by a new slot', value: across.lists ?? NaN, unit: '', goal: 2 },
  ];
}

async function ticking(page: Page): Promise<Figure[]> {
  await run(page, WATCH, { counters: '[role=timer]', elsewhere: '[data-testid=chronometer]' });
  const { counters = NaN, elsewhere = NaN } = await changesBy(page, async () => {}, 2100);
  return [
    { name: 'Chronometers: counters redrawn by a tick, of 10', value: counters, unit: '', goal: 10 },
    { name: 'Chronometers: rows redrawn by a tick', value: elsewhere, unit: '', goal: 0 },
  ];
}

export const measure: Measure = async ({ sandbox, onPhone }) => {
  const subjects = [
    {
      name: 'cards',
      sizes: [40, 2000],
      async prepare(world: World, size: number) {
        const idAreaTrabajo = growBoard(world, ME, size, size > 40 ? 20 : 5);
        const {
          arrayAreasTrabajo: [workArea],
        } = await sandbox.callAs<{ arrayAreasTrabajo: unknown[] }>(ME, 'areasTrabajo_getAreasTrabajoDeIdPersona', {
          idAreaTrabajo,
        });
        return ['workAreaBoard', { workArea }, 'board-card', 'getEntidadesDeIdAreaTrabajo'];
      },
      redraws: dragging,
    },
    {
      name: 'chronometers',
      sizes: [20, 2000],
      // Those of one thread, which come in one answer: the person's own list comes in pages.
      async prepare(world: World, size: number) {
        growChronometers(world, ME, ACTIVITY, size);
        return ['times', { idActividad: ACTIVITY }, 'chronometer', 'tiempo_getCronometros'];
      },
      redraws: ticking,
    },
  ] as const;

  const figures: Figure[] = [];
  for (const { name, sizes, prepare, redraws } of subjects) {
    const open = (size: number, last = false) =>
      onPhone(async (page) => {
        sandbox.reset();
        await storeSession(page, sandbox, ME);
        await page.goto('/');
        await page.getByTestId('home').waitFor();
        await page.waitForTimeout(3000);
        const time = await run<number>(page, OPEN, ...(await prepare(sandbox.world, size)));
        if (last) await page.waitForTimeout(3000);
        return { time, more: last ? await redraws(page) : [] };
      });
    const [few, many] = sizes;
    const rounds = [];
    for (let round = 1; round <= ROUNDS; round++)
      rounds.push({ few: await open(few), many: await open(many, round === ROUNDS) });
    const [short, long] = [
      median(rounds.map((round) => round.few.time)),
      median(rounds.map((round) => round.many.time)),
    ];
    figures.push(
      { name: `${many} ${name}: first rows`, value: long, unit: 'ms' },
      { name: `  ${many} against ${few}`, value: long / short, unit: '×', goal: 1.5 },
      ...rounds.flatMap((round) => round.many.more),
    );
  }
  return figures;
};
