/*
 * Draws a row of equal tabs and a bar under them that follows the pager's shared scroll offset.
 * The pressed tab only reports its id; which one looks active comes back through `activeView`. The
 * bar's place depends on the offset alone, so it can be between two tabs while the active label
 * has not changed yet.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import { AppColors } from '../theme';
import { MenuItem, type ViewEntry } from './MenuItem';

interface Props<Id extends string> {
  activeView: Id;
  listViews: readonly ViewEntry<Id>[];
  handleChangeActiveView: (id: Id) => void;
  scrollOffset: SharedValue<number>;
  /** The width of one page. */
  windowWidth: number;
}

/** Tabs over a pager, with a bar that slides as the pager does. `TabbedPages` puts the two together. */
export function MenuHorizontal<Id extends string>({
  activeView,
  listViews,
  handleChangeActiveView,
  scrollOffset,
  windowWidth,
}: Props<Id>) {
  // 0 until the first layout, so the bar has no width before then.
  const [rowWidth, setRowWidth] = useState(0);
  // A row of 360 with three tabs gives 120 each; an empty list gives 0 instead of a division by
  // zero.
  const tabWidth = listViews.length > 0 ? rowWidth / listViews.length : 0;
  // Undefined when the active entry has no color or is not in the list; the bar then keeps its
  // primary color.
  const color = listViews.find(({ id }) => id === activeView)?.color;
  // The offset counted in pages, times the width of a tab: 600 / 400 is 1.5, which puts a bar of
  // 120 at 180.
  const slide = useAnimatedStyle(() => ({
    transform: [{ translateX: (scrollOffset.get() / (windowWidth || 1)) * tabWidth }],
  }));
  return (
    <View role="tablist" onLayout={({ nativeEvent }) => setRowWidth(nativeEvent.layout.width)} style={styles.row}>
      {listViews.map((item, index) => (
        <MenuItem
          key={item.id}
          item={item}
          first={index === 0}
          active={item.id === activeView}
          onPress={() => handleChangeActiveView(item.id)}
        />
      ))}
      <Animated.View
        testID="menu-bar"
        style={[styles.bar, { width: tabWidth }, !!color && { backgroundColor: color }, slide]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    marginHorizontal: 10,
    borderBottomWidth: 1,
    borderBottomColor: AppColors.gray,
    backgroundColor: AppColors.white,
  },
  bar: {
    position: 'absolute',
    bottom: 0,
    left: 0,
    height: 3,
    backgroundColor: AppColors.primary,
    pointerEvents: 'none',
  },
});
