import { type Ref, useCallback, useRef } from 'react';
import {
  // biome-ignore lint/style/noRestrictedImports: this is the list that the rule asks for
  FlatList,
  type FlatListProps,
  type ListRenderItem,
  type ListRenderItemInfo,
  type NativeScrollEvent,
} from 'react-native';
import { GuardedRow } from './GuardedRow';
import { ListFinalMark } from './ListFinalMark';

export type ListHandle<Item> = FlatList<Item>;
export type ListProps<Item> = FlatListProps<Item> & { ref?: Ref<ListHandle<Item>> };

// A component of its own, so that what `renderItem` itself throws is thrown inside the boundary.
function Drawn<Item>({ draw, info }: { draw?: ListRenderItem<Item> | null; info: ListRenderItemInfo<Item> }) {
  return draw?.(info);
}

/** A `FlatList` that outlives a row that fails to draw, and draws no end mark under its empty state. */
export function List<Item>({ renderItem, onScroll, ...props }: ListProps<Item>) {
  const guarded = useCallback<ListRenderItem<Item>>(
    (info) => (
      <GuardedRow item={info.item}>
        <Drawn draw={renderItem} info={info} />
      </GuardedRow>
    ),
    [renderItem],
  );
  const last = useRef<NativeScrollEvent>(undefined);
  const whileShown: typeof onScroll = (event) => {
    const { contentOffset, contentSize, layoutMeasurement } = event.nativeEvent;
    if (layoutMeasurement.height > 0) {
      // The browser reads these values anew each time.
      last.current = {
        ...event.nativeEvent,
        contentOffset: { ...contentOffset },
        contentSize: { ...contentSize },
        layoutMeasurement: { ...layoutMeasurement },
      };
      onScroll?.(event);
    } else if (last.current) {
      // The browser also tells of a scroll a little late. By then another screen may hide the list, whose place reads as
      // 0, and the `FlatList`, which reads the event after this, would draw its first rows out of the reader's sight.
      event.nativeEvent = last.current;
    }
  };
  const endsNothing = !props.data?.length && props.ListEmptyComponent && props.ListFooterComponent === ListFinalMark;
  return (
    <FlatList
      {...props}
      {...(endsNothing && { ListFooterComponent: null })}
      onScroll={whileShown}
      renderItem={guarded}
    />
  );
}
