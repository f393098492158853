import type { Locator } from '@playwright/test';
import { portrait } from '../../sandbox/drawing/portrait';

export const PORTRAIT = portrait(true, 77);

/** Presses the control that opens the sheet of sources, and gives the gallery a picture. */
export async function pickFromGallery(opener: Locator, buffer = PORTRAIT) {
  const page = opener.page();
  await opener.click();
  const [chooser] = await Promise.all([
    page.waitForEvent('filechooser'),
    page.getByText('Elegir desde la galería').click(),
  ]);
  await chooser.setFiles({ name: 'mi retrato.png', mimeType: 'image/png', buffer });
}
