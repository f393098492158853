/*
 * Places the visible signature on a preview of page 1 and then sends the document to be signed.
 * With a certificate the user first picks a kind of stamp, and signing asks for the certificate's
 * password; by hand, a box that can be resized is there from the start. PageMarker changes the
 * marker held in state, and sign reads the same marker to work out the placement it sends. Both
 * paths end in tellOutcome, which reports the result and leaves the screen after a success.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { Button } from '@/components/ui/controls/Button';
import { CheckBox } from '@/components/ui/controls/CheckBox';
import { useHeader } from '@/components/ui/headers/useHeader';
import { Icon } from '@/components/ui/icons/Icon';
import { confirm } from '@/components/ui/overlays/confirm';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { AppColors, AppStyles } from '@/components/ui/theme';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppDispatch } from '@/core/store/hooks';
import { getUserFromStore } from '@/core/store/selectors';
import { bestUserName } from '@/core/utils/UserUtils';
import { t } from '@/i18n';
import { signDocument, signGraphometricDocument } from '../actions';
import { PageMarker } from '../components/placement/PageMarker';
import { PagePreview } from '../components/placement/PagePreview';
import { askCertificatePassword } from '../components/placement/PasswordCertificate';
import {
  extentOf,
  FIRST_BOX,
  keptOnPage,
  type Marker,
  placementOf,
  type StampKind,
  signaturesTypes,
} from '../SignaturesUtils';
import { tellOutcome } from '../tellOutcome';

/** Where the visible signature goes, on every page: a certificate's stamp, or the box that the signer draws in. */
export function SignatureSelector({ navigation, route: { params } }: ScreenProps<'signatureSelector'>) {
  const { file, text } = params;
  const dispatch = useAppDispatch();
  const isStamp = params.type === 'certificado';
  // Stays undefined for a signature by hand, because the menu and the button that set it appear
  // only for a certificate. The code below relies on this to tell a stamp from a box.
  const [kind, setKind] = useState<StampKind>();
  const [marker, setMarker] = useState<Marker>(FIRST_BOX);
  // This busy covers only the request: it raises the cover and takes the menu away. The second
  // one, below, also spans the questions that come before the request, and disables the button.
  const { busy, submit } = useSubmit();
  // A double press would ask twice and send twice.
  const asking = useSubmit();
  // The box needs no choice, so it counts as placed at once. A stamp counts only while it has a
  // kind, and until then the confirm button is disabled.
  const isPlaced = !isStamp || !!kind;

  async function chooseKind() {
    const chosen = await chooseOption([
      { id: 'larga', name: t('MSG_firma_larga') },
      { id: 'corta', name: t('MSG_firma_corta') },
      { id: 'qr', name: 'QR' },
      { id: 'nada', name: t('MSG_sin_resena') },
    ] as const);
    if (!chosen) return;
    // Choosing no stamp takes the marker off the page, just as its remove button does, and signing
    // is disabled again until a kind is picked.
    if (chosen.id === 'nada') return setKind(undefined);
    const { width, height, puedeRotar } = signaturesTypes[chosen.id];
    setKind(chosen.id);
    setMarker((before) => {
      // Going from one kind to another keeps the place and the turn. The first choice, or one made
      // after a removal, starts from FIRST_BOX, so the position of a removed stamp doesn't come
      // back.
      const { x, y, turn } = kind ? before : FIRST_BOX;
      // The new kind brings its own size, and a wider or taller stamp at the old place could cross
      // the edge of the page, hence the correction. A kind that can't rotate drops the turn, which
      // would otherwise carry over from the kind before it.
      return keptOnPage({ x, y, width, height, turn: puedeRotar ? turn : 0 });
    });
  }
  useHeader({ openMenu: isStamp && !busy ? chooseKind : undefined });

  async function sign() {
    const where = `${t('MSG_el_documento_se_va_a_firmar_en_DOSPUNTOS')} \n\n${t('MSG_todas_las_paginas')}\n`;
    // Nothing has been sent yet, so declining here simply returns to the placement with the marker
    // unchanged.
    if (!(await confirm(t('MSG_atencion'), where, { cancelText: t('MSG_cancelar'), cancelable: false }))) return;
    if (params.type === 'grafometrica') {
      // The box can be resized, so its extent goes along with its placement. A stamp has the fixed
      // size of its kind, and the other request sends that kind as tipoFirma instead of a size.
      const { width: ancho, height: alto } = extentOf(marker);
      const outcome = await submit(
        signGraphometricDocument(file, { texto: text.texto, ...params.signer, ...placementOf(marker), ancho, alto }),
      );
      const titles = {
        done: t('MSG_solicitud_enviada_correctamente'),
        failed: t('MSG_la_solicitud_no_pudo_enviarse'),
      };
      return dispatch(tellOutcome(outcome, navigation, file, titles));
    }
    // The password is asked for last, after the confirmation, and is held only in this call and
    // not in the component's state.
    const password = await askCertificatePassword();
    // Leaving the password out ends the signing without a message. The test of kind also narrows
    // its type for tipoFirma below.
    if (!password || !kind) return;
    const { idCertificado } = params.certificate;
    const outcome = await submit(
      signDocument(file, { ...text, ...placementOf(marker), idCertificado, password, tipoFirma: kind }),
    );
    const titles = { done: t('MSG_documento_firmado'), failed: t('MSG_error') };
    return dispatch(tellOutcome(outcome, navigation, file, titles));
  }

  return (
    <View style={AppStyles.container}>
      <PagePreview file={file} page={1}>
        {(layout) =>
          isPlaced ? (
            <PageMarker
              layout={layout}
              marker={marker}
              onChange={setMarker}
              turns={!kind || signaturesTypes[kind].puedeRotar}
              resizes={!isStamp}
              onRemove={isStamp ? () => setKind(undefined) : undefined}
            >
              {kind ? <Stamp kind={kind} scale={layout.scale} /> : <Box scale={layout.scale} />}
            </PageMarker>
          ) : (
            <Button
              title={t('MVL_elegir_el_sello')}
              icon="signature"
              onPress={chooseKind}
              style={[styles.choose, { top: layout.top + 40 }]}
            />
          )
        }
      </PagePreview>
      <FooterScreen
        leftComponent={<CheckBox label={t('MSG_firmar_todas_las_paginas')} checked disabled />}
        confirmBtnText={t('MSG_firmar_FIRMA_DIGITAL')}
        confirmBtnDisabled={!isPlaced || asking.busy}
        confirmBtnAction={() => asking.whileBusy(sign)}
      />
      {busy && <BusyCover />}
    </View>
  );
}

