/*
 * Plays a timed celebration in a modal layer and then closes it. A single animated value runs from
 * 0 to 1, and the cake's size and the position and turn of the confetti are all interpolated from
 * it, so they cannot drift apart.
 */
import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, useWindowDimensions, View } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { ModalLayer } from '@/components/ui/overlays/ModalLayer';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';
import { animationDriver } from '@/platform/animationDriver';

const DURATION_MS = 4000;
const COLORS = [
  AppColors.highlight,
  AppColors.warning,
  AppColors.success,
  AppColors.buttonBlue,
  AppColors.buttonDeepPurple,
];

// Steps by irrational numbers scatter the pieces evenly, and the same way each time.
const CONFETTI = Array.from({ length: 60 }, (_, id) => ({
  id,
  across: (id * 0.618) % 1,
  start: ((id * 0.414) % 1) * 0.5,
  color: COLORS[id % COLORS.length],
}));

/** Confetti falls once over a birthday cake. */
export function ModalCelebrationMood({ onCloseModal }: { onCloseModal: () => void }) {
  const { width, height } = useWindowDimensions();
  const [progress] = useState(() => new Animated.Value(0));
  // Stopping the run on unmount reports finished as false, so onCloseModal is not called a second
  // time after an early close. A new onCloseModal function would stop the run and start another,
  // so callers should pass a stable one.
  useEffect(() => {
    const run = Animated.timing(progress, {
      toValue: 1,
      duration: DURATION_MS,
      easing: Easing.linear,
      ...animationDriver,
    });
    run.start(({ finished }) => finished && onCloseModal());
    return run.stop;
  }, [progress, onCloseModal]);

  // Over 4000 ms the cake overshoots to 1.15 at 480 ms, settles at 720 ms and shrinks away from
  // 3680 ms.
  const scale = progress.interpolate({ inputRange: [0, 0.12, 0.18, 0.92, 1], outputRange: [0, 1.15, 1, 1, 0] });
  return (
    <ModalLayer onClose={onCloseModal} label={t('MSG_hoy_es_mi_cumpleanos')}>
      <View testID="celebration" style={styles.veil}>
        <Animated.View style={{ transform: [{ scale }] }}>
          <Icon name="birthday-cake" solid size={140} color={AppColors.warning} />
        </Animated.View>
        {CONFETTI.map(({ id, across, start, color }) => {
          // A start is below 0.5, so a fall ends before the run does. Piece 1 starts at 0.207 and
          // falls from 828 to 2828 ms. Outside its range the value is extrapolated, which keeps a
          // waiting piece above the screen.
          const inputRange = [start, start + 0.5];
          const transform = [
            { translateY: progress.interpolate({ inputRange, outputRange: [0, height + 40] }) },
            { rotate: progress.interpolate({ inputRange, outputRange: ['0deg', `${id % 2 ? 720 : -540}deg`] }) },
          ];
          return (
            <Animated.View
              key={id}
              style={[styles.piece, { left: across * width, backgroundColor: color, transform }]}
            />
          );
        })}
      </View>
    </ModalLayer>
  );
}

const styles = StyleSheet.create({
  veil: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    backgroundColor: 'rgba(23, 23, 23, 0.7)',
  },
  piece: { position: 'absolute', top: -20, width: 8, height: 14, borderRadius: 2 },
});
