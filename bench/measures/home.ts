import type { Page } from '@playwright/test';
import { storeSession } from '../../e2e/support/session';
import type { World } from '../../sandbox/core/world';
import { accounts } from '../../sandbox/directory/accounts';
import { addActivity } from '../../sandbox/features/activities/model';
import { growHome } from '../../sandbox/features/home/demoHome';
import { demoNets } from '../../sandbox/features/nets/demoNets';
import { growNotifications } from '../../sandbox/features/notifications/demoNotifications';
import { type Bench, type Figure, type Measure, median } from '../measure';

const ROUNDS = 3;
/** The demo data leave this person's desktop and recent content empty. */
const WHO = 'developer';
const ME = accounts[WHO].idPersona;

/** Waits for the next change of the page after which `holds`, and gives the time since that method's last answer. */
const sinceAnswer = (page: Page, method: string, holds: string) =>
  page.evaluate<number>(`new Promise((resolve, reject) => {
    setTimeout(() => reject(new Error('Nothing was drawn after ${method}')), 30000);
    performance.setResourceTimingBufferSize(10000);
    const observer = new MutationObserver(() => {
      if (!(${holds})) return;
      observer.disconnect();
      document.body.getBoundingClientRect();
      const drawn = performance.now();
      const answered = () => performance.getEntriesByType('resource').findLast(({ name }) => name.endsWith('${method}'));
      setTimeout(() => resolve(drawn - answered().responseEnd), 50);
    });
    observer.observe(document.body, { subtree: true, childList: true, characterData: true });
  })`);

const scrollToEnd = (page: Page, testID: string) =>
  page.evaluate(`{
    let list = [...document.querySelectorAll('[data-testid=${testID}]')].at(-1);
    while (list && getComputedStyle(list).overflowY !== 'auto') list = list.parentElement;
    if (list) list.scrollTop = list.scrollHeight;
  }`);

function atHome<Result>(
  { sandbox, onPhone }: Bench,
  grow: (world: World) => void,
  work: (page: Page) => Promise<Result>,
) {
  return onPhone(async (page) => {
    sandbox.reset();
    grow(sandbox.world);
    await storeSession(page, sandbox, WHO);
    await page.goto('/');
    await page.getByTestId('home').waitFor();
    return work(page);
  });
}

async function compare(name: string, goal: number, [few, many]: number[], time: (size: number) => Promise<number>) {
  const times: [number[], number[]] = [[], []];
  for (let round = 0; round < ROUNDS; round++) {
    times[0].push(await time(few ?? 0));
    times[1].push(await time(many ?? 0));
  }
  return [
    { name: `${many} ${name}`, value: median(times[1]), unit: 'ms' },
    { name: `  ${many} against ${few}`, value: median(times[1]) / median(times[0]), unit: '×', goal },
  ];
}

async function searchPages(bench: Bench): Promise<Figure[]> {
  const grow = (world: World) => {
    for (let index = 0; index < 2100; index++) {
      addActivity(world, {
        idPersona: ME,
        idRed: demoNets.environment,
        idGrupo: 1,
        titulo: `Zócalo ${index}`,
        texto: 'Medición',
      });
    }
  };
  const times = await atHome(bench, grow, async (page) => {
    await page.evaluate("quelva.navigation.push('search', { searchText: 'zocalo' })");
    await page.getByText('Resultados obtenidos: 20+').waitFor();
    const counter = await page.getByText(/^Resultados obtenidos/).elementHandle();
    await page.evaluate((counter) => Object.assign(window, { counter }), counter);
    const times: number[] = [];
    const HITS = 'Number(counter.textContent.match(/[0-9]+/))';
    // A page may come between two rounds, so the counter says where the list is.
    for (let hits = 20; hits < 2040; hits = await page.evaluate<number>(HITS)) {
      const drawn = sinceAnswer(page, 'busquedas_buscarEnRedGrupo', `${HITS} > ${hits}`);
      do await scrollToEnd(page, 'search-hit');
      while ((await Promise.race([drawn, page.waitForTimeout(150)])) === undefined);
      times.push(await drawn);
    }
    return times;
  });
  const [early, late] = [median(times.slice(0, 5)), median(times.slice(-5))];
  return [
    { name: 'search: page 100, from its answer', value: late, unit: 'ms' },
    { name: '  page 100 against page 2', value: late / early, unit: '×', goal: 1.5 },
  ];
}

