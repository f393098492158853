/*
 * Checks, against the sandbox server, how a task inside a list's answer is merged with the copy in
 * the store. Each row of `LISTS` runs the same two parts: first a list answer that arrives after a
 * newer read of the task, then a shortened list that carries a change the store has not seen.
 */
import { appOnSandbox } from '@test/sandbox';
import { expect, test } from 'vitest';
import type { Thunk } from '@/core/store/store';
import { getActividad } from '@/features/activities/actions/reads';
import { getIncidenceById } from '@/features/incidences/actions/tickets';
import { getTasksByPerson } from '@/features/tasks/actions/panel';
import { getTaskById } from '@/features/tasks/actions/tasks';
import { STATES_IN_ORDER } from '@/features/tasks/columns';
import type { TaskRecord } from '@/features/tasks/records';
import { getWorkAreaBoardItems } from '@/features/workareas/actions';
import { demoTickets } from '../../sandbox/features/incidences/demoTickets';
import { demoTasks } from '../../sandbox/features/tasks/demoTasks';

/**
 * One sandbox serves all the rows, and each row signs in afresh.
 */
const { sandbox, signIn } = await appOnSandbox();

const BOARD = { idAreaTrabajo: 1, idColumna: 10 };
const PANEL = { idsEstados: STATES_IN_ORDER, filtros: { idPersonaAsignada: 1 }, orden: ['-fecha'] };

/** Whatever lists tasks, and the method that brings them. */
const LISTS: [string, string, number, (task: TaskRecord) => Thunk<unknown>][] = [
  ['a board', 'areasTrabajo_getEntidadesDeIdAreaTrabajo', demoTasks.long, () => getWorkAreaBoardItems(BOARD)],
  [
    'an activity',
    'actividades_getActividadesDeIdsActividades',
    demoTasks.long,
    ({ idActividad = '' }) => getActividad({ idActividad }),
  ],
  ['a ticket', 'incidencias_getTickets', demoTasks.ofTicket, () => getIncidenceById({ idTicket: demoTickets.crowded })],
  ['the panel', 'tareas_getTareasDeIdPersona', demoTasks.long, () => getTasksByPerson(PANEL)],
];

test.each(LISTS)('%s brings a task’s missed change, but never an older copy', async (_, method, idTarea, list) => {
  const { dispatch, getState } = await signIn('manager');
  // Puts the task on the board, so that the board's list has it to bring.
  await sandbox.callAs('manager', 'areasTrabajo_addEntidad', { ...BOARD, id: idTarea });
  // With pushes muted, a rename reaches the store only through a read, which is what makes it a
  // missed change.
  sandbox.mutePushes();
  const rename = (titulo: string) =>
    sandbox.callAs('manager', 'tareas_editTarea', { version: 4, marcarReciente: true, idTarea, titulo });
  // Reads the state anew at each call, since an earlier result would not show later changes.
  const task = () => getState().tasks.tasks[idTarea] as TaskRecord;
  await dispatch(getTaskById({ idTarea }));
  // Kept from the full read, to compare after the shortened list has come in.
  const { seguimientos } = task();

  await rename('Uno');
  // Holds one answer of the list's method, so the second call further down goes through.
  const release = sandbox.holdAnswer(method, { times: 1 });
  const before = sandbox.calls(method).length;
  const late = dispatch(list(task()));
  // Waits until the list call has reached the sandbox; otherwise the next rename could come before
  // it and the order under test would be lost.
  await expect.poll(() => sandbox.calls(method).length).toBeGreaterThan(before);
  await rename('Dos');
  // This read brings "Dos" while the list's answer is still held, so that answer comes in last.
  await dispatch(getTaskById({ idTarea }));
  release();
  await late;
  expect(task().titulo).toBe('Dos');

  await rename('Tres');
  // The shortened list must bring the new title "Tres" without wiping the `seguimientos` that the
  // full read had stored.
  sandbox.shortenLists();
  await dispatch(list(task()));
  expect(task()).toMatchObject({ titulo: 'Tres', seguimientos });
});
