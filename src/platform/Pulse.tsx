import { type ReactNode, useEffect, useState } from 'react';
import { Animated } from 'react-native';

export type PulseProps = { active: boolean; children: ReactNode };

/** Swells and shrinks its children while `active`, off the thread of the program, which is busy starting. */
export function Pulse({ active, children }: PulseProps) {
  const [scale] = useState(() => new Animated.Value(1));

  useEffect(() => {
    if (!active) return;
    const scaleTo = (toValue: number) =>
      Animated.timing(scale, { toValue, duration: 1000, useNativeDriver: true, isInteraction: false });
    const pulse = Animated.loop(Animated.sequence([scaleTo(1.4), scaleTo(1)]));
    pulse.start();
    return () => pulse.stop();
  }, [active, scale]);

  return <Animated.View style={{ transform: [{ scale }] }}>{children}</Animated.View>;
}
