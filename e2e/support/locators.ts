import type { Locator, Page } from '@playwright/test';

export const button = (within: Page | Locator, name: string) => within.getByRole('button', { name, exact: true });

/** The one of the screen or overlay in front. */
export const topButton = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).last();

export const shown = (page: Page, text: string) => page.getByText(text, { exact: true }).filter({ visible: true });

export const home = (page: Page) => page.getByTestId('home');