/** A likeness of the stamp that the server will draw. */
function Stamp({ kind, scale }: { kind: StampKind; scale: number }) {
  // Every measure is multiplied by the scale of the preview, so the stamp keeps its proportions to
  // the page. At a scale of 0.5 the icon is 25, the text 8 and the gap 3. Font scaling is off
  // because the text size set on the phone would break that proportion.
  return (
    <View style={[styles.stamp, { gap: 6 * scale, paddingHorizontal: 4 * scale }]}>
      <Icon name="qrcode" size={50 * scale} />
      {kind !== 'qr' && (
        <Text allowFontScaling={false} numberOfLines={2} style={[styles.stampText, { fontSize: 16 * scale }]}>
          {`${t('MSG_documento_firmado')}\n${bestUserName(getUserFromStore())}`}
        </Text>
      )}
    </View>
  );
}

function Box({ scale }: { scale: number }) {
  // Follows the preview's scale in the same way: at 0.5 the label's size is 10.
  return (
    <View style={[AppStyles.containerCentered, styles.box]}>
      <Text allowFontScaling={false} style={[styles.boxText, { fontSize: 20 * scale }]}>
        {t('MSG_firma')}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  choose: { position: 'absolute', alignSelf: 'center' },
  stamp: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    overflow: 'hidden',
    borderWidth: 1,
    borderColor: AppColors.primary,
    backgroundColor: '#FFFFFFE6',
  },
  stampText: { flex: 1, color: AppColors.secondary },
  box: { flex: 1, borderWidth: 1, borderColor: AppColors.darkGray, backgroundColor: '#CCCCCCCC' },
  boxText: { fontWeight: 'bold', color: AppColors.textPrimary },
});
