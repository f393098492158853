/*
 * Wraps the native text input with the look of the composer and lets the caller adjust it through
 * the usual props.
 */
import type { Ref } from 'react';
import { StyleSheet, TextInput, type TextInputProps } from 'react-native';
import { AppColors } from '@/components/ui/theme';
import { growsWithText } from '@/platform/growsWithText';

/** The field of a message: it grows with its lines, up to four. */
export function InputChat({ style, ...input }: TextInputProps & { ref?: Ref<TextInput> }) {
  // The spread comes after the defaults, so a caller can replace them, and it also carries the
  // ref.
  return (
    <TextInput
      multiline
      aria-label={input.placeholder}
      placeholderTextColor={AppColors.placeholder}
      underlineColorAndroid="transparent"
      {...input}
      style={[styles.input, growsWithText, style]}
    />
  );
}

/**
 * One line needs 18 + 2 × 9 of padding + 2 × 1 of border = 38, the minHeight.
 */
const styles = StyleSheet.create({
  input: {
    minHeight: 38,
    maxHeight: 90,
    paddingHorizontal: 10,
    paddingVertical: 9,
    borderWidth: 1,
    borderRadius: 5,
    borderColor: AppColors.gray,
    fontSize: 14,
    lineHeight: 18,
    color: AppColors.textPrimary,
    backgroundColor: AppColors.white,
    outlineWidth: 0,
  },
});
