/*
 * Lists and seeds what the app keeps on the device, running inside the page because localStorage
 * and the private file system can be reached only from the app's own origin. Both listings come
 * sorted, so the order of creation does not matter to a comparison.
 */
import type { Page } from '@playwright/test';

export const storedKeys = (page: Page) => page.evaluate(() => Object.keys(localStorage).sort());

/** The names of all the app's files, whatever their folder. */
export const storedFiles = (page: Page) =>
  page.evaluate(async () => {
    async function below(folder: FileSystemDirectoryHandle): Promise<string[]> {
      const names: string[] = [];
      try {
        for await (const entry of folder.values()) {
          names.push(...(entry instanceof FileSystemDirectoryHandle ? await below(entry) : [entry.name]));
        }
      } catch {
        // The app has deleted the folder meanwhile.
      }
      return names;
    }
    return (await below(await navigator.storage.getDirectory())).sort();
  });

export const leaveFiles = (page: Page, names: string[], path = 'documents') =>
  page.evaluate(
    async ({ names, path }) => {
      let folder = await navigator.storage.getDirectory();
      // Missing folders are made on the way down, so the app need not have created `documents`
      // yet.
      for (const name of path.split('/')) folder = await folder.getDirectoryHandle(name, { create: true });
      for (const name of names) await folder.getFileHandle(name, { create: true });
    },
    { names, path },
  );
