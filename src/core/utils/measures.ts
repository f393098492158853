import { initialWindowMetrics } from 'react-native-safe-area-context';
import { isIOS } from '@/platform/os';
import { isIpad } from './deviceInfo';

export function getHeaderHeight(statusBarHeight = initialWindowMetrics?.insets.top ?? 0): number {
  if (!isIOS) return 56;
  // Under a dynamic island the inset is taller than the bar that is drawn.
  if (statusBarHeight === 59) return 97.67;
  return statusBarHeight + (isIpad() ? 50 : 44);
}
