import type { Locator, Page } from '@playwright/test';

const escaped = (text: string) => text.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&');

/** A tile's or a row's label goes on after a comma, with a role or an unread count. */
export const button = (within: Page | Locator, name: string) =>
  within.getByRole('button', { name: new RegExp(`^${escaped(name)}(,|$)`) });

/** Its label begins with a star when it is required, or goes on to say that it is optional. */
export const field = (page: Page, name: string) =>
  page.getByRole('textbox', { name: new RegExp(`^(\\* )?${escaped(name)}( \\(|$)`, 'i') }).filter({ visible: true });

/** The one of the screen or overlay in front. */
export const topButton = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).last();

export const shown = (page: Page, text: string) => page.getByText(text, { exact: true }).filter({ visible: true });

export const home = (page: Page) => page.getByTestId('home');
