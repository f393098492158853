/*
 * Measures the work area board and the list of chronometers, each on a small and a large platform.
 * The opening times come from all the phones in turns; the redraw counts come from two phones of
 * the large platform, one for the board and one for the chronometers. The steps build on the
 * screen that the step before left open, so their order matters.
 */
import type { Page } from '@playwright/test';
import { accounts } from '../../sandbox/directory/accounts';
import { growBoard } from '../../sandbox/features/workareas/cards';
import { growChronometers } from '../../sandbox/features/worktime/chronometerTable';
import type { Sandbox } from '../../sandbox/server';
import { count, type Figure, type Measure, ratio } from '../measure';
import { goBack, has, phonesOfTwoSizes, push, redrawsBy, tidy } from '../phones';

type Board = { idAreaTrabajo: number; columnas: { idColumna: number }[] };

const ME = accounts.regular.idPersona;
const ACTIVITY = 3;

/** From the push of a route until the first of its rows is laid out; the wait for the method's answer is left out. */
async function open(page: Page, script: string, row: string, method: string) {
  await tidy(page);
  const timed = `probe.timeWithCall('${method}', () => ${script}, () => ${has(`[data-testid=${row}]`)})`;
  // The time of the call is taken off the whole: 300 ms with a call asked at 40 and answered at
  // 190 leaves 150.
  return page.evaluate<number>(`${timed}.then((took) => took.withoutWait)`);
}

async function dragging(page: Page): Promise<Figure[]> {
  // The lists beside the screen come later, and their drawing is not the finger's doing.
  await page.waitForFunction(`!${has('[data-testid=board] [role=progressbar]')}`);
  await page.mouse.move(130, 160);
  await page.mouse.down();
  await page.getByTestId('lifted-card').waitFor();
  // Whatever is redrawn has the body as its nearest part, and a part counts once, so this gives 1
  // for any redraw at all and 0 for none.
  const [within = NaN] = await redrawsBy(page, ['body'], () => page.mouse.move(140, 170, { steps: 5 }));
  const [across = NaN] = await redrawsBy(page, ['[data-testid=board-list]'], () => page.mouse.move(320, 170));
  return [
    count('Board: redraws by a movement of the finger', within, 0),
    count('Board: lists redrawn by a new slot', across, 2),
  ];
}

/** A colleague's change comes as a push, upon which the task is read again. */
async function renaming(page: Page, sandbox: Sandbox, workArea: Board): Promise<Figure[]> {
  const { idAreaTrabajo, columnas } = workArea;
  const { arrayEntidades } = await sandbox.callAs<{ arrayEntidades: { idTarea: string }[] }>(
    ME,
    'areasTrabajo_getEntidadesDeIdAreaTrabajo',
    { idAreaTrabajo, idColumna: columnas[0]?.idColumna },
  );
  const change = { version: 4, marcarReciente: true, idTarea: arrayEntidades[0]?.idTarea, titulo: 'Otro nombre' };
  const [cards = NaN] = await redrawsBy(page, ['[data-testid=board-card]'], async () => {
    await sandbox.callAs(ME, 'tareas_editTarea', change);
    // Waiting here keeps the watch open until the push has arrived and the task is read; the page
    // could be calm before that.
    await page.getByTestId('board-card').filter({ hasText: change.titulo }).waitFor();
  });
  return [count('Board: cards redrawn by one changed task, 2000 held', cards, 1)];
}

async function ticking(page: Page): Promise<Figure[]> {
  // The wait is longer than a second, so a tick falls within it, and a counter that ticks twice
  // still counts once. An element counts for its nearest part: what changes inside a timer is the
  // counter's, and the row counts only if something outside the timer is redrawn.
  const [counters = NaN, rows = NaN] = await redrawsBy(page, ['[role=timer]', '[data-testid=chronometer]'], () =>
    page.waitForTimeout(1100),
  );
  return [
    count('Chronometers: counters redrawn by a tick, 10 running', counters, 10),
    count('Chronometers: rows redrawn by a tick', rows, 0),
  ];
}

export const measure: Measure = async (bench) => {
  const phones = await phonesOfTwoSizes(bench, {
    who: ME,
    sizes: [
      { cards: 40, lists: 5, chronometers: 20 },
      { cards: 2000, lists: 20, chronometers: 2000 },
    ],
    rounds: 7,
    async grow(sandbox, { cards, lists }) {
      const { arrayAreasTrabajo } = await sandbox.callAs<{ arrayAreasTrabajo: [Board] }>(
        ME,
        'areasTrabajo_getAreasTrabajoDeIdPersona',
        { idAreaTrabajo: growBoard(sandbox.world, ME, cards, lists) },
      );
      return { workArea: arrayAreasTrabajo[0] };
    },
  });
  const [one, other] = phones.many.pages as [Page, Page];

  const board = await phones.inTurns((page, { grown }) =>
    open(page, push('workAreaBoard', grown), 'board-card', 'getEntidadesDeIdAreaTrabajo'),
  );
  const change = await renaming(one, phones.many.sandbox, phones.many.grown.workArea);
  // Comes after the renaming, because the finger is never lifted and the board stays in the middle
  // of a drag.
  const finger = await dragging(one);

  // Those of one thread, which come in one answer: the person's own list comes in pages.
  for (const { sandbox, size } of [phones.few, phones.many]) {
    growChronometers(sandbox.world, ME, ACTIVITY, size.chronometers);
  }
  const openTimes = (page: Page) =>
    open(page, push('times', { idActividad: ACTIVITY }), 'chronometer', 'tiempo_getCronometros');
  const chronometers = await phones.inTurns(async (page) => {
    // Leaves the board that the first timing opened on this phone. The second return, after the
    // timing, leaves the chronometers, so that they can be opened anew for the ticks.
    await goBack(page);
    const ms = await openTimes(page);
    await goBack(page);
    return ms;
  });
  await other.evaluate(push('times', { idActividad: ACTIVITY }));
  await other.waitForTimeout(1000);

  return [
    ratio('Board: first cards, 2000 in 20 lists against 40', board, 1.5),
    ...change,
    ...finger,
    ratio('Chronometers: first rows, 2000 against 20', chronometers, 1.5),
    ...(await ticking(other)),
  ];
};
