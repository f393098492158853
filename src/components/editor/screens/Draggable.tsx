import { type ReactNode, useState } from 'react';
import { Animated, PanResponder, type StyleProp, type ViewStyle } from 'react-native';

type Props = { style?: StyleProp<ViewStyle>; children: ReactNode };

/** Follows the finger and stays where it is left, until it is mounted anew. A slider inside keeps its own drags. */
export function Draggable({ style, children }: Props) {
  const [{ offset, handlers }] = useState(() => {
    const offset = new Animated.ValueXY();
    const { panHandlers } = PanResponder.create({
      onStartShouldSetPanResponder: () => true,
      onMoveShouldSetPanResponder: (_, { dx, dy }) => Math.hypot(dx, dy) > 8,
      onPanResponderGrant: () => offset.extractOffset(),
      onPanResponderMove: (_, { dx, dy }) => offset.setValue({ x: dx, y: dy }),
    });
    return { offset, handlers: panHandlers };
  });
  return (
    <Animated.View style={[style, { transform: offset.getTranslateTransform() }]} {...handlers}>
      {children}
    </Animated.View>
  );
}
