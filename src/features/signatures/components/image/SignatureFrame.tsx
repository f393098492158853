/*
 * Shows a signature in a dashed frame, below a button that opens the drawing screen. It keeps no
 * state of its own: the caller gives the picture and the load, and the frame shows the picture,
 * the state of the load, or a note that there is no signature yet.
 */
import { Image, StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import type { Load } from '@/components/ui/screen/useLoad';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { navigate } from '@/core/navigation/navigation';
import { t } from '@/i18n';

/** The person's signature, under the button to draw another. */
export function SignatureFrame({ image, load }: { image?: string | null; load: Load & { loading: boolean } }) {
  // The order of the cases matters. A picture wins over the load, so one that was just picked
  // shows even if the stored one is still loading or has failed. The note appears only when the
  // load is neither running nor failed.
  return (
    <>
      <Button
        title={t('MSG_dibujar_nueva_firma')}
        icon="pencil"
        onPress={() => navigate('signatureDrawer')}
        style={styles.draw}
      />
      <View style={[AppStyles.containerCentered, styles.frame]}>
        {image ? (
          <Image
            role="img"
            accessibilityLabel={t('MSG_mi_firma')}
            source={{ uri: image }}
            resizeMode="contain"
            style={styles.image}
          />
        ) : load.loading || load.failure ? (
          <NotLoaded load={load} icon="signature" failureText={t('MVL_error_al_cargar_el_fichero')} />
        ) : (
          <Text style={styles.missing}>{t('MVL_todavia_no_ha_anadido_una_firma')}</Text>
        )}
      </View>
    </>
  );
}

/**
 * The frame's `minHeight` is the image's 250 plus twice the padding of 10 and twice the border of
 * 2, which makes 274, so the frame does not grow when the picture arrives.
 */
const styles = StyleSheet.create({
  draw: { alignSelf: 'center' },
  frame: {
    alignSelf: 'center',
    width: '85%',
    maxWidth: 620,
    minHeight: 274,
    margin: 16,
    padding: 10,
    borderWidth: 2,
    borderStyle: 'dashed',
    borderRadius: 10,
    borderColor: AppColors.gray,
  },
  image: { alignSelf: 'stretch', height: 250 },
  missing: {
    paddingHorizontal: 12,
    paddingVertical: 6,
    borderRadius: 6,
    fontSize: 15,
    color: AppColors.white,
    backgroundColor: AppColors.error,
  },
});
