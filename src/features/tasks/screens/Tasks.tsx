/*
 * Lists the tasks of an activity or a comment, preferring those of the opened post to those in the
 * route.
 */
import type { ScreenProps } from '@/core/navigation/params';
import { canCreateTask } from '@/features/activities/ActivityUtils';
import { useOpenPost } from '@/features/activities/useOpenPost';
import { NewTaskButton, TasksView } from '../components/TasksView';

export function Tasks({ route }: ScreenProps<'tasks'>) {
  const { activity, comment, tasks } = route.params;
  const post = useOpenPost(route.params);
  // A right on either one is enough, and the comment may be absent.
  const canCreate = (comment && canCreateTask(comment)) || canCreateTask(activity);
  return (
    <>
      <TasksView counted tasks={post ? post.tareas : tasks} />
      {canCreate && <NewTaskButton params={{ activity, comment }} />}
    </>
  );
}
