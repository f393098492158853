import { shareAsync } from 'expo-sharing';
import { files } from './files';

/** Offers a file of the app to other apps. Ends when the system's sheet has closed, shared or not. */
export type ShareFile = (path: string, mimeType: string) => Promise<void>;

export const shareFile: ShareFile = async (path, mimeType) => shareAsync(await files.showableUri(path), { mimeType });
