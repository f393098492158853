import { useRef } from 'react';
import { type GestureResponderEvent, StyleSheet, View, type ViewProps } from 'react-native';
import { keepDrags } from '@/platform/pointer';
import { oncePerDoublePress } from '../doublePress';

type Props = ViewProps & {
  /** The finger's place from the area's top left corner, also once it has left the area. */
  onDrag: (x: number, y: number) => void;
  onDrop?: () => void;
};

/** A surface on which the finger points at a value: it keeps every touch that begins on it. */
export function DragArea({ onDrag, onDrop, style, ...view }: Props) {
  const corner = useRef<{ x: number; y: number }>(undefined);
  const follow = ({ nativeEvent: { pageX, pageY } }: GestureResponderEvent) =>
    corner.current && onDrag(pageX - corner.current.x, pageY - corner.current.y);
  const drop = () => {
    if (corner.current) onDrop?.();
    corner.current = undefined;
  };
  const grab = oncePerDoublePress('', (event) => {
    const { pageX, pageY, locationX, locationY } = event.nativeEvent;
    corner.current = { x: pageX - locationX, y: pageY - locationY };
    follow(event);
  });
  return (
    <View
      {...view}
      ref={keepDrags}
      style={[styles.area, style]}
      onStartShouldSetResponder={() => true}
      onResponderTerminationRequest={() => false}
      onResponderGrant={(event) => {
        grab(event);
        // Keeps a native scroll view from taking the drag.
        return true;
      }}
      onResponderMove={follow}
      onResponderRelease={drop}
      onResponderTerminate={drop}
    />
  );
}

// Android measures a touch from the view that it hits, which must be the area itself.
const styles = StyleSheet.create({ area: { pointerEvents: 'box-only', cursor: 'pointer', userSelect: 'none' } });
