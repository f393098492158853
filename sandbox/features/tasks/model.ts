/*
 * Keeps the tasks of a world in one map, with the rules on who sees a task, what a person may do
 * with it and which general state follows from the assignees' states. addTask fills a record from
 * taskDefaults and stores it. Reads on behalf of a person rest on maySee, which in turn asks
 * audienceOf. The objects handed back are the stored ones, so a writer changes the task by
 * changing them in place. A task has its own idEstado besides the one in each assignment;
 * stateByRule derives the first from the others but saves nothing.
 */
import type { Call } from '../../core/feature';
import { refuse } from '../../core/refusal';
import { defineState, type World } from '../../core/world';
import { membersOf } from '../../directory/memberships';
import type { Person } from '../../directory/person';
import { personById } from '../../directory/persons';
import { allEvents } from '../calendar/model';
import type { StoredFile } from '../files/storedFiles';
import { allTickets } from '../incidences/model';
import { groupCircle } from '../nets/model';

export const TASK = 11;
/**
 * The order of the numbers matters: isClosed takes everything above DOING as closed, which
 * includes CANCELLED and DELETED.
 */
export const [PENDING, DOING, UNRESOLVED, RESOLVED, CANCELLED, DELETED] = [1, 2, 3, 4, 5, 6];
/**
 * Distance between the orden values of neighbouring checklist items. Items start at 65536, 131072,
 * 196608, so whole numbers remain free between two of them.
 */
export const ORDER_STEP = 65536;
export const FOR_EVER = -1;
/**
 * Value of idCondicionCompletada that waits for all active assignees. With another value, such as
 * the default 1, the first one to finish closes the task.
 */
const WHEN_ALL_FINISH = 2;

export type Asking = Pick<Call, 'world' | 'me' | 'origin'>;

/**
 * An assignment that has ended stays in the list with its endedAt. The same person can therefore
 * appear twice, once ended and once active.
 */
export type Assignment = { idPersona: number; idEstado: number; endedAt?: number };

export type Item = {
  idOpcion: number;
  orden: number;
  texto: string;
  color: string;
  checked: boolean;
  idPersona: number;
  createdAt: number;
  eliminada?: boolean;
  locked?: boolean;
  /** The task that was made from it. */
  idTareaBloquea?: number;
  form?: { id: number; idActividad: number; idTemplate: number };
};

export type FollowUp = {
  id: number;
  idPersona: number;
  /** With `<mencion>` elements. */
  texto: string;
  fecha: number;
  files: StoredFile[];
  /**
   * Persons for whom this entry is still new. Fetching the task with paraVer takes the reader out.
   */
  unreadBy: Set<number>;
  editedAt?: number;
  automatico?: boolean;
  interno?: boolean;
  answers?: number;
};

/**
 * A function and not a constant, so that each task gets its own sets, maps and arrays. With a
 * shared object, a follower added to one task would show up in the others.
 */
export const taskDefaults = () => ({
  texto: '',
  /** Only where the description is more than its plain text. */
  html: undefined as string | undefined,
  idEstado: PENDING,
  forcedBy: undefined as number | undefined,
  inCharge: undefined as number | undefined,
  followers: new Set<number>(),
  idCondicionCompletada: 1,
  publica: true,
  idTemaTarea: 0,
  idPrioridad: 3,
  idDificultad: 3,
  idImpacto: 3,
  idUnidadTiempoEstimado: 0,
  unidadesTiempoEstimado: 0,
  progreso: 0,
  /** Middays, in UTC. */
  range: undefined as { start: number; end: number } | undefined,
  /** Days, by person. */
  postponed: new Map<number, number>(),
  tags: new Set<string>(),
  idComentario: undefined as string | undefined,
  /** Then `idActividad` is the ticket, and net and group are its scope and section. */
  ofTicket: false,
  idParent: undefined as number | undefined,
  checklist: [] as Item[],
  followUps: [] as FollowUp[],
  deletedFiles: [] as StoredFile[],
  noRecibirNotificaciones: false,
  needsMotive: false,
});

export type Task = ReturnType<typeof taskDefaults> & {
  idTarea: number;
  titulo: string;
  /** Who assigned it. */
  idPersona: number;
  assignments: Assignment[];
  idRed: number;
  idGrupo: number;
  idActividad: number;
  fecha: number;
  changedAt: number;
};

export type NewTask = Partial<Task> &
  Pick<Task, 'titulo' | 'idPersona' | 'assignments' | 'idRed' | 'idGrupo' | 'idActividad'>;

export const allTasks = defineState(() => new Map<number, Task>());

/** Tells nobody. */
export function addTask(world: World, fields: NewTask): Task {
  const fecha = fields.fecha ?? world.clock.now();
  // Given fields win over the defaults, even when their value is undefined, so callers must leave
  // out what they don't mean to set. idTarea comes last because it needs a new number when the
  // given one is missing.
  const task = { ...taskDefaults(), fecha, changedAt: fecha, ...fields, idTarea: fields.idTarea ?? world.newId() };
  allTasks(world).set(task.idTarea, task);
  return task;
}

export const active = (task: Task) => task.assignments.filter(({ endedAt }) => !endedAt);
/**
 * Looks at active assignments only, so someone whose assignment has ended counts as not assigned
 * and can be added again.
 */
export const assignmentOf = (task: Task, idPersona: number) => active(task).find((own) => own.idPersona === idPersona);
export const isClosed = (idEstado: number) => idEstado > DOING;

