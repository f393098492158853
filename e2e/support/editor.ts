/*
 * Drives the rich-text editor, whose writing surface lives in an iframe while its buttons belong
 * to the page around it.
 */
import { expect, type Page } from '@playwright/test';

const TITLE = 'Editor de texto';

/** The editing surface of the open rich-text editor, once it takes keys. */
export async function editorSurface(page: Page) {
  const surface = page.frameLocator(`iframe[title="${TITLE}"]`).getByRole('textbox', { name: TITLE });
  await expect(surface).toBeFocused();
  return surface;
}

export const acceptEditor = (page: Page) => page.getByRole('button', { name: 'Aceptar' }).last().click();

/** Picks a drawn PNG of that size through the editor's picture button. */
export async function addPicture(page: Page, source: 'Tomar foto' | 'Elegir desde la galería', size: [number, number]) {
  // The data URL reads `data:image/png;base64,` and then the content, so the part after the comma
  // is the file itself. It is decoded outside the page.
  const base64 = await page.evaluate(([width, height]) => {
    const canvas = Object.assign(document.createElement('canvas'), { width, height });
    canvas.getContext('2d')?.fillRect(0, 0, width, height);
    return canvas.toDataURL().split(',')[1] ?? '';
  }, size);
  await page.getByRole('button', { name: 'Insertar imagen' }).click();
  // The wait starts together with the click: begun afterwards, it could miss a chooser that opens
  // at once.
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), page.getByText(source).click()]);
  expect(await chooser.element().getAttribute('accept')).toBe('image/*');
  await expect(page.getByText(source)).toBeHidden();
  await chooser.setFiles({ name: 'foto.png', mimeType: 'image/png', buffer: Buffer.from(base64, 'base64') });
}
