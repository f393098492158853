import type { Page } from '@playwright/test';
import type { FileRecord } from '@/features/files/records';
import type { Who } from '../../sandbox/directory/accounts';
import { demoFileNamed } from '../../sandbox/features/files/demoFiles';
import type { Sandbox } from '../../sandbox/server';
import { press } from './presses';
import { openRoute } from './walk';

/** Takes the source "Documentos" from the sheet that is opening, and hands the picker these files. */
export async function pickDocuments(page: Page, files: Record<string, string | Buffer>) {
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), press(page, 'Documentos')]);
  await chooser.setFiles(
    Object.entries(files).map(([name, content]) => ({ name, mimeType: '', buffer: Buffer.from(content) })),
  );
}

/** Opens the carousel on a file, as a link to it would. */
export async function openFile(page: Page, sandbox: Sandbox, who: Who, file: string | { idFichero: number }) {
  const { idFichero } = typeof file === 'string' ? demoFileNamed(sandbox.world, file) : file;
  const { ficheros } = await sandbox.callAs<{ ficheros: FileRecord[] }>(who, 'ficheros_getFicherosDeIdsFicheros', {
    idsFicheros: `${idFichero}:-1`,
  });
  await openRoute(page, 'carouselFiles', { files: ficheros });
}

export const topRoute = (page: Page) => page.evaluate(() => window.quelva.navigation.getStackRoutes().at(-1)?.name);
