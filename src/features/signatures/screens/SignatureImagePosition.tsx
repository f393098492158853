/*
 * Lets the user place a signature image on a page of a file and choose which page gets it. The
 * page count is loaded for the page list, PagePreview draws the page, and PageMarker moves and
 * resizes the box that holds the picture. Page and marker live in this screen's state until the
 * user continues, when both go to autofirmaSign with the file and the image.
 */
import { useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { SelectForm } from '@/components/ui/form/SelectForm';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { InfoTextBox } from '@/components/ui/screen/InfoTextBox';
import { LoadHint } from '@/components/ui/screen/LoadHint';
import { useLoad } from '@/components/ui/screen/useLoad';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { goBack, navigate } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { getNumPagesFile } from '@/features/files/actions/files';
import { t } from '@/i18n';
import { PageMarker } from '../components/placement/PageMarker';
import { PagePreview } from '../components/placement/PagePreview';
import { FIRST_BOX } from '../SignaturesUtils';

export function SignaturePicture({ uri }: { uri: string }) {
  return (
    <Image
      role="img"
      accessibilityLabel={t('MSG_mi_firma')}
      source={{ uri }}
      resizeMode="contain"
      style={styles.picture}
    />
  );
}

export function SignatureImagePosition({ route }: ScreenProps<'autofirmaSignatureImagePosition'>) {
  const { file, signatureImage } = route.params;
  const pages = useLoad(getNumPagesFile, { idFichero: file.idFichero });
  // Zero stands for all pages and real pages count from 1. The preview can't show page zero, so it
  // falls back to page 1, while autofirmaSign still receives the zero.
  const [signPage, setSignPage] = useState(0);
  // There is one marker for whatever page is chosen, so changing the page keeps the position and
  // size already set.
  const [marker, setMarker] = useState(FIRST_BOX);
  const nameOf = (page: number) => (page ? String(page) : t('MSG_todas'));

  async function choosePage() {
    // The ids run from 0 to the page count. A file of 3 pages gives four options: all, 1, 2 and 3.
    // Without a known count the length is 1, and only the option for all pages is offered.
    const chosen = await chooseOption(
      Array.from({ length: (pages.data ?? 0) + 1 }, (_, id) => ({ id, name: nameOf(id) })),
    );
    // The test is on the chosen object and not on its id, because the id for all pages is 0 and
    // would count as no choice.
    if (chosen) setSignPage(chosen.id);
  }

  return (
    <View style={AppStyles.container}>
      <InfoTextBox title={t('MVL_paso_2')} message={t('MVL_posicion_de_la_firma_puede')} style={styles.step} />
      <SelectForm
        id="currentPageSelector"
        horizontal
        label={t('MVL_pagina_a_firmar')}
        selectedItemValue={nameOf(signPage)}
        disabled={pages.loading}
        handleOpenSelect={choosePage}
      />
      <LoadHint loads={[pages]} />
      <PagePreview file={file} page={signPage || 1}>
        {(layout) => (
          <PageMarker layout={layout} marker={marker} onChange={setMarker} resizes>
            <SignaturePicture uri={signatureImage} />
          </PageMarker>
        )}
      </PagePreview>
      <FooterScreen
        cancelBtnText={t('MSG_volver')}
        cancelBtnAction={goBack}
        confirmBtnText={t('MSG_continuar')}
        confirmBtnAction={() => navigate('autofirmaSign', { file, signatureImage, marker, signPage })}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  step: { marginBottom: 4 },
  picture: { flex: 1, borderWidth: 1, borderColor: AppColors.error, backgroundColor: AppColors.white },
});
