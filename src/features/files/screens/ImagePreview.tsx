/*
 * Shows one picture with zoom, under a header whose info icon leads to the file's details. The
 * route's params go through usePreviewedFile, whose size shapes the picture's box and whose file
 * decides whether the full picture may be shown. Pressing the icon only raises a flag; an effect
 * then takes the record from the cache or fetches it, and replaces this screen with the carousel.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { StatusBar, StyleSheet, useWindowDimensions, View } from 'react-native';
import { ResumableZoom } from 'react-native-zoom-toolkit';
import { InfoIcon } from '@/components/ui/headers/InfoIcon';
import { useHeader } from '@/components/ui/headers/useHeader';
import { Loading } from '@/components/ui/Loading';
import { showToast } from '@/components/ui/overlays/showToast';
import { AppColors, AppStyles } from '@/components/ui/theme';
import type { ScreenProps } from '@/core/navigation/params';
import { getHeaderHeight } from '@/core/utils/measures';
import { t } from '@/i18n';
import { getOptimalSize, type Size } from '../imagePreview/getOptimalSize';
import { PictureLayers } from '../imagePreview/PictureLayers';
import { mayShowInFull, usePreviewedFile } from '../imagePreview/usePreviewedFile';
import type { FileRecord } from '../records';

export interface ImagePreviewParams {
  file: FileRecord;
  urlImage?: string;
  urlImagePreview?: string;
  /** A copy on the device, shown instead of both. */
  localUri?: string;
  /**
   * Used only while usePreviewedFile gives no size.
   */
  imageSize?: Partial<Size>;
}

/**
 * Declaration merging adds this route to the shared params, so its name and its params are checked
 * together.
 */
declare module '@/core/navigation/params' {
  interface DeclaredParams {
    imagePreview: ImagePreviewParams;
  }
}

export function ImagePreview({ navigation, route }: ScreenProps<'imagePreview'>) {
  const { file: given, urlImage, urlImagePreview, localUri, imageSize } = route.params;
  const { file, size, isServerFile, cachedRecord, fetchRecord } = usePreviewedFile(given, urlImage, urlImagePreview);
  const [wantsDetails, setWantsDetails] = useState(false);

  // As an effect event it sees the latest cachedRecord, fetchRecord and navigation, without the
  // effect below having to depend on them.
  const showDetails = useEffectEvent(async () => {
    const cached = cachedRecord();
    const outcome = cached ? { ok: true as const, data: cached } : await fetchRecord();
    // Lowered on every outcome. If it stayed true after a failure, another press would set the
    // same value and the effect would not run again.
    setWantsDetails(false);
    // The person may have left during the fetch, and a late replace would then disturb the screen
    // they are on.
    if (!outcome.ok || !navigation.isFocused()) return;
    // A reading can succeed and still bring no record, which is what the toast tells.
    if (outcome.data) navigation.replace('carouselFiles', { files: [outcome.data] });
    else showToast(t('MSG_no_se_ha_podido_obtener_el_fichero'));
  });
  useEffect(() => {
    if (wantsDetails) void showDetails();
  }, [wantsDetails]);

  const color = AppColors.white;
  // For a file that is not on the server, the appended 55 makes the icon about one third opaque
  // (0x55 of 0xff), and a press sets the flag to false, so nothing starts.
  useHeader({
    title: file.nombre,
    color,
    backgroundColor: AppColors.secondary,
    right: <InfoIcon color={isServerFile ? color : `${color}55`} onPress={() => setWantsDetails(isServerFile)} />,
  });

  const { width: screenWidth, height: windowHeight } = useWindowDimensions();
  const headerHeight = getHeaderHeight();
  const screenHeight = windowHeight - headerHeight;
  // The header is taken off the window first: 800 high with a header of 56 leaves 744 for the
  // picture.
  const box = getOptimalSize({ ...(size ?? imageSize), screenWidth, screenHeight, headerHeight });

  // A width or height of zero falls back to the free area. A copy on the device turns the full
  // layer off and serves as the preview. A new key remounts the layers, so no state passes from
  // one picture to the next.
  return (
    <View style={[AppStyles.container, styles.clip]}>
      <StatusBar animated barStyle="light-content" backgroundColor={AppColors.secondary} />
      <ResumableZoom extendGestures>
        <View testID="pictureBox" style={{ width: box.width || screenWidth, height: box.height || screenHeight }}>
          <PictureLayers
            key={localUri ?? urlImage}
            full={!localUri && mayShowInFull(file) ? urlImage : undefined}
            preview={localUri || urlImagePreview}
          />
        </View>
      </ResumableZoom>
      {wantsDetails && !cachedRecord() && <Loading styleWrapper={AppStyles.loadingWrapper} />}
    </View>
  );
}

const styles = StyleSheet.create({ clip: { overflow: 'hidden' } });
