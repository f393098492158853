/*
 * Sweeps a half-wide segment across a paler track without end, changing the colour after each
 * sweep. The shared `sweep` places the segment; the end of each crossing adds to `sweeps` and
 * moves `colorIndex`, from which both track and segment take their colour.
 */
import { useEffect } from 'react';
import Animated, {
  cancelAnimation,
  Easing,
  interpolateColor,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withRepeat,
  withTiming,
} from 'react-native-reanimated';
import { lighten } from '../ColorUtils';
import { AppColors } from '../theme';
import { TRACK } from './track';

interface Props {
  width: number;
  colors?: readonly string[];
  label?: string;
}

const COLORS = [AppColors.error, AppColors.favorite, AppColors.primary];

/** The colours go there and back, one step for each sweep: 0, 1, 2, 1, 0, 1… */
export function colorIndexAfter(sweeps: number, numberOfColors: number) {
  'worklet';
  const last = numberOfColors - 1;
  // With 3 colours, 3 sweeps give 2 - |3 % 4 - 2| = 1. A single colour would mean a remainder by
  // 0, which is NaN, hence the 0.
  return last < 1 ? 0 : last - Math.abs((sweeps % (2 * last)) - last);
}

function getBackgroundColor(value: number, colors: readonly string[]) {
  'worklet';
  if (colors.length < 2) return colors[0];
  return interpolateColor(
    value,
    colors.map((_, index) => index),
    colors,
  );
}

export function IndeterminateProgressBar({ width, colors = COLORS, label }: Props) {
  const paleColors = colors.map((color) => lighten(color, 30));
  const numberOfColors = colors.length;
  const sweep = useSharedValue(0);
  const sweeps = useSharedValue(0);
  const colorIndex = useSharedValue(0);

  useEffect(() => {
    const cross = withTiming(1, { duration: 1000, easing: Easing.bezier(0, 0.5, 1, 0.5) }, (finished) => {
      // A cancelled sweep ends here too and must not count.
      if (!finished) return;
      sweeps.set(sweeps.get() + 1);
      colorIndex.set(withTiming(colorIndexAfter(sweeps.get(), numberOfColors)));
    });
    // The repeat starts from the value it finds, so a rerun of the effect must put it back first.
    sweep.set(0);
    // The delay is inside the repeat, so the segment waits out of sight for 500 ms before each
    // crossing.
    sweep.set(withRepeat(withDelay(500, cross), -1));
    return () => cancelAnimation(sweep);
  }, [numberOfColors, sweep, sweeps, colorIndex]);

  const track = useAnimatedStyle(() => ({ backgroundColor: getBackgroundColor(colorIndex.get(), paleColors) }));
  // At width 200 the segment travels from -100, just off the left end, to 200, just off the right
  // one.
  const segment = useAnimatedStyle(() => ({
    backgroundColor: getBackgroundColor(colorIndex.get(), colors),
    transform: [{ translateX: (sweep.get() * 1.5 - 0.5) * width }],
  }));
  return (
    <Animated.View role="progressbar" aria-label={label} style={[TRACK, { width }, track]}>
      <Animated.View style={[TRACK, { width: width / 2 }, segment]} />
    </Animated.View>
  );
}
