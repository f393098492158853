import { type BrowserContext, expect, type Locator, type Page, type Selectors } from '@playwright/test';
import { button } from './locators';
import { watchRequests } from './walk';

/**
 * On a busy machine a panel that slides in can stand still for two frames, which passes for rest, and then move away
 * between the mouse's down and up. While it takes no pointer, every click of a test waits for it.
 */
export const waitForSlidingPanels = (context: BrowserContext) =>
  context.addInitScript(() => {
    const moving = '[data-testid="sliding"]:not([style*="transform: translateY(0px)"], [style*="translateX(0px)"])';
    const sheet = new CSSStyleSheet();
    sheet.replaceSync(`${moving}, ${moving} * { pointer-events: none !important }`);
    if (window === top) document.adoptedStyleSheets = [sheet];
  });

/**
 * A click that has to try again first scrolls its target to an edge of the window, which in a pager turns the page.
 * Playwright does that from a world of its own, where only a selector engine's script can reach.
 */
export const keepClicksFromSwiping = (selectors: Selectors) =>
  selectors.register(
    'no-swipes',
    () => {
      const { scrollIntoView } = Element.prototype;
      Element.prototype.scrollIntoView = function (how) {
        scrollIntoView.call(this, typeof how === 'object' ? { ...how, inline: 'nearest' } : how);
      };
      return { query: () => null, queryAll: () => [] };
    },
    { contentScript: true },
  );

/** Presses the topmost button of that name. */
export function press(page: Page, name: string | RegExp) {
  return page.getByRole('button', { name, exact: true }).last().click();
}

/**
 * Presses several times in a row, each on whatever has come under the mouse by then. However long that takes on a busy
 * machine, they bear the times of a double press.
 */
export async function pressTimes(target: Locator, times: number) {
  const page = target.page();
  const { settle, stop } = watchRequests(page);
  await target.hover();
  const { x = 0, y = 0, width = 0, height = 0 } = (await target.boundingBox()) ?? {};
  const cdp = await page.context().newCDPSession(page);
  const place = { x: x + width / 2, y: y + height / 2, button: 'left' } as const;
  const start = Date.now() / 1000;
  for (let clickCount = 1; clickCount <= times; clickCount++) {
    const half = { ...place, clickCount, timestamp: start + clickCount * 0.15 };
    await cdp.send('Input.dispatchMouseEvent', { ...half, type: 'mousePressed' });
    await cdp.send('Input.dispatchMouseEvent', { ...half, type: 'mouseReleased' });
    await settle(300);
  }
  stop();
  await cdp.detach();
}

/** Opens a sheet or an alert, and takes one of its options. */
export async function choose(page: Page, opener: string | RegExp, option: string) {
  await press(page, opener);
  const open = page.getByRole('dialog').or(page.getByRole('alertdialog'));
  await open.getByRole('button', { name: option, exact: true }).last().click();
}

/** Gives a select row a value. The sheet hands its choice over only after it has left the screen. */
export async function select(page: Page, label: string, option: string) {
  const row = `^(\\* )?${label}`;
  await choose(page, new RegExp(row), option);
  await page.getByRole('button', { name: new RegExp(`${row}.*: ${option}$`) }).waitFor();
}

/** Searches the open picker and waits for the answer: it comes after a pause, and moves the rows from under a click. */
export async function narrowPicker(page: Page, text: string) {
  const picker = page.getByRole('dialog').last();
  await picker.getByRole('searchbox').fill(text);
  const rows = picker.getByRole('checkbox').or(picker.getByRole('radio'));
  await expect(rows.first()).toBeVisible();
  await expect(rows.filter({ hasNotText: text })).toHaveCount(0);
}

export const alertOf = (page: Page) => page.getByRole('alertdialog');

export const pressInAlert = (page: Page, name: string) => button(alertOf(page), name).click();

export async function answerAlert(page: Page, text: string, answer = 'Aceptar') {
  await expect(alertOf(page)).toContainText(text);
  await pressInAlert(page, answer);
}
