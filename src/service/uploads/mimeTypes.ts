import mime from 'mime';

export const mimeTypeOf = (fileName: string) =>
  mime.getType(fileName.split('.').slice(1).pop() ?? '') ?? 'application/octet-stream';

/** The usual extension of a MIME type; empty for an unknown one. */
export const extensionOfMimeType = (mimeType: string) => mime.getExtension(mimeType) ?? '';
