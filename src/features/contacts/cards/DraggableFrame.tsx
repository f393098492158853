/*
 * Wraps a card element so that it can be dragged. The first drag event lifts the frame, later ones
 * move it within the card, and the drop hands the final place to the parent, whose `place` then
 * counts again.
 */
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { DragArea } from '@/components/ui/gestures/DragArea';
import { AppColors } from '@/components/ui/theme';
import { type Frame, placed } from './CardFace';
import type { Point, Size } from './cardDesign';

type Props = Frame & { area: Size; onLift: () => void; onDrop: (place?: Point) => void };

/**
 * The lower bound is applied last, so a frame larger than its area stands at 0.
 */
const within = (value: number, most: number) => Math.max(0, Math.min(value, most));

/** An element of the card in the editor. It stays inside the card, and `onDrop` gets its place if that has changed. */
export function DraggableFrame({ id, place, style, children, area, onLayout, onLift, onDrop }: Props) {
  // Set only during a drag; it then overrides `place`.
  const [dragged, setDragged] = useState<Point>();
  // Kept outside the state, since changes to these must not cause a render of their own.
  const held = useRef<{ size: Size; grip?: Point; now?: Point }>({ size: { width: 0, height: 0 } }).current;

  function follow(x: number, y: number) {
    // The first event only notes where the finger took hold, so the frame does not jump.
    if (!held.grip) {
      held.grip = { x, y };
      setDragged(place);
      return onLift();
    }
    // With x 300, a grip at 10 and the finger at 40, the frame would go to 330. On a card 400
    // wide, a frame of 80 stops at 320.
    held.now = {
      x: within(place.x + x - held.grip.x, area.width - held.size.width),
      y: within(place.y + y - held.grip.y, area.height - held.size.height),
    };
    setDragged(held.now);
  }

  function drop() {
    // Read before the reset on the next line, which readies the frame for another drag.
    const { now } = held;
    held.grip = held.now = undefined;
    setDragged(undefined);
    // Without a move, or back at the start, the parent still hears of the drop but gets no place.
    onDrop(now && (now.x !== place.x || now.y !== place.y) ? now : undefined);
  }

  return (
    <DragArea
      testID={`frame-${id}`}
      onDrag={follow}
      onDrop={drop}
      onLayout={(event) => {
        // The limits in `follow` need this size; the event then goes on to the card, which fits
        // the frames by it.
        held.size = event.nativeEvent.layout;
        onLayout?.(event);
      }}
      style={[style, placed(dragged ?? place)]}
    >
      {children}
      <View style={styles.outline} />
      {dragged && id === 'companyImage' && <Guide dotted />}
    </DragArea>
  );
}

/** A line down the middle of its parent. */
export const Guide = ({ dotted }: { dotted?: boolean }) => <View style={[styles.guide, dotted && styles.dotted]} />;

const dashes = { position: 'absolute', top: 0, bottom: 0, borderStyle: 'dashed', borderColor: AppColors.gray } as const;

const styles = StyleSheet.create({
  outline: { ...dashes, left: 0, right: 0, borderWidth: 1 },
  guide: { ...dashes, left: '50%', borderLeftWidth: 1, pointerEvents: 'none' },
  dotted: { borderStyle: 'dotted' },
});
