/*
 * Compares the home and the notifications with much data against little, as times and as a count
 * of mounted rows. Start-up comes first, on new phones against an empty and a full sandbox.
 * Another pair of phones then serves the remaining figures in turn: the calls that fill the side
 * tabs are kept back while the phone starts, and are released once a watch for their rows is
 * running. The rows are counted after that, because until then the tab has no answer to draw.
 */
import type { Page } from '@playwright/test';
import { storeSession } from '../../e2e/support/session';
import { accounts } from '../../sandbox/directory/accounts';
import { growHome } from '../../sandbox/features/home/demoHome';
import { growNotifications } from '../../sandbox/features/notifications/demoNotifications';
import type { Sandbox } from '../../sandbox/server';
import { type Bench, inTurns, type Measure, ratio } from '../measure';
import { goBack, has, phonesOfTwoSizes, push, time } from '../phones';

/** The demo data leave this person's desktop and recent content empty. */
const WHO = 'developer';
const ME = accounts[WHO].idPersona;

const ICONS = 'iconos_getIconosDeIdPersona';
const RECENTS = 'recientes_getRecientes';
const NOTIFICATIONS = 'notificaciones_getTodasLasNotificacionesDeIdPersona';

async function homeReady(bench: Bench) {
  const [empty, full] = [bench.sandbox, await bench.newSandbox()];
  // Grown before a phone connects, and in a sandbox of its own, so that the shared one stays empty
  // for the comparison.
  growHome(full.world, ME, { icons: 1000, recents: 2000 });
  return inTurns(5, [empty, full], async (sandbox) => {
    const page = await bench.newPhone(sandbox);
    await storeSession(page, sandbox, WHO);
    await page.goto('/', { waitUntil: 'commit' });
    // The condition yields the page's own clock once the phrase is there. That clock starts with
    // the navigation, so its value is the whole start-up time, without the delay of reading it
    // from outside.
    const shown = await page.waitForFunction(`${has('[aria-label="Frase de película"]')} && performance.now()`);
    const ms = Number(await shown.jsonValue());
    await page.close();
    return ms;
  });
}

async function reopenNotifications(page: Page, sandbox: Sandbox, held: number) {
  // One long first page fills the store as a hundred short ones would.
  const params = { idTipoNotificaciones: 0, idNotificacionOffset: '', numNotificaciones: held };
  const json = { status: 'OK', data: await sandbox.callAs(WHO, NOTIFICATIONS, params) };
  // Answers a single call. The route is then used up and does not touch the call of the second
  // opening.
  await page.route(`**/${NOTIFICATIONS}`, (route) => route.fulfill({ json }), { times: 1 });
  const open = () => time(page, push('notifications'), has('[data-testid=notification]'));
  await open();
  await goBack(page);
  // The first opening's time is dropped, since it includes fetching and storing the page; the
  // second finds the notifications already held.
  return open();
}

export const measure: Measure = async (bench) => {
  const ready = await homeReady(bench);

  // The side tabs' first calls are held back until their phone's turn.
  const held = new Map<Page, Record<string, () => Promise<void>>>();
  const phones = await phonesOfTwoSizes(bench, {
    who: WHO,
    sizes: [
      { icons: 50, recents: 50, notifications: 20 },
      { icons: 1000, recents: 2000, notifications: 2000 },
    ],
    grow({ world }, size) {
      growHome(world, ME, size);
      // Half as many again as the first page asks for: 30 for a page of 20, 3000 for a page of
      // 2000.
      growNotifications(world, ME, size.notifications * 1.5);
    },
    async beforeStart(page) {
      const calls: Record<string, () => Promise<void>> = {};
      held.set(page, calls);
      for (const method of [ICONS, RECENTS]) {
        await page.route(`**/${method}`, async (route) => {
          // The first call of a method is stored as a function that lets it go. Later calls find
          // the entry and pass straight through.
          if (calls[method]) await route.continue();
          else calls[method] = () => route.continue();
        });
      }
    },
  });
  const tab = (method: string, testID: string) =>
    phones.inTurns(async (page) => {
      const firstRow = has(`[data-testid=${testID}] [aria-label^=Actividad]`);
      // The watch has to run before the call is released, or the answer could slip by unseen. Its
      // promise is kept on the window, and void stops evaluate from waiting for it here, which
      // would block the release below.
      await page.evaluate(`void (window.drawn = probe.timeWithCall('${method}', () => {}, () => ${firstRow}))`);
      await held.get(page)?.[method]?.();
      return page.evaluate<number>('drawn.then((took) => took.fromAnswer)');
    });

  const desktop = await tab(ICONS, 'desktop-icons');
  const lastActions = await tab(RECENTS, 'next-and-recent');
  const rows = await phones.inTurns((page) => page.locator('[data-testid=next-and-recent] [role=button]').count(), 1);
  const notifications = await phones.inTurns((page, { sandbox, size }) =>
    reopenNotifications(page, sandbox, size.notifications),
  );

  return [
    ratio('Home ready: 1000 icons and 2000 recent items against none', ready, 1.3),
    ratio('Desktop, from its answer: 1000 icons against 50', desktop, 1.5),
    ratio('Last actions, from their answer: 2000 against 50', lastActions, 1.5),
    ratio('Last actions: mounted rows, 2000 against 50', rows, 1.1, 'buttons'),
    ratio('Notifications held: open 2000 against 20', notifications, 1.5),
  ];
};
