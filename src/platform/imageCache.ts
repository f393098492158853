/*
 * Empties expo-image's memory and disk caches together; a failure of either is swallowed.
 */
import { Image } from 'expo-image';

export type ClearImageCache = () => Promise<void>;

export const clearImageCache: ClearImageCache = async () => {
  await Promise.allSettled([Image.clearMemoryCache(), Image.clearDiskCache()]);
};
