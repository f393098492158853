/*
 * Holds the tasks of the whole app together with the panel's columns and the catalogues for forms
 * and filters. Lists from the panel, activities and other answers pass through `withTasks`, which
 * lays each record over the held one; the columns keep ids alone. Cases that change one task go
 * through `changeTask`, and `putInColumn` moves its card when the state differs. The cases return
 * new objects for the parts they change and leave the old state untouched, so what did not change
 * keeps its identity.
 */
import type { PersonRecord } from '@/core/records';
import { type Cases, defineSlice, typesOf } from '@/core/store/defineSlice';
import { listOrEmpty } from '@/core/utils/listOrEmpty';
import { overHeld } from '@/core/utils/overHeld';
import { type Id, sameId } from '@/core/utils/sameId';
import type { ActivityRecord } from '@/features/activities/records';
import { keepAlongside } from '@/service/newerChanges';
import { type Columns, columnOf, putInColumn, showsNewTask } from './columns';
import type {
  ByState,
  PanelId,
  TaskChecklistItemRecord,
  TaskFilterNetRecord,
  TaskPanelAnswerRecord,
  TaskRecord,
  TaskTagRecord,
  TaskTemplateRecord,
  TaskTopicRecord,
} from './records';

type ByKey<Value> = Partial<Record<string, Value>>;
type ByScope<Value> = { publicas?: Value; noPublicas?: Value };

/**
 * A record lives once in `tasks`, under its id as text, and the columns point to it by that id. A
 * change to the record therefore shows wherever the task is listed.
 */
export interface TasksState extends Columns {
  tasks: ByKey<TaskRecord>;
  /**
   * Where the next page of each state starts, as the last answer told it; undefined when it told
   * nothing.
   */
  idOffsetByState: ByState<string>;
  currentTasksPanel: PanelId;
  /** Ticks that the server has not confirmed, by task and item. They lie over whatever record comes meanwhile. */
  waitingTicks: ByKey<ByKey<boolean>>;
  /** These three by `placeKey`. */
  topicsByNetGroup: ByKey<TaskTopicRecord[]>;
  assignablePeople: ByKey<PersonRecord[]>;
  templates: ByKey<TaskTemplateRecord[]>;
  tags: TaskTagRecord[];
  usersToFilters: ByScope<PersonRecord[]>;
  netsToFilters: ByScope<TaskFilterNetRecord[]>;
}

/**
 * Serves both as the start and as the result of `TASKS_PANEL_RESET`. What is not listed here, such
 * as the records, waiting ticks and tags, survives a panel reset.
 */
const NO_PANEL = {
  tasksByState: {},
  countTasksByState: {},
  idOffsetByState: {},
  assignablePeople: {},
  currentTasksPanel: 'for-me',
} satisfies Partial<TasksState>;

const initial: TasksState = {
  ...NO_PANEL,
  tasks: {},
  waitingTicks: {},
  topicsByNetGroup: {},
  templates: {},
  tags: [],
  usersToFilters: {},
  netsToFilters: {},
};

export type Place = { idRed: number; idGrupo: number };
type Scope = { mirarPublicas: boolean };
type Answer = { tasks: TaskPanelAnswerRecord };
type OfItem = { idTarea: string; idOption: Id };
type Fetched = { task: TaskRecord; isNewTask?: boolean; idUser?: number };

/**
 * The hyphen keeps places apart: 3 and 12 give '3-12', while 31 and 2 give '31-2'.
 */
export const placeKey = ({ idRed, idGrupo }: Place) => `${idRed}-${idGrupo}`;
export const scopeKey = ({ mirarPublicas }: Scope) => (mirarPublicas ? 'publicas' : 'noPublicas');

const idOf = ({ idTarea }: TaskRecord) => String(idTarea);

/**
 * These fields are read as objects or arrays. `satisfies` makes the compiler reject a name that is
 * not a field of the task.
 */
