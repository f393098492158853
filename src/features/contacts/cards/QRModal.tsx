/*
 * Shows two kinds of QR code in the same dialog frame. The verification code arrives as a finished
 * image and can only be looked at and dismissed. The vCard code is drawn here from its text and
 * has a button that resolves the overlay, which leads to `send`.
 */
import type { ReactNode } from 'react';
import { Image, ScrollView, StyleSheet, Text, View } from 'react-native';
import QRCode from 'react-native-qrcode-svg';
import { CircleIcon } from '@/components/ui/badges/CircleIcon';
import { Button } from '@/components/ui/controls/Button';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { type OverlayControls, openOverlay } from '@/components/ui/overlays/openOverlay';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';

/**
 * The side of both codes, in points. The vCard is drawn at error correction level L, the lowest,
 * which leaves the most room for its text.
 */
const SIDE = 280;
const VERIFICATION = t('MVL_qr_que_verifica_su_usuario');
const VIRTUAL_CARD = t('MVL_tarjeta_virtual');

/**
 * The frame shared by both dialogs. It takes only `dismiss`, so anything that resolves the overlay
 * has to come in through the children.
 */
function QRDialog({
  label,
  dismiss,
  children,
}: Pick<OverlayControls<true>, 'dismiss'> & { label: string; children: ReactNode }) {
  // The cross stands outside the scroll view, so it stays in reach when the content is taller than
  // the screen.
  return (
    <AppModal variant="dialog" label={label} onClose={dismiss}>
      <Touchable label={t('MSG_cerrar')} onPress={dismiss} style={styles.close}>
        <CircleIcon name="xmark" size={30} color={AppColors.white} backgroundColor={AppColors.secondary} />
      </Touchable>
      <ScrollView contentContainerStyle={styles.content}>{children}</ScrollView>
    </AppModal>
  );
}

/**
 * `uri` goes to the image as it is. Nothing here resolves the overlay, so it ends by being
 * dismissed.
 */
export const showVerificationQR = (uri: string) =>
  openOverlay(({ dismiss }) => (
    <QRDialog label={VERIFICATION} dismiss={dismiss}>
      <Text style={styles.text}>{VERIFICATION}</Text>
      <Image aria-label={VERIFICATION} source={{ uri }} resizeMode="contain" style={styles.code} />
    </QRDialog>
  ));

/** It closes once `send` has ended, however that was. */
export const showVCardQR = (vCard: string, send: () => Promise<unknown>) =>
  openOverlay<true>(
    ({ dismiss, resolve, busy }) => (
      <QRDialog label={VIRTUAL_CARD} dismiss={dismiss}>
        <View role="img" aria-label={VIRTUAL_CARD} style={styles.code}>
          <QRCode value={vCard} size={SIDE} ecl="L" onError={() => {}} />
        </View>
        <Button
          title={t('MVL_enviar_vcard')}
          icon="paper-plane-top"
          busy={busy}
          onPress={() => resolve(true)}
          style={styles.send}
        />
      </QRDialog>
    ),
    {
      // A rejected `send` is turned into true as well, or the dialog would not close after a
      // failure. The overlay's result therefore does not tell whether the sending worked; `send`
      // has to report that itself.
      accept: () =>
        send().then(
          () => true,
          () => true,
        ),
    },
  );

const styles = StyleSheet.create({
  content: { alignItems: 'center', paddingBottom: 24 },
  close: { alignSelf: 'flex-end', alignItems: 'center', margin: 4 },
  text: { marginHorizontal: 16, marginBottom: 12, fontSize: 16, textAlign: 'center', color: AppColors.textPrimary },
  code: { width: SIDE, height: SIDE },
  send: { marginTop: 24 },
});
