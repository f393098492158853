import { setTimeout as sleep } from 'node:timers/promises';
import type { Page, Request } from '@playwright/test';
import type { RouteName } from '@/core/navigation/params';
import { traffic } from '../../sandbox/core/traffic';
import type { Sandbox } from '../../sandbox/server';
import { hasChanged, type Stop, stepsTo } from '../../test/walk/stops';
import { storeSession, wipePhone, wipeStorage } from './session';

declare global {
  interface Window {
    walkStart?: Start;
  }
}

const FUNCTION = '__function__';

/** Pushes a route over the running app, without the way there. A function among the parameters does nothing. */
export async function openRoute(page: Page, route: RouteName, params?: unknown) {
  const json = JSON.stringify([route, params], (_, value) => (typeof value === 'function' ? FUNCTION : value));
  await page.evaluate(
    ([json, mark]) => {
      const [route, params] = JSON.parse(json, (_, value) => (value === mark ? () => {} : value));
      const { push, getStackRoutes } = window.quelva.navigation;
      const [base, ...above] = getStackRoutes();
      if (above.length > 0 || base?.name !== route) push(...([route, params ?? undefined] as never));
    },
    [json, FUNCTION] as const,
  );
}

export const isServiceCall = (request: Request) => request.method() === 'POST' && !request.url().includes('socket');

/** Until `stop`, `settle` waits until the page has asked for nothing for a moment. */
export function watchRequests(page: Page) {
  const underWay = new Set<Request>();
  let last = Date.now();
  const began = (request: Request) => request.resourceType() !== 'media' && underWay.add(request);
  const ended = (request: Request) => {
    underWay.delete(request);
    last = Date.now();
  };
  page.on('request', began).on('requestfinished', ended).on('requestfailed', ended);
  const settle = async (calm: number) => {
    const giveUp = Date.now() + 10_000;
    await page.evaluate('new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn)))');
    last = Date.now();
    while ((underWay.size > 0 || Date.now() - last < calm) && Date.now() < giveUp) await sleep(25);
  };
  return { settle, stop: () => page.off('request', began).off('requestfinished', ended).off('requestfailed', ended) };
}

type Start = { state: object; disk: object; base: string };

/** Notes in the page itself where the started app stands, and tells its first screen. */
const noteStart = (page: Page) =>
  page.evaluate(() => {
    const { store, navigation } = window.quelva;
    const base = navigation.getStackRoutes()[0]?.name ?? '';
    window.walkStart = { state: store.getState(), disk: { ...localStorage }, base };
    return base;
  });

/** Puts back the screens, the store and the disk as they were then, and tells whether nothing else stays open. */
async function returnToStart(page: Page, sandbox: Sandbox) {
  await page.unrouteAll({ behavior: 'ignoreErrors' });
  await wipeStorage(page, sandbox, 'cookies,file_systems,indexeddb');
  return page.evaluate(async () => {
    const { store, navigation } = window.quelva;
    const { state, disk, base } = window.walkStart as Start;
    navigation.closeAllBut([base as never]);
    store.returnTo(state as never);
    localStorage.clear();
    Object.assign(localStorage, disk);
    await new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn)));
    const routes = navigation.getStackRoutes().map(({ name }) => name);
    return routes.join() === base && !document.querySelector('[role=dialog], [role=alertdialog]');
  });
}

/**
 * Opens rows of the walks' table one after another in one running app. After each, the app is put back to where it was
 * after its start, so no screen finds what another has loaded. It starts anew for another person, and after a row that
 * leaves an alert open or a change on the server.
 */
export function createWalk(page: Page, sandbox: Sandbox) {
  const { settle } = watchRequests(page);
  let started: { who: Stop['as']; base: string } | undefined;
  let rowIsOpen = false;

  async function start(who: Stop['as']) {
    started = undefined;
    await wipePhone(page, sandbox);
    sandbox.reset();
    if (who !== 'nobody') await storeSession(page, sandbox, who);
    await page.goto(sandbox.url);
    await page.waitForFunction(() => window.quelva?.navigation?.getStackRoutes().some(({ name }) => name !== 'splash'));
    await settle(600);
    // What the home still waits for would never come once the app has been put back.
    await spinners(page)
      .first()
      .waitFor({ state: 'hidden', timeout: 10_000 })
      .catch(() => {});
    started = { who, base: await noteStart(page) };
  }

  async function leave() {
    if (rowIsOpen && (hasChanged(sandbox) || !(await returnToStart(page, sandbox)))) started = undefined;
    rowIsOpen = false;
  }

  /** `beforeLast` runs just before the row's own screen opens, after those under it. */
  async function open(stop: Stop, beforeLast?: () => Promise<unknown>) {
    await leave();
    if (started?.who !== stop.as || started.base === stop.route) await start(stop.as);
    traffic(sandbox.world).calls.splice(0);
    rowIsOpen = true;
    const steps = await stepsTo(stop, sandbox);
    for (const step of steps) {
      if (step === steps.at(-1)) await beforeLast?.();
      await openRoute(page, step.route, step.params);
      await settle(600);
    }
  }

  return { open, leave };
}

export type Walk = ReturnType<typeof createWalk>;

/** Starts the app for a single row. */
export const walkTo = (page: Page, sandbox: Sandbox, stop: Stop) => createWalk(page, sandbox).open(stop);

/** Progress bars that tell how far something is are content; these only say "wait". */
export const spinners = (page: Page) =>
  page.locator('[role=progressbar]:not([aria-valuenow])').filter({ visible: true });
