/*
 * Draws a cat in SVG that rises from the bottom edge, wags its tail, blinks twice, sinks again and
 * then calls `onClose`. One animated value runs from 0 to 6000 in as many milliseconds, so its
 * value is the time elapsed, and position, tail, eyes and hat are each interpolated from it.
 * `hatOf` picks a seasonal hat from the date, or none.
 */
import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet } from 'react-native';
import Svg, { Circle, Ellipse, Path, Rect } from 'react-native-svg';
import { animationDriver } from '@/platform/animationDriver';

const SIZE = 150;
const FUR = '#2b2b33';

// One run, in milliseconds: it comes up, wags and blinks, waits, and leaves.
const [ARRIVED, HAT_ON, PLAYED, LEAVING, GONE] = [500, 1000, 4000, 5000, 6000];

/**
 * Both ends of a season count: 6 January still gives 'santa', 7 January gives undefined.
 * `getMonth` starts at 0, hence the 1 added.
 */
export function hatOf(day: Date): 'santa' | 'witch' | undefined {
  const [month, date] = [day.getMonth() + 1, day.getDate()];
  if ((month === 12 && date >= 20) || (month === 1 && date <= 6)) return 'santa';
  return month === 10 && date >= 25 ? 'witch' : undefined;
}

const HATS = {
  santa: (
    <>
      <Path d="M52 46C56 14 84 4 108 22l-8 6 -2 18z" fill="#d62d20" />
      <Rect x={48} y={40} width={54} height={11} rx={5.5} fill="#fff" />
      <Circle cx={108} cy={25} r={7} fill="#fff" />
    </>
  ),
  witch: (
    <>
      <Path d="M57 46L72 2l10 6 11 38z" fill="#4a2a78" />
      <Ellipse cx={75} cy={47} rx={38} ry={6} fill="#4a2a78" />
      <Rect x={59} y={35} width={32} height={7} fill="#ff8f00" />
    </>
  ),
};

/** A cat that looks in once. `bottom` is where it comes to sit. */
export function CatAnimation({ bottom, onClose }: { bottom: number; onClose: () => void }) {
  const [time] = useState(() => new Animated.Value(0));
  const hat = hatOf(new Date());
  useEffect(() => {
    const run = Animated.timing(time, {
      toValue: GONE,
      duration: GONE,
      easing: Easing.linear,
      ...animationDriver,
    });
    // `finished` is false when the run is stopped, so unmounting does not call `onClose`. The
    // callback must keep its identity between renders: a new one would stop the run and start
    // another from the current value, again over the full 6000 ms.
    run.start(({ finished }) => finished && onClose());
    return run.stop;
  }, [time, onClose]);

  // Clamping holds the first and last outputs outside the range. The opacity below stays 1 until
  // 5000, is 0.5 at 5125 and stays 0 from 5250.
  const at = <Value extends number[] | string[]>(inputRange: number[], outputRange: Value) =>
    time.interpolate({ inputRange, outputRange: outputRange as number[], extrapolate: 'clamp' });
  // Its own height plus its distance from the bottom, so the shift hides it completely: with
  // `bottom` 50 it starts 200 lower.
  const away = SIZE + bottom;
  const box = {
    bottom,
    opacity: at([LEAVING, LEAVING + 250], [1, 0]),
    transform: [{ translateY: at([0, ARRIVED, LEAVING, GONE], [away, 0, 0, away]) }],
  };
  const wag = {
    transform: [{ rotate: at([ARRIVED, 1400, 2300, 3200, PLAYED], ['0deg', '14deg', '-8deg', '14deg', '0deg']) }],
  };
  // Two blinks, with the eyes gone from 1950 to 2100 and from 3350 to 3500. The fur drawn beneath
  // shows in their place.
  const eyes = { opacity: at([1900, 1950, 2100, 2150, 3300, 3350, 3500, 3550], [1, 0, 0, 1, 1, 0, 0, 1]) };

  return (
    <Animated.View testID="cat" aria-hidden style={[styles.box, box]}>
      <Animated.View style={[styles.layer, styles.tail, wag]}>
        <Svg width={SIZE} height={SIZE}>
          <Path
            d="M100 142c34 2 36-22 28-40-4-10 0-18 6-20"
            stroke={FUR}
            strokeWidth={10}
            strokeLinecap="round"
            fill="none"
          />
        </Svg>
      </Animated.View>
      <Svg width={SIZE} height={SIZE}>
        <Path d="M42 150c-4-34 10-58 33-58s37 24 33 58zM44 62l2-32 22 16zM106 62l-2-32-22 16z" fill={FUR} />
        <Ellipse cx={75} cy={70} rx={33} ry={28} fill={FUR} />
        <Path d="M66 104q9 30 18 0z" fill="#fff" />
        <Path d="M71 77h8l-4 5z" fill="#ff9db5" />
        <Path d="M60 80l-26-3M60 84l-24 6M90 80l26-3M90 84l24 6" stroke="#fff" strokeWidth={1} />
      </Svg>
      <Animated.View style={[styles.layer, eyes]}>
        <Svg width={SIZE} height={SIZE}>
          <Circle cx={62} cy={67} r={7} fill="#d4e157" />
          <Circle cx={88} cy={67} r={7} fill="#d4e157" />
          <Path d="M62 63v8M88 63v8" stroke={FUR} strokeWidth={4} strokeLinecap="round" />
        </Svg>
      </Animated.View>
      {hat && (
        <Animated.View style={[styles.layer, { opacity: at([HAT_ON, HAT_ON + 200], [0, 1]) }]}>
          <Svg width={SIZE} height={SIZE}>
            {HATS[hat]}
          </Svg>
        </Animated.View>
      )}
    </Animated.View>
  );
}

/**
 * The tail turns about the point where its path starts, 100 142, so its root stays on the body
 * while the tip swings.
 */
const styles = StyleSheet.create({
  box: { position: 'absolute', left: 55, width: SIZE, height: SIZE, pointerEvents: 'none' },
  layer: { position: 'absolute' },
  tail: { transformOrigin: '100px 142px' },
});
