/*
 * Wraps BareInput in a frame with a label, an icon, a slot at the right end and an error message.
 * Focus is the only state kept here; together with error it sets one accent colour for the frame,
 * the icon and, while focused, the label. The text itself stays with the caller, whose remaining
 * props pass on to BareInput.
 */
import { type ReactNode, useState } from 'react';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { FieldMessage } from '../form/FieldMessage';
import type { GlyphName } from '../icons/glyphs';
import { Icon } from '../icons/Icon';
import { AppColors } from '../theme';
import { BareInput, type BareInputProps } from './BareInput';

export interface InputProps extends BareInputProps {
  label?: string;
  /** Shown under the field, which turns red. */
  error?: string | false | null;
  icon?: GlyphName;
  /** Drawn at the right end, inside the frame. */
  right?: ReactNode;
  disabled?: boolean;
  containerStyle?: StyleProp<ViewStyle>;
}

/** The labelled text field of forms and dialogs. It has no margins of its own. */
export function Input({ label, error, icon, right, disabled, containerStyle, onFocus, onBlur, ...input }: InputProps) {
  const [focused, setFocused] = useState(false);
  // An error outranks the focus, and a field at rest has no accent, so the frame and the icon fall
  // back to their own greys. A focused field has one in either case, which the shadow's colour
  // relies on.
  const accent = error ? AppColors.error : focused ? AppColors.primary : undefined;
  // The focus ring is a shadow, not a thicker border, so nothing shifts. The disabled style comes
  // last and greys the border even when there is an error. In BareInput, too, the disabled props
  // follow the caller's and win over them.
  return (
    <View style={containerStyle}>
      {!!label && <Text style={[styles.label, focused && { color: accent }]}>{label}</Text>}
      <View
        style={[
          styles.frame,
          { borderColor: accent ?? AppColors.borderInputColor },
          focused && { boxShadow: `0 0 0 1px ${accent}` },
          disabled && styles.disabled,
        ]}
      >
        {icon && <Icon name={icon} size={20} color={accent ?? AppColors.labelFormColor} />}
        <BareInput
          aria-label={label ?? input.placeholder}
          aria-invalid={!!error}
          canShowPassword
          {...input}
          {...(disabled && { readOnly: true, 'aria-disabled': true, style: [input.style, styles.disabledText] })}
          onFocus={(event) => {
            // A read-only field can still receive the focus; it must not light up, though the
            // caller's handler is told.
            setFocused(!disabled);
            onFocus?.(event);
          }}
          onBlur={(event) => {
            setFocused(false);
            onBlur?.(event);
          }}
        />
        {right}
      </View>
      <FieldMessage text={error} />
    </View>
  );
}

const styles = StyleSheet.create({
  label: { marginBottom: 6, fontSize: 14, fontWeight: '500', color: AppColors.closeIconColor },
  frame: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 12,
    borderWidth: 1,
    borderRadius: 8,
    backgroundColor: AppColors.white,
  },
  disabled: { borderColor: AppColors.sidebarHeaderSection, backgroundColor: AppColors.lightGray },
  disabledText: { color: AppColors.textSecondary },
});
