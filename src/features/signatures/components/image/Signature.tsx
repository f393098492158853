/*
 * Lets a person pick a picture, look at it and store it as their signature. The picked picture
 * waits in `pending` as a data address and is shown in place of the stored one until it is
 * accepted or cancelled. Accepting runs `store` through `submit`: it gets a JPEG from `asJpeg`,
 * dispatches it, and clears `pending` once that has succeeded.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { pickFiles } from '@/components/ui/outside/pickFiles';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { InfoTextBox } from '@/components/ui/screen/InfoTextBox';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { useAppSelector } from '@/core/store/hooks';
import { t } from '@/i18n';
import { CANCELLED, type ServerAction } from '@/service/callServer';
import { addSignatureImage, getSignatureImage } from '../../actions';
import { SignatureFrame } from './SignatureFrame';
import { useAsJpeg } from './useDrawingPage';

const ACCEPTED = ['image/png', 'image/jpeg', 'image/gif'];

const tellNoPicture = () => showAlert(t('MSG_atencion'), t('MSG_el_archivo_debe_ser_una_imagen'));

/** The tab with the picture of the person's signature. */
export function Signature() {
  const load = useLoad(getSignatureImage);
  const stored = useAppSelector(({ signature }) => signature.signatureImage);
  const [pending, setPending] = useState<string>();
  // For a `pending` that is no JPEG, `converter` must be rendered below, or `asJpeg` has no page
  // to ask and gives undefined.
  const { asJpeg, converter } = useAsJpeg(pending);
  const { busy, submit } = useSubmit();

  async function pick() {
    // When nothing was picked, `picked` is undefined and an earlier choice stays as it was.
    const [picked] = await pickFiles({ pickOnlyPhotos: true, includeBase64: true });
    if (!picked) return;
    // `image/jpg` is a common misspelling that `ACCEPTED` lacks. Renamed, it gives
    // `data:image/jpeg;base64,…`, the very prefix by which `useAsJpeg` knows a JPEG and passes it
    // on unconverted.
    const type = picked.type === 'image/jpg' ? 'image/jpeg' : picked.type;
    if (ACCEPTED.includes(type)) setPending(`data:${type};base64,${picked.base64}`);
    else await tellNoPicture();
  }

  const store: ServerAction = async (dispatch) => {
    const jpeg = await asJpeg();
    // There is no JPEG when the conversion fails or finds nothing but white. The alert is not
    // awaited, so the action ends without waiting for it to be closed.
    if (!jpeg) void tellNoPicture();
    const outcome = jpeg ? await dispatch(addSignatureImage(jpeg)) : CANCELLED;
    // After a failure the picture stays, and accepting it again needs no new pick.
    if (outcome.ok) setPending(undefined);
    return outcome;
  };

  return (
    <View style={AppStyles.container}>
      <ScrollView>
        <InfoTextBox title={t('MSG_mi_firma')} message={t('MVL_mi_firma_se_podra_usar')} />
        <SignatureFrame image={pending ?? stored} load={load} />
        {!!pending && (
          <View style={styles.buttons}>
            <Button
              type="outline"
              color={AppColors.buttonCancel}
              title={t('MSG_cancelar')}
              disabled={busy}
              onPress={() => setPending(undefined)}
            />
            <Button color={AppColors.buttonAccept} title={t('MSG_aceptar')} busy={busy} onPress={() => submit(store)} />
          </View>
        )}
      </ScrollView>
      {converter}
      <FooterScreen>
        <Button type="clear" icon="cloud-upload" title={t('MVL_seleccionar_su_firma_jpeg_png')} onPress={pick} />
      </FooterScreen>
    </View>
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', justifyContent: 'center', gap: 16, marginBottom: 16 },
});
