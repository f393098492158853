import { unsentFolder, unsentStore } from '@/core/storage/unsent';
import { normalizeFileName } from '@/core/utils/TextUtils';
import { getFilename } from '@/features/files/FilesUtils';
import type { PickedFile } from '@/features/files/records';
import { files } from '@/platform/files';
import { drawnFrom, pictureIdsIn } from '../compose/pictures';

// The pictures of a draft that could not be uploaded wait on the phone until the draft is published. Only what is
// listed here is ever uploaded: an address in a text could name any file of the app.

type Picture = PickedFile & { idImage: string };

const stored = unsentStore<Picture>('picture');

const safePath = (idImage: string) => `${unsentFolder()}/${normalizeFileName(idImage)}`;
const dropFile = (idImage: string) => files.delete(safePath(idImage)).catch(() => {});

/** Listed at once, since the process may be about to end, and then copied out of the cache. */
export async function keepPicture(idPersona: number, picked: Picture) {
  const { idImage, uri, fileSize, type } = picked;
  if (stored.get(idPersona, idImage)) return;
  const picture = { idImage, uri, fileSize, type, fileName: getFilename(picked) };
  stored.set(idPersona, idImage, picture);
  try {
    await files.copy(uri, safePath(idImage));
  } catch {
    return;
  }
  if (stored.get(idPersona, idImage)) stored.set(idPersona, idImage, { ...picture, uri: safePath(idImage) });
  else await dropFile(idImage);
}

export const keptPicture = (idPersona: number, idImage: string) => stored.get(idPersona, idImage);

export function dropPictures(idPersona: number, ids: readonly string[]) {
  for (const idImage of ids.filter((id) => stored.get(idPersona, id))) {
    stored.remove(idPersona, idImage);
    void dropFile(idImage);
  }
}

/** The text with its waiting pictures where they lie now. One whose file is gone waits no longer. */
export async function drawnFromKept(idPersona: number, html: string) {
  const addresses = new Map<string, string>();
  for (const { idImage, uri } of pictureIdsIn(html).flatMap((id) => stored.get(idPersona, id) ?? [])) {
    const found = await files.check(uri).catch(() => null);
    if (found) addresses.set(idImage, await files.showableUri(uri));
    else dropPictures(idPersona, [idImage]);
  }
  return drawnFrom(html, (id) => addresses.get(id));
}
