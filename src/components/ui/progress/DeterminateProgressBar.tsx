/*
 * Draws a bar whose fill slides to the share done, while the clamped value is spoken at once.
 */
import { useEffect } from 'react';
import { View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { lighten } from '../ColorUtils';
import { clampProgress, spokenProgress, TRACK } from './track';

interface Props {
  width: number;
  color?: string;
  trackColor?: string;
  progress?: number;
  label?: string;
}

export function DeterminateProgressBar({
  width,
  color = '#0000FF',
  trackColor = lighten(color, 70),
  progress = 0,
  label,
}: Props) {
  const done = clampProgress(progress);
  const shown = useSharedValue(0);
  // Zero is set without animation, so a bar that starts over does not run backwards.
  useEffect(() => shown.set(done === 0 ? 0 : withTiming(done)), [done, shown]);
  // The fill is as wide as the track and shifted left: at 0.25 and width 200 it moves by -150,
  // leaving 50 in sight.
  const fill = useAnimatedStyle(() => ({ transform: [{ translateX: (shown.get() - 1) * width }] }));
  return (
    <View
      role="progressbar"
      aria-label={label}
      {...spokenProgress(done)}
      style={[TRACK, { width, backgroundColor: trackColor }]}
    >
      <Animated.View style={[TRACK, { backgroundColor: color }, fill]} />
    </View>
  );
}
