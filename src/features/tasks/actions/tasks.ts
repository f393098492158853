import type { PersonRecord } from '@/core/records';
import type { RootState, Thunk } from '@/core/store/store';
import { type Id, sameId } from '@/core/utils/sameId';
import { rereadActivity } from '@/features/activities/actions/reads';
import { findActivity } from '@/features/activities/activitiesSlice';
import { DONE, type ServerAction } from '@/service/callServer';
import { heard } from '@/service/echoes';
import { found, holds, newSince } from '@/service/found';
import { inTurn } from '@/service/inTurn';
import { addingTo, soon } from '@/service/soon';
import { tasksState } from '../columns';
import type { NewTaskFields, TaskChangeFields, TaskRecord } from '../records';
import { activeAssignments, filesOfFollowUp } from '../rules/analysis';
import { soundTask, TASK_CHANGES, tasksSlice } from '../tasksSlice';
import { foundTask } from './foundTask';
import { RECENT, readTasks, saveTasks } from './taskCall';

const { actions } = tasksSlice;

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
      pick({ arrayTareas: [first] = [] }: { arrayTareas?: TaskRecord[] } = {}): TaskRecord | undefined {
        if (!first) return undefined;
        const task = soundTask(first);
        const read = paraVer && { seguimientos: task.seguimientos?.map((entry) => ({ ...entry, nuevo: false })) };
        return { ...task, ...read };
      },
      store: (task, { user }) =>
        task && actions.TASKS_GET_TASK_SUCCESS({ task, isNewTask, idUser: user.user?.idPersona }),
    },
  );

/** For the `store` of a change: it shows even while the reading stalls. */
const showInTask =
  (idTarea: string, fieldsOf: (task: TaskRecord, me: PersonRecord) => Partial<TaskRecord>) =>
  (_: unknown, { tasks, user }: RootState) => {
    const task = tasks.tasks[idTarea];
    if (task && user.user) return actions.TASKS_ADD_TASKS({ tasks: [{ ...fieldsOf(task, user.user), idTarea }] });
  };

/**
 * Writes answer with no record, and their push may never come, so the task is read again. Once the write has held, a
 * reading that fails is no failure, and one that stalls goes on behind: the data is then undefined.
 */
export const thenReread =
  (idTarea: Id, write: ServerAction): ServerAction<TaskRecord | undefined> =>
  async (dispatch) => {
    const written = await dispatch(write);
    if (!written.ok) return written;
    const read = await dispatch(soon(getTaskById({ idTarea })));
    return read.ok || read.failure.kind === 'cancelled' ? read : DONE;
  };

/** Has the activity read again, if the store holds it. */
export const markActivity =
  (idActividad: Id | undefined): Thunk =>
  (dispatch, getState) => {
    if (idActividad !== undefined && findActivity(getState(), idActividad)) dispatch(rereadActivity(idActividad));
  };

/** The server tells no time of a follow-up, so the phone must have known the earlier ones. */
export const foundFollowUp = (idTarea: string, texto: string, files: readonly { nombreFichero?: string }[] = []) =>
  found(getTaskById({ idTarea }), (task, { before, isMe }) =>
    newSince(before.tasks.tasks[idTarea]?.seguimientos, task?.seguimientos ?? [], 'idSeguimiento').some(
      ({ persona, ...followUp }) =>
        isMe(persona) && holds(followUp, { texto }) && filesOfFollowUp(followUp).length === files.length,
    ),
  );

export const addingFollowUp = (idTarea: string, write: ServerAction) =>
  thenReread(
    idTarea,
    addingTo(({ tasks }) => tasks.tasks[idTarea]?.seguimientos, getTaskById({ idTarea }), write),
  );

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
          pick: (answer?: { idsTareas?: Id[] }) => answer?.idsTareas?.[0],
          store: () => markActivity(fields.idActividad),
          lookUp: heard(({ idTarea }: { idTarea?: Id }) => idTarea, foundTask(fields)),
          analytics: true,
        },
      ),
    );
  };

export function changedParams({ idTarea: _, publica, noRecibirNotificaciones, ...fields }: TaskChangeFields) {
  return {
    ...Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined)),
    ...(publica !== undefined && { [publica ? 'setPublica' : 'unsetPublica']: 1 }),
    ...(noRecibirNotificaciones !== undefined && {
      [noRecibirNotificaciones ? 'setNoRecibirNotificaciones' : 'unsetNoRecibirNotificaciones']: true,
    }),
  };
}

