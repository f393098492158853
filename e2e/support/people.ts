import type { Page } from '@playwright/test';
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
  await page.getByRole('button', { name }).click();
  await page.getByRole('heading', { name }).first().waitFor();
}
