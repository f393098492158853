import { sameId } from '@/core/utils/sameId';
import type { ByState, PanelId, TaskRecord } from './records';

export const tasksState = {
  pendiente: 1,
  'en-curso': 2,
  'cerrada-no-resuelta': 3,
  'cerrada-resuelta': 4,
  cancelada: 5,
  eliminada: 6,
} as const;

/** Wherever states are listed, resolved comes before unresolved. */
export const STATES_IN_ORDER = [1, 2, 4, 3, 5];

export type Columns = { tasksByState: ByState<string[]>; countTasksByState: ByState<number> };

export const columnOf = ({ tasksByState }: Columns, idTask: string) =>
  STATES_IN_ORDER.find((state) => tasksByState[state]?.includes(idTask));

/** Takes a task out of its column, if it is in one, and puts it at the head of that of `state`, if that has one. */
export function putInColumn(columns: Columns, idTask: string, state: number): Columns {
  const tasksByState = { ...columns.tasksByState };
  const countTasksByState = { ...columns.countTasksByState };
  const from = columnOf(columns, idTask);
  if (from) {
    tasksByState[from] = tasksByState[from]?.filter((id) => id !== idTask);
    countTasksByState[from] = Math.max(0, (countTasksByState[from] ?? 0) - 1);
  }
  if (STATES_IN_ORDER.includes(state)) {
    tasksByState[state] = [idTask, ...(tasksByState[state] ?? [])];
    countTasksByState[state] = (countTasksByState[state] ?? 0) + 1;
  }
  return { tasksByState, countTasksByState };
}

export function showsNewTask(panel: PanelId, task: TaskRecord, idUser: number | undefined) {
  if (panel === 'for-me') return !!task.personasAsignadas?.some(({ idPersona }) => sameId(idPersona, idUser));
  return panel === 'assigned' ? sameId(task.personaAsigna?.idPersona, idUser) : panel === 'my-community';
}
