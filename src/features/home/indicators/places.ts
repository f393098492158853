import { StyleSheet, useWindowDimensions } from 'react-native';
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
  const landscape = width > height;
  return {
    bottomHeight,
    timer: { position: 'absolute', left: 0, right: 0, top: timer } as const,
    mood: [styles.edge, { top: landscape ? 10 : mood }],
    map: [styles.edge, { top: landscape ? 95 : map }],
    movie: landscape ? [styles.edge, { top: 95, right: 90 }] : [styles.edge, { top: movie }],
    // Only a phone on its side lacks the room to keep the card clear of the round buttons.
    login: [styles.edge, { bottom: landscape && height < 400 ? 90 : bottomHeight + 100 }],
  };
}

// A browser knows "box-none" only from a style sheet; without it these bands take the touches of what lies under them.
const styles = StyleSheet.create({
  edge: { position: 'absolute', left: 0, right: 0, alignItems: 'flex-end', pointerEvents: 'box-none' },
});
