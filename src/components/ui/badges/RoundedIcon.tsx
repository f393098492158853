/*
 * Draws a glyph at half the size of the filled circle around it.
 */
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { type GlyphProps, Icon } from '../icons/Icon';
import { AppStyles } from '../theme';

interface Props extends GlyphProps {
  size: number;
  color: string;
  backgroundColor: string;
  /** Wins over the circle's own style. */
  customStyle?: StyleProp<ViewStyle>;
}

export function RoundedIcon({ size, backgroundColor, customStyle, ...glyph }: Props) {
  // A radius of half the side makes the circle, and whatever passes its edge is cut off, unless
  // customStyle says otherwise.
  const circle = { width: size, height: size, borderRadius: size / 2, backgroundColor, overflow: 'hidden' } as const;
  return (
    <View style={[AppStyles.containerCentered, circle, customStyle]}>
      <Icon {...glyph} size={size / 2} />
    </View>
  );
}
