/*
 * Draws the second step of the login, where a one-time token is typed, scanned or asked for by
 * email. Like the first step it only reflects the form it receives.
 */
import { Button } from '@/components/ui/controls/Button';
import { navigate } from '@/core/navigation/navigation';
import { t } from '@/i18n';
import { LinkButton, LoginInput, MainButton } from './LoginControls';
import type { LoginForm } from './useLoginForm';

export function TokenStep({ form }: { form: LoginForm }) {
  // The keyboard and the scanner share this setter, so a scanned code lands in the same entry as
  // typed text and clears the errors too. It only fills the field; the person still has to submit.
  const setToken = (text: string) => form.type('tokenLogin', text);
  return (
    <>
      <LoginInput
        autoFocus
        icon="qrcode"
        placeholder={t('MSG_token_para_el_login')}
        autoComplete="one-time-code"
        value={form.entries.tokenLogin}
        error={form.errors.tokenLogin}
        onChangeText={setToken}
        returnKeyType="go"
        onSubmitEditing={form.submit}
      />
      <Button
        type="outline"
        icon="camera"
        title={t('MSG_escanear_qr')}
        disabled={form.busy}
        onPress={() => navigate('scanner', { setQRCode: setToken })}
      />
      <MainButton title={t('MVL_acceder')} busy={form.busy} onPress={form.submit} />
      <LinkButton title={t('MSG_solicitar_token_por_email')} disabled={form.busy} onPress={form.askForMail} />
    </>
  );
}
