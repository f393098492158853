/*
 * Draws a ring with an arc over it, for a known share or, without `progress`, for work of unknown
 * length. `shown` sets how much of the arc is drawn and `turns` rotates the ring. The children lie
 * outside the rotating view, so they stay still.
 */
import { type ReactNode, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
  cancelAnimation,
  Easing,
  useAnimatedProps,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withTiming,
} from 'react-native-reanimated';
import Svg, { Circle } from 'react-native-svg';
import { AppColors, AppStyles } from '../theme';
import { clampProgress, spokenProgress } from './track';

interface Props {
  label: string;
  /** From 0 to 1. Without it an arc goes round and round. */
  progress?: number;
  size?: number;
  thickness?: number;
  color?: string;
  trackColor?: string;
  /** Drawn in the middle. */
  children?: ReactNode;
}

const Arc = Animated.createAnimatedComponent(Circle);

export function ProgressRing({
  label,
  progress,
  size = 60,
  thickness = 3,
  color = AppColors.highlight,
  trackColor = AppColors.actionButtonOpacity,
  children,
}: Props) {
  const endless = progress === undefined;
  const share = endless ? 0.3 : clampProgress(progress);
  // Starts at the share itself, so a ring mounted at 0.6 shows that at once and only later changes
  // are animated.
  const shown = useSharedValue(share);
  const turns = useSharedValue(0);
  useEffect(() => shown.set(share === 0 ? 0 : withTiming(share)), [share, shown]);
  useEffect(() => {
    // Back to 0, so that a ring whose progress becomes known has its arc start at the top again.
    turns.set(0);
    if (endless) turns.set(withRepeat(withTiming(1, { duration: 1000, easing: Easing.linear }), -1));
    return () => cancelAnimation(turns);
  }, [endless, turns]);

  // The stroke lies half on each side of the radius: size 60 and thickness 3 give 28.5, whose
  // outer edge is exactly 30.
  const circle = { cx: size / 2, cy: size / 2, r: (size - thickness) / 2, strokeWidth: thickness, fill: 'none' };
  const length = 2 * Math.PI * circle.r;
  // The dash is as long as the circle and the offset hides the rest: with a length of 179, a share
  // of 0.25 hides about 134 and draws 45.
  const drawn = useAnimatedProps(() => ({ strokeDashoffset: (1 - shown.get()) * length }));
  // A circle's stroke starts at three o'clock; the -90 moves that to twelve.
  const spin = useAnimatedStyle(() => ({ transform: [{ rotate: `${turns.get() * 360 - 90}deg` }] }));
  return (
    <View style={[AppStyles.containerCentered, { width: size, height: size }]}>
      <Animated.View
        role="progressbar"
        aria-label={label}
        {...(!endless && spokenProgress(share))}
        style={[styles.ring, spin]}
      >
        <Svg width={size} height={size}>
          <Circle {...circle} stroke={trackColor} />
          {share > 0 && (
            <Arc
              {...circle}
              stroke={color}
              strokeLinecap="round"
              strokeDasharray={[length, length]}
              animatedProps={drawn}
            />
          )}
        </Svg>
      </Animated.View>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ ring: { ...StyleSheet.absoluteFill, pointerEvents: 'none' } });
