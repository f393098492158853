/*
 * Provides the two layers that the assistant's screen lays over its conversation. One is a real
 * modal with a long answer as HTML, which can be scrolled, selected and closed. The other is a
 * passive sign that the microphone is listening; it has no controls, and whoever renders it
 * decides when it goes.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { HTMLRender } from '@/components/editor/html/HTMLRender';
import { CircleIcon } from '@/components/ui/badges/CircleIcon';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { useInsets } from '@/components/ui/screen/useInsets';
import { AppColors, AppStyles, pageColumn } from '@/components/ui/theme';
import { t } from '@/i18n';
import { Pulse } from '@/platform/Pulse';
import { withColoredHeadings } from '../outcome';

/** An answer that is too long for the conversation. */
export function AssistantTextInfoModal({ text, onCloseModal }: { text: string; onCloseModal: () => void }) {
  // Added to the padding below the text, so that its end scrolls clear of the screen's edge: an
  // inset of 34 gives 50.
  const { bottom } = useInsets();
  const title = t('MSG_quirbo_informa');
  return (
    <AppModal label={title} onClose={onCloseModal}>
      <HeaderModal title={title} onCloseModal={onCloseModal} />
      <ScrollView contentContainerStyle={[pageColumn, { padding: 16, paddingBottom: 16 + bottom }]}>
        <HTMLRender text={withColoredHeadings(text)} selectable />
      </ScrollView>
    </AppModal>
  );
}

/** It lies over the screen without being a modal, which would take the touch away from the microphone button. */
export function ListeningOverlay() {
  // The whole layer ignores touches through the backdrop's `pointerEvents`. The finger is still
  // holding the microphone button beneath, and its release is what ends the listening.
  return (
    <View style={[StyleSheet.absoluteFill, AppStyles.containerCentered, styles.backdrop]}>
      <View role="status" style={[AppStyles.containerCentered, styles.box]}>
        <Text style={styles.text}>{t('MVL_estoy_escuchando')}</Text>
        <View style={styles.wave}>
          <Pulse active>
            <View style={[AppStyles.containerCentered, styles.ring]}>
              <CircleIcon
                name="microphone"
                solid
                size={90}
                color={AppColors.white}
                backgroundColor={AppColors.highlight}
              />
            </View>
          </Pulse>
        </View>
      </View>
    </View>
  );
}

/**
 * The ring's radius is half its side, which makes it a circle. Its colour gets two hex digits of
 * opacity, about 15%, so `highlight` has to be a six-digit hex colour. The box is 400 high but
 * shrinks to 70% of a low screen.
 */
const styles = StyleSheet.create({
  backdrop: { pointerEvents: 'none', backgroundColor: AppColors.actionButtonOpacity },
  box: {
    width: '90%',
    maxWidth: 400,
    height: 400,
    maxHeight: '70%',
    gap: 40,
    borderRadius: 16,
    backgroundColor: AppColors.white,
  },
  text: { fontSize: 23, color: AppColors.highlight },
  wave: { width: 150, height: 150 },
  ring: { width: 150, height: 150, borderRadius: 75, backgroundColor: `${AppColors.highlight}26` },
});
