/*
 * Takes a test to the nets, either through the home's button or by pushing a route with one net as
 * its parameter, and then works the dialogs and the sidebar found there.
 */
import type { Page } from '@playwright/test';
import type { Who } from '../../sandbox/directory/accounts';
import type { Sandbox } from '../../sandbox/server';
import { expect, signIn } from './fixtures';
import { button } from './locators';
import { openRoute } from './walk';

/**
 * Looks only in the dialog opened last, so one that lies beneath with an equal button is left
 * alone.
 */
export const pick = (page: Page, name: string) => button(page.getByRole('dialog').last(), name).click();
export const tile = (page: Page, name: string) => button(page.getByTestId('tiles'), name);

export async function openNets(page: Page, who: Who) {
  await signIn(page, who);
  await button(page, 'Redes').click();
  await expect(page.getByTestId('tiles')).toBeVisible();
}

export async function openWithNet(
  page: Page,
  sandbox: Sandbox,
  who: Who,
  route: Parameters<typeof openRoute>[1],
  idRed: number,
) {
  await signIn(page, who);
  // The service answers with a list even for a single id, hence the destructuring.
  const [net] = await sandbox.callAs<object[]>(who, 'redes_getRedesDeIdsRedes', { idsRedes: idRed });
  await openRoute(page, route, { net });
}

export async function chooseAction(page: Page, name: string) {
  await button(page, 'Panel lateral').click();
  await button(page.getByRole('complementary'), name).click();
}

export async function typePassword(page: Page, password: string) {
  await page.getByLabel('Su contraseña actual').fill(password);
  await pick(page, 'Aceptar');
}
