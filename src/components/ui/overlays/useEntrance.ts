/*
 * Gives a component one animated value that eases out towards 1 after mounting and stops on
 * unmount.
 */
import { useEffect, useState } from 'react';
import { Animated, Easing } from 'react-native';
import { animationDriver } from '@/platform/animationDriver';

/** Runs from 0 to 1 when the component appears. */
export function useEntrance(duration = 150) {
  const [progress] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const entrance = Animated.timing(progress, {
      toValue: 1,
      duration,
      easing: Easing.out(Easing.cubic),
      ...animationDriver,
    });
    // A changed `duration` starts a new run from the value reached so far.
    entrance.start();
    return () => entrance.stop();
  }, [progress, duration]);
  return progress;
}
