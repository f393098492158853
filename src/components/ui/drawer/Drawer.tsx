import { type ReactNode, useState } from 'react';
import { Animated, StyleSheet, useWindowDimensions, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import { t } from '@/i18n';
import { swallowClick } from '@/platform/pointer';
import { useDismissKey } from '../gestures/useDismissKey';
import { TOUCH_TARGET, Touchable } from '../Touchable';
import { between, slide, useReveal } from './useReveal';

interface Props {
  open: boolean;
  side: 'left' | 'right';
  width: number;
  /** Mounted while the drawer shows. It brings its own background. */
  panel: ReactNode;
  /**
   * Asked by a tap beside the panel, a swipe towards its edge, and back or Escape; the content is shaded meanwhile.
   * Without it the panel just stands over the content, which stays in use.
   */
  onClose?: () => void;
  children: ReactNode;
}

/** A panel that slides in over its children from one edge: the sidebars and the dock. */
export function Drawer({ open, side, width: wanted, panel, onClose, children }: Props) {
  const width = Math.min(wanted, useWindowDimensions().width - TOUCH_TARGET);
  const outwards = side === 'right' ? 1 : -1;
  const { progress, visible } = useReveal(open);
  const modal = open && !!onClose;
  useDismissKey(modal ? onClose : undefined);

  // The dock beside the home can't be swiped, and does without the gestures' code until it has once been called.
  const [swipeable, setSwipeable] = useState(modal);
  if (modal && !swipeable) setSwipeable(true);

  const swipe = () =>
    Gesture.Pan()
      .runOnJS(true)
      .enabled(modal)
      .activeOffsetX(15 * outwards)
      .failOffsetY([-15, 15])
      .onUpdate(({ translationX }) =>
        progress.setValue(1 - Math.min(1, Math.max(0, (translationX * outwards) / width))),
      )
      .onEnd(({ translationX, velocityX }, completed) => {
        swallowClick();
        slide(progress, 1);
        if (completed && (translationX + velocityX * 0.15) * outwards > width / 3) onClose?.();
      });

  const position = { transform: [{ translateX: between(progress, width * outwards, 0) }] };
  const sliding = visible && (
    <Animated.View testID="sliding" style={[styles.panel, { width, [side]: 0 }, !open && styles.leaving, position]}>
      {panel}
    </Animated.View>
  );

  return (
    <View style={styles.frame}>
      <View aria-hidden={modal} style={styles.content}>
        {children}
      </View>
      {visible && onClose && (
        <Animated.View style={[styles.shade, !open && styles.leaving, { opacity: progress }]}>
          <Touchable
            plain
            label={t('MVL_cerrar_panel')}
            onPress={() => onClose()}
            style={[styles.content, side === 'right' ? { marginRight: width } : { marginLeft: width }]}
          />
        </Animated.View>
      )}
      {sliding && swipeable ? (
        <GestureDetector gesture={swipe()} touchAction="pan-y">
          {sliding}
        </GestureDetector>
      ) : (
        sliding
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { flex: 1, overflow: 'hidden' },
  content: { flex: 1, zIndex: 0 },
  shade: { ...StyleSheet.absoluteFill, backgroundColor: 'rgba(0, 0, 0, 0.45)' },
  panel: { position: 'absolute', top: 0, bottom: 0 },
  leaving: { pointerEvents: 'none' },
});
