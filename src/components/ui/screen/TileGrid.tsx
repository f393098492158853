/*
 * Lays items out as a grid of square cells, with their size and the number of columns taken from
 * the window's width. As the height of a row is known beforehand, the list can place any row
 * without measuring those above it.
 */
import type { ReactElement } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { useColumnScreenIcons } from '@/components/ui/screen/useColumnScreenIcons';
import { AppColors } from '@/components/ui/theme';

interface Props<Item> {
  items: readonly Item[];
  /**
   * Must differ between the items, as it becomes the list key. Each `undefined` turns into the
   * same key, "undefined".
   */
  keyOf: (item: Item) => number | undefined;
  renderTile: (item: Item) => ReactElement;
  empty: ReactElement;
  /** Lets the last row scroll clear of a floating button. */
  roomForButton?: boolean;
  refreshing?: boolean;
  onRefresh?: () => void;
}

/** Rows of one height, so that a list of any length costs one screenful. */
export function TileGrid<Item>({ items, keyOf, renderTile, empty, roomForButton, ...refresh }: Props<Item>) {
  // A cell is as high as it is wide, so `cellSize` is also the row height that `getItemLayout`
  // counts with: in cells of 130, the row with index 3 starts at 390.
  const { numColumns, cellSize: rowHeight, ICON_OFFSET } = useColumnScreenIcons();
  const { height } = useWindowDimensions();
  // Rounded up, so that a row cut off by the edge counts too: 800 / 130 is 6.15, which gives 7
  // rows.
  const screenful = Math.ceil(height / rowHeight);
  const cell = { width: `${100 / numColumns}%`, alignItems: 'center' } as const;
  // The padding goes off the cell on both sides: 130 - 2 * 5 leaves 120 for the tile.
  const square = { width: rowHeight, height: rowHeight, padding: ICON_OFFSET };
  // Stays below the hooks, which must run at every render. Without a list, `refreshing` and
  // `onRefresh` have no effect.
  if (items.length === 0) return empty;
  return (
    <List
      {...refresh}
      key={numColumns}
      testID="tiles"
      data={items}
      numColumns={numColumns}
      keyExtractor={(item) => String(keyOf(item))}
      renderItem={({ item }) => (
        <View style={cell}>
          <View style={square}>{renderTile(item)}</View>
        </View>
      )}
      getItemLayout={(_, index) => ({ index, length: rowHeight, offset: rowHeight * index })}
      initialNumToRender={screenful}
      maxToRenderPerBatch={3}
      windowSize={3}
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={roomForButton && styles.roomForButton}
      ListFooterComponent={ListFinalMark}
    />
  );
}

const styles = StyleSheet.create({ roomForButton: { paddingBottom: 48 } });

export const tileStyles = StyleSheet.create({
  tile: { flex: 1, alignItems: 'center', gap: 8, paddingHorizontal: 2, borderRadius: 12 },
  name: { maxWidth: '100%', fontSize: 13, color: AppColors.textPrimary },
});
