import { StyleSheet, Text, View } from 'react-native';
import { Badge } from '@/components/ui/Badge';
import { AppColors } from '@/components/ui/theme';
import { useAppSelector } from '@/core/store/hooks';
import { priorityColor, stateColor, tasksPriority } from '@/features/tasks/TasksUtils';
import { t } from '@/i18n';
import type { WorkAreaItemRecord } from '../records';

/** A task on a board. It takes no presses: the board does. */
export function CardTaskWorkArea({ task: listed }: { task: WorkAreaItemRecord }) {
  // The task may have been changed in its detail since its list was read.
  const task = useAppSelector(({ tasks }) => {
    const held = tasks.tasks[listed.idTarea];
    return held && (held.updatedTask ?? 0) > (listed.updatedTask ?? 0) ? held : listed;
  });
  const priority = task.prioridad?.idPrioridad ?? 0;
  const color = priorityColor(priority);
  return (
    <View style={[styles.card, { borderColor: stateColor(task.estado?.idEstado) }]}>
      <View style={styles.marks}>
        <Text style={[styles.priority, { color }]}>{`${t('MSG_prioridad')}: ${tasksPriority[priority] ?? ''}`}</Text>
        <Badge value={priority} size={18} color={color} />
      </View>
      {!!task.padre && <Text style={styles.subtask}>{t('MSG_subtarea__TAREAS')}</Text>}
      <Text style={styles.title}>{task.titulo}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    gap: 6,
    minHeight: 110,
    marginHorizontal: 8,
    marginVertical: 4,
    padding: 10,
    borderWidth: 2,
    borderRadius: 8,
    backgroundColor: AppColors.white,
  },
  marks: { flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end', gap: 6 },
  priority: { fontSize: 12, fontWeight: '500' },
  subtask: {
    alignSelf: 'flex-end',
    paddingHorizontal: 6,
    borderRadius: 4,
    fontSize: 12,
    fontStyle: 'italic',
    color: AppColors.taskSubtaskInfoText,
    backgroundColor: AppColors.taskSubtaskInfoBg,
  },
  title: { fontSize: 15, color: AppColors.textPrimary },
});
