import { blobAt } from './files.web';
import type { OpenFile, SaveToDownloads } from './openFile';
import { expose } from './twins';

export type OpenFileTwin = {
  /** The names of the files that were handed over. */
  opened: string[];
  /** The copies for the person, as "folder/name". A browser makes none. */
  saved: string[];
  /** No app on this phone shows anything. */
  noViewer: boolean;
};

/** A page or a drawing opened by its object address would run its scripts as the app, so those are only saved. */
const SHOWN_IN_A_TAB = /^(image\/(png|jpeg|gif|webp|bmp)|application\/pdf|audio\/.+|video\/.+)$/;
const REVOKE_AFTER_MS = 10 * 60_000;

const twin = expose('openFile', { opened: [], saved: [], noViewer: false });

export const openFile: OpenFile = async ({ path, name, mimeType }) => {
  if (twin.noViewer) throw new Error(`No app shows ${mimeType}`);
  const shown = SHOWN_IN_A_TAB.test(mimeType);
  const href = URL.createObjectURL(
    new Blob([await blobAt(path)], { type: shown ? mimeType : 'application/octet-stream' }),
  );
  // A browser refuses a new tab when the press was long ago, as after a slow download.
  if (!shown || !window.open(href, '_blank'))
    Object.assign(document.createElement('a'), { href, download: name }).click();
  setTimeout(() => URL.revokeObjectURL(href), REVOKE_AFTER_MS);
  twin.opened.push(name);
};

export const saveToDownloads: SaveToDownloads = async ({ name }, folder) => void twin.saved.push(`${folder}/${name}`);
