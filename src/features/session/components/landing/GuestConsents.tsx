/*
 * Shows the three consents asked of a guest and reports each one through `onGive`. The caller owns
 * the list of given consents, and this component keeps only whether the legal notice is open. The
 * boxes ignore the value that a press would set, so `onGive` may be called again for a consent
 * that is already in `given`.
 */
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

/**
 * The Consent type is derived from this list, so a consent added here widens the type as well.
 */
export const CONSENTS = ['aviso-legal', 'politica-privacidad', 'autorizar'] as const;
export type Consent = (typeof CONSENTS)[number];

const READING_MS = 2000;

type Props = { given: readonly Consent[]; onGive: (consent: Consent) => void };

/** The first two are given by opening their texts. None can be taken back, other than by cancelling. */
export function GuestConsents({ given, onGive }: Props) {
  const [readingNotice, setReadingNotice] = useState(false);

  // Closing the notice is what gives the consent, whichever control of the modal was used.
  function closeNotice() {
    setReadingNotice(false);
    onGive('aviso-legal');
  }

  // The consent follows 2000 ms after the page has opened. If the link cannot be opened, a toast
  // says so and the consent is not given.
  const openPrivacyPage = () =>
    linking.openURL(PRIVACY_PAGE).then(
      () => sleep(READING_MS).then(() => onGive('politica-privacidad')),
      () => showToast(t('MSG_no_se_pudo_abrir_el_enlace')),
    );

  return (
    <>
      <CheckBox
        label={t('MVL_aviso_legal')}
        labelStyle={styles.link}
        checked={given.includes('aviso-legal')}
        onChange={() => setReadingNotice(true)}
      />
      <CheckBox
        label={t('MVL_ver_politica_de_privacidad')}
        labelStyle={styles.link}
        checked={given.includes('politica-privacidad')}
        onChange={openPrivacyPage}
      />
      <CheckBox
        label={t('MVL_autorizo_al_tratamiento_de_mis_datos')}
        checked={given.includes('autorizar')}
        onChange={() => onGive('autorizar')}
      />
      {readingNotice && (
        <PoliciesModal title={t('MVL_aviso_legal')} text={AppConfig.guestLegalNotice} onCloseModal={closeNotice} />
      )}
    </>
  );
}

const styles = StyleSheet.create({ link: { color: AppColors.link } });