const LISTS_AND_RECORDS = [
  'estado',
  'permisos',
  'red',
  'grupo',
  'personaAsigna',
  'temaTarea',
  'personasAsignadas',
  'personasFollowers',
  'checklist',
  'tags',
  'seguimientos',
  'ficherosEliminados',
  'ficherosActividadesFormularios',
  'idsMisCronometros',
] as const satisfies (keyof TaskRecord)[];

/** Without the lists and records that came as a plain value, which would take the whole screen away. */
export function soundTask(task: TaskRecord): TaskRecord {
  // Just truthy plain values count as broken: `checklist: 4` becomes undefined, while null and
  // undefined stay as they came. A task with nothing broken is returned as the same object.
  const broken = LISTS_AND_RECORDS.filter((name) => task[name] && typeof task[name] !== 'object');
  return broken.length ? { ...task, ...Object.fromEntries(broken.map((name) => [name, undefined])) } : task;
}

/** Whatever lists tasks puts them here and draws them from here. */
function withTasks(state: TasksState, tasks: readonly TaskRecord[]) {
  // A task without an id is skipped, or it would be stored under the key 'undefined'. If an id
  // comes twice in one answer, the later record wins.
  const changed = tasks.flatMap((task) =>
    task.idTarea ? [[idOf(task), overHeld(state.tasks[task.idTarea], soundTask(task))]] : [],
  );
  // With nothing to store, the state itself goes back, so its readers see no change.
  return changed.length ? { tasks: { ...state.tasks, ...Object.fromEntries(changed) } } : state;
}

/**
 * Tasks hang both from the activity and from its comments, so the two levels are flattened into
 * one list.
 */
const ofActivities = (state: TasksState, activities: readonly ActivityRecord[]) =>
  withTasks(
    state,
    activities.flatMap((activity) =>
      [activity, ...listOrEmpty(activity.comentarios)].flatMap(({ tareas }) => listOrEmpty(tareas)),
    ),
  );

/**
 * A task that is not held leaves the state as it is: a change cannot create a half-filled record.
 * The fields returned by `change` replace the old ones whole, without a deep merge.
 */
function changeTask(state: TasksState, idTarea: string, change: (task: TaskRecord) => Partial<TaskRecord>) {
  const task = state.tasks[idTarea];
  return task ? { tasks: { ...state.tasks, [idTarea]: { ...task, ...change(task) } } } : state;
}

/**
 * Untouched items keep their identity, and a task without a checklist stays without one.
 */
const withItem = (task: TaskRecord, idOption: Id, fields: Partial<TaskChecklistItemRecord>) =>
  task.checklist?.map((item) => (sameId(item.idOpcion, idOption) ? { ...item, ...fields } : item));

const changeItem = (state: TasksState, { idTarea, idOption }: OfItem, fields: Partial<TaskChecklistItemRecord>) =>
  changeTask(state, idTarea, (task) => ({ checklist: withItem(task, idOption, fields) }));

/**
 * Kept apart from the other cases because `TASK_CHANGES` takes its types from here. A new case
 * that changes a single held task belongs in this group, or answers on their way would not take it
 * into account.
 */
