/*
 * Asks for a certificate's password in a dialog and gives the typed text to whoever opened it. The
 * text lives in the dialog's state until the keyboard's submit or the confirm button passes it to
 * `resolve`; leaving the dialog calls `dismiss` instead. Whether the password is the right one is
 * not tested here.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { type OverlayControls, openOverlay } from '@/components/ui/overlays/openOverlay';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { t } from '@/i18n';
import { CertificatePasswordField } from '../CertificatePasswordField';

/** The password serves one signature, and is kept nowhere. */
export const askCertificatePassword = () => openOverlay<string>((controls) => <PasswordCertificate {...controls} />);

/**
 * An empty password cannot be given: the button is disabled for it, and the field calls `onSubmit`
 * only when it holds text.
 */
function PasswordCertificate({ resolve, dismiss }: OverlayControls<string>) {
  const [password, setPassword] = useState('');
  const title = t('MSG_contrasena_del_certificado_FIRMA_DIGITAL');
  return (
    <AppModal variant="dialog" closeOnBackdrop={false} label={title} onClose={dismiss}>
      <HeaderModal title={title} titleLines={2} defaultHeight={false} onCloseModal={dismiss} />
      <View style={{ paddingVertical: 16, paddingHorizontal: 6 }}>
        <CertificatePasswordField
          label={t('MSG_va_a_firmar_un_documento_FIRMA_DIGITAL')}
          placeholder={t('MSG_contrasena')}
          value={password}
          onChange={setPassword}
          onSubmit={() => resolve(password)}
        />
      </View>
      <FooterScreen
        cancelBtnText={t('MVL_cancelar')}
        cancelBtnAction={dismiss}
        confirmBtnText={t('MSG_firmar_FIRMA_DIGITAL')}
        confirmBtnDisabled={!password}
        confirmBtnAction={() => resolve(password)}
      />
    </AppModal>
  );
}
