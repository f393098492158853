import type { Page } from '@playwright/test';

/** Presses the topmost button of that name. */
export function press(page: Page, name: string | RegExp) {
  return page.getByRole('button', { name, exact: true }).last().click();
}

/** Opens a sheet or an alert, and takes one of its options. */
export async function choose(page: Page, opener: string | RegExp, option: string) {
  await press(page, opener);
  const open = page.getByRole('dialog').or(page.getByRole('alertdialog'));
  const entry = open.getByRole('button', { name: option, exact: true }).last();
  await entry.waitFor();
  // On a busy machine a rising sheet can stand still for two frames, and then moves away from under the click.
  await page.waitForFunction(() =>
    [...document.querySelectorAll('[data-testid="sheet-grip"]')].every(
      ({ parentElement }) => !parentElement || new DOMMatrix(getComputedStyle(parentElement).transform).isIdentity,
    ),
  );
  await entry.click();
}

/** Gives a select row a value. The sheet hands its choice over only after it has left the screen. */
export async function select(page: Page, label: string, option: string) {
  await choose(page, new RegExp(`^${label}`), option);
  await page.getByRole('button', { name: new RegExp(`^${label}.*: ${option}$`) }).waitFor();
}
