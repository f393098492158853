/*
 * Draws one menu entry as a round icon with its title beside it, placed by a `progress` value that
 * the caller owns. `open` works apart from that value: it mounts the title and exposes the entry
 * to screen readers, while the circle is drawn either way. A press calls `onPress`, not the
 * option's own `action`.
 */
import { Animated, StyleSheet, Text, View } from 'react-native';
import { between } from '../drawer/useReveal';
import { Icon } from '../icons/Icon';
import { Touchable } from '../Touchable';
import { AppColors, AppStyles } from '../theme';
import { descriptorOf, type FloatingActionOption } from './FloatingActionOption';

interface Props {
  option: FloatingActionOption;
  /** The main button's place, from which the entry rises by `rise` as `progress` goes to 1. */
  place: { right: number; bottom: number };
  rise: number;
  progress: Animated.Value;
  size: number;
  open: boolean;
  onPress: () => void;
}

export const FLOATING_SHADOW = '0 2px 6px rgba(0, 0, 0, 0.3)';

/** One entry of a floating button's menu. */
export function FloatingButton({ option, place, rise, progress, size, open, onPress }: Props) {
  const { title, icon, color = AppColors.highlight } = option;
  // Laid out at its final height, then pushed down by the transform; `lift` follows `place` in the
  // style so that its `bottom` wins. With a bottom of 20 and a rise of 60 the entry sits at 80:
  // progress 0 shifts it down 60, back to 20, and progress 1 leaves it there.
  const lift = { bottom: place.bottom + rise, transform: [{ translateY: between(progress, rise, 0) }] };
  return (
    <Animated.View testID="sliding" aria-hidden={!open} style={[styles.entry, place, lift]}>
      <Touchable role="menuitem" label={title} onPress={onPress} style={styles.row}>
        {open && (
          <Text numberOfLines={2} style={styles.label}>
            {title}
          </Text>
        )}
        <View
          style={[AppStyles.containerCentered, styles.circle, { width: size, height: size, backgroundColor: color }]}
        >
          <Icon icon={descriptorOf(icon)} reader="plusMenu" />
        </View>
      </Touchable>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  entry: { position: 'absolute', maxWidth: '88%' },
  row: { flexDirection: 'row', gap: 8 },
  circle: { borderRadius: 999, boxShadow: FLOATING_SHADOW },
  label: {
    flexShrink: 1,
    paddingVertical: 4,
    paddingHorizontal: 8,
    borderWidth: 1,
    borderColor: AppColors.gray,
    borderRadius: 4,
    fontSize: 13,
    color: AppColors.secondary,
    backgroundColor: AppColors.lightGray,
  },
});
