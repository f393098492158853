import { expect, type Page } from '@playwright/test';
import { button } from './locators';

/** From the home, through the dock's picture and then these options. */
export async function openConfiguration(page: Page, ...options: string[]) {
  await page.getByRole('button', { name: 'Perfil', exact: true }).click();
  await button(page, 'Cerrar sesión').waitFor();
  for (const option of options) await button(page, option).click();
}

/** From the home, through the organisation's list. */
export async function openCard(page: Page, name: string) {
  await button(page, 'Organización').click();
  await page.getByRole('searchbox').fill(name);
  // The filter answers after a pause, and moves the tiles from under a click.
  const tile = page.getByTestId('tiles').getByRole('button');
  await expect(tile).toHaveText([new RegExp(name)]);
  await tile.click();
  await page.getByRole('heading', { name }).first().waitFor();
}
