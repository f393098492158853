/*
 * Writes a card's picture or vCard into the shared copies folder and hands that file over for
 * sharing. It also fetches a photo as base64, by way of a file in the same folder.
 */
import type { RefObject } from 'react';
import type { View } from 'react-native';
import { pictureHeaders } from '@/components/ui/images/pictureRequest';
import { sharedCopiesFolder } from '@/core/storage/ownFiles';
import { captureView } from '@/platform/captureView';
import { type Encoding, files } from '@/platform/files';
import { setsPictureHeaders } from '@/platform/pictureHeaders';
import { shareFile } from '@/platform/share';

async function share(name: string, mimeType: string, content: string, encoding?: Encoding) {
  const path = `${sharedCopiesFolder()}/${name}`;
  // The file must be complete before its path is handed over.
  await files.write(path, content, encoding);
  await shareFile(path, mimeType);
}

export const shareCardPicture = async (card: RefObject<View | null>) =>
  share(`quelva_tarjeta_${Date.now()}.png`, 'image/*', await captureView(card), 'base64');

export const shareVCard = (vCard: string) => share(`quelva_vcard_${Date.now()}.vcf`, 'text/x-vcard', vCard);

/** A picture in base64; nothing when it cannot be had. */
export async function fetchPhoto(url: string | undefined): Promise<string | undefined> {
  if (!url) return undefined;
  const to = `${sharedCopiesFolder()}/photo`;
  try {
    await files.download({ url, to, headers: setsPictureHeaders ? pictureHeaders() : undefined });
    // Awaited inside the `try`, so that a failed read also ends as undefined instead of rejecting.
    return await files.read(to, 'base64');
  } catch {
    return undefined;
  }
}
