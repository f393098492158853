import { escapeAttribute } from '@/core/utils/escapeHtml';
import type { UploadedFileRecord } from '@/features/files/records';

// The editor marks each picture that it inserts with `data-idimage`. Its upload carries the same id.

type Upload = Pick<UploadedFileRecord, 'idImage' | 'urlFileTMP'>;

const PICTURE = /<img[^<>]*\sdata-idimage="([^"]*)"[^<>]*>/gi;

export const pictureIdsIn = (html: string) => [...html.matchAll(PICTURE)].map(([, id]) => id ?? '');

const uploadOf = (files: readonly Upload[], id: string) => files.find(({ idImage }) => idImage === id);

export const notUploaded = (html: string, files: readonly Upload[]) =>
  pictureIdsIn(html).filter((id) => !uploadOf(files, id));

/** Without the uploads of pictures that have been deleted from the text since. */
export function stillWanted<File extends Upload>(html: string, files: readonly File[]) {
  const ids = pictureIdsIn(html);
  return files.filter(({ idImage }) => !idImage || ids.includes(idImage));
}

/** Gives each picture the address found for its id, if there is one. */
export const drawnFrom = (html: string, addressOf: (id: string) => string | undefined) =>
  html.replace(PICTURE, (picture, id: string) => {
    const address = addressOf(id);
    return address === undefined
      ? picture
      : picture.replace(/\ssrc="[^"]*"/, () => ` src="${escapeAttribute(address)}"`);
  });

/** A draft follows the person to other devices, where this phone's addresses mean nothing. */
export const withoutAddresses = (html: string, files: readonly Upload[]) =>
  drawnFrom(html, (id) => uploadOf(files, id) && '');

export const drawnFromUploads = (html: string, files: readonly Upload[]) =>
  drawnFrom(html, (id) => uploadOf(files, id)?.urlFileTMP);

export const withoutPictures = (html: string) => html.replace(PICTURE, '');
