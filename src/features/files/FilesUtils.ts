import { isIOS } from '@/platform/os';

/** What a file belongs to: `tipoFichero` of an upload, `tipoArchivo` of a stored file. */
export const typeFiles = {
  activity: 1,
  comment: 2,
  message: 3,
  profile: 4,
  nets: 5,
  forms: 7,
  previewForm: 8,
  task: 9,
  chat: 10,
  fileForm: 11,
  certificate: -1,
} as const;

export type TypeFile = (typeof typeFiles)[keyof typeof typeFiles];

export const getFilenameExtension = (filename: string) => /\.([^.]*)$/.exec(filename)?.[1]?.toLowerCase() ?? '';

/** The name of a picked file. iOS hands over its HEIC photos as JPEG, under their old name. */
export function getFilename({ fileName, uri }: { fileName?: string | null; uri: string }): string {
  const name = fileName || uri.slice(uri.lastIndexOf('/') + 1);
  return isIOS && getFilenameExtension(name) === 'heic' ? `${name.split('.')[0]}.jpg` : name;
}
