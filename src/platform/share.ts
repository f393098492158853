import { shareAsync } from 'expo-sharing';
import { Share } from 'react-native';
import { files } from './files';

/** Offers a file of the app to other apps. Ends when the system's sheet has closed, shared or not. */
export type ShareFile = (path: string, mimeType: string) => Promise<void>;

/** The same for a text. It never fails: a sheet that doesn't come up is like one that was closed. */
export type ShareText = (message: string, title?: string) => Promise<unknown>;

export const shareText: ShareText = (message, title) =>
  Share.share({ message, title }, { dialogTitle: title }).catch(() => undefined);

export const shareFile: ShareFile = async (path, mimeType) => shareAsync(await files.showableUri(path), { mimeType });