export const measure: Measure = async (bench) => {
  const { sandbox } = bench;
  const rowsMounted = new Map<number, number>();

  /** From the answer, which is held until the page is calm, to the first rows. */
  const tab = (method: string, testID: string, grow: (world: World) => void, after?: (page: Page) => Promise<void>) => {
    let lift = () => {};
    const prepare = (world: World) => {
      grow(world);
      lift = sandbox.holdAnswer(method, { when: ({ getWIP }) => !getWIP });
    };
    return atHome(bench, prepare, async (page) => {
      await page.waitForTimeout(3500);
      const drawn = sinceAnswer(
        page,
        method,
        `document.querySelector('[data-testid=${testID}] [aria-label^=Actividad]')`,
      );
      await page.waitForTimeout(100);
      lift();
      const time = await drawn;
      await after?.(page);
      return time;
    });
  };

  const ready = (icons: number) =>
    atHome(
      bench,
      (world) => growHome(world, ME, { icons, recents: 2 * icons }),
      async (page) => {
        const shown = await page.waitForFunction(
          'document.querySelector(\'[aria-label="Frase de película"]\') && performance.now()',
        );
        return Number(await shown.jsonValue());
      },
    );

  const lastActions = (recents: number) =>
    tab(
      'recientes_getRecientes',
      'next-and-recent',
      (world) => growHome(world, ME, { recents }),
      async (page) => {
        await page.waitForTimeout(1000);
        rowsMounted.set(recents, await page.getByTestId('next-and-recent').locator('[role=button]').count());
      },
    );

  const reopenNotifications = (count: number) =>
    atHome(
      bench,
      (world) => growNotifications(world, ME, count * 1.5),
      async (page) => {
        const LIST = 'notificaciones_getTodasLasNotificacionesDeIdPersona';
        // One long first page fills the store as a hundred short ones would.
        const first = await sandbox.callAs(WHO, LIST, {
          idTipoNotificaciones: 0,
          idNotificacionOffset: '',
          numNotificaciones: count,
        });
        await page.route(`**/${LIST}`, (route) => route.fulfill({ json: { status: 'OK', data: first } }), { times: 1 });
        await page.evaluate("quelva.navigation.push('notifications')");
        await page.getByTestId('notification').first().waitFor();
        await page.evaluate('quelva.navigation.goBack()');
        await page.waitForTimeout(1500);
        return page.evaluate<number>(`new Promise((resolve) => {
        const began = performance.now();
        new MutationObserver(() => {
          if (document.querySelector('[data-testid=notification]')?.getBoundingClientRect()) resolve(performance.now() - began);
        }).observe(document.body, { subtree: true, childList: true });
        quelva.navigation.push('notifications');
      })`);
      },
    );

  return [
    ...(await compare('icons and twice the recent items: home ready', 1.3, [0, 1000], ready)),
    ...(await compare('icons: desktop, from its answer', 1.5, [50, 1000], (icons) =>
      tab('iconos_getIconosDeIdPersona', 'desktop-icons', (world) => growHome(world, ME, { icons })),
    )),
    ...(await compare('recent items: last actions, from their answer', 1.5, [50, 2000], lastActions)),
    {
      name: '  mounted rows',
      value: (rowsMounted.get(2000) ?? NaN) / (rowsMounted.get(50) ?? NaN),
      unit: '×',
      goal: 1.1,
    },
    ...(await searchPages(bench)),
    ...(await compare('notifications held: opening the list', 1.5, [20, 2000], reopenNotifications)),
  ];
};
