/*
 * Draws a `BareInput` in a row, with an optional icon before it and an error text below it. Typed
 * text goes up together with the field's `name`, so that one handler can serve several fields.
 * Through the ref a parent gets two focus calls, not the input itself. Props that are not taken
 * here pass on to `BareInput`.
 */
import { type Ref, useImperativeHandle, useRef } from 'react';
import { StyleSheet, Text, type TextInput, View } from 'react-native';
import { isIOS } from '@/platform/os';
import { BareInput, type BareInputProps } from '../controls/BareInput';
import type { GlyphName } from '../icons/glyphs';
import { Icon } from '../icons/Icon';
import { AppColors } from '../theme';

export interface RoundedInputHandle {
  setFocus: () => void;
  removeFocus: () => void;
}

interface Props<Name> extends Omit<BareInputProps, 'ref'> {
  name: Name;
  /**
   * A caller's own `onChangeText` comes later in the spread and takes the place of this one, which
   * is then not called.
   */
  handleInputChange: (name: Name, text: string) => void;
  icon?: GlyphName;
  iconSize?: number;
  iconColor?: string;
  rounded?: boolean;
  backgroundColor?: string;
  inputColor?: string;
  inputHeight?: number;
  /**
   * Any object marks the input invalid and draws the box, even when its `text` is empty. Null and
   * undefined show no error.
   */
  error?: { text: string } | null;
  /**
   * Stops touches through `pointerEvents` and typing through `readOnly`. The latter is spread
   * after `rest`, so that a caller's own `readOnly` cannot undo it.
   */
  disabled?: boolean;
  ref?: Ref<RoundedInputHandle>;
}

export function RoundedInputField<Name extends string>({
  name,
  handleInputChange,
  icon,
  iconSize = 24,
  iconColor = AppColors.primary,
  rounded,
  backgroundColor = 'transparent',
  inputColor = AppColors.textPrimary,
  inputHeight,
  error,
  disabled,
  style,
  ref,
  ...rest
}: Props<Name>) {
  const input = useRef<TextInput>(null);
  // Needs no dependencies: the handle reads `input.current` at each call, and does nothing while
  // no input is mounted.
  useImperativeHandle(
    ref,
    () => ({ setFocus: () => input.current?.focus(), removeFocus: () => input.current?.blur() }),
    [],
  );
  return (
    <View style={[styles.field, disabled && styles.untouchable]}>
      <View style={[styles.frame, rounded && styles.rounded, { backgroundColor }]}>
        {icon && (
          <View style={[styles.icon, { width: iconSize + 2, height: iconSize + 2 }]}>
            <Icon name={icon} size={iconSize} color={iconColor} />
          </View>
        )}
        <BareInput
          ref={input}
          aria-invalid={!!error}
          onChangeText={(text) => handleInputChange(name, text)}
          {...rest}
          {...(disabled && { readOnly: true })}
          style={[styles.input, { color: inputColor, height: inputHeight }, style]}
        />
      </View>
      {error && (
        <Text role="alert" style={[styles.error, rounded && styles.roundedError]}>
          {error.text}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  field: { width: '100%', flexShrink: 1, marginVertical: isIOS ? 5 : 0 },
  untouchable: { pointerEvents: 'none' },
  frame: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: 15 },
  rounded: { borderRadius: 20 },
  icon: { alignItems: 'center', justifyContent: 'center' },
  input: { paddingHorizontal: 10 },
  // Opaque and pale, so that the red can be read over a photograph too.
  error: {
    marginTop: 1,
    paddingHorizontal: 10,
    paddingVertical: 4,
    fontSize: 13,
    color: AppColors.error,
    backgroundColor: '#FFF4F2',
  },
  roundedError: { marginTop: 4, marginHorizontal: 10, borderRadius: 8 },
});