/** The server may refuse who already has it, and who has taken themselves off the task. */
const foundOwnPart = ({ idTarea, autoasignar, setYoMeEncargo, unsetYoMeEncargo, ...people }: TaskChangeFields) =>
  found(getTaskById({ idTarea }), (task, { isMe }) => {
    const isAssigned = !!task && activeAssignments(task).some(isMe);
    if (people.delIdsPersonasAsignadas?.split(',').some((idPersona) => isMe({ idPersona }))) return !isAssigned;
    if (autoasignar) return isAssigned;
    const isInCharge = isMe({ idPersona: task?.idPersonaEncargada });
    return !!task && (setYoMeEncargo ? isInCharge : !!unsetYoMeEncargo && !isInCharge);
  });

export const editTask =
  (changes: TaskChangeFields): ServerAction<TaskRecord | undefined> =>
  async (dispatch, getState) => {
    const { idTarea, addTags } = changes;
    const params = changedParams(changes);
    if (Object.keys(params).length === 0) return { ok: true, data: getState().tasks.tasks[idTarea] };
    if (addTags) dispatch(actions.TASKS_UPDATE_TAGS({ tags: addTags.split(',') }));
    const write = saveTasks(
      'tareas_editTarea',
      { idTarea, ...RECENT, ...params },
      { analytics: true, repeatable: true, lookUp: foundOwnPart(changes) },
    );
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

const withOwnState =
  ({ idNuevoEstadoPersona: idEstado }: StateChange) =>
  ({ personasAsignadas }: TaskRecord, me: PersonRecord) => ({
    personasAsignadas: personasAsignadas?.map((entry) =>
      sameId(entry.idPersona, me.idPersona) && !entry.fechaFin ? { ...entry, idEstado } : entry,
    ),
  });

/** Nobody cancels or deletes a task twice. One that is gone counts as deleted. */
const foundInState = ({ idTarea, idNuevoEstado }: StateChange) =>
  found(getTaskById({ idTarea }), (task) => sameId(task ? task.estado?.idEstado : tasksState.eliminada, idNuevoEstado));

export function changeStateTask(change: StateChange): ServerAction {
  const { idTarea, idNuevoEstado, motivacion } = change;
  const method = 'tareas_changeEstadoTarea';
  if (idNuevoEstado !== tasksState.eliminada) {
    const write = saveTasks(method, change, {
      store: (answer, state) => {
        if (!idNuevoEstado) return showInTask(idTarea, withOwnState(change))(answer, state);
        // What "pending" leads to only the server knows.
        if (idNuevoEstado !== tasksState.pendiente)
          return actions.TASKS_CHANGE_STATE_TASK({ idTask: idTarea, newState: idNuevoEstado });
      },
      // The reason becomes a follow-up, which must not come twice.
      ...(motivacion
        ? { lookUp: heard(undefined, foundFollowUp(idTarea, motivacion)) }
        : { repeatable: true, lookUp: foundInState(change) }),
    });
    return motivacion ? addingFollowUp(idTarea, write) : thenReread(idTarea, write);
  }
  return saveTasks(method, change, {
    repeatable: true,
    lookUp: foundInState(change),
    store: (_, { tasks }) => [
      actions.TASKS_CHANGE_STATE_TASK({ idTask: idTarea, newState: idNuevoEstado }),
      markActivity(tasks.tasks[idTarea]?.esIncidencia ? undefined : tasks.tasks[idTarea]?.idActividad),
    ],
  });
}

/** `dias` is 0 to show it again and -1 to minimise it for good. */
export const postponeTask = (params: { idTarea: string; dias: number }) =>
  thenReread(
    params.idTarea,
    saveTasks('tareas_aplazar', params, {
      repeatable: true,
      store: showInTask(params.idTarea, () => ({ aplazada: params.dias })),
    }),
  );

type Following = { idTarea: string; idsPersonasFollowers: Id | undefined; addFollower: boolean };

export const followerTask = ({ addFollower, ...params }: Following) =>
  thenReread(
    params.idTarea,
    saveTasks(addFollower ? 'tareas_addFollowers' : 'tareas_delFollowers', params, {
      repeatable: true,
      // Who stops following a private task no longer sees it.
      lookUp: found(getTaskById(params), (task, { isMe }) =>
        task ? task.personasFollowers?.some(isMe) === addFollower : !addFollower,
      ),
      store: showInTask(params.idTarea, ({ personasFollowers = [] }, me) => {
        const others = personasFollowers.filter(({ idPersona }) => !sameId(idPersona, params.idsPersonasFollowers));
        return { personasFollowers: addFollower ? [...others, me] : others };
      }),
    }),
  );
