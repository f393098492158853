import { appOnSandbox } from '@test/sandbox';
import { expect, test } from 'vitest';
import { getTaskById } from '@/features/tasks/actions/tasks';
import type { TaskFileRecord } from '@/features/tasks/records';
import { getTaskFiles } from '@/features/tasks/TasksUtils';
import { demoTasks } from '../../../sandbox/features/tasks/demoTasks';
import { updateFileName } from './actions';

const { signIn } = await appOnSandbox();

test('a file that is renamed has its new name in the task too', async () => {
  const { dispatch, getState } = await signIn('manager');
  const files = () => getTaskFiles(getState().tasks.tasks[demoTasks.rich] ?? { idTarea: '' });
  await dispatch(getTaskById({ idTarea: demoTasks.rich }));
  const [file] = files();
  await dispatch(updateFileName(file as TaskFileRecord, 'Entrega.pdf'));
  await expect.poll(() => files()[0]?.nombre).toBe('Entrega.pdf');
});
