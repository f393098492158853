/*
 * Shows the lists in a horizontal strip and lets a long press carry a card between them. The
 * gesture moves the floating copy directly through shared values, and passes each position on to
 * `lift`, `follow` and `drop`, which keep the repository up to date. The repository decides which
 * slot the card is over and tells the columns to redraw. Only the drop reaches the server action,
 * and only if the card has changed place.
 */
import { type ReactElement, useEffect, useLayoutEffect, useMemo, useRef, useState, useSyncExternalStore } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { List, type ListHandle } from '@/components/ui/screen/List';
import { useAppDispatch } from '@/core/store/hooks';
import { guardHeldPointer, swallowClick } from '@/platform/pointer';
import { moveEntityInWorkArea } from '../actions';
import type { WorkAreaColumnRecord } from '../records';
import { listsOf } from '../workAreasSlice';
import { CardTaskWorkArea } from './CardTaskWorkArea';
import { Column, LIST_MARGIN } from './Column';
import { bandAt, pageOffset } from './dropTarget';
import type { HeaderOptions } from './HeaderColumnWorkArea';
import { Repository } from './Repository';

type Props = HeaderOptions & {
  columns: readonly WorkAreaColumnRecord[];
  /** Follows the last list, and is as wide. */
  accessoryRight?: ReactElement;
  /** False while a name is being typed: a long press is then for selecting text. */
  draggable: boolean;
};

const HOLD_MS = 300;
/**
 * Taken every 16 ms, which makes about 600 a second.
 */
const SCROLL_STEP = 10;

