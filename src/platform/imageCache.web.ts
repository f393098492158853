import type { ClearImageCache } from './imageCache';
import { expose } from './twins';

export type ImageCacheTwin = { timesCleared: number };

const twin = expose('imageCache', { timesCleared: 0 });

/** Pictures lie in the browser's own cache, which a page cannot empty. */
export const clearImageCache: ClearImageCache = async () => {
  twin.timesCleared += 1;
};
