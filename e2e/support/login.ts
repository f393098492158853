/*
 * Fills in the login form, finds alerts by their text, and reads the stored credentials, which are
 * null while there are none.
 */
import type { Page } from '@playwright/test';
import { DEMO_PASSWORD } from '../../sandbox/directory/accounts';
import { field } from './locators';

export const alertWith = (page: Page, text: string) => page.getByRole('alertdialog').filter({ hasText: text });

/** Types into the login screen that is showing, and submits. */
export async function typeLogin(page: Page, email: string, password = DEMO_PASSWORD) {
  await field(page, 'Email').fill(email);
  await field(page, 'Contraseña').fill(password);
  // Enter submits from the password field, so it has to be filled last.
  await field(page, 'Contraseña').press('Enter');
}

export const storedSession = (page: Page) => page.evaluate(() => localStorage.getItem('quelva-secure:credentials'));
