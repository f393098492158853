/*
 * Keeps a box on the screen for longer than its `open` flag, so that it can slide out before it is
 * removed. `Select` decides whether anything is mounted, and `SlidingBox` runs the movement and
 * reports its end through `onHidden`. Pressing the backdrop or the cancel button only calls
 * `handleClose`; the box moves once the owner clears `open`.
 */
import { type ReactNode, useState } from 'react';
import { Animated, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { Backdrop } from '@/components/ui/overlays/Backdrop';
import { ModalLayer } from '@/components/ui/overlays/ModalLayer';
import { useSlide } from '@/components/ui/overlays/useSlide';
import { useInsets } from '@/components/ui/screen/useInsets';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors, AppFonts } from '@/components/ui/theme';
import { t } from '@/i18n';

/**
 * Both the limit on the box's height and, with the bottom inset, the distance it slides: a box of
 * any allowed height gets fully out of view.
 */
const MOST_HEIGHT = 500;

type Props = {
  open: boolean;
  /** Asked by back and the backdrop, and told again once the box has left. */
  handleClose: () => void;
  children: ReactNode;
};

/** A box as high as its content that slides up from the bottom over a dark backdrop. */
export function Select(props: Props) {
  const [mounted, setMounted] = useState(props.open);
  // Only the turn to true is followed here. When `open` turns false, `mounted` stays true until
  // `onHidden`, or the box would vanish without sliding.
  if (props.open && !mounted) setMounted(true);
  if (!mounted) return null;
  const onHidden = () => {
    setMounted(false);
    // The owner has usually cleared `open` by now, so its `handleClose` must bear a second call.
    props.handleClose();
  };
  return <SlidingBox {...props} onHidden={onHidden} />;
}

function SlidingBox({ open, handleClose, children, onHidden }: Props & { onHidden: () => void }) {
  const insets = useInsets();
  const window = useWindowDimensions();
  // Nine tenths of an upright window, seven tenths of a wide one, in whole units: 375 by 800 gives
  // 337, 800 by 375 gives 560.
  const width = Math.trunc(window.width * (window.width > window.height ? 0.7 : 0.9));
  const { progress, translateY } = useSlide({ open, height: MOST_HEIGHT + insets.bottom, duration: 150, onHidden });
  return (
    <ModalLayer givesWay onClose={handleClose} label={t('MSG_opciones')}>
      <Backdrop darkness={0.7} progress={progress} onPress={handleClose} />
      <View style={[styles.bottom, { paddingTop: insets.top + 10, paddingBottom: insets.bottom }]}>
        <Animated.View
          testID="sliding"
          style={[styles.box, !open && styles.leaving, { width, transform: [{ translateY }] }]}
        >
          {children}
        </Animated.View>
      </View>
    </ModalLayer>
  );
}

export function SelectButton({ handleClose }: Pick<Props, 'handleClose'>) {
  return (
    <Touchable label={t('MVL_cancelar')} onPress={() => handleClose()} style={styles.cancel}>
      <Text style={styles.cancelText}>{t('MVL_cancelar')}</Text>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  bottom: { flex: 1, alignItems: 'center', justifyContent: 'flex-end', overflow: 'hidden', pointerEvents: 'box-none' },
  box: { flexShrink: 1, maxHeight: MOST_HEIGHT },
  leaving: { pointerEvents: 'none' },
  cancel: { height: 50, marginTop: 5, marginBottom: 10, borderRadius: 15, backgroundColor: AppColors.white },
  cancelText: {
    ...AppFonts.base,
    fontSize: 20,
    lineHeight: 26,
    fontWeight: 'bold',
    textAlign: 'center',
    color: AppColors.primary,
  },
});
