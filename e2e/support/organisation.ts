import type { Locator, Page } from '@playwright/test';
import type { Who } from '../../sandbox/directory/accounts';
import { expect, signIn } from './fixtures';

/** A button whose label begins with the text: a tile's goes on with the person's role and unread count. */
export const button = (within: Page | Locator, name: string) =>
  within.getByRole('button', { name: new RegExp(`^${name}(,|$)`) });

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
