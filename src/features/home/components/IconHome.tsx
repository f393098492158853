/*
 * Draws a square coloured tile with a glyph that acts as one button. The caller owns the colours,
 * the press and an optional sideways animation.
 */
import { Animated, StyleSheet } from 'react-native';
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { Icon } from '@/components/ui/icons/Icon';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';

interface Props {
  label: string;
  name: GlyphName;
  color?: string;
  bgColor: string;
  disabled?: boolean;
  /** Moves the glyph sideways. */
  shift?: Animated.AnimatedInterpolation<number>;
  onPress: () => void;
}

/**
 * The tile is twice the glyph in both directions, so 30 gives a 60 by 60 square.
 */
const SIZE = 30;

/** An indicator of the home tab, folded against the right edge. */
export function IconHome({ label, name, color = AppColors.white, bgColor, disabled, shift, onPress }: Props) {
  // The wrapper around onPress drops the press event, so the handler runs without arguments.
  // Without a shift the inner view gets no style, and the glyph stays still while the tile itself
  // never moves.
  return (
    <Touchable
      label={label}
      disabled={disabled}
      onPress={() => onPress()}
      style={[styles.tile, { backgroundColor: bgColor }]}
    >
      <Animated.View style={shift && { transform: [{ translateX: shift }] }}>
        <Icon name={name} light size={SIZE} color={color} />
      </Animated.View>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  tile: {
    width: SIZE * 2,
    height: SIZE * 2,
    alignItems: 'center',
    borderTopLeftRadius: 5,
    borderBottomLeftRadius: 5,
    boxShadow: '0 2px 8px rgba(0, 0, 0, 0.2)',
  },
});
