import type { ReactNode } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';
import { Backdrop } from '../overlays/Backdrop';
import { ModalLayer } from '../overlays/ModalLayer';
import { useDragAway } from '../overlays/useDragAway';
import { useSlide } from '../overlays/useSlide';
import { useInsets } from '../screen/useInsets';
import { AppColors } from '../theme';

const GRIP_HEIGHT = 24;
const easing = Easing.out(Easing.cubic);

type Props = {
  label: string;
  /** Once false, the sheet slides away and then reports `onHidden`. */
  open: boolean;
  /** Of the content, roughly: how far the sheet slides. */
  height: number;
  /** How far the content is scrolled. It pulls the sheet down only from its top. */
  scrolled?: { current: number };
  /** Of the backdrop. */
  darkness?: number;
  onDismiss: () => void;
  onHidden: () => void;
  children: ReactNode;
};

/** A sheet that rises from the bottom, and that a drag downwards, a tap outside or the system's back dismisses. */
export function BottomSheet({
  label,
  open,
  height: contentHeight,
  scrolled,
  darkness = 0.6,
  onDismiss,
  onHidden,
  children,
}: Props) {
  const insets = useInsets();
  const height = GRIP_HEIGHT + contentHeight + insets.bottom;
  const { progress, translateY } = useSlide({ open, height, duration: 200, easing, onHidden });
  const drag = useDragAway({
    starts: ({ dx, dy }) => (scrolled?.current ?? 0) <= 0 && dy > 6 && dy > Math.abs(dx),
    follow: ({ dy }) => ({ x: 0, y: Math.max(dy, 0) }),
    isAway: ({ dy, vy }) => dy > Math.min(height / 3, 120) || (dy > 30 && vy > 1),
    onAway: onDismiss,
  });

  return (
    <ModalLayer givesWay onClose={onDismiss} label={label}>
      <Backdrop darkness={darkness} progress={progress} onPress={onDismiss} />
      <View style={[styles.bottom, { paddingTop: insets.top }]}>
        <Animated.View
          testID="sliding"
          style={[
            styles.sheet,
            { paddingBottom: insets.bottom, transform: [{ translateY }, { translateY: drag.offset.y }] },
          ]}
          {...drag.handlers}
        >
          <View testID="sheet-grip" style={styles.grip} {...drag.gripHandlers}>
            <View style={styles.gripBar} />
          </View>
          <View style={[styles.content, drag.contentStyle]}>{children}</View>
        </Animated.View>
      </View>
    </ModalLayer>
  );
}

const styles = StyleSheet.create({
  bottom: { flex: 1, alignItems: 'center', justifyContent: 'flex-end', overflow: 'hidden', pointerEvents: 'box-none' },
  sheet: {
    width: '100%',
    maxWidth: 640,
    maxHeight: '90%',
    borderTopLeftRadius: 16,
    borderTopRightRadius: 16,
    backgroundColor: AppColors.white,
    userSelect: 'none',
  },
  grip: { height: GRIP_HEIGHT, alignItems: 'center', justifyContent: 'center' },
  gripBar: { width: 40, height: 5, borderRadius: 3, backgroundColor: AppColors.gray },
  content: { flexShrink: 1 },
});
