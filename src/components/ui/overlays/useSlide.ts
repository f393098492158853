import { useEffect, useEffectEvent, useState } from 'react';
import { Animated, Easing, type EasingFunction, useWindowDimensions } from 'react-native';
import { animationDriver } from '@/platform/animationDriver';

type Slide = { open: boolean; height: number; duration: number; easing?: EasingFunction; onHidden: () => void };

/** Slides a panel in from below the screen while `open`, and out again afterwards. */
export function useSlide({ open, height, duration, easing = Easing.linear, onHidden }: Slide) {
  const [progress] = useState(() => new Animated.Value(0));
  const distance = Math.min(height, useWindowDimensions().height);
  const hidden = useEffectEvent(onHidden);
  useEffect(() => {
    const slide = Animated.timing(progress, { toValue: open ? 1 : 0, duration, easing, ...animationDriver });
    slide.start();
    // A timer and not the animation's end, which never comes while the app is in the background.
    const timer = open ? undefined : setTimeout(() => hidden(), duration);
    return () => {
      slide.stop();
      clearTimeout(timer);
    };
  }, [open, progress, duration, easing]);
  return { progress, translateY: progress.interpolate({ inputRange: [0, 1], outputRange: [distance, 0] }) };
}
