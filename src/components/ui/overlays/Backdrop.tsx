import { Animated, StyleSheet, View } from 'react-native';
import { oncePerDoublePress } from '../doublePress';

type Props = { darkness: number; progress: Animated.Value; onPress?: () => void };

/** Takes no focus and is not spoken: keyboards and screen readers leave by Escape and back. */
export function Backdrop({ darkness, progress, onPress }: Props) {
  return (
    <Animated.View aria-hidden style={[StyleSheet.absoluteFill, { opacity: progress }]}>
      <View
        testID="backdrop"
        style={{ flex: 1, backgroundColor: `rgba(0, 0, 0, ${darkness})` }}
        onStartShouldSetResponder={() => true}
        onResponderRelease={oncePerDoublePress('', () => onPress?.())}
      />
    </Animated.View>
  );
}
