/*
 * Opens the organisation from a fresh sign-in and ticks options in its sidebar. Both functions end
 * by waiting for a visible result, so the caller can go on at once.
 */
import type { Page } from '@playwright/test';
import type { Who } from '../../sandbox/directory/accounts';
import { expect, signIn } from './fixtures';
import { button } from './locators';

export async function openOrganisation(page: Page, who: Who) {
  await signIn(page, who);
  await button(page, 'Organización').click();
  await expect(button(page, 'Panel lateral')).toBeVisible();
}

export async function chooseInSidebar(page: Page, name: string) {
  await button(page, 'Panel lateral').click();
  await page.getByRole('checkbox', { name, exact: true }).click();
  await expect(page.getByRole('complementary')).toBeHidden();
}
