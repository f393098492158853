/*
 * Decides which people stand for a task: those assigned, those involved, the one in charge, and
 * the few faces for a small card. Who counts as assigned comes from `activeAssignments`, and
 * `personOf` turns those entries into people. `personInCharge` instead searches the whole
 * `personasAsignadas` list.
 */
import type { PersonRecord } from '@/core/records';
import { sameId } from '@/core/utils/sameId';
import { tasksState } from '../columns';
import type { TaskAssignmentRecord, TaskRecord } from '../records';
import { activeAssignments } from './analysis';

/** Who asked whom: a task, or a form's values in a task's words. */
export type Assigned = Pick<
  TaskRecord,
  'personaAsigna' | 'personasAsignadas' | 'idCondicionCompletada' | 'estado' | 'idPersonaEncargada'
>;

/**
 * An entry without its person still gives a record with the id, so callers can compare and count
 * it.
 */
export const personOf = ({ persona, idPersona }: TaskAssignmentRecord): PersonRecord => persona ?? { idPersona };

export const assignedPeople = (task: Assigned) => activeAssignments(task).map(personOf);

/** Those assigned, led by the assigner when that is somebody else. */
export function involvedPeople(task: Assigned): PersonRecord[] {
  const [assigner, people] = [task.personaAsigna, assignedPeople(task)];
  return !assigner || people.some(({ idPersona }) => sameId(idPersona, assigner.idPersona))
    ? people
    : [assigner, ...people];
}

export function personInCharge(task: Assigned) {
  const entry = task.personasAsignadas?.find(({ idPersona }) => sameId(idPersona, task.idPersonaEncargada));
  return entry?.persona;
}

/** The few faces that best tell how the task stands, and how many more are assigned. */
export function shownPeople(task: Assigned, idUser: number | undefined, limit: number) {
  const { estado, idPersonaEncargada, idCondicionCompletada } = task;
  const active = activeAssignments(task);
  // A manual state without a person falls through to the assigned people.
  const forcer = estado?.manual ? estado.persona : undefined;
  const isDone = ({ idEstado }: TaskAssignmentRecord) => idEstado === tasksState['cerrada-resuelta'];
  // The weights 4, 2 and 1 keep the order strict: having finished outranks being in charge and
  // being the user together, 4 against 3.
  const rank = (entry: TaskAssignmentRecord) =>
    4 * Number(isDone(entry)) +
    2 * Number(sameId(entry.idPersona, idPersonaEncargada)) +
    Number(sameId(entry.idPersona, idUser));
  // The sort works in place, hence the copy, and ties keep their order. With 2, 3, 4, 1, 5
  // assigned, 5 in charge, user 1 and limit 3, this gives 5, 1, 2.
  const first = [...active].sort((a, b) => rank(b) - rank(a)).slice(0, limit);
  const finishers = idCondicionCompletada === 1 ? first.filter(isDone) : [];
  const people = forcer ? [forcer] : (finishers.length ? finishers : first).map(personOf);
  const isOnlyMine = active.length === 1 && sameId(active[0]?.idPersona, idUser);
  return {
    people,
    more: Math.max(0, active.length - people.length),
    forced: !!forcer,
    showsHand: !!idPersonaEncargada && estado?.idEstado === tasksState['en-curso'] && !isOnlyMine,
  };
}
