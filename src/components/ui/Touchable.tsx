import { type ReactNode, type Ref, useRef } from 'react';
import { Pressable, type PressableProps, type StyleProp, StyleSheet, type View, type ViewStyle } from 'react-native';
import { swallowClick } from '@/platform/pointer';
import { oncePerDoublePress } from './doublePress';

export const TOUCH_TARGET = 44;

export interface TouchableProps extends Omit<PressableProps, 'children' | 'style' | 'aria-label' | 'disabled'> {
  /** What a screen reader speaks. */
  label: string;
  disabled?: boolean;
  /** Keeps the size of its content, where the layout has no room for a full touch target; it still answers around it. */
  compact?: boolean;
  /** Stays as it looks while pressed or disabled: backdrops, and controls that draw those states themselves. */
  plain?: boolean;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
  ref?: Ref<View>;
}

/** The one pressable: at least 44 × 44 with its content in the vertical middle, fading while pressed. */
export function Touchable({ label, role = 'button', disabled, compact, plain, style, ...rest }: TouchableProps) {
  const isRow = StyleSheet.flatten(style)?.flexDirection?.startsWith('row');
  // A browser follows a lifted finger with a click, which would land on whatever the long press has just opened.
  const held = useRef(false);
  const longPress: PressableProps | undefined = rest.onLongPress
    ? {
        onLongPress(event) {
          held.current = true;
          rest.onLongPress?.(event);
        },
        onPressOut(event) {
          if (held.current) swallowClick();
          held.current = false;
          rest.onPressOut?.(event);
        },
      }
    : undefined;
  // Otherwise the second half of a double press would fold again what the first has unfolded.
  const meaning = rest['aria-expanded'] ? `- ${label}` : label;
  return (
    <Pressable
      role={role}
      aria-label={label}
      disabled={disabled}
      hitSlop={compact ? 10 : undefined}
      style={({ pressed }) => [
        !compact && [styles.target, isRow ? styles.row : styles.column],
        style,
        !plain && (disabled ? styles.disabled : pressed && styles.pressed),
      ]}
      {...rest}
      {...longPress}
      onPress={rest.onPress && oncePerDoublePress(meaning, rest.onPress)}
    />
  );
}

const styles = StyleSheet.create({
  target: { minWidth: TOUCH_TARGET, minHeight: TOUCH_TARGET },
  row: { alignItems: 'center' },
  column: { justifyContent: 'center' },
  pressed: { opacity: 0.5 },
  disabled: { opacity: 0.4 },
});
