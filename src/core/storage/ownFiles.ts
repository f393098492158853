import { files } from '@/platform/files';
import { isIOS } from '@/platform/os';
import { unsentFolder } from './unsent';

/**
 * On Android the libraries keep files of their own in the documents folder (the push registration, for one), so only
 * the app's names count. On iOS they keep out of it, and downloads are saved there under any name.
 */
const writtenByApp = (name: string) => (isIOS ? /^[^.].*\.[^.]+$/ : /^(FONDO_QUELVA|quelva)_.*\.[^.]+$/).test(name);

/** Where the platform's content gathers in the cache: video stills, Android's plain image view, broken downloads. */
const CACHED_COPIES = ['VideoThumbnails', 'image_cache', 'downloading'];

/** Where the pickers, the resizer and the recorders leave what the person is about to send. */
const CACHED_ORIGINALS = ['ImagePicker', 'ImageManipulator', 'DocumentPicker', 'Audio', 'Camera'];

const inCache = (folder: string) => `${files.cache}/${folder}`;

/** For files that are written only to be handed to another app. */
export const sharedCopiesFolder = () => `${files.cache}/sharing`;

/** For files that other apps have shared with this one, and those that a link has fetched. */
export const receivedFolder = () => `${files.cache}/received`;

/** Where the local copies of the platform's files lie. */
export const copiesFolder = () => `${files.documents}/copies`;

async function filesBelow(path: string): Promise<string[]> {
  const found = await files.check(path).catch(() => null);
  if (!found?.isDirectory) return found ? [path] : [];
  const names = await files.list(path).catch(() => []);
  return (await Promise.all(names.map((name) => filesBelow(`${path}/${name}`)))).flat();
}

/** The paths of the local copies, and of the files that the app has left at the top of its documents folder. */
export async function findOwnFiles(): Promise<string[]> {
  const names = await files.list(files.documents).catch(() => []);
  const paths = names.filter(writtenByApp).map((name) => `${files.documents}/${name}`);
  const found = await Promise.all(paths.map((path) => files.check(path).catch(() => null)));
  return [...paths.filter((_, index) => found[index]?.isDirectory === false), ...(await filesBelow(copiesFolder()))];
}

/** Settles when every deletion has ended, and tells whether all succeeded. */
export async function deleteFiles(paths: string[]): Promise<boolean> {
  const results = await Promise.allSettled(paths.map((path) => files.delete(path)));
  return results.every(({ status }) => status === 'fulfilled');
}

/** Whenever a person leaves: a screen would show a copy to the next one without asking the server. */
export const wipeCopies = () => deleteFiles([copiesFolder(), sharedCopiesFolder(), ...CACHED_COPIES.map(inCache)]);

/** For a chosen sign-out, which also takes the files of unsent writing. */
export async function wipeOwnFiles() {
  await wipeCopies();
  await deleteFiles([...(await findOwnFiles()), unsentFolder(), receivedFolder(), ...CACHED_ORIGINALS.map(inCache)]);
}
