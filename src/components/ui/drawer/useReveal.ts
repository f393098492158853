import { useEffect, useState } from 'react';
import { AccessibilityInfo, Animated, Easing } from 'react-native';
import { animationDriver } from '@/platform/animationDriver';

// The dock and the plus button stand on the home, so they move without Reanimated: starting it would delay the home.

const LEAVING_MS = 220;

let wantsNoMotion = false;
void AccessibilityInfo.isReduceMotionEnabled().then((wanted) => {
  wantsNoMotion = wanted;
});

type Motion = (value: Animated.Value, to: number) => void;

export const slide: Motion = (value, toValue) => {
  const duration = wantsNoMotion ? 0 : LEAVING_MS;
  Animated.timing(value, { toValue, duration, easing: Easing.inOut(Easing.quad), ...animationDriver }).start();
};

export const spring: Motion = (value, toValue) => {
  if (wantsNoMotion) slide(value, toValue);
  else
    Animated.spring(value, {
      toValue,
      stiffness: 100,
      damping: 16,
      overshootClamping: true,
      ...animationDriver,
    }).start();
};

/** True while `open`, and afterwards for the time that it takes to slide away. */
export function useLingering(open: boolean) {
  const [visible, setVisible] = useState(open);
  if (open && !visible) setVisible(true);

  useEffect(() => {
    if (open || !visible) return;
    // A timer rather than the animation's end, which never comes on a screen that is not being drawn.
    const timer = setTimeout(() => setVisible(false), LEAVING_MS);
    return () => clearTimeout(timer);
  }, [open, visible]);

  return visible;
}

/** `progress` runs to 1 while `open` and back to 0; `visible` stays true until it has had the time to get there. */
export function useReveal(open: boolean, { enter = slide }: { enter?: Motion } = {}) {
  const [progress] = useState(() => new Animated.Value(open ? 1 : 0));
  const visible = useLingering(open);
  useEffect(() => {
    if (open) enter(progress, 1);
    else if (visible) slide(progress, 0);
    else progress.setValue(0);
  }, [open, visible, enter, progress]);

  return { progress, visible };
}

/** A style's value that goes from `closed` to `open` with the progress. */
export const between = (progress: Animated.Value, closed: number | string, open: number | string) =>
  progress.interpolate({ inputRange: [0, 1], outputRange: [closed, open] as number[] | string[] });
