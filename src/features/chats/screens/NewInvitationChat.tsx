/*
 * Asks for an email address twice and invites its owner to a private chat. The form lives in one
 * state object whose keys are the ids in the table of fields, so the same table draws the inputs
 * and picks the key each one writes. Sending checks that both entries agree, then the format, and
 * only then calls the server through `useSubmit`, whose `busy` shows on the button. The screen
 * goes back once the invitation has gone through and otherwise stays with what was typed.
 */
import { useState } from 'react';
import { Text } from 'react-native';
import { InputForm } from '@/components/ui/form/InputForm';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { FormPage } from '@/components/ui/screen/FormPage';
import { InfoTextBox } from '@/components/ui/screen/InfoTextBox';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { AppStyles } from '@/components/ui/theme';
import { goBack } from '@/core/navigation/navigation';
import { isEmail } from '@/core/utils/addresses';
import { t } from '@/i18n';
import { hasReason } from '@/service/errors/errorTexts';
import { addChatByInvitation } from '../actions/chats';

/**
 * Each id must also be a key of the form's state, since `form[id]` is read with it; `as const`
 * keeps the ids literal so that this type-checks.
 */
const FIELDS = [
  ['email', 'MSG_correo_electronico'],
  ['email2', 'MSG_repita_el_correo_electronico'],
] as const;

export function NewInvitationChat() {
  const [form, setForm] = useState({ email: '', email2: '' });
  const { busy, submit } = useSubmit();
  const { email, email2 } = form;

  async function send() {
    if (email !== email2) return showAlert(t('MSG_atencion'), t('MSG_los_email_no_coinciden'));
    if (!isEmail(email)) return showAlert(t('MSG_atencion'), t('MSG_el_email_no_tiene_un_formato_valido'));
    const outcome = await submit(addChatByInvitation({ email: email.toLowerCase() }), goBack);
    // `outcome` may be undefined, and then nothing is said here; a failure gets this alert only if
    // `hasReason` accepts it.
    if (outcome?.ok === false && hasReason(outcome.failure)) void showAlert('', outcome.failure.text);
  }

  return (
    <FormPage
      footer={
        <FooterScreen
          confirmBtnText={t('MSG_enviar_invitacion')}
          confirmBtnDisabled={!email.trim() || !email2.trim()}
          confirmBtnBusy={busy}
          confirmBtnAction={send}
        />
      }
    >
      <InfoTextBox
        title={t('MSG_conversacion_individual_con_personas_que_no_estan_en_quelva')}
        message={t(
          'MSG_le_invitaremos_a_quelva_y_abriremos_un_chat_con_el_para_que_puedas_mantener_una_conversacion_privada',
        )}
      />
      {FIELDS.map(([id, text]) => (
        <InputForm
          key={id}
          id={id}
          label={t(text)}
          placeholder={t(text)}
          value={form[id]}
          inputMode="email"
          autoCapitalize="none"
          autoCorrect={false}
          onChangeText={(_, value) => setForm({ ...form, [id]: value })}
        />
      ))}
      <Text
        style={[AppStyles.formLabel, AppStyles.formItemWrapper]}
      >{`* ${t('MSG_aviso_informacion_enviada_por_email')}`}</Text>
    </FormPage>
  );
}
