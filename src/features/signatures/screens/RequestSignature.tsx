/*
 * Sends a file to one or more nets for signature. SignatureForm collects the text and hands it to
 * send, which submits the request. A success runs tellSent, which asks whether to finish or to
 * open the net; a failure goes to tellNotSent.
 */
import { showAlert } from '@/components/ui/overlays/showAlert';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { push } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { groupType } from '@/features/nets/GroupUtils';
import { typeGroup } from '@/features/nets/NetUtils';
import { t } from '@/i18n';
import { sendDocumentsToSign } from '../actions';
import { SignatureForm } from '../components/request/SignatureForm';
import type { SignatureText } from '../records';
import { tellNotSent } from '../tellOutcome';

export function RequestSignature({ navigation, route }: ScreenProps<'requestSignature'>) {
  const { nets, file } = route.params;
  const [first] = nets;
  const { busy, submit } = useSubmit();

  async function tellSent() {
    const buttons = [{ text: t('MSG_finalizar') }, { text: t('MSG_abrir_red_de_firma') }];
    const opensNet =
      (await showAlert(t('MSG_documento_enviado_para_su_firma'), undefined, buttons, { cancelable: false })) === 1;
    if (!navigation.isFocused()) return;
    // The second button has index 1, so opening the net pops two screens and then pushes the
    // timeline of the first net. Finishing pops one. With an empty nets list nothing is pushed
    // after the pop.
    navigation.pop(opensNet ? 2 : 1);
    if (opensNet && first) push('timelineNet', { net: first });
  }

  async function send(text: SignatureText, allowLeaving: () => void) {
    const outcome = await submit(sendDocumentsToSign(file, nets, text), () => {
      allowLeaving();
      void tellSent();
    });
    // An undefined outcome passes in silence, since only an explicit false counts as a failure.
    if (outcome?.ok === false) tellNotSent(outcome.failure);
  }

  return (
    <SignatureForm
      nets={nets}
      idGrupo={first?.grupos?.find((group) => groupType(group) === typeGroup.firma_inbox)?.idGrupo}
      file={file}
      initialText={t('MSG_documentos_para_firmar')}
      confirmText={t('MSG_solicitar_FIRMA_DIGITAL')}
      busy={busy}
      onConfirm={send}
    />
  );
}
