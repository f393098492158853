import { InputForm, type InputFormProps } from '@/components/ui/form/InputForm';
import { AppColors } from '@/components/ui/theme';

/** A masked form row. Unless it is given a label, the placeholder moves up to be one once there is text. */
export function PasswordField<Id extends string>(props: InputFormProps<Id>) {
  return (
    <InputForm
      label={props.value ? props.placeholder : undefined}
      icon={{ name: 'lock', color: AppColors.link }}
      iconOnField={!props.label}
      secureTextEntry
      canShowPassword
      autoComplete="current-password"
      {...props}
    />
  );
}
