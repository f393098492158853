/*
 * Shows the stored signature image and takes it on to the placement step. The image comes from the
 * store, which getSignatureImage is there to fill, and SignatureFrame displays it. Continuing
 * turns it into a JPEG, strips its application segments and passes it on with the file. Without a
 * signing library in AppConfig the screen is only an empty state.
 */
import { ScrollView, View } from 'react-native';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { InfoTextBox } from '@/components/ui/screen/InfoTextBox';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { AppStyles } from '@/components/ui/theme';
import { AppConfig } from '@/core/AppConfig';
import { navigate } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppSelector } from '@/core/store/hooks';
import { t } from '@/i18n';
import { getSignatureImage } from '../actions';
import { withoutAppSegments } from '../components/image/jpegSegments';
import { SignatureFrame } from '../components/image/SignatureFrame';
import { useAsJpeg } from '../components/image/useDrawingPage';

export function SignatureImageSelector({ navigation, route }: ScreenProps<'autofirmaSelectImageSignature'>) {
  const isAvailable = !!AppConfig.signingLibrary;
  // Without the library no loader is given, so the image isn't asked for. The hook itself must
  // still run, since the early return has to come after all the hooks.
  const load = useLoad(isAvailable ? getSignatureImage : undefined);
  const image = useAppSelector(({ signature }) => signature.signatureImage);
  const { asJpeg, converter } = useAsJpeg(image);
  const { busy, whileBusy } = useSubmit();

  async function goOn() {
    const jpeg = await asJpeg();
    // No JPEG means that the image couldn't be used as one; the user is told and stays here.
    if (!jpeg) return showAlert(t('MSG_atencion'), t('MSG_el_archivo_debe_ser_una_imagen'));
    // The conversion takes time, and the user may have left meanwhile. Without this test the next
    // step would open over some other screen.
    if (navigation.isFocused())
      navigate('autofirmaSignatureImagePosition', {
        file: route.params.file,
        signatureImage: withoutAppSegments(jpeg),
      });
  }

  if (!isAvailable) return <EmptyState icon="signature" title={t('MVL_esta_forma_de_firmar_no_esta_disponible')} />;
  return (
    <View style={AppStyles.container}>
      <ScrollView>
        <InfoTextBox title={t('MVL_paso_1')} message={t('MVL_seleccionar_dibujar_firma')} />
        <SignatureFrame image={image} load={load} />
      </ScrollView>
      {converter}
      <FooterScreen
        confirmBtnText={t('MSG_continuar')}
        confirmBtnDisabled={!image}
        confirmBtnBusy={busy}
        confirmBtnAction={() => whileBusy(goOn)}
      />
    </View>
  );
}
