/*
 * Lets the person choose a new width for a picture in a modal, with a preview that follows the
 * slider. The width lives in local state, so the text is untouched until the accept button passes
 * it to `onResize`; cancelling or closing drops it. The preview takes its height from the
 * proportions of `original`, not of `current`, which may be distorted.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { Slider } from '@/components/ui/controls/Slider';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { FastImageQuelva } from '@/components/ui/images/FastImageQuelva';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';
import type { ImagePressRecord, Size } from '../page/protocol';
import { heightAt, SMALLEST_WIDTH } from './pictureSizes';

/** A tapped picture, with the size that gives its proportions and the size that it has in the text. */
export type EditorImageRecord = ImagePressRecord & { original: Size; current: Size };

/**
 * Only the width is handed over; the height is left to the caller.
 */
type Props = { imageData: EditorImageRecord; onResize: (width: number) => void; onCancel: () => void };

export function ResizeImage({ imageData: { urlImage = '', original, current }, onResize, onCancel }: Props) {
  const window = useWindowDimensions();
  const [width, setWidth] = useState(current.width);
  // Caps the preview alone. With a current width of 500 in a window of 400, the preview is 400
  // wide, yet accepting without touching the slider passes 500. An original of 1200 by 800 shown
  // at 300 gets a height of 200.
  const shownWidth = Math.min(width, window.width);

  return (
    <AppModal label={t('MSG_ajustar_tamano')} onClose={onCancel}>
      <HeaderModal title={t('MSG_ajustar_tamano')} onCloseModal={onCancel} />
      <ScrollView contentContainerStyle={styles.preview}>
        <FastImageQuelva
          source={{ uri: urlImage }}
          style={{ width: shownWidth, height: heightAt(shownWidth, original) }}
        />
      </ScrollView>
      <View style={styles.band}>
        <Slider label={t('MSG_ancho')} value={width} min={SMALLEST_WIDTH} max={window.width} onChange={setWidth} />
      </View>
      <FooterScreen
        addMarginBottom
        cancelBtnText={t('MSG_cancelar')}
        cancelBtnAction={onCancel}
        confirmBtnText={t('MSG_aceptar')}
        confirmBtnAction={() => onResize(width)}
      />
    </AppModal>
  );
}

const styles = StyleSheet.create({
  preview: { alignItems: 'center', paddingTop: 40 },
  band: {
    height: 60,
    justifyContent: 'center',
    marginHorizontal: 30,
    marginVertical: 15,
    paddingHorizontal: 8,
    borderWidth: 2,
    borderRadius: 4,
    borderColor: AppColors.gray,
    backgroundColor: AppColors.lightGray,
  },
});
