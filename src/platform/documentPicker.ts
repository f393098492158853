import { getDocumentAsync } from 'expo-document-picker';
import { files } from './files';

/** `type` is the MIME type, or empty when the system knows none. */
export type PickedDocument = { uri: string; fileName: string; fileSize: number; type: string };

/** Files of any kind. Gives none when the person cancels. */
export type PickDocuments = (options?: { multiple?: boolean }) => Promise<PickedDocument[]>;

let copies = 0;

/**
 * An upload announces as many bytes as the file has ready when it is opened, and fails when more follow. One that comes
 * from the network has few or none ready, so it is fetched first.
 */
async function toUploadable(uri: string, size: number) {
  const opened = await files.check(uri).catch(() => null);
  if (!opened || opened.size === size) return uri;
  const copy = `${files.cache}/DocumentPicker/${Date.now()}-${copies++}`;
  return files.copy(uri, copy).then(
    () => files.showableUri(copy),
    () => uri,
  );
}

export const pickDocuments: PickDocuments = async ({ multiple } = {}) => {
  // Read in place: a copy of a large video would hold the person up before its upload has even begun.
  const { assets } = await getDocumentAsync({ multiple, copyToCacheDirectory: false });
  return Promise.all(
    (assets ?? []).map(async ({ uri, name, size = 0, mimeType = '' }) => ({
      uri: await toUploadable(uri, size),
      fileName: name,
      fileSize: size,
      type: mimeType,
    })),
  );
};
