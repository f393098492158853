import { InputForm } from '@/components/ui/form/InputForm';
import { AppColors } from '@/components/ui/theme';

type Props = {
  label?: string;
  placeholder: string;
  value: string;
  onChange: (typed: string) => void;
  onSubmit?: () => void;
};

/** For a certificate's password, which is not the account's: the system is kept from filling that in. */
export function CertificatePasswordField({ label, placeholder, value, onChange, onSubmit }: Props) {
  return (
    <InputForm
      id="password"
      label={label ?? (value && placeholder)}
      placeholder={placeholder}
      iconOnField
      icon={{ type: 'FontAwesome6Pro', name: 'lock', color: AppColors.link }}
      secureTextEntry
      canShowPassword
      autoCapitalize="none"
      autoComplete="off"
      autoCorrect={false}
      value={value}
      onChangeText={(_, typed) => onChange(typed)}
      onSubmitEditing={() => value && onSubmit?.()}
    />
  );
}
