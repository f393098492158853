import { getThumbnailAsync } from 'expo-video-thumbnails';
import { files } from './files';

/** Writes the frame of a local video at that millisecond to `to`, as a JPEG. */
export type SaveVideoFrame = (path: string, time: number, to: string) => Promise<void>;

export const saveVideoFrame: SaveVideoFrame = async (path, time, to) => {
  const { uri } = await getThumbnailAsync(await files.showableUri(path), { time: Math.round(time) });
  await files.rename(uri, to);
};
