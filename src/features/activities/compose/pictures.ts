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

const withSources = (html: string, files: readonly Upload[], sourceOf: (upload: Upload) => string) =>
  html.replace(PICTURE, (picture, id: string) => {
    const upload = uploadOf(files, id);
    return upload ? picture.replace(/\ssrc="[^"]*"/, () => ` src="${escapeAttribute(sourceOf(upload))}"`) : picture;
  });

/** A draft follows the person to other devices, where this phone's addresses mean nothing. */
export const withoutAddresses = (html: string, files: readonly Upload[]) => withSources(html, files, () => '');

export const drawnFromUploads = (html: string, files: readonly Upload[]) =>
  withSources(html, files, ({ urlFileTMP }) => urlFileTMP ?? '');

export const withoutPictures = (html: string) => html.replace(PICTURE, '');
