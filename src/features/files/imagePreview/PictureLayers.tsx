/*
 * Shows a picture in two layers, the full one below and its preview above, each with its own load
 * state. The preview goes once the full picture has loaded and the handover time has passed. The
 * loading sign stays until either layer has loaded, and the error with its retry appears only when
 * no given layer is loaded or still waiting.
 */
import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import { FastImageQuelva } from '@/components/ui/images/FastImageQuelva';
import { ImageQuelva } from '@/components/ui/images/ImageQuelva';
import { Loading } from '@/components/ui/Loading';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { AppStyles } from '@/components/ui/theme';
import { t } from '@/i18n';

/** The preview stays this long over the loaded picture, so that nothing flickers while that is drawn. */
const HANDOVER_MS = 500;

type Load = 'waiting' | 'loaded' | 'failed';

/** The full picture, when it may be shown, under its quicker preview. */
export function PictureLayers({ full, preview }: { full?: string; preview?: string }) {
  const [fullLoad, setFullLoad] = useState<Load>('waiting');
  const [previewLoad, setPreviewLoad] = useState<Load>('waiting');
  const [handedOver, setHandedOver] = useState(false);

  // Leaving the screen or a change of load state cancels the timer, so no late handover is set.
  useEffect(() => {
    if (fullLoad !== 'loaded') return;
    const timer = setTimeout(() => setHandedOver(true), HANDOVER_MS);
    return () => clearTimeout(timer);
  }, [fullLoad]);

  // With no full picture, or one that failed, the preview simply stays.
  const showsPreview = !!preview && !(full && handedOver);
  // A layer without an address puts a falsy value here, which is neither waiting nor loaded. So a
  // failed preview with no full picture is an error at once, as is having neither address.
  const loads = [full && fullLoad, preview && previewLoad];
  if (!loads.includes('waiting') && !loads.includes('loaded')) {
    // Going back to waiting leaves the error branch, which mounts the images again and so starts
    // their loading anew.
    const retry = () => {
      setFullLoad('waiting');
      setPreviewLoad('waiting');
    };
    const action = { label: t('MVL_volver_a_intentar'), onPress: retry };
    return <EmptyState icon="image" title={t('MVL_error_al_cargar_el_fichero')} action={action} />;
  }

  return (
    <>
      {!!full && (
        <FastImageQuelva
          testID="fullPicture"
          source={{ uri: full }}
          accessibilityLabel={t('MSG_imagen')}
          // It is zoomed far beyond the size of its box.
          allowDownscaling={false}
          onLoad={() => setFullLoad('loaded')}
          onError={() => setFullLoad('failed')}
          style={StyleSheet.absoluteFill}
        />
      )}
      {showsPreview && (
        <ImageQuelva
          testID="previewPicture"
          source={{ uri: preview }}
          resizeMode="contain"
          onLoad={() => setPreviewLoad('loaded')}
          onError={() => setPreviewLoad('failed')}
          style={StyleSheet.absoluteFill}
        />
      )}
      {!loads.includes('loaded') && <Loading styleWrapper={AppStyles.loadingWrapper} />}
    </>
  );
}