const taskChanges = {
  TASKS_GET_TASK_SUCCESS(state, { task, isNewTask, idUser }: Fetched) {
    const id = idOf(task);
    // The record read on its own replaces the held one outright, unlike those in lists, which are
    // laid over it.
    const tasks = { ...state.tasks, [id]: task };
    // A record without a state gives NaN, and its card then stays in the column where it is.
    const [column, idEstado] = [columnOf(state, id), Number(task.estado?.idEstado)];
    // Loaded means that some column exists, even an empty one. Before that, a new task is just
    // stored: placing its card would make a column that was never read.
    const panelIsLoaded = Object.keys(state.tasksByState).length > 0;
    // The record itself moves its card, for the push that tells of the change may never come.
    const moves = column
      ? !!idEstado && column !== idEstado
      : isNewTask && panelIsLoaded && showsNewTask(state.currentTasksPanel, task, idUser);
    // A card held in column 2 whose record says 4 moves to 4; one whose record says 2 stays put.
    return moves ? { tasks, ...putInColumn(state, id, idEstado) } : { tasks };
  },
  // An equal state is left alone, because the bare `{ idEstado }` would drop who set it and
  // whether it was manual. The column part must be spread second: for a task that is not held,
  // `changeTask` returns the whole state, whose old columns would otherwise win.
  TASKS_CHANGE_STATE_TASK: (state, { idTask, newState }: { idTask: string; newState: number }) => ({
    ...changeTask(state, idTask, ({ estado }) =>
      estado?.idEstado === newState ? {} : { estado: { idEstado: newState } },
    ),
    ...(columnOf(state, idTask) && putInColumn(state, idTask, newState)),
  }),
  TASKS_CHECK_CHECKLIST_OPTION_SUCCESS: (state, { checked, ...item }: OfItem & { checked: boolean }) =>
    changeItem(state, item, { checked }),
  // The item is marked and not taken out; `liveItems` in the checklist rules leaves marked ones
  // aside.
  TASKS_DELETE_CHECKLIST_OPTION_SUCCESS: (state, item: OfItem) => changeItem(state, item, { eliminada: true }),
  // An absent or empty colour or text keeps the old value, so this case can replace them but not
  // clear them.
  TASKS_EDIT_CHECKLIST_OPTION_SUCCESS: (
    state,
    { color, texto, ...item }: OfItem & { color?: string; texto?: string },
  ) => changeItem(state, item, { ...(color && { color }), ...(texto && { texto }) }),
  // Sorting in place is harmless here because `withItem` has just made a new array. One item
  // changes its `orden`; if it equals another's, the two keep their present sequence.
  TASKS_SORT_CHECK_CHECKLIST_OPTION: (state, { idTarea, idOption, orden }: OfItem & { orden: number }) =>
    changeTask(state, idTarea, (task) => ({
      checklist: withItem(task, idOption, { orden })?.sort((a, b) => a.orden - b.orden),
    })),
  TASKS_DELETE_COMMENT_SUCCESS: (state, { idTarea, idComment }: { idTarea: string; idComment: Id }) =>
    changeTask(state, idTarea, ({ seguimientos }) => ({
      seguimientos: seguimientos?.filter(({ idSeguimiento }) => !sameId(idSeguimiento, idComment)),
    })),
} satisfies Cases<typeof initial>;

