/*
 * Runs explorer actions in an app connected to the sandbox, for effects that reach the store by a
 * detour: a rename that has to show in the task, and a pushed event that has to mark a file. Both
 * tests load the data first and then poll, because the change may arrive after the awaited call
 * has ended.
 */
import { appOnSandbox } from '@test/sandbox';
import { expect, test } from 'vitest';
import { getTaskById } from '@/features/tasks/actions/tasks';
import type { TaskFileRecord } from '@/features/tasks/records';
import { getTaskFiles } from '@/features/tasks/TasksUtils';
import { demoFileNamed } from '../../../sandbox/features/files/demoFiles';
import { demoNets } from '../../../sandbox/features/nets/demoNets';
import { demoTasks } from '../../../sandbox/features/tasks/demoTasks';
import { getUserFilesNetGroup, updateFileName } from './actions';

const { sandbox, signIn } = await appOnSandbox();

test('a file that is renamed has its new name in the task too', async () => {
  const { dispatch, getState } = await signIn('manager');
  // Reads the store anew on each call, which polling needs; the empty task stands in when the
  // store has none.
  const files = () => getTaskFiles(getState().tasks.tasks[demoTasks.rich] ?? { idTarea: '' });
  await dispatch(getTaskById({ idTarea: demoTasks.rich }));
  const [file] = files();
  await dispatch(updateFileName(file as TaskFileRecord, 'Entrega.pdf'));
  await expect.poll(() => files()[0]?.nombre).toBe('Entrega.pdf');
});

test('a file that is on show is known as analysed once the analysis has ended', async () => {
  const { dispatch, getState } = await signIn('manager');
  const { idFichero } = demoFileNamed(sandbox.world, 'Memoria del proyecto.pdf');
  // The file has to be in `byId` before the push arrives.
  await dispatch(getUserFilesNetGroup({ stillWanted: () => true }, { idRed: demoNets.lake, idsGrupos: 1 }));
  sandbox.push('manager', { tipo: 'fichero', subtipo: 'quirbeado', data: { idFichero, nombre: 'Memoria' } });
  await expect.poll(() => getState().files.byId[idFichero]?.estaQuirbeado).toBe(true);
});
