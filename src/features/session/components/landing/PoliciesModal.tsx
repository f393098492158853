/*
 * Shows a policy's HTML in a modal under its title. The header, the footer button and the modal's
 * own closing all call the same `onCloseModal`, so the caller cannot tell them apart.
 */
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { t } from '@/i18n';
import { PolicyHtml } from '../PolicyHtml';

type Props = { title: string; text: string; onCloseModal: () => void };

export function PoliciesModal({ title, text, onCloseModal }: Props) {
  return (
    <AppModal label={title} onClose={onCloseModal}>
      <HeaderModal title={title} onCloseModal={onCloseModal} />
      <PolicyHtml title={title} html={text} />
      <FooterScreen addMarginBottom confirmBtnText={t('MSG_aceptar')} confirmBtnAction={onCloseModal} />
    </AppModal>
  );
}
