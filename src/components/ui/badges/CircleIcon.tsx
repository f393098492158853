import { type StyleProp, View, type ViewStyle } from 'react-native';
import { type GlyphProps, Icon } from '../icons/Icon';
import { AppStyles } from '../theme';

interface Props extends Omit<GlyphProps, 'style'> {
  size: number;
  /** The glyph's; a little over half the circle's when left out. */
  glyphSize?: number;
  color: string;
  backgroundColor: string;
  /** Adds a margin or a position; the size, rounding and fill stay. */
  style?: StyleProp<ViewStyle>;
}

export function CircleIcon({ size, glyphSize = size / 1.8, backgroundColor, style, ...glyph }: Props) {
  return (
    <View
      style={[
        AppStyles.containerCentered,
        style,
        { width: size, height: size, borderRadius: size / 2, backgroundColor },
      ]}
    >
      <Icon {...glyph} size={glyphSize} />
    </View>
  );
}
