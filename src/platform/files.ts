import { fetch } from 'expo/fetch';
import { File } from 'expo-file-system';
import * as FileSystem from 'expo-file-system/legacy';
import { type DownloadRequest, type DownloadResult, downloadWith } from './transfers/download';
import { isUri, pathSegments } from './transfers/paths';

export type FileInfo = { isDirectory: boolean; size: number; modifiedAt: number };
export type Encoding = 'utf8' | 'base64';

/**
 * A path is plain text below `documents` or `cache`, not percent-encoded. What is only read may also be the `uri`
 * that a picker gave. Writing creates the missing folders and replaces a file of the same name.
 */
export type Files = {
  documents: string;
  cache: string;
  /** Null when there is nothing at the path. */
  check(path: string): Promise<FileInfo | null>;
  read(path: string, encoding?: Encoding): Promise<string>;
  write(path: string, content: string, encoding?: Encoding): Promise<void>;
  rename(from: string, to: string): Promise<void>;
  copy(from: string, to: string): Promise<void>;
  /** A file, or a folder with all it holds. One that is missing is no failure. */
  delete(path: string): Promise<void>;
  /** The names in a folder; none for a missing one. */
  list(folder: string): Promise<string[]>;
  /** Only a whole answer with a 2xx status reaches `to`; after anything else the path is as it was. */
  download(request: DownloadRequest): Promise<DownloadResult>;
  /** An address that an image or a player can show. */
  showableUri(path: string): Promise<string>;
};

const toUri = (path: string) =>
  isUri(path) ? path : `file:///${pathSegments(path).map(encodeURIComponent).join('/')}`;
const toPath = (uri: string | null) => decodeURIComponent(uri ?? '').replace(/^file:\/\/|\/$/g, '');

async function toWritableUri(path: string) {
  const uri = toUri(path);
  await FileSystem.makeDirectoryAsync(uri.slice(0, uri.lastIndexOf('/')), { intermediates: true });
  return uri;
}

export const files: Files = {
  documents: toPath(FileSystem.documentDirectory),
  cache: toPath(FileSystem.cacheDirectory),
  async check(path) {
    const info = await FileSystem.getInfoAsync(toUri(path));
    if (!info.exists) return null;
    return { isDirectory: info.isDirectory, size: info.size, modifiedAt: (info.modificationTime ?? 0) * 1000 };
  },
  read: async (path, encoding) => FileSystem.readAsStringAsync(toUri(path), { encoding: encoding ?? 'utf8' }),
  write: async (path, content, encoding = 'utf8') =>
    FileSystem.writeAsStringAsync(await toWritableUri(path), content, { encoding }),
  rename: async (from, to) => FileSystem.moveAsync({ from: toUri(from), to: await toWritableUri(to) }),
  async copy(from, to) {
    if (toUri(from) !== toUri(to)) await FileSystem.copyAsync({ from: toUri(from), to: await toWritableUri(to) });
  },
  delete: async (path) => FileSystem.deleteAsync(toUri(path), { idempotent: true }),
  list: async (folder) => ((await files.check(folder)) ? FileSystem.readDirectoryAsync(toUri(folder)) : []),
  download: (request) =>
    downloadWith(request, {
      files,
      fetch,
      async open(path) {
        const file = new File(await toWritableUri(path));
        file.create({ overwrite: true });
        const handle = file.open();
        return { write: (bytes) => handle.writeBytes(bytes), close: () => handle.close() };
      },
    }),
  showableUri: async (path) => toUri(path),
};
