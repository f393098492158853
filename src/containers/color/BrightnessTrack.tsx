/*
 * Draws a rounded bar filled with a gradient from black to the given colour.
 */
import { useId } from 'react';
import Svg, { Defs, LinearGradient, Rect, Stop } from 'react-native-svg';
import { AppColors } from '@/components/ui/theme';

/** From black to the colour at its brightest. */
export function BrightnessTrack({ color }: { color: string }) {
  // The fill finds its gradient by id, so each bar needs its own id to avoid another's gradient.
  const shade = useId();
  return (
    <Svg width="100%" height={18}>
      <Defs>
        <LinearGradient id={shade}>
          <Stop offset={0} stopColor={AppColors.black} />
          <Stop offset={1} stopColor={color} />
        </LinearGradient>
      </Defs>
      <Rect width="100%" height={18} rx={9} fill={`url(#${shade})`} stroke={AppColors.gray} strokeWidth={0.5} />
    </Svg>
  );
}
