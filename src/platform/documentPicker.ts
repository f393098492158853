import { getDocumentAsync } from 'expo-document-picker';

/** `type` is the MIME type, or empty when the system knows none. */
export type PickedDocument = { uri: string; fileName: string; fileSize: number; type: string };

/** Files of any kind. Gives none when the person cancels. */
export type PickDocuments = (options?: { multiple?: boolean }) => Promise<PickedDocument[]>;

export const pickDocuments: PickDocuments = async ({ multiple } = {}) => {
  // Read in place: a copy of a large video would hold the person up before its upload has even begun.
  const { assets } = await getDocumentAsync({ multiple, copyToCacheDirectory: false });
  return (assets ?? []).map(({ uri, name, size = 0, mimeType = '' }) => ({
    uri,
    fileName: name,
    fileSize: size,
    type: mimeType,
  }));
};
