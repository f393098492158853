import type { Thunk } from '@/core/store/store';
import type { Id } from '@/core/utils/sameId';
import { sleep } from '@/core/utils/sleep';
import { rereadActivity } from '@/features/activities/actions/reads';
import { findActivity } from '@/features/activities/activitiesSlice';
import { type CallOptions, DONE, type ServerAction } from '@/service/callServer';
import { inTurn } from '@/service/inTurn';
import { STATES_IN_ORDER, tasksState } from '../columns';
import type { NewTaskFields, TaskChangeFields, TaskPanelAnswerRecord, TaskRecord } from '../records';
import { soundTask, TASK_CHANGES, tasksSlice } from '../tasksSlice';
import { foundTask } from './foundTask';
import { RECENT, readTasks, saveTasks } from './taskCall';

const { actions } = tasksSlice;

export const { TASKS_PANEL_RESET: resetTaskPanel, TASKS_SET_CURRENT_TASKS_PANEL: setCurrentTasksPanel } = actions;

type ReadOptions = Pick<CallOptions<unknown>, 'stillWanted'>;

export type PanelRequest = {
  idsEstados: readonly number[];
  filtros: Record<string, unknown>;
  /** One for each column, or that of the one column asked for. */
  orden: readonly string[];
  soloFollower?: boolean;
  idOffset?: string;
  gettingOneColumn?: boolean;
};

export function getTasksByPerson(request: PanelRequest, options: ReadOptions = {}) {
  const { idsEstados, filtros, orden, soloFollower, idOffset, gettingOneColumn } = request;
  const params = {
    idsEstados: idsEstados.join(','),
    filtros: JSON.stringify(filtros),
    soloTotales: 0,
    orden: orden.join(','),
    numTareas: 20,
    ...(soloFollower && { soloFollower }),
    ...(idOffset && { idOffset }),
  };
  return readTasks('tareas_getTareasDeIdPersona', params, {
    ...options,
    keepPushed: TASK_CHANGES,
    pick: (answer?: TaskPanelAnswerRecord | null) => answer ?? {},
    store: (tasks) =>
      idOffset
        ? actions.TASKS_GET_TASKS_WITH_OFFSET_SUCCESS({ tasks, idState: idsEstados[0] ?? 0 })
        : actions.TASKS_GET_TASKS_SUCCESS({ tasks, states: gettingOneColumn ? idsEstados : STATES_IN_ORDER }),
  });
}

type Asked = {
  idTarea: Id;
  /** Marks its follow-ups as read. */
  paraVer?: 1;
  /** Puts it at the head of its column, if the panel that is open would show it. */
  isNewTask?: boolean;
};

/** Gives nothing for a task that is gone or that the person may not see. */
export const getTaskById = ({ idTarea, paraVer, isNewTask }: Asked) =>
  readTasks(
    'tareas_getTareas',
    { idsTareas: idTarea, ...(paraVer && { paraVer }) },
    {
      keepPushed: TASK_CHANGES,
      pick(answer?: { arrayTareas?: TaskRecord[] } | null): TaskRecord | undefined {
        const [first] = answer?.arrayTareas ?? [];
        if (!first) return undefined;
        const task = soundTask(first);
        const read = paraVer && { seguimientos: task.seguimientos?.map((entry) => ({ ...entry, nuevo: false })) };
        return { ...task, ...read };
      },
      store: (task, { user }) =>
        task && actions.TASKS_GET_TASK_SUCCESS({ task, isNewTask, idUser: user.user?.idPersona }),
    },
  );

const READING_MS = 3000;

/**
 * Writes answer with no record, and their push may never come, so the task is read again. Once the write has held, a
 * reading that fails is no failure, and one that stalls goes on behind: the data is then undefined.
 */
export const thenReread =
  (idTarea: Id, write: ServerAction): ServerAction<TaskRecord | undefined> =>
  async (dispatch) => {
    const written = await dispatch(write);
    if (!written.ok) return written;
    const read = await Promise.race([dispatch(getTaskById({ idTarea })), sleep(READING_MS)]);
    return read?.ok || read?.failure.kind === 'cancelled' ? read : DONE;
  };

/** Has the activity read again, if the store holds it. */
export const markActivity =
  (idActividad: Id | undefined): Thunk =>
  (dispatch, getState) => {
    if (idActividad !== undefined && findActivity(getState(), idActividad)) dispatch(rereadActivity(idActividad));
  };

/** Gives the id of the first task created, if the server tells any. */
export const addTask =
  (fields: NewTaskFields): ServerAction<Id | undefined> =>
  (dispatch) => {
    if (fields.tags) dispatch(actions.TASKS_UPDATE_TAGS({ tags: fields.tags.split(',') }));
    return dispatch(
      saveTasks(
        'tareas_addTarea',
        { ...RECENT, ...fields },
        {
          pick: (answer?: { idsTareas?: Id[] } | null) => answer?.idsTareas?.[0],
          store: () => markActivity(fields.idActividad),
          lookUp: foundTask(fields),
          analytics: true,
        },
      ),
    );
  };

export function changedParams({ idTarea: _, publica, noRecibirNotificaciones, ...fields }: TaskChangeFields) {
  return {
    ...Object.fromEntries(Object.entries(fields).filter(([, value]) => value != null)),
    ...(publica != null && { [publica ? 'setPublica' : 'unsetPublica']: 1 }),
    ...(noRecibirNotificaciones != null && {
      [noRecibirNotificaciones ? 'setNoRecibirNotificaciones' : 'unsetNoRecibirNotificaciones']: true,
    }),
  };
}

export const editTask =
  (changes: TaskChangeFields): ServerAction<TaskRecord | undefined> =>
  async (dispatch, getState) => {
    const { idTarea, addTags } = changes;
    const params = changedParams(changes);
    if (Object.keys(params).length === 0) return { ok: true, data: getState().tasks.tasks[idTarea] };
    if (addTags) dispatch(actions.TASKS_UPDATE_TAGS({ tags: addTags.split(',') }));
    const write = saveTasks('tareas_editTarea', { idTarea, ...RECENT, ...params }, { analytics: true });
    // A tag that is added and removed at once must reach the server in that order.
    return dispatch(thenReread(idTarea, inTurn(`task:${idTarea}`, write)));
  };

export type StateChange = {
  idTarea: string;
  idNuevoEstado?: number;
  idNuevoEstadoPersona?: number;
  volverAPendiente?: true;
  motivacion?: string;
};

export function changeStateTask(change: StateChange): ServerAction {
  const { idTarea, idNuevoEstado } = change;
  const method = 'tareas_changeEstadoTarea';
  if (idNuevoEstado !== tasksState.eliminada) return thenReread(idTarea, saveTasks(method, change));
  return saveTasks(method, change, {
    store: (_, { tasks }) => [
      actions.TASKS_CHANGE_STATE_TASK({ idTask: idTarea, newState: idNuevoEstado }),
      markActivity(tasks.tasks[idTarea]?.esIncidencia ? undefined : tasks.tasks[idTarea]?.idActividad),
    ],
  });
}

/** `dias` is 0 to show it again and -1 to minimise it for good. */
export const postponeTask = (params: { idTarea: string; dias: number }) =>
  thenReread(params.idTarea, saveTasks('tareas_aplazar', params));

type Following = { idTarea: string; idsPersonasFollowers: Id | undefined; addFollower: boolean };

export const followerTask = ({ addFollower, ...params }: Following) =>
  thenReread(params.idTarea, saveTasks(addFollower ? 'tareas_addFollowers' : 'tareas_delFollowers', params));
