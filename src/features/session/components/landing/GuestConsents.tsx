import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { CheckBox } from '@/components/ui/controls/CheckBox';
import { showToast } from '@/components/ui/overlays/showToast';
import { AppColors } from '@/components/ui/theme';
import { AppConfig } from '@/core/AppConfig';
import { sleep } from '@/core/utils/sleep';
import { t } from '@/i18n';
import { linking } from '@/platform/linking';
import { PoliciesModal } from './PoliciesModal';
import { PRIVACY_PAGE } from './policies';

export const CONSENTS = ['aviso-legal', 'politica-privacidad', 'autorizar'] as const;
export type Consent = (typeof CONSENTS)[number];

const READING_MS = 2000;

type Props = { given: readonly Consent[]; onGive: (consent: Consent) => void };

/** The first two are given by opening their texts. None can be taken back, other than by cancelling. */
export function GuestConsents({ given, onGive }: Props) {
  const [readingNotice, setReadingNotice] = useState(false);

  function closeNotice() {
    setReadingNotice(false);
    onGive('aviso-legal');
  }

  const openPrivacyPage = () =>
    linking.openURL(PRIVACY_PAGE).then(
      () => sleep(READING_MS).then(() => onGive('politica-privacidad')),
      () => showToast(t('MSG_no_se_pudo_abrir_el_enlace')),
    );

  return (
    <>
      <CheckBox
        label="Aviso legal"
        labelStyle={styles.link}
        checked={given.includes('aviso-legal')}
        onChange={() => setReadingNotice(true)}
      />
      <CheckBox
        label="Ver política de privacidad"
        labelStyle={styles.link}
        checked={given.includes('politica-privacidad')}
        onChange={openPrivacyPage}
      />
      <CheckBox
        label="Autorizo al tratamiento de mis datos personales con la finalidad de aceptar la invitación y darme de alta como usuario/a invitado/a de Quelva"
        checked={given.includes('autorizar')}
        onChange={() => onGive('autorizar')}
      />
      {readingNotice && (
        <PoliciesModal title="Aviso legal" text={AppConfig.guestLegalNotice} onCloseModal={closeNotice} />
      )}
    </>
  );
}

const styles = StyleSheet.create({ link: { color: AppColors.link } });
