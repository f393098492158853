/*
 * Shows a running count, recomputed from the clock at each render rather than added up, so a late
 * render loses no time. The start is a moment in text form, while the finished total comes in
 * seconds.
 */
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { AppColors } from '@/components/ui/theme';
import { useNow } from '@/components/ui/useNow';
import { stopwatchDuration } from '@/core/utils/durations';
import type { ChronometerRecord } from '../records';
import { instantOf } from '../timeTexts';

type Props = Pick<ChronometerRecord, 'startedAt' | 'duration'> & { style?: StyleProp<ViewStyle> };

/** The run in progress, and under it the total with the finished runs. */
export function CounterDuration({ startedAt, duration = 0, style }: Props) {
  const now = useNow();
  // A start that can't be read falls back to now, and one in the future is clamped, so both show
  // zero. Started 5 s ago with a duration of 60, the lines get 5000 and 65000 ms.
  const elapsed = Math.max(0, now - (instantOf(startedAt) || now));
  return (
    <View role="timer" style={[styles.counter, style]}>
      <Text style={styles.elapsed}>{stopwatchDuration(elapsed)}</Text>
      <Text style={styles.total}>{stopwatchDuration(elapsed + duration * 1000)}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  counter: { alignItems: 'center' },
  elapsed: { fontSize: 18, fontWeight: '500', fontVariant: ['tabular-nums'], color: AppColors.timesColor },
  total: { fontSize: 12, fontVariant: ['tabular-nums'], color: AppColors.closeIconColor },
});
