import { useLayoutEffect, useRef, useState } from 'react';
import { Animated, type PanResponderGestureState as Gesture, PanResponder, type ViewStyle } from 'react-native';
import { animationDriver } from '@/platform/animationDriver';

type Rules = {
  /** Whether a touch that began on the content has become a drag. */
  starts: (gesture: Gesture) => boolean;
  follow: (gesture: Gesture) => { x: number; y: number };
  isAway: (gesture: Gesture) => boolean;
  onAway: () => void;
};

const untouchable: ViewStyle = { pointerEvents: 'none' };

/** Lets something follow the finger, and either leave or spring back. */
export function useDragAway(rules: Rules) {
  const latest = useRef(rules);
  useLayoutEffect(() => {
    latest.current = rules;
  });
  const [dragging, setDragging] = useState(false);
  const [drag] = useState(() => {
    const offset = new Animated.ValueXY();
    const springBack = () => {
      setDragging(false);
      Animated.spring(offset, { toValue: { x: 0, y: 0 }, bounciness: 0, ...animationDriver }).start();
    };
    const responder = (isGrip: boolean) =>
      PanResponder.create({
        onStartShouldSetPanResponder: () => isGrip,
        onMoveShouldSetPanResponderCapture: (_, gesture) => !isGrip && latest.current.starts(gesture),
        onPanResponderGrant: () => setDragging(true),
        onPanResponderMove: (_, gesture) => offset.setValue(latest.current.follow(gesture)),
        onPanResponderTerminationRequest: () => false,
        onPanResponderRelease: (_, gesture) =>
          latest.current.isAway(gesture) ? latest.current.onAway() : springBack(),
        onPanResponderTerminate: springBack,
      }).panHandlers;
    return { offset, handlers: responder(false), gripHandlers: responder(true) };
  });
  // A browser would end a drag by mouse with a click on whatever is still under the pointer.
  return { ...drag, contentStyle: dragging ? untouchable : undefined };
}
