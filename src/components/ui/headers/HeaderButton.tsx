/*
 * Renders a header button as a glyph of size 28 inside a touchable. The label and expanded state
 * go to the touchable, while the glyph gets no label and stays decoration.
 */
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import type { GlyphName } from '../icons/glyphs';
import { Icon } from '../icons/Icon';
import { Touchable, type TouchableProps } from '../Touchable';
import { AppColors } from '../theme';

export interface HeaderIconProps {
  onPress?: () => void;
  color?: string;
}

interface Props extends HeaderIconProps, Pick<TouchableProps, 'label' | 'aria-expanded'> {
  glyph: GlyphName;
  /** Drawn over the glyph. */
  children?: ReactNode;
}

/** The frame that every icon button of a header shares. */
export function HeaderButton({ glyph, color = AppColors.primary, onPress, children, ...spoken }: Props) {
  // The wrapper lets a missing handler do nothing and hides the press event from a given one.
  return (
    <Touchable {...spoken} onPress={() => onPress?.()} style={styles.frame}>
      <Icon name={glyph} size={28} color={color} />
      {children}
    </Touchable>
  );
}

const styles = StyleSheet.create({ frame: { alignItems: 'center' } });
