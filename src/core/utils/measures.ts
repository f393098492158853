import { useWindowDimensions } from 'react-native';
import { initialWindowMetrics, useSafeAreaInsets } from 'react-native-safe-area-context';
import { isIOS } from '@/platform/os';
import { isIpad } from './deviceInfo';

type Size = { width: number; height: number };

export function getHeaderHeight(statusBarHeight = initialWindowMetrics?.insets.top ?? 0): number {
  if (!isIOS) return 56;
  // Under a dynamic island the inset is taller than the bar that is drawn.
  if (statusBarHeight === 59) return 97.67;
  return statusBarHeight + (isIpad() ? 50 : 44);
}

/** The window without the side insets that a cut-out takes in landscape. */
export function getCorrectDimension({ width, height }: Size, insets: { left: number; right: number }): Size {
  return { width: width >= height ? width - insets.left - insets.right : width, height };
}

/** `getCorrectDimension` of the present window; it follows a rotation. */
export function useCorrectDimension(): Size {
  return getCorrectDimension(useWindowDimensions(), useSafeAreaInsets());
}
