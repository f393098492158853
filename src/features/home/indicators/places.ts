import { useWindowDimensions } from 'react-native';
import { useInsets } from '@/components/ui/screen/useInsets';
import { device } from '@/platform/device';
import { isIOS } from '@/platform/os';

/** Where the home tab's indicators stand. */
export function useIndicatorPlaces() {
  const { width, height } = useWindowDimensions();
  const { top, bottom } = useInsets();
  const notch = device.hasNotch || device.hasDynamicIsland;
  const [mood, map, movie, timer] = notch
    ? [top, top + 85, top + 170, 110]
    : isIOS
      ? [35, 120, 290, 85]
      : [20, 105, 190, 70];
  const bottomHeight = bottom || 34;
  const edge = { position: 'absolute', left: 0, right: 0, alignItems: 'flex-end', pointerEvents: 'box-none' } as const;
  const landscape = width > height;
  return {
    bottomHeight,
    timer: { position: 'absolute', left: 0, right: 0, top: timer } as const,
    mood: { ...edge, top: landscape ? 10 : mood },
    map: { ...edge, top: landscape ? 95 : map },
    movie: landscape ? { ...edge, top: 95, right: 90 } : { ...edge, top: movie },
    login: { ...edge, bottom: landscape ? 90 : bottomHeight + 100 },
  };
}