export const tasksSlice = defineSlice(initial, 'TASKS_RESET', {
  ...taskChanges,
  /** The first page of these states' columns. A state that the answer lacks is empty. */
  TASKS_GET_TASKS_SUCCESS(state, { tasks: answer, states }: Answer & { states: readonly number[] }) {
    // Builds an object with one entry per requested state: for states 1 and 2 it gives `{ 1:
    // read(1), 2: read(2) }`.
    const each = <Value>(read: (id: number) => Value) => Object.fromEntries(states.map((id) => [id, read(id)]));
    const pageOf = (id: number) => answer.arrayTareasPorEstado?.[id] ?? [];
    // `withTasks` comes first because it may return the whole state, and the new columns must then
    // lie over the old ones. Columns of states that were not requested stay as they were.
    return {
      ...withTasks(state, states.flatMap(pageOf)),
      tasksByState: { ...state.tasksByState, ...each((id) => pageOf(id).map(idOf)) },
      countTasksByState: { ...state.countTasksByState, ...each((id) => Number(answer.totalPorEstados?.[id] ?? 0)) },
      idOffsetByState: { ...state.idOffsetByState, ...each((id) => answer.idOffsetNextPorEstado?.[id]) },
    };
  },
  TASKS_GET_TASKS_WITH_OFFSET_SUCCESS(state, { tasks: answer, idState }: Answer & { idState: number }) {
    const page = answer.arrayTareasPorEstado?.[idState] ?? [];
    // Pages can overlap when tasks move on the server between two reads. A set keeps the first
    // appearance: a, b followed by b, c gives a, b, c, so no card shows twice.
    const ids = [...new Set([...(state.tasksByState[idState] ?? []), ...page.map(idOf)])];
    return {
      ...withTasks(state, page),
      tasksByState: { ...state.tasksByState, [idState]: ids },
      idOffsetByState: { ...state.idOffsetByState, [idState]: answer.idOffsetNextPorEstado?.[idState] },
    };
  },
  /** From an answer whose call keeps `TASK_CHANGES`. */
  TASKS_ADD_TASKS: (state, { tasks }: { tasks: readonly TaskRecord[] }) => withTasks(state, tasks),
  ACTIVITIES_GET_SUCCESS: (state, { activities }: { activities: ActivityRecord[] }) => ofActivities(state, activities),
  ACTIVITIES_GET_ACTIVITY_SUCCESS: (state, { activity }: { activity: ActivityRecord }) =>
    ofActivities(state, [activity]),

  // Leaving out `checked` lifts the waiting tick: the entry stays with the value undefined. The
  // record itself is not touched here.
  TASKS_SET_WAITING_TICK: ({ waitingTicks }, { idTarea, idOption, checked }: OfItem & { checked?: boolean }) => ({
    waitingTicks: { ...waitingTicks, [idTarea]: { ...waitingTicks[idTarea], [idOption]: checked } },
  }),

  TASKS_GET_TAGS_SUCCESS: (_, { tags }: { tags: TaskTagRecord[] }) => ({ tags }),
  // Takes tags as plain text, such as those just written on a task, and adds the ones not yet in
  // the catalogue. With 'a' held, ['a', 'b', 'b'] adds a single record for 'b'; the held ones keep
  // their other fields.
  TASKS_UPDATE_TAGS(state, { tags }: { tags: string[] }) {
    const unknown = [...new Set(tags)].filter((text) => !state.tags.some(({ tag }) => tag === text));
    return unknown.length ? { tags: [...state.tags, ...unknown.map((tag) => ({ tag }))] } : state;
  },
  // What is left of the payload after taking out the topics is the place, which makes the key.
  // Lists of other places are kept.
  TASKS_GET_TOPICS_SUCCESS: (state, { topics, ...place }: Place & { topics: TaskTopicRecord[] }) => ({
    topicsByNetGroup: { ...state.topicsByNetGroup, [placeKey(place)]: topics },
  }),
  TASKS_GET_ASSIGNABLE_PEOPLE_SUCCESS: (state, { users, ...place }: Place & { users: PersonRecord[] }) => ({
    assignablePeople: { ...state.assignablePeople, [placeKey(place)]: users },
  }),
  TASKS_TEMPLATES_TASK: (state, { templates, ...place }: Place & { templates: TaskTemplateRecord[] }) => ({
    templates: { ...state.templates, [placeKey(place)]: templates },
  }),
  TASKS_USERS_TO_FILTERS: (state, { users, ...scope }: Scope & { users: PersonRecord[] }) => ({
    usersToFilters: { ...state.usersToFilters, [scopeKey(scope)]: users },
  }),
  TASKS_NETS_TO_FILTERS: (state, { nets, ...scope }: Scope & { nets: TaskFilterNetRecord[] }) => ({
    netsToFilters: { ...state.netsToFilters, [scopeKey(scope)]: nets },
  }),

  // The payload already has the shape of that part of the state, so it is returned as it is.
  TASKS_SET_CURRENT_TASKS_PANEL: (_, panel: { currentTasksPanel: PanelId }) => panel,
  // Hands out the same object each time, so nothing may write into it.
  TASKS_PANEL_RESET: () => NO_PANEL,
});

/** What may change a record while an answer that holds it is on its way. */
export const TASK_CHANGES = typesOf(taskChanges);

// The answer for one activity brings task records too, through `ofActivities`, so it is registered
// with the types of change that could happen to a task during the call.
keepAlongside('ACTIVITIES_GET_ACTIVITY_SUCCESS', TASK_CHANGES);
