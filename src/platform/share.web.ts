/*
 * Hands texts to the browser's share sheet and files to its downloads, noting each first in the
 * `share` twin.
 */
import { files } from './files';
import type { ShareFile, ShareText } from './share';
import { expose } from './twins';

export type ShareTwin = { shared: { name: string; mimeType: string }[]; texts: string[] };

const twin = expose('share', { shared: [], texts: [] });

export const shareText: ShareText = async (text) => {
  twin.texts.push(text);
  await navigator.share?.({ text }).catch(() => undefined);
};

/** A browser downloads the file. */
export const shareFile: ShareFile = async (path, mimeType) => {
  // `docs/a.pdf` gives `a.pdf`; without a slash, -1 + 1 is 0 and the whole path stays.
  const name = path.slice(path.lastIndexOf('/') + 1);
  twin.shared.push({ name, mimeType });
  Object.assign(document.createElement('a'), { href: await files.showableUri(path), download: name }).click();
};
