/*
 * Draws a scrolling list whose rows change places by dragging. LongPressDrag reports the gesture;
 * the finger's travel plus the distance scrolled since the lift gives the row's offset, from which
 * dropIndex finds where it would land. State holds the lifted row and its target, while the offset
 * lives in a shared value and the measurements in a ref, so a move that keeps the target needs no
 * render. The list does not store the order itself: a drop goes to the caller.
 */
import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { ScrollView, StyleSheet, type ViewProps } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { t } from '@/i18n';
import { AppColors } from '../theme';
import { LongPressDrag } from './LongPressDrag';
import { dropIndex, moveItem, sum } from './reorder';

interface Props<Item> {
  data: readonly Item[];
  keyOf: (item: Item) => string;
  renderItem: (item: Item, index: number) => ReactNode;
  canDrag?: (item: Item) => boolean;
  /** A row was dropped in another place. The caller shows the new order at once, or the row goes back. */
  onReorder: (result: { data: Item[]; from: number; to: number }) => void;
  /** For a pager around the list to lock itself meanwhile. */
  onDraggingChange?: (dragging: boolean) => void;
  footer?: ReactNode;
}

/** A row held this near the list's top or bottom scrolls it, by this much at each tick. */
const EDGE = 24;
const SCROLL_STEP = 10;

/** A list in its sorting mode: a long press lifts a row and a drag moves it. Rows may differ in height. */
export function DragList<Item>({ data, keyOf, renderItem, canDrag, onReorder, onDraggingChange, footer }: Props<Item>) {
  // The row is held by key rather than index, so it is found again if data changes during the
  // drag. If it is gone, from is -1 and the drag counts as over.
  const [held, setHeld] = useState<{ key: string; to: number } | null>(null);
  const from = held ? data.findIndex((item) => keyOf(item) === held.key) : -1;
  const dragging = from >= 0;
  const distance = useSharedValue(0);
  const list = useRef<ScrollView>(null);
  const measures = useRef({
    heights: new Map<string, number>(),
    viewport: 0,
    scrollY: 0,
    startY: 0,
    dy: 0,
    to: 0,
  }).current;

  // The offset is clamped so that the row stays among the others. With heights 40, 40, 100, 40 and
  // row 1 lifted, it runs from -40 to 140, so a drag of 200 without scrolling gives 140. A row not
  // yet measured counts as 0.
  const geometry = () => {
    const heights = data.map((item) => measures.heights.get(keyOf(item)) ?? 0);
    const above = sum(heights.slice(0, from));
    const below = sum(heights.slice(from + 1));
    const moved = Math.max(-above, Math.min(below, measures.dy + measures.scrollY - measures.startY));
    return { heights, moved, top: above + moved, height: heights[from] ?? 0 };
  };
  const follow = () => {
    if (!held || !dragging) return;
    const { heights, moved } = geometry();
    distance.set(moved);
    // Kept in the ref as well as in state, so that a drop reads the latest target even before a
    // render has caught up.
    measures.to = dropIndex(heights, from, moved);
    if (measures.to !== held.to) setHeld({ ...held, to: measures.to });
  };
  const scrollAtEdge = useEffectEvent(() => {
    const { heights, top, height } = geometry();
    const { scrollY, viewport, dy } = measures;
    // The drag's direction has to match too, so that merely lifting a row that lies at an edge
    // does not scroll.
    const up = dy < 0 && top - scrollY < EDGE;
    // In a viewport of 600 at scrollY 0, a row of 40 whose top is at 540 ends at 580, past 576,
    // and scrolls down if the rows together are taller than 600.
    const down = dy > 0 && top + height - scrollY > viewport - EDGE && scrollY + viewport < sum(heights);
    if (up || down)
      list.current?.scrollTo({ y: Math.max(0, scrollY + (up ? -SCROLL_STEP : SCROLL_STEP)), animated: false });
  });
  const tellDragging = useEffectEvent((value: boolean) => onDraggingChange?.(value));
  useEffect(() => {
    if (!dragging) return;
    tellDragging(true);
    // A finger resting at the edge sends no moves, so a timer does the scrolling. Each scroll
    // comes back through onScroll, where follow keeps the row under the finger.
    const timer = setInterval(scrollAtEdge, 16);
    return () => {
      clearInterval(timer);
      tellDragging(false);
    };
  }, [dragging]);

  // Serves drops and screen reader steps alike. A step up from the first row gives -1 and is
  // ignored, as is a drop in the row's own place.
  const reorder = (index: number, to: number) => {
    if (to !== index && to >= 0 && to < data.length) onReorder({ data: moveItem(data, index, to), from: index, to });
  };
  // The rows between the old place and the target make room by the lifted row's height. If row 1,
  // 40 high, is held over place 3, rows 2 and 3 shift by -40; if row 3, also 40 high, is held over
  // place 1, rows 1 and 2 shift by 40.
  const shiftOf = (index: number) => {
    if (!held || !dragging) return null;
    const room = measures.heights.get(held.key) ?? 0;
    return index > from && index <= held.to ? -room : index < from && index >= held.to ? room : 0;
  };

  return (
    <ScrollView
      ref={list}
      scrollEventThrottle={16}
      onLayout={({ nativeEvent }) => {
        measures.viewport = nativeEvent.layout.height;
      }}
      onScroll={({ nativeEvent }) => {
        // Has to be stored before follow runs, which computes the offset from it.
        measures.scrollY = nativeEvent.contentOffset.y;
        follow();
      }}
    >
      {data.map((item, index) => {
        const key = keyOf(item);
        const movable = canDrag?.(item) ?? true;
        return (
          <Row
            key={key}
            lifted={index === from}
            shift={shiftOf(index)}
            distance={distance}
            onLayout={({ nativeEvent }) => measures.heights.set(key, nativeEvent.layout.height)}
            onStep={movable ? (step) => reorder(index, index + step) : undefined}
          >
            <LongPressDrag
              disabled={!movable || (dragging && index !== from)}
              onStart={() => {
                // With the target starting at the row's own index, letting go without a move
                // changes nothing.
                Object.assign(measures, { startY: measures.scrollY, dy: 0, to: index });
                distance.set(0);
                setHeld({ key, to: index });
              }}
              onMove={({ dy }) => {
                measures.dy = dy;
                follow();
              }}
              onEnd={(dropped) => {
                setHeld(null);
                if (dropped) reorder(index, measures.to);
              }}
            >
              {renderItem(item, index)}
            </LongPressDrag>
          </Row>
        );
      })}
      {footer}
    </ScrollView>
  );
}

