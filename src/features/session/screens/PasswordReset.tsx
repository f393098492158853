/*
 * Asks for an email address and requests a password reset for it. `send` checks the address here
 * first, submits it, and shows one and the same confirmation for a success and for a refusal about
 * the address, before going back. Other failures are told, and the form stays with the address in
 * it.
 */
import { useState } from 'react';
import { tellFailure } from '@/components/ui/overlays/failures';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import type { ScreenProps } from '@/core/navigation/params';
import { t } from '@/i18n';
import { canShowError } from '@/service/errors/errorTexts';
import type { Failure } from '@/service/ServiceFailure';
import { passwordReset } from '../actions/password';
import { EmailInput, emailError, MainButton } from '../components/login/LoginControls';
import { LoginFrame } from '../components/login/LoginFrame';

const CONFIRMATION =
  'MSG_su_solicitud_ha_sido_tramitada_correctamente_y_en_caso_de_ser_usuario_de_quelva_recibira_un_email_con_las_instrucciones_para_restablecer_su_contrasena_recuerde_consultar_la_carpeta_de_spam_en_caso_de_no_encontrar_el_correo';

/** Such a refusal reads like a success, so that nobody learns here which addresses have an account. */
const isAboutTheAddress = ({ kind, status = 0, text }: Failure) =>
  kind === 'refused' && status < 500 && canShowError(text);

export function PasswordReset({ navigation }: ScreenProps<'passwordReset'>) {
  const [email, setEmail] = useState('');
  const [error, setError] = useState<string>();
  const { busy, submit } = useSubmit();

  async function send() {
    const found = emailError(email);
    // Also clears an earlier error, since `found` is undefined for an address that passes.
    setError(found);
    const outcome = found ? undefined : await submit(passwordReset({ email }));
    // Covers both an address stopped by the check above and a `submit` that gave no outcome.
    if (!outcome) return;
    // A refusal without a status counts as 0 and so passes the limit of 500; it still needs a text
    // that can be shown.
    if (outcome.ok || isAboutTheAddress(outcome.failure)) {
      // Awaited, so that the screen leaves only after the confirmation has been closed.
      await showAlert('', t(CONFIRMATION), undefined, { cancelable: false });
      if (navigation.isFocused()) navigation.goBack();
    } else tellFailure({ ...outcome.failure, text: '' });
  }

  return (
    <LoginFrame title={t('MSG_he_olvidado_mi_contrasena')} hint={t('MSG_si_ha_olvidado_su_contrasena')}>
      <EmailInput
        autoFocus
        value={email}
        error={error}
        onChangeText={(text) => {
          setEmail(text);
          setError(undefined);
        }}
        returnKeyType="send"
        onSubmitEditing={send}
      />
      <MainButton title={t('MSG_aceptar')} busy={busy} onPress={send} />
    </LoginFrame>
  );
}
