import { useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { endsDoublePress } from '../doublePress';

type Props = { darkness: number; progress: Animated.Value; onPress?: () => void };

/** Takes no focus and is not spoken: keyboards and screen readers leave by Escape and back. */
export function Backdrop({ darkness, progress, onPress }: Props) {
  const [shownAt] = useState(Date.now);
  function press() {
    // A double press on a button would open what it opens, and close it again.
    if (!endsDoublePress(shownAt)) onPress?.();
  }
  return (
    <Animated.View aria-hidden style={[StyleSheet.absoluteFill, { opacity: progress }]}>
      <View
        testID="backdrop"
        style={{ flex: 1, backgroundColor: `rgba(0, 0, 0, ${darkness})` }}
        onStartShouldSetResponder={() => true}
        onResponderRelease={press}
      />
    </Animated.View>
  );
}
