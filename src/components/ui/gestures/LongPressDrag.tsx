import { type ReactNode, useEffect, useRef } from 'react';
import { View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import { guardHeldPointer, swallowClick } from '@/platform/pointer';

export interface DragPoint {
  /** In the window. */
  x: number;
  y: number;
  /** From where the drag began. */
  dx: number;
  dy: number;
}

interface Props {
  disabled?: boolean;
  onStart: (point: DragPoint) => void;
  onMove: (point: DragPoint) => void;
  /** `dropped` is false when the system took the touch away. */
  onEnd: (dropped: boolean) => void;
  children: ReactNode;
}

const HOLD_MS = 300;

/** Holding its children, with a finger or a mouse, starts a drag. Until then taps and scrolling work as ever. */
export function LongPressDrag({ disabled, onStart, onMove, onEnd, children }: Props) {
  const origin = useRef<{ x: number; y: number }>(null);
  useEffect(() => guardHeldPointer(() => origin.current !== null), []);

  const drag = Gesture.Pan()
    .runOnJS(true)
    .enabled(!disabled)
    .activateAfterLongPress(HOLD_MS)
    .onStart(({ absoluteX: x, absoluteY: y }) => {
      origin.current = { x, y };
      onStart({ x, y, dx: 0, dy: 0 });
    })
    .onUpdate(({ absoluteX: x, absoluteY: y }) => {
      if (origin.current) onMove({ x, y, dx: x - origin.current.x, dy: y - origin.current.y });
    })
    .onEnd((_, dropped) => {
      origin.current = null;
      swallowClick();
      onEnd(dropped);
    });
  return (
    <GestureDetector gesture={drag} touchAction="manipulation">
      <View collapsable={false}>{children}</View>
    </GestureDetector>
  );
}
