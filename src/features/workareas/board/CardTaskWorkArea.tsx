/*
 * Draws one task as a bordered card, reading it from the store by `id` and handing the same record
 * to the parts that show it. The board draws it in two places: inside a list's row, and as the
 * copy that follows the finger during a drag.
 */
import { StyleSheet, View } from 'react-native';
import { AppColors } from '@/components/ui/theme';
import { useAppSelector } from '@/core/store/hooks';
import { CardTaskFooter } from '@/features/tasks/components/card/CardTaskFooter';
import { CardTaskHeader } from '@/features/tasks/components/card/CardTaskHeader';
import {
  CardTaskNumSeq,
  CardTaskPriority,
  CardTaskState,
  CardTaskTitle,
  SubtaskMark,
} from '@/features/tasks/components/card/parts';
import { stateColor } from '@/features/tasks/TasksUtils';

/** A task on a board. It takes no presses: the board does. */
export function CardTaskWorkArea({ id }: { id: string }) {
  const task = useAppSelector(({ tasks }) => tasks.tasks[id]);
  // A list may name a task that the store does not hold. The card then draws nothing, while its
  // row still stands in the list.
  if (!task) return null;
  return (
    <View style={[styles.card, { borderColor: stateColor(task.estado?.idEstado) }]}>
      <View style={styles.marks}>
        {!!task.padre && <SubtaskMark />}
        <CardTaskPriority task={task} />
      </View>
      <CardTaskHeader task={task} />
      <CardTaskState task={task} />
      <CardTaskNumSeq task={task} inWorkArea />
      <CardTaskTitle task={task} />
      <CardTaskFooter task={task} inWorkArea />
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    gap: 6,
    marginHorizontal: 8,
    marginVertical: 4,
    padding: 10,
    borderWidth: 2,
    borderRadius: 10,
    backgroundColor: AppColors.white,
  },
  marks: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 6 },
});
