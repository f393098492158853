import { setTimeout as sleep } from 'node:timers/promises';
import type { Page, Request } from '@playwright/test';
import type { RouteName } from '@/core/navigation/params';
import type { Sandbox } from '../../sandbox/server';
import { type Step, type Stop, stepsTo } from '../../test/walk/stops';
import { storeSession } from './session';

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

/** Starts the app anew and opens a row of the walks' table. `beforeLast` runs just before its own screen opens. */
export async function walkTo(page: Page, sandbox: Sandbox, stop: Stop, beforeLast?: () => Promise<unknown>) {
  const steps = await stepsTo(stop, sandbox);
  if (stop.as !== 'nobody') await storeSession(page, sandbox, stop.as);
  const requests = watchRequests(page);
  await page.goto(sandbox.url);
  await page.waitForFunction(() => window.quelva?.navigation?.getStackRoutes().some(({ name }) => name !== 'splash'));
  await requests.settle(200);
  const open = async ({ route, params }: Step) => {
    await openRoute(page, route, params);
    await requests.settle(600);
  };
  for (const step of steps) {
    if (step === steps.at(-1)) await beforeLast?.();
    await open(step);
  }
  requests.stop();
}

/** Progress bars that tell how far something is are content; these only say "wait". */
export const spinners = (page: Page) =>
  page.locator('[role=progressbar]:not([aria-valuenow])').filter({ visible: true });
