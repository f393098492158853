/*
 * Keeps files in the browser's origin-private file system. A path is split into segments and
 * walked folder by folder to a handle, while a uri is fetched instead. Copying and renaming are
 * built from the smaller operations here. Addresses given out for showing are remembered by path,
 * and opening a path for writing or deleting it revokes them, since they stand for the old
 * content.
 */
import type { Files } from './files';
import { downloadWith } from './transfers/download';
import { isUri, pathSegments } from './transfers/paths';

/** The object addresses given out for showing, by path. Each holds its file in memory until it is revoked. */
const shownUris = new Map<string, string>();

const plain = (path: string) => `/${pathSegments(path).join('/')}`;

/**
 * The slash added on both sides takes in a folder's whole content but no neighbour: forgetting
 * /cache/a drops /cache/a/b and keeps /cache/ab.
 */
function forgetShown(path: string) {
  for (const [shownPath, uri] of shownUris) {
    if (!`${shownPath}/`.startsWith(`${plain(path)}/`)) continue;
    URL.revokeObjectURL(uri);
    shownUris.delete(shownPath);
  }
}

/**
 * TypeMismatchError means a file stands where a folder was asked for, or the reverse. As null it
 * lets check try the path as a file first and then as a folder.
 */
function missingAsNull(failure: unknown): null {
  if (failure instanceof DOMException && ['NotFoundError', 'TypeMismatchError'].includes(failure.name)) return null;
  throw failure;
}

async function folderAt(segments: string[], create = false) {
  let folder = await navigator.storage.getDirectory();
  for (const name of segments) folder = await folder.getDirectoryHandle(name, { create });
  return folder;
}

async function locate(path: string, create = false) {
  const segments = pathSegments(path);
  return { name: segments.pop() ?? '', folder: await folderAt(segments, create) };
}

/**
 * The browser puts the new content in place only when the stream is closed, so a writer must close
 * it.
 */
async function open(path: string) {
  const { folder, name } = await locate(path, true);
  forgetShown(path);
  return (await folder.getFileHandle(name, { create: true })).createWritable();
}

async function store(path: string, content: Blob | string | Uint8Array<ArrayBuffer>) {
  const file = await open(path);
  await file.write(content);
  await file.close();
}

export async function blobAt(path: string): Promise<Blob> {
  if (isUri(path)) return (await fetch(path)).blob();
  const { folder, name } = await locate(path);
  return (await folder.getFileHandle(name)).getFile();
}

const toBase64 = (blob: Blob) =>
  new Promise<string>((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(String(reader.result).split(',').pop() ?? '');
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(blob);
  });

const fromBase64 = (text: string) => Uint8Array.from(atob(text), (character) => character.charCodeAt(0));

/** The browser's origin-private file system. */
export const files: Files = {
  documents: '/documents',
  cache: '/cache',
  async check(path) {
    const blob = await blobAt(path).catch((failure) => (isUri(path) ? null : missingAsNull(failure)));
    if (blob) return { isDirectory: false, size: blob.size, modifiedAt: blob instanceof File ? blob.lastModified : 0 };
    const folder = isUri(path) ? null : await folderAt(pathSegments(path)).catch(missingAsNull);
    return folder && { isDirectory: true, size: 0, modifiedAt: 0 };
  },
  async read(path, encoding) {
    const blob = await blobAt(path);
    return encoding === 'base64' ? toBase64(blob) : blob.text();
  },
  write: async (path, content, encoding) => store(path, encoding === 'base64' ? fromBase64(content) : content),
  async rename(from, to) {
    await files.copy(from, to);
    // The source goes only after the copy has succeeded. With equal paths, deleting would remove
    // the file itself.
    if (plain(from) !== plain(to)) await files.delete(from);
  },
  async copy(from, to) {
    if (!(await files.check(from))?.isDirectory) return store(to, await blobAt(from));
    // Listed before the target exists: copying /a to /a/b would otherwise find the new b among the
    // names and descend without end.
    const names = await files.list(from);
    await folderAt(pathSegments(to), true);
    for (const name of names) await files.copy(`${from}/${name}`, `${to}/${name}`);
  },
  async delete(path) {
    forgetShown(path);
    await locate(path)
      .then(({ folder, name }) => folder.removeEntry(name, { recursive: true }))
      .catch(missingAsNull);
  },
  async list(path) {
    const names: string[] = [];
    const folder = await folderAt(pathSegments(path)).catch(missingAsNull);
    for await (const name of folder?.keys() ?? []) names.push(name);
    return names.sort();
  },
  download: (request) => downloadWith(request, { files, open, fetch: (url, init) => fetch(url, init) }),
  async showableUri(path) {
    if (isUri(path)) return path;
    const blob = await blobAt(path);
    // Nothing is awaited between this lookup and the set below, so two calls at once for one path
    // share a single address.
    const uri = shownUris.get(plain(path)) ?? URL.createObjectURL(blob);
    shownUris.set(plain(path), uri);
    return uri;
  },
};
