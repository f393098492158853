import type { Page } from '@playwright/test';
import { acceptEditor, editorSurface } from './editor';

export const card = (page: Page, idActividad: number) =>
  page.getByTestId(`activity-${idActividad}`).filter({ visible: true });

export async function openEditor(page: Page) {
  await page.getByRole('button', { name: /^Editor de texto:/ }).click();
  return editorSurface(page);
}

/** Adds a text in the composer that is on show. */
export async function write(page: Page, text: string) {
  await openEditor(page);
  await page.keyboard.type(text);
  await acceptEditor(page);
}

/** Scrolls the list on show by that many points. */
export const scrollCards = (page: Page, by: number) =>
  page
    .getByTestId('activities')
    .filter({ visible: true })
    .evaluate((list, top) => list.scrollBy({ top }), by);
