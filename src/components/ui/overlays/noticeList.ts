import type { ImageSourcePropType } from 'react-native';
import { onSessionEnd } from '@/core/sessionScope';
import type { GlyphName } from '../icons/glyphs';
import { liveList } from './liveList';

export type BannerRequest = {
  type: 'error' | 'info';
  title: string;
  message?: string;
  /** A picture of the app, or the address of one. */
  image?: ImageSourcePropType | string;
  icon?: GlyphName;
  /** Adds a button that closes it, and then no swipe does. */
  cancelText?: string;
  /** In milliseconds. Without it the banner stays until it is dismissed. */
  duration?: number;
  onPress?: () => void;
  /** Takes the banner away when what it tells is no longer true. */
  signal?: AbortSignal;
};

export type BannerEnd = 'timeout' | 'press' | 'swipe' | 'cancel' | 'withdrawn';

export type BannerNotice = BannerRequest & { key: number; end: (how: BannerEnd) => void };

export const toasts = liveList<{ text: string }>();
export const banners = liveList<BannerNotice>();

/** The ids of the open modal windows, bottom first. */
export const layers = liveList<string>();

onSessionEnd(() => {
  for (const banner of banners.get()) banner.end('withdrawn');
});