interface RowProps extends Pick<ViewProps, 'onLayout' | 'children'> {
  lifted: boolean;
  /** How far it gives way to the lifted row; null while none is lifted. */
  shift: number | null;
  distance: SharedValue<number>;
  /** How a screen reader moves it. */
  onStep?: (step: number) => void;
}

function Row({ lifted, shift, distance, onStep, ...view }: RowProps) {
  // The lifted row follows the finger directly, while the others glide aside in 150 ms. Once the
  // drag ends, shift is null and the offset drops to 0 at once, because the rendered order then
  // places the rows.
  const place = useAnimatedStyle(() => ({
    transform: [{ translateY: lifted ? distance.get() : shift === null ? 0 : withTiming(shift, { duration: 150 }) }],
  }));
  const actions = [
    { name: 'up', label: t('MVL_mover_arriba') },
    { name: 'down', label: t('MVL_mover_abajo') },
  ];
  return (
    <Animated.View
      {...view}
      accessible={!!onStep}
      accessibilityActions={onStep && actions}
      onAccessibilityAction={({ nativeEvent }) => onStep?.(nativeEvent.actionName === 'up' ? -1 : 1)}
      testID={lifted ? 'lifted-row' : undefined}
      style={[lifted && styles.lifted, place]}
    />
  );
}

const styles = StyleSheet.create({
  lifted: { zIndex: 1, backgroundColor: AppColors.white, boxShadow: '0 3px 12px rgba(0, 0, 0, 0.3)' },
});
