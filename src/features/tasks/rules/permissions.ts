/*
 * Answers what a person may do with a task, a checklist item or a file. The rights come ready-made
 * in the `permisos` of each record, and `flag`, `timeFlag` and `itemFlag` turn a right's name into
 * a predicate. The predicates further down combine those rights with the state, the deletion mark
 * or the signed-in person.
 */
import type { PersonRecord } from '@/core/records';
import { sameId } from '@/core/utils/sameId';
import { canMeasureTime as personMeasuresTime } from '@/core/utils/UserUtils';
import { tasksState } from '../columns';
import type {
  ChecklistItemPermission,
  TaskChecklistItemRecord,
  TaskFileRecord,
  TaskPermission,
  TaskRecord,
} from '../records';

/** The signed-in person, if the store holds one. */
export type Person = PersonRecord | null | undefined;

/**
 * A record without `permisos` grants nothing, so a task that came without its rights offers no
 * actions until they are there.
 */
const flag = (name: TaskPermission) => (task: TaskRecord) => !!task.permisos?.[name];
/**
 * Two conditions must hold: the task's own right and the person's ability to measure time. That is
 * why these predicates take the person as a second argument.
 */
const timeFlag = (name: TaskPermission) => (task: TaskRecord, person: Person) =>
  flag(name)(task) && !!personMeasuresTime(person);
const itemFlag = (name: ChecklistItemPermission) => (item: TaskChecklistItemRecord) => !!item.permisos?.[name];

export const canEdit = flag('puedeEditar');
export const canDelete = flag('puedeEliminar');
export const canCreateChecklist = flag('puedeCrearChecklist');
export const canCreateComments = flag('puedeEscribirSeguimientos');
export const canCreateInternalComments = flag('puedeEscribirSeguimientosInternos');
export const canBeFollower = flag('puedeSerFollower');
export const canChangeGeneralState = flag('puedeCambiarEstadoGlobal');
export const canChangeGeneralStateToPending = flag('puedeCambiarEstadoGlobalPendiente');
export const canChangePersonalState = flag('puedeCambiarEstadoPersonal');
export const canCancel = flag('puedeCancelarTarea');
export const canRestoreTask = flag('puedeRecuperarTarea');
export const canPostponeTask = flag('puedeAplazar');
export const needMotiveToCloseTask = flag('esNecesarioMotivarElCierre');
export const canCreateLink = flag('puedeCrearEnlaces');
export const canPutTags = flag('puedePonerTags');
export const canCreateSubTask = flag('puedeCrearSubtareas');
export const canDuplicateTask = flag('puedeDuplicarTarea');
export const canDoTask = flag('puedeYoMeEncargo');
export const canRemoveDoTask = flag('puedeQuitarYoMeEncargo');
export const canMeasureTime = timeFlag('puedeCronometrar');
export const canShowMeasureTime = timeFlag('puedeVerCronometros');
export const canShowMeasureTimeOtherUsers = timeFlag('puedeVerCronometrosOtrasPersonas');

/**
 * Relies on the numeric order of the states: `cancelada` and those numbered above it are final
 * here. A task without a state counts as 0 and passes this check, so the rights decide.
 */
export const canChooseGeneralState = (task: TaskRecord) =>
  (task.estado?.idEstado ?? 0) < tasksState.cancelada && (canChangeGeneralState(task) || canCancel(task));

export const canCreateTasks = (person: Person) => !!person?.permisos?.puedeCrearTareas;

export const canDeleteTaskFile = (file: TaskFileRecord) => !!file.permisos?.puedeEliminarFicheroDesdeTarea;

export const canCheckChecklistItem = itemFlag('puedeChequear');
export const canChangeColorChecklistItem = itemFlag('puedeCambiarColor');
export const canDeleteChecklistItem = itemFlag('puedeEliminar');
export const canCreateSubtaskFromChecklistItem = itemFlag('puedeConvertirSubtarea');
export const canCreateTaskFromChecklistItem = itemFlag('puedeConvertirNuevaTarea');

/**
 * `bloqueado` wins over `puedeEditar`, and a deleted item cannot be edited whatever its rights
 * say.
 */
export const canEditChecklistItem = ({ eliminada, permisos }: TaskChecklistItemRecord) =>
  !eliminada && !permisos?.bloqueado && !!permisos?.puedeEditar;

/**
 * One right out of the five is enough to show the options; ticking is not among them, so an item
 * that can just be ticked shows none.
 */
export const canShowOptionsChecklistItem = (item: TaskChecklistItemRecord) =>
  !item.eliminada &&
  [
    itemFlag('puedeEditar'),
    canChangeColorChecklistItem,
    canCreateTaskFromChecklistItem,
    canCreateSubtaskFromChecklistItem,
    canDeleteChecklistItem,
  ].some((can) => can(item));

/**
 * Without the `u` or `i` flags, `\w` covers ASCII letters, digits and the underscore. 'mi-tag_2'
 * passes; 'año', 'two words' and an empty text do not.
 */
export const isValidNewTag = (text: string) => /^[\w-]+$/.test(text);

export const isFollower = (task: TaskRecord, person: Person) =>
  !!task.personasFollowers?.some(({ idPersona }) => sameId(idPersona, person?.idPersona));
