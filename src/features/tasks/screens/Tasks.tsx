import type { ScreenProps } from '@/core/navigation/params';
import { useAppSelector } from '@/core/store/hooks';
import { canCreateTask } from '@/features/activities/ActivityUtils';
import { findPost } from '@/features/activities/activitiesSlice';
import { NewTaskButton, TasksView } from '../components/TasksView';

export function Tasks({ route }: ScreenProps<'tasks'>) {
  const { activity, comment, tasks } = route.params;
  const post = useAppSelector((state) =>
    findPost(state, { idActividad: activity.idActividad, idComentario: comment?.idComentario }),
  );
  const canCreate = (comment && canCreateTask(comment)) || canCreateTask(activity);
  return (
    <>
      <TasksView counted tasks={post ? post.tareas : tasks} />
      {canCreate && <NewTaskButton params={{ activity, comment }} />}
    </>
  );
}
