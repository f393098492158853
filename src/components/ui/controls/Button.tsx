/*
 * Draws a text button, with an optional icon, in three looks that share one frame. The colours are
 * worked out first from type, disabled and busy, then handed to the frame, the icon, the title and
 * the spinner. Busy and disabled both block presses, but only a button that is disabled and not
 * busy turns grey.
 */
import {
  ActivityIndicator,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import type { GlyphName } from '../icons/glyphs';
import { Icon } from '../icons/Icon';
import { Touchable } from '../Touchable';
import { AppColors } from '../theme';

export interface ButtonProps {
  title: string;
  onPress?: () => void;
  type?: 'solid' | 'outline' | 'clear';
  /** The fill of a solid button; the border and title of the others. */
  color?: string;
  icon?: GlyphName;
  /** Shows a spinner in place of the title, keeps its size and ignores presses. */
  busy?: boolean;
  disabled?: boolean;
  style?: StyleProp<ViewStyle>;
  titleStyle?: StyleProp<TextStyle>;
}

export function Button({
  title,
  onPress,
  type = 'solid',
  color = AppColors.primary,
  icon,
  busy = false,
  disabled = false,
  style,
  titleStyle,
}: ButtonProps) {
  const solid = type === 'solid';
  // A form often disables its button while it is sending; busy wins, so the spinner keeps the
  // button's own colours.
  const greyed = disabled && !busy;
  const frame = greyed ? AppColors.sidebarHeaderSection : color;
  // White goes on a filled button; the other types draw their content in the same colour as the
  // button itself.
  const ink = greyed ? AppColors.darkGray : solid ? AppColors.white : color;
  // While busy the content turns transparent but stays laid out, which holds the size, and the
  // spinner lies over it.
  return (
    <Touchable
      label={title}
      aria-busy={busy}
      disabled={disabled || busy}
      plain={disabled || busy}
      onPress={() => onPress?.()}
      style={[styles.button, solid && { backgroundColor: frame }, type === 'outline' && { borderColor: frame }, style]}
    >
      <View style={[styles.content, busy && styles.hidden]}>
        {icon && <Icon name={icon} size={18} color={ink} />}
        <Text allowFontScaling={false} numberOfLines={2} style={[styles.title, { color: ink }, titleStyle]}>
          {title}
        </Text>
      </View>
      {busy && <ActivityIndicator aria-hidden color={ink} style={StyleSheet.absoluteFill} />}
    </Touchable>
  );
}

/**
 * The transparent border takes up its pixel in every type, so solid, outline and clear buttons
 * come out equally large.
 */
const styles = StyleSheet.create({
  button: { paddingHorizontal: 16, paddingVertical: 6, borderRadius: 8, borderWidth: 1, borderColor: 'transparent' },
  content: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8 },
  hidden: { opacity: 0 },
  title: { flexShrink: 1, fontSize: 16, fontWeight: '500', textAlign: 'center' },
});
