import { type ReactNode, useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';
import { animationDriver } from '@/platform/animationDriver';

// A height cannot be animated on the interface thread.
const MOTION = { ...animationDriver, duration: 250, easing: Easing.bezier(0.25, 0.1, 0.25, 1), useNativeDriver: false };

/** Grows to the height of what it holds, and shrinks once it is empty, so that the messages above it don't jump. */
export function ReplyStrip({ children }: { children?: ReactNode }) {
  const [height] = useState(() => new Animated.Value(0));
  const [measured, setMeasured] = useState(0);
  const toValue = children ? measured : 0;
  useEffect(() => {
    const motion = Animated.timing(height, { ...MOTION, toValue });
    if (measured) motion.start();
    return () => motion.stop();
  }, [height, measured, toValue]);

  return (
    <Animated.View style={[styles.strip, { height }]}>
      {children && (
        <View style={styles.content} onLayout={({ nativeEvent }) => setMeasured(nativeEvent.layout.height)}>
          {children}
        </View>
      )}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  strip: { overflow: 'hidden' },
  content: { position: 'absolute', top: 0, left: 0, right: 0 },
});
