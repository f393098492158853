/*
 * Draws the time bar of a task: a button that shows whether its stopwatch is running, and one that
 * opens the list of times. It starts or stops nothing itself but tells the parent through
 * `onToggle`.
 */
import { StyleSheet, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { AppColors } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import { useMe } from '@/core/store/hooks';
import { useRunningTime } from '@/features/worktime/useTimes';
import { t } from '@/i18n';
import type { TaskRecord } from '../records';
import { canMeasureTime, canShowMeasureTimeOtherUsers } from '../TasksUtils';

/**
 * `onToggle` gets the state at the moment of the press, not the one wanted: `true` means the
 * stopwatch is running now.
 */
type Props = { task: TaskRecord; showsList: boolean; onToggle: (running: boolean) => void };

export function TaskTime({ task, showsList, onToggle }: Props) {
  const me = useMe();
  const running = !!useRunningTime({ idTarea: task.idTarea });
  // The button's background is this colour with "20" appended, which as hex alpha is 32 of 255,
  // about 13%. Both colours must therefore be six-digit hex.
  const color = running ? AppColors.success : AppColors.darkGray;
  const openList = () =>
    push('times', { idTareaOrSubtarea: task.idTarea, allUsers: canShowMeasureTimeOtherUsers(task, me), paginando: 0 });
  return (
    <View style={styles.bar}>
      {canMeasureTime(task, me) && (
        <Button
          type="clear"
          icon={running ? 'stopwatch' : 'play'}
          title={t(running ? 'MSG_midiendo__TAREAS' : 'MSG_arrancar_cronmetro_short_TAREAS')}
          color={color}
          onPress={() => onToggle(running)}
          style={{ backgroundColor: `${color}20` }}
        />
      )}
      {showsList && <Button title={t('MSG_ver_cronometros')} color={AppColors.link} onPress={openList} />}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', flexWrap: 'wrap', flexGrow: 1, justifyContent: 'space-between', gap: 8 },
});