/**
 * The assigner, the active assignees and the followers, each once, though one person may hold
 * several of these roles.
 */
export const involvedIn = (task: Task) => [
  ...new Set([task.idPersona, ...active(task).map(({ idPersona }) => idPersona), ...task.followers]),
];

/** Those of its group, or the supervisors of its ticket. */
export const neighboursOf = (world: World, task: Task) =>
  task.ofTicket
    ? [...(allTickets(world).get(task.idActividad)?.scope.supervisors ?? [])]
    : membersOf(world, groupCircle(task));

/**
 * A public task adds its neighbours to those involved; a private one stays with those involved.
 */
export const audienceOf = (world: World, task: Task) => [
  ...new Set([...involvedIn(task), ...(task.publica ? neighboursOf(world, task) : [])]),
];

export const maySee = (world: World, task: Task, idPersona: number) =>
  task.idEstado !== DELETED && audienceOf(world, task).includes(idPersona);

export const myTasks = ({ world, me }: Pick<Call, 'world' | 'me'>) =>
  [...allTasks(world).values()].filter((task) => maySee(world, task, me.idPersona));

/**
 * A task that doesn't exist and one the person may not see give the same refusal, so the answer
 * doesn't tell which it was.
 */
export function myTask({ world, me }: Pick<Call, 'world' | 'me'>, idTarea: number) {
  const task = allTasks(world).get(idTarea);
  return task && maySee(world, task, me.idPersona) ? task : refuse('No existe la tarea', { http: 404 });
}

/**
 * Works out the rights from three facts: whether the person assigned the task, whether they are
 * actively assigned, and whether it is still open. A read-only person counts as neither assigner
 * nor assignee, and so gets puedeSerFollower.
 */
export function taskRights(task: Task, me: Person) {
  const writes = !me.soloLectura;
  const owns = writes && task.idPersona === me.idPersona;
  const works = writes && !!assignmentOf(task, me.idPersona);
  const takesPart = owns || works;
  // Open means PENDING or DOING. An assignee can still change their own state on a resolved or
  // unresolved task, but not on a cancelled one.
  const open = !isClosed(task.idEstado);
  return {
    puedeEditar: takesPart && open,
    puedeCrearChecklist: takesPart && open,
    puedeEliminar: owns,
    puedeEscribirSeguimientos: writes,
    puedeEscribirSeguimientosInternos: takesPart,
    puedeSerFollower: !takesPart,
    puedeCambiarEstadoGlobal: owns,
    puedeCambiarEstadoGlobalPendiente: owns,
    puedeCancelarTarea: owns && open,
    puedeCambiarEstadoPersonal: works && task.idEstado !== CANCELLED,
    puedeRecuperarTarea: owns && !open,
    esNecesarioMotivarElCierre: task.needsMotive,
    puedeCrearEnlaces: true,
    puedePonerTags: takesPart,
    puedeAplazar: works && open,
    puedeCrearSubtareas: takesPart && open && !task.ofTicket,
    puedeDuplicarTarea: writes && !task.ofTicket,
    puedeAutoasignar: writes && open && !works,
    puedeYoMeEncargo: works && open && active(task).length > 1 && !task.inCharge,
    puedeQuitarYoMeEncargo: !!task.inCharge && (owns || task.inCharge === me.idPersona),
    puedeCronometrar: takesPart && open,
    puedeVerCronometros: takesPart,
    puedeVerCronometrosOtrasPersonas: owns,
  };
}

export type Right = keyof ReturnType<typeof taskRights>;

/** The general state that the persons' own states add up to. */
export function stateByRule(task: Task) {
  // Ended assignments don't count. With nobody active the result is PENDING, since nothing is
  // finished and nothing has begun.
  const states = active(task).map(({ idEstado }) => idEstado);
  const finished = states.filter(isClosed);
  const isOver =
    finished.length > 0 && (task.idCondicionCompletada !== WHEN_ALL_FINISH || finished.length === states.length);
  // One RESOLVED is enough for the whole: RESOLVED with UNRESOLVED gives RESOLVED, while a lone
  // CANCELLED gives UNRESOLVED. Under WHEN_ALL_FINISH, RESOLVED with DOING has 1 of 2 finished, so
  // it falls through to DOING.
  if (isOver) return finished.includes(RESOLVED) ? RESOLVED : UNRESOLVED;
  return states.some((idEstado) => idEstado !== PENDING) ? DOING : PENDING;
}

/**
 * Events hold the task number as text, hence the String before comparing. The result is a new
 * array, so events can be deleted while looping over it.
 */
export const eventsOf = (world: World, { idTarea }: Task) =>
  [...allEvents(world).values()].filter(
    ({ QuelvaData }) => QuelvaData?.idEntidad === TASK && QuelvaData.id === String(idTarea),
  );

/**
 * Numbers start at 1, which leaves 0, the default idTemaTarea, for a task without one of these
 * topics.
 */
export const TOPICS = ['Diseño', 'Obra', 'Licencias', 'Clientes'].map((nombre, place) => ({
  idTemaTarea: place + 1,
  nombre,
}));

export const assignable = (world: World, ids: Iterable<number>) =>
  [...ids]
    .map((id) => personById(world, id))
    .filter(({ activo, soloLectura, nombre }) => activo && !soloLectura && nombre);
