/*
 * Draws a check box or a radio mark with its label. It keeps no state: a press reports the wanted
 * value through onChange, and the mark changes once the caller passes a new checked.
 */
import { type StyleProp, StyleSheet, Text, type TextStyle, type ViewStyle } from 'react-native';
import { Icon } from '../icons/Icon';
import { Touchable } from '../Touchable';
import { AppColors } from '../theme';

interface Props {
  label: string;
  checked?: boolean;
  /**
   * Receives the new value, not the old one. A radio reports true even when already checked, since
   * pressing a choice can't clear it.
   */
  onChange?: (checked: boolean) => void;
  /** Leaves the label to screen readers alone. */
  hideLabel?: boolean;
  /** One choice among several: a round mark. */
  radio?: boolean;
  color?: string;
  disabled?: boolean;
  style?: StyleProp<ViewStyle>;
  labelStyle?: StyleProp<TextStyle>;
}

export function CheckBox({
  label,
  checked = false,
  onChange,
  hideLabel,
  radio,
  color = AppColors.primary,
  disabled,
  style,
  labelStyle,
}: Props) {
  // The pair is ordered checked, then unchecked. Both marks share one size, so toggling doesn't
  // move the label.
  const [on, off] = radio ? (['circle-dot', 'circle'] as const) : (['check-square', 'square'] as const);
  return (
    <Touchable
      role={radio ? 'radio' : 'checkbox'}
      label={label}
      aria-checked={checked}
      disabled={disabled}
      onPress={() => onChange?.(radio || !checked)}
      style={[styles.row, hideLabel && styles.alone, style]}
    >
      <Icon name={checked ? on : off} solid={checked} size={24} color={checked ? color : AppColors.labelFormColor} />
      {!hideLabel && <Text style={[styles.label, labelStyle]}>{label}</Text>}
    </Touchable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 10 },
  alone: { justifyContent: 'center' },
  label: { flexShrink: 1, paddingVertical: 6, fontSize: 15, color: AppColors.textPrimary },
});
