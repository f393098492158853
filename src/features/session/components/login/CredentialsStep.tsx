/*
 * Draws the first step of the login form: email, password, the main button and the way to a
 * forgotten password. It keeps no text of its own; values, errors and the busy state come from the
 * form it is given, and every keystroke goes back there. The return key leads from the email to
 * the password and from there submits.
 */
import { useEffect, useRef } from 'react';
import type { TextInput } from 'react-native';
import { getNavigation, navigate } from '@/core/navigation/navigation';
import { t } from '@/i18n';
import { EmailInput, LinkButton, LoginInput, MainButton } from './LoginControls';
import type { LoginForm } from './useLoginForm';

/** The keyboard waits until the screen has slid in. */
const FOCUS_DELAY_MS = 500;

export function CredentialsStep({ form }: { form: LoginForm }) {
  const email = useRef<TextInput>(null);
  const password = useRef<TextInput>(null);

  // Runs once per mount, so a later render can't pull the keyboard back to the email.
  useEffect(() => {
    const timer = setTimeout(() => {
      // After the delay another screen may lie over this one, and focusing then would open the
      // keyboard on top of it.
      const onTop = getNavigation()?.getCurrentRoute()?.name === 'login';
      // Someone who has already tapped the password keeps the focus there.
      if (onTop && !password.current?.isFocused()) email.current?.focus();
    }, FOCUS_DELAY_MS);
    // Leaving within the delay cancels the timer.
    return () => clearTimeout(timer);
  }, []);

  return (
    <>
      <EmailInput
        ref={email}
        value={form.entries.email}
        error={form.errors.email}
        onChangeText={(text) => form.type('email', text)}
        returnKeyType="next"
        submitBehavior="submit"
        onSubmitEditing={() => password.current?.focus()}
      />
      <LoginInput
        ref={password}
        icon="lock-alt"
        placeholder={t('MSG_contrasena')}
        secureTextEntry
        autoComplete="current-password"
        value={form.entries.password}
        error={form.errors.password}
        onChangeText={(text) => form.type('password', text)}
        returnKeyType="go"
        onSubmitEditing={form.submit}
      />
      <MainButton title={t('MVL_acceder')} busy={form.busy} onPress={form.submit} />
      <LinkButton
        title={t('MSG_he_olvidado_mi_contrasena')}
        disabled={form.busy}
        onPress={() => navigate('passwordReset')}
      />
    </>
  );
}
