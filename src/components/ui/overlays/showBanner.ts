/*
 * Puts a banner in the shared `banners` list and gives a promise of how it ended. The timeout, the
 * signal and whoever holds the notice all finish it through `end`.
 */
import { aboveModals } from './aboveModals';
import { type BannerEnd, type BannerNotice, type BannerRequest, banners } from './noticeList';

let lastKey = 0;

/** Shows a banner at the top, over those still lasting, and tells how it went away. */
export function showBanner(request: BannerRequest): Promise<BannerEnd> {
  const { duration, signal, onPress } = request;
  if (signal?.aborted) return Promise.resolve('withdrawn');
  return new Promise((resolve) => {
    const withdraw = () => banner.end('withdrawn');
    const banner: BannerNotice = {
      ...request,
      key: ++lastKey,
      end(how) {
        // Only the first ending counts; a later one finds the banner gone, so `onPress` can't run
        // twice.
        if (!banners.get().includes(banner)) return;
        clearTimeout(timer);
        signal?.removeEventListener('abort', withdraw);
        banners.remove(banner);
        resolve(how);
        if (how === 'press' && onPress) void aboveModals(onPress);
      },
    };
    const timer = duration ? setTimeout(() => banner.end('timeout'), duration) : undefined;
    signal?.addEventListener('abort', withdraw);
    banners.add(banner);
  });
}