/** Lists side by side. Holding a card lifts it; at the edges it turns pages and scrolls the list. */
export function DraggableBoard({ columns: given, accessoryRight, draggable, ...options }: Props) {
  const dispatch = useAppDispatch();
  const { width } = useWindowDimensions();
  // The distance from one list to the next, margins included. A window 400 wide gives 260 + 12 =
  // 272, and a wide one stops at 340 + 12 = 352.
  const pitch = Math.min(width * 0.65, 340) + 2 * LIST_MARGIN;
  const [repository] = useState(() => new Repository());
  // This object stays the same from lift to release, so the board itself does not render again
  // each time the gap moves.
  const drag = useSyncExternalStore(repository.subscribe, () => repository.drag);
  const columns = drag?.columns ?? given;
  const strip = useRef<ListHandle<WorkAreaColumnRecord>>(null);
  const [x, y] = [useSharedValue(0), useSharedValue(0)];
  // The last finger position, the edge band it was in and the page that the strip was sent to. It
  // is changed in place, so the timer and the gesture read the same values without a render.
  const held = useRef({ x: 0, y: 0, band: 0, page: 0 }).current;
  const { idAreaTrabajo } = options;

  // The repository starts with a pitch of 1 and divides by it to find the list under the finger,
  // so the real one must be there before any touch.
  useLayoutEffect(() => {
    repository.strip.pitch = pitch;
  }, [repository, pitch]);
  useEffect(() => guardHeldPointer(() => !!repository.drag), [repository]);

  // A finger that rests near the end of a list sends no events, and the list must go on scrolling.
  useEffect(() => {
    if (!drag) return;
    const timer = setInterval(() => {
      const list = repository.over;
      const step = list ? bandAt(held.y, list.top, list.top + list.height) * SCROLL_STEP : 0;
      if (list && step) list.handle?.scrollToOffset({ offset: Math.max(0, list.scrollY + step), animated: false });
      // The cards may have moved under a finger that did not, so the slot is worked out again on
      // each tick.
      repository.follow(held);
    }, 16);
    return () => clearInterval(timer);
  }, [drag, repository, held]);

  const gesture = useMemo(() => {
    function lift(left: number, top: number) {
      // Starting with the band where the finger already is keeps a card lifted near an edge from
      // turning the page at once. The page is rounded because pages rest a little before a
      // multiple of the pitch: with a width of 400 and a pitch of 272, page 1 rests at 240, and
      // 240 / 272 rounds to 1.
      Object.assign(held, {
        x: left,
        y: top,
        band: bandAt(left, 0, width),
        page: Math.round(repository.strip.scrollX / pitch),
      });
      // Dispatched as a thunk only to read the lists as they are at this moment. They become the
      // fixed arrangement of the drag.
      dispatch((_, getState) =>
        repository.lift({ columns: given, lists: listsOf(getState().workAreas, idAreaTrabajo) ?? {} }, held),
      );
    }
    function follow(left: number, top: number) {
      if (!repository.drag) return;
      const band = bandAt(left, 0, width);
      // One page for each time the finger enters a band.
      if (band && band !== held.band) {
        held.page = Math.max(0, Math.min(held.page + band, repository.drag.columns.length - 1));
        strip.current?.scrollToOffset({ offset: pageOffset(held.page, pitch, width) });
      }
      repository.follow(Object.assign(held, { x: left, y: top, band }));
    }
    // The order matters: `release` forgets the drag, so the destination is read before it. The
    // columns then go back to the stored lists, so the move is dispatched first. A cancelled
    // gesture comes with `lifted` false and moves nothing, but still has to release the card.
    function drop(lifted: boolean) {
      if (!repository.drag) return;
      swallowClick();
      const place = lifted && repository.destination();
      if (place) void dispatch(moveEntityInWorkArea({ idAreaTrabajo, ...place }));
      repository.release();
    }
    return Gesture.Pan()
      .enabled(draggable)
      .activateAfterLongPress(HOLD_MS)
      .onStart((finger) => {
        x.set(finger.x);
        y.set(finger.y);
        scheduleOnRN(lift, finger.x, finger.y);
      })
      .onUpdate((finger) => {
        x.set(finger.x);
        y.set(finger.y);
        scheduleOnRN(follow, finger.x, finger.y);
      })
      .onEnd((_, lifted) => scheduleOnRN(drop, lifted));
  }, [dispatch, repository, held, x, y, given, idAreaTrabajo, draggable, pitch, width]);

  // The copy's `left` and `top` take away the grip, so the card stays under the point where it was
  // taken. The grip counts from the list's slot, margin included, hence LIST_MARGIN is added back.
  const underFinger = useAnimatedStyle(() => ({
    transform: [{ translateX: x.get() }, { translateY: y.get() }, { rotate: '8deg' }],
  }));

  return (
    <GestureDetector gesture={gesture} touchAction="manipulation">
      <View collapsable={false} style={styles.board}>
        <List
          ref={strip}
          horizontal
          testID="board"
          data={columns}
          keyExtractor={({ idColumna }) => String(idColumna)}
          renderItem={({ item }) => <Column column={item} repository={repository} width={pitch} {...options} />}
          getItemLayout={(_, index) => ({ index, length: pitch, offset: pitch * index })}
          initialNumToRender={Math.ceil(width / pitch)}
          maxToRenderPerBatch={1}
          windowSize={7}
          ListFooterComponent={accessoryRight && <View style={{ width: pitch }}>{accessoryRight}</View>}
          snapToOffsets={columns.map((_, page) => pageOffset(page, pitch, width))}
          scrollEnabled={!drag}
          showsHorizontalScrollIndicator={false}
          keyboardShouldPersistTaps="handled"
          removeClippedSubviews={false}
          scrollEventThrottle={16}
          onScroll={({ nativeEvent }) => {
            repository.strip.scrollX = nativeEvent.contentOffset.x;
          }}
        />
        {drag && (
          <Animated.View
            testID="lifted-card"
            style={[
              styles.lifted,
              { left: LIST_MARGIN - drag.grip.x, top: -drag.grip.y, width: pitch - 2 * LIST_MARGIN },
              underFinger,
            ]}
          >
            <CardTaskWorkArea id={drag.item.idTarea} />
          </Animated.View>
        )}
      </View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({
  board: { flex: 1, overflow: 'hidden' },
  lifted: { position: 'absolute', pointerEvents: 'none' },
});
