/*
 * Draws one dot for each page and lets it swell and change color as its page comes into view. The
 * dots follow a shared scroll offset that the pager writes, so a swipe moves them without
 * rendering React again. With `onSelect` they are also buttons.
 */
import { StyleSheet, View } from 'react-native';
import Animated, { interpolateColor, type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import { t } from '@/i18n';
import { Touchable } from '../Touchable';
import { AppColors } from '../theme';

interface Position {
  scrollOffset: SharedValue<number>;
  /** The width of one page. */
  windowWidth: number;
}

interface Props extends Position {
  columns: readonly { id?: string | number; key?: string | number | null }[];
  /** Makes the dots buttons, which is how a mouse or a screen reader turns the page. */
  onSelect?: (index: number) => void;
}

const { gray, highlight } = AppColors;

export function ColumnsIndicator({ columns, onSelect, ...position }: Props) {
  // A React element, as the carousel passes, brings a `key` but no `id`; the index serves when
  // there is neither. Without `onSelect` the dots are disabled and hidden from screen readers.
  return (
    <View style={styles.bar}>
      {columns.map(({ id, key }, index) => (
        <Touchable
          key={id ?? key ?? index}
          label={t('MVL_pagina_n_de_m', { page: index + 1, pages: columns.length })}
          aria-hidden={!onSelect}
          disabled={!onSelect}
          plain
          onPress={() => onSelect?.(index)}
          style={styles.slot}
        >
          <Dot index={index} {...position} />
        </Touchable>
      ))}
    </View>
  );
}

function Dot({ index, scrollOffset, windowWidth }: Position & { index: number }) {
  const swell = useAnimatedStyle(() => {
    // 1 on the dot's own page, 0 from one page away. At offset 600 with pages of 400 the position
    // is 1.5, so dots 1 and 2 both get 0.5 and a width of 20. A page width of 0 is taken as 1,
    // since 0 / 0 would give NaN.
    const nearness = Math.max(0, 1 - Math.abs(scrollOffset.get() / (windowWidth || 1) - index));
    return {
      width: 15 + 10 * nearness,
      backgroundColor: interpolateColor(nearness, [0, 1], [gray, highlight], 'RGB', { gamma: 1 }),
    };
  });
  return <Animated.View style={[styles.dot, swell]} />;
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    justifyContent: 'center',
    paddingHorizontal: 10,
    borderTopWidth: 2,
    borderTopColor: gray,
    backgroundColor: AppColors.white,
  },
  // Many dots give up width rather than run off the screen.
  slot: { flexDirection: 'row', flexShrink: 1, minWidth: 0, paddingHorizontal: 5 },
  dot: { flexShrink: 1, height: 15, borderRadius: 7.5 },
});
