/*
 * Shows a task's header and facts, which act through the same operations, and covers the screen
 * while one is busy. A record without `permisos` still shows what it holds, with a notice below
 * that receives `load`.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { AppStyles, pageColumn } from '@/components/ui/theme';
import type { ScreenProps } from '@/core/navigation/params';
import { TaskFacts } from '../components/detail/TaskFacts';
import { TaskInfoHeader } from '../components/detail/TaskInfoHeader';
import { TaskNotLoaded } from '../components/TaskNotLoaded';
import { useTaskOperations } from '../components/useTaskOperations';
import { useTask } from '../hooks';

export function TaskInfo({ navigation, route }: ScreenProps<'taskInfo'>) {
  const { task, load } = useTask(route.params.task);
  // This screen passes a way back to the operations, whereas the panel passes none.
  const { busy, operations } = useTaskOperations(() => navigation.goBack());
  return (
    <View style={AppStyles.container}>
      <TaskInfoHeader task={task} operations={operations} />
      <ScrollView contentContainerStyle={styles.page}>
        <TaskFacts task={task} operations={operations} />
        {!task.permisos && <TaskNotLoaded load={load} />}
      </ScrollView>
      {busy && <BusyCover />}
    </View>
  );
}

const styles = StyleSheet.create({ page: { ...pageColumn, paddingBottom: 32 } });
