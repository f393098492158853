import { getContentUriAsync } from 'expo-file-system/legacy';
import { startActivityAsync } from 'expo-intent-launcher';
import blobs from 'react-native-blob-util';
import { device } from './device';
import { files } from './files';
import { pathSegments } from './transfers/paths';

export type LocalFile = { path: string; name: string; mimeType: string };

/** Hands a file of the app to another app that shows it. Fails when there is none. */
export type OpenFile = (file: LocalFile) => Promise<void>;

/** Leaves a copy, which is the person's own from then on, below the folder where they find their downloads. */
export type SaveToDownloads = (file: LocalFile, folder: string) => Promise<void>;

const GRANT_READ_PERMISSION = 1;
const MEDIA_STORE_API_LEVEL = 29;
/** A missing app is told at once. A launch is told only when the person comes back, which nobody should wait for. */
const LAUNCH_MS = 1000;

export const openFile: OpenFile = async ({ path, mimeType }) => {
  const data = await getContentUriAsync(await files.showableUri(path));
  const shown = startActivityAsync('android.intent.action.VIEW', {
    data,
    type: mimeType,
    flags: GRANT_READ_PERMISSION,
  });
  await Promise.race([shown, new Promise((launched) => setTimeout(launched, LAUNCH_MS))]);
};

export const saveToDownloads: SaveToDownloads = async ({ path, name, mimeType }, folder) => {
  const parentFolder = pathSegments(folder).join('/');
  if (device.apiLevel >= MEDIA_STORE_API_LEVEL) {
    await blobs.MediaCollection.copyToMediaStore({ name, parentFolder, mimeType }, 'Download', path);
    return;
  }
  const directory = `${blobs.fs.dirs.LegacySDCardDir}/${parentFolder}`;
  if (!(await blobs.fs.isDir(directory))) await blobs.fs.mkdir(directory);
  await blobs.fs.cp(path, `${directory}/${name}`);
};
