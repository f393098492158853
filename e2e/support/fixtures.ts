import { type BrowserContext, type BrowserContextOptions, test as base, expect, type Page } from '@playwright/test';
import type { Who } from '../../sandbox/directory/accounts';
import { type Sandbox, startSandbox } from '../../sandbox/server';
import { distOf } from '../../scripts/dist';
import { keepClicksFromSwiping, waitForSlidingPanels } from './presses';
import { storeSession, wipeStorage } from './session';

export { accounts, DEMO_PASSWORD } from '../../sandbox/directory/accounts';
export { expect };

type Fixtures = {
  sandbox: Sandbox;
  /** Another device, with storage of its own. */
  newPhone: (options?: BrowserContextOptions) => Promise<Page>;
  /** Uncaught errors of the test's pages. Any that is left in it at the end fails the test. */
  pageErrors: Error[];
};

let workerSandbox: Sandbox;

async function prepare(context: BrowserContext, errors: Error[]) {
  await waitForSlidingPanels(context);
  return context.on('weberror', (uncaught) => errors.push(uncaught.error()));
}

/** Each worker has a sandbox on a port of its own. Each test finds it reset, and gets a phone that is new. */
export const test = base.extend<Fixtures, { runningSandbox: Sandbox; steadyClicks: undefined }>({
  steadyClicks: [
    async ({ playwright }, use) => {
      await keepClicksFromSwiping(playwright.selectors);
      await use(undefined);
    },
    { scope: 'worker', auto: true },
  ],

  runningSandbox: [
    // biome-ignore lint/correctness/noEmptyPattern: Playwright reads a fixture's needs from this pattern
    async ({}, use) => {
      workerSandbox = await startSandbox({ web: distOf('web'), gallery: distOf('gallery') });
      await use(workerSandbox);
      await workerSandbox.close();
    },
    { scope: 'worker' },
  ],

  // It waits for the phone: until then the page of the last test is open, and its questions would count as this one's.
  sandbox: [
    async ({ runningSandbox, context: _phone }, use) => {
      runningSandbox.reset();
      await use(runningSandbox);
      expect(runningSandbox.crashes(), 'exceptions in the sandbox').toEqual([]);
    },
    { auto: true },
  ],

  baseURL: ({ runningSandbox }, use) => use(runningSandbox.url),

  // biome-ignore lint/correctness/noEmptyPattern: Playwright reads a fixture's needs from this pattern
  pageErrors: async ({}, use) => {
    const errors: Error[] = [];
    await use(errors);
    expect(
      errors.map((error) => error.stack || error.message),
      'uncaught errors in the page',
    ).toEqual([]);
  },

  // A worker's first phone is used again, since its code stays compiled. What Playwright leaves on it goes here.
  context: async ({ context, runningSandbox, pageErrors }, use) => {
    const [page] = context.pages();
    if (page) {
      await wipeStorage(page, runningSandbox, 'file_systems,indexeddb,cache_storage');
      await context.setOffline(false);
    }
    await use(await prepare(context, pageErrors));
  },

  newPhone: async ({ browser, pageErrors }, use) => {
    const contexts: BrowserContext[] = [];
    await use(async (options) => {
      const context = await prepare(await browser.newContext(options), pageErrors);
      contexts.push(context);
      return context.newPage();
    });
    await Promise.all(contexts.map((context) => context.close()));
  },
});

/** Gives the device a session without loading the app: for tests of the start itself. */
export const seedSession = (page: Page, who: Who = 'regular') => storeSession(page, workerSandbox, who);

/** Opens the app as that person, past the login screen, and waits until the home shows and pushes arrive. */
export async function signIn(page: Page, who: Who = 'regular') {
  const credentials = await seedSession(page, who);
  await page.goto('/');
  await expect(page.getByTestId('home')).toBeVisible();
  const announced = () => workerSandbox.emitted('iniSocket').map(({ SESSION_ID }) => SESSION_ID);
  await expect
    .poll(announced, { message: 'the socket is announced', intervals: [25] })
    .toContain(credentials.SESSION_ID);
  return credentials;
}

export async function openGallery(page: Page, section: string) {
  await page.goto(`/gallery/#${section}`);
  await expect(page.locator('#root > *').first()).toBeAttached();
}
