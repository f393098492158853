/*
 * Draws a team's emblem from plain views, with all its measures derived from `size`.
 */
import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { colors, getIconName } from '../../TeamsUtils';

/**
 * Compared as exact text, so the same white written in another way would get a white glyph.
 */
const LIGHT_COLORS: string[] = [colors.blanco, colors.nubes, AppColors.white];

interface Props {
  size?: number;
  /** The team's `icono`. */
  iconName?: string;
  color?: string;
}

/** A team's emblem: its glyph on a triangle of its colour. */
export function TeamIcon({ size = 110, iconName, color }: Props) {
  // `||` makes an empty colour black too, not just a missing one.
  const fill = color || AppColors.black;
  const box = size / 4 + 2;
  // A view of no width or height shows only its borders: transparent sides and a coloured bottom
  // form the triangle. For size 110 the sides are 55 each, the height is 100, and the glyph of
  // 27.5 sits in a box of 29.5 that starts at 55.
  const triangle = { borderLeftWidth: size / 2, borderRightWidth: size / 2, borderBottomWidth: size / 1.1 };
  return (
    <View aria-hidden style={[styles.emblem, { width: size, height: size }]}>
      <View style={[styles.triangle, triangle, { borderBottomColor: fill }]} />
      <View style={[AppStyles.containerCentered, styles.glyph, { top: size / 2, width: box, height: box }]}>
        <Icon
          name={getIconName(iconName)}
          solid
          size={size / 4}
          color={LIGHT_COLORS.includes(fill) ? AppColors.black : AppColors.white}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  emblem: { alignItems: 'center', justifyContent: 'flex-end' },
  triangle: { width: 0, height: 0, borderLeftColor: 'transparent', borderRightColor: 'transparent' },
  glyph: { position: 'absolute' },
});
