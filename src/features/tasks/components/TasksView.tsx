/*
 * Lists given tasks as cards and offers the button that opens the form for a new one. The parent's
 * records decide which tasks are listed and in what order, while the store's version, where there
 * is one, decides whether a task counts as deleted. One set of operations from `useTaskOperations`
 * serves all the cards, and its `busy` covers the view.
 */
import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { shallowEqual } from 'react-redux';
import { BusyCover } from '@/components/ui/BusyCover';
import { FloatingActionButton } from '@/components/ui/layout/FloatingActionButton';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { useLoad } from '@/components/ui/screen/useLoad';
import { AppColors, AppStyles, pageColumn } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import { useAppSelector } from '@/core/store/hooks';
import { t } from '@/i18n';
import { getTagsTasks } from '../actions/catalogues';
import { tasksState } from '../columns';
import type { TaskRecord } from '../records';
import type { NewTaskParams } from '../routes';
import { CardTask } from './card/CardTask';
import { useTaskOperations } from './useTaskOperations';

const NONE: TaskRecord[] = [];
/**
 * Skips a card whose props are unchanged when the list renders again. The card still follows its
 * own task, as it reads it from the store by id.
 */
const Card = memo(CardTask);

/** The tasks of an activity, a comment or a ticket, each as the store has it. */
export function TasksView({ tasks = NONE, counted }: { tasks?: readonly TaskRecord[]; counted?: boolean }) {
  const { busy, operations } = useTaskOperations();
  // A task given in state 1 that the store holds in state 6 is left out, so deleting it elsewhere
  // removes its card. `filter` makes a new array on each run; without `shallowEqual` any change in
  // the store would render the whole list again.
  const shown = useAppSelector(
    (state) =>
      tasks.filter((task) => (state.tasks.tasks[task.idTarea] ?? task).estado?.idEstado !== tasksState.eliminada),
    shallowEqual,
  );
  useLoad(getTagsTasks);

  // Counts what is left after the deleted ones are dropped: three given and one deleted show 2. It
  // is the list's header, so an empty list shows no count.
  const count = <Text role="heading" style={styles.count}>{`${t('MVL_tareas_disponibles')}: ${shown.length}`}</Text>;
  return (
    <View style={AppStyles.container}>
      {shown.length === 0 ? (
        <EmptyState icon="check" title={t('MVL_no_hay_tareas')} />
      ) : (
        <List
          data={shown}
          keyExtractor={({ idTarea }) => idTarea}
          renderItem={({ item }) => <Card id={item.idTarea} given={item} operations={operations} />}
          initialNumToRender={4}
          windowSize={5}
          ListHeaderComponent={counted ? count : null}
          ListFooterComponent={ListFinalMark}
          contentContainerStyle={styles.list}
        />
      )}
      {busy && <BusyCover />}
    </View>
  );
}

export function NewTaskButton({ params }: { params?: NewTaskParams }) {
  return (
    <FloatingActionButton
      label={t('MSG_nueva_tarea__TAREAS')}
      buttonColor={AppColors.taskColor}
      icon={{ name: 'check', color: AppColors.white, size: 25 }}
      onPress={() => push('newTask', params)}
    />
  );
}

const styles = StyleSheet.create({
  list: { ...pageColumn, paddingTop: 6, paddingBottom: 60 },
  count: { padding: 10, fontSize: 18, fontWeight: 'bold', textAlign: 'center', color: AppColors.highlight },
});
