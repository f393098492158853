import { type Ref, useState } from 'react';
import { StyleSheet, TextInput, type TextInputProps } from 'react-native';
import { t } from '@/i18n';
import { TOUCH_TARGET } from '../Touchable';
import { AppColors } from '../theme';
import { IconButton } from './IconButton';

export interface BareInputProps extends TextInputProps {
  /** With `secureTextEntry`, adds the eye that shows the text. */
  canShowPassword?: boolean;
  ref?: Ref<TextInput>;
}

/** The text and the password eye of a field, for a row that draws the frame and the focus around them. */
export function BareInput({ canShowPassword, secureTextEntry, style, ...input }: BareInputProps) {
  const [revealed, setRevealed] = useState(false);
  return (
    <>
      <TextInput
        underlineColorAndroid="transparent"
        placeholderTextColor={AppColors.placeholder}
        aria-label={input.placeholder}
        // A revealed password must not be capitalised, corrected or learnt by the keyboard either.
        {...(secureTextEntry && { autoCapitalize: 'none', autoCorrect: false })}
        {...input}
        secureTextEntry={secureTextEntry && !revealed}
        style={[styles.input, input.multiline && styles.multiline, style]}
      />
      {secureTextEntry && canShowPassword && (
        <IconButton
          icon={revealed ? 'eye' : 'eye-slash'}
          size={20}
          label={t(revealed ? 'MVL_ocultar_contrasena' : 'MVL_mostrar_contrasena')}
          onPress={() => setRevealed(!revealed)}
          style={styles.eye}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  input: {
    position: 'relative',
    flex: 1,
    minWidth: 0,
    minHeight: TOUCH_TARGET,
    paddingHorizontal: 0,
    paddingVertical: 10,
    fontSize: 16,
    color: AppColors.textPrimary,
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  multiline: { textAlignVertical: 'top' },
  eye: { marginRight: -10 },
});
