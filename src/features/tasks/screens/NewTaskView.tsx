/*
 * Opens the task pages on a task given in the route, or the creation screen when there is none.
 */
import type { ScreenProps } from '@/core/navigation/params';
import { TaskCreation } from '../editor/TaskCreation';
import { TaskPages } from '../editor/TaskPages';

export function NewTaskView(props: ScreenProps<'newTask'>) {
  const task = props.route.params?.task;
  return task ? <TaskPages given={task} close={() => props.navigation.goBack()} /> : <TaskCreation {...props} />;
}
