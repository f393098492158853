/*
 * Shows the running time of a recording and a hint that slides back and forth. It only displays:
 * the start time comes from the parent, and neither the recording nor its cancelling is handled
 * here.
 */
import { useEffect, useState } from 'react';
import { Animated, StyleSheet, Text, View } from 'react-native';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';
import { animationDriver } from '@/platform/animationDriver';
import { recordingTime } from '../chatTimes';

const TICK_MS = 70;

/** Lies over the field while a voice note is recorded. */
export function CancelAudioRecording({ startedAt }: { startedAt: number }) {
  const [elapsed, setElapsed] = useState(0);
  const [translateX] = useState(() => new Animated.Value(0));

  useEffect(() => {
    // Each tick measures from the start time instead of adding up intervals, so late ticks cause
    // no drift.
    const clock = setInterval(() => setElapsed(Date.now() - startedAt), TICK_MS);
    const slide = (toValue: number, duration: number) =>
      Animated.timing(translateX, { toValue, duration, ...animationDriver });
    // One round takes 1.5 seconds: 50 to the left in one second, then back in half a second.
    const hint = Animated.loop(Animated.sequence([slide(-50, 1000), slide(0, 500)]));
    hint.start();
    // Both run until stopped; a new start time would otherwise leave a second clock writing to the
    // same state.
    return () => {
      clearInterval(clock);
      hint.stop();
    };
  }, [startedAt, translateX]);

  return (
    <View style={styles.strip}>
      <View style={styles.dot} />
      <Text role="timer" style={styles.time}>
        {recordingTime(elapsed)}
      </Text>
      <Animated.Text numberOfLines={1} style={[styles.hint, { transform: [{ translateX }] }]}>
        {t('MVL_deslizar_para_cancelar')}
      </Animated.Text>
    </View>
  );
}

const styles = StyleSheet.create({
  strip: {
    ...StyleSheet.absoluteFill,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 8,
    backgroundColor: AppColors.white,
  },
  dot: { width: 15, height: 15, borderRadius: 8, backgroundColor: AppColors.highlight },
  time: { fontSize: 14, fontVariant: ['tabular-nums'], color: AppColors.textPrimary },
  hint: { flex: 1, textAlign: 'right', fontSize: 16, color: AppColors.textSecondary },
});
