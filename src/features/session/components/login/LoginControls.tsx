/*
 * Gives the login forms their shared inputs and buttons, and the check for an email. Each control
 * spreads the caller's props last, so a caller can override any default; a style passed in
 * replaces the one set here instead of merging with it.
 */
import { StyleSheet } from 'react-native';
import { Button, type ButtonProps } from '@/components/ui/controls/Button';
import { Input, type InputProps } from '@/components/ui/controls/Input';
import { isEmail } from '@/core/utils/addresses';
import { t } from '@/i18n';

/**
 * Undefined means the email is acceptable. Surrounding spaces are not removed here, so the caller
 * trims first.
 */
export function emailError(email: string): string | undefined {
  if (!email) return t('MVL_campo_requerido');
  return isEmail(email) ? undefined : t('MSG_debe_introducir_un_email_valido');
}

export const LoginInput = (props: InputProps) => (
  <Input autoCapitalize="none" autoCorrect={false} style={styles.input} {...props} />
);

export const EmailInput = (props: InputProps) => (
  <LoginInput
    icon="user"
    placeholder={t('MSG_email')}
    keyboardType="email-address"
    autoComplete="username"
    {...props}
  />
);

export const MainButton = (props: ButtonProps) => <Button style={styles.button} {...props} />;

export const LinkButton = (props: ButtonProps) => <Button type="clear" titleStyle={styles.link} {...props} />;

const styles = StyleSheet.create({
  input: { minHeight: 48 },
  button: { minHeight: 50, marginTop: 4 },
  link: { fontSize: 15 },
});
