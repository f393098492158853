/*
 * Renders the two linked fields for choosing a password. The parent owns both values and hears of
 * edits through `onChange`. The return key of the first field moves the focus to the second. The
 * two texts are not compared here.
 */
import { useRef } from 'react';
import type { TextInput } from 'react-native';
import { t } from '@/i18n';
import type { NewPassword } from './checkNewPassword';
import { PasswordField } from './PasswordField';

type Props = {
  values: NewPassword;
  editable?: boolean;
  onChange: (name: keyof NewPassword, text: string) => void;
  /** The return key of the second field. */
  onSubmit?: () => void;
  labelsWaitForText?: boolean;
};

/** A new password and its repetition. */
export function NewPasswordFields({ values, editable, onChange, onSubmit, labelsWaitForText }: Props) {
  const repetition = useRef<TextInput>(null);
  // Builds the props that both fields share, with `id` also picking the value. With
  // `labelsWaitForText` the label is left out and the text is passed as the placeholder only.
  const field = (id: keyof NewPassword, label: string) =>
    ({
      id,
      ...(!labelsWaitForText && { label }),
      placeholder: label,
      value: values[id],
      editable,
      onChangeText: onChange,
      autoComplete: 'new-password',
    }) as const;
  return (
    <>
      <PasswordField
        {...field('newPassword', t('MSG_nueva_contrasena'))}
        returnKeyType="next"
        submitBehavior="submit"
        onSubmitEditing={() => repetition.current?.focus()}
      />
      <PasswordField
        {...field('repeatPassword', t('MSG_repetir_contrasena'))}
        ref={repetition}
        onSubmitEditing={onSubmit}
      />
    </>
  );
}
