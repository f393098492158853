/*
 * Draws a number or short text in a coloured pill whose proportions all follow from one size.
 */
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { AppColors } from './theme';

interface Props {
  /** Shown as it is: callers cap it themselves. */
  value: number | string;
  /**
   * Height and least width: 20 gives a corner radius of 10 and a font of 12. A longer value widens
   * the pill, as the width has no upper limit here.
   */
  size?: number;
  color?: string;
  textColor?: string;
  style?: StyleProp<ViewStyle>;
}

export function Badge({
  value,
  size = 20,
  color = AppColors.badgeNotifications,
  textColor = AppColors.white,
  style,
}: Props) {
  return (
    <View
      style={[styles.pill, { height: size, minWidth: size, borderRadius: size / 2, backgroundColor: color }, style]}
    >
      <Text allowFontScaling={false} style={[styles.value, { color: textColor, fontSize: size * 0.6 }]}>
        {value}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  pill: { alignSelf: 'flex-start', justifyContent: 'center', paddingHorizontal: 6 },
  value: { fontWeight: 'bold', textAlign: 'center' },
});
