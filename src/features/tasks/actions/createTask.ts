/*
 * Creates a task, ties it to its activity, comment or parent, and reads it back. The follow-up
 * work starts only when an id is known.
 */
import type { ServerAction } from '@/service/callServer';
import type { NewTaskFields, TaskRecord } from '../records';
import type { NewTaskParams } from '../routes';
import { deleteChecklistOptionTask } from './checklist';
import { addTask, getTaskById } from './tasks';

/** Creates the task where the route's parameters hang it. It gives the record, if that can be read. */
export const createTask =
  (params: NewTaskParams, own: NewTaskFields): ServerAction<TaskRecord | undefined> =>
  async (dispatch) => {
    const { activity, comment, create, createTaskFromChecklistItemTask: replaced } = params;
    // Either route makes a subtask; only the one from a checklist item also sets `idOpcionPadre`.
    const parent = params.createSubtask ?? params.createSubtaskFromChecklistItemTask;
    // The route's ties come after `own` and override it, even when undefined. A duplicate for a
    // new activity keeps the activity and comment of `own`.
    const fields: NewTaskFields = {
      ...own,
      ...(!params.duplicateTask?.createInNewActivity && {
        idComentario: comment?.idComentario,
        idActividad: activity?.idActividad,
      }),
      idTareaPadre: parent?.task.idTarea,
      idOpcionPadre: params.createSubtaskFromChecklistItemTask?.item.idOpcion,
    };
    const made = await (create ? dispatch(create(fields)) : dispatch(addTask(fields)));
    if (!made.ok) return made;
    // The answer may be a record or the bare id.
    const idTarea = typeof made.data === 'object' ? made.data?.idTarea : made.data;
    if (!idTarea) return { ok: true, data: undefined };
    // The item that became a task goes only after the task exists.
    if (replaced) void dispatch(deleteChecklistOptionTask({ idTarea: replaced.task.idTarea, item: replaced.item }));
    // The parent's checklist shows its new link even if no push comes.
    if (parent) void dispatch(getTaskById({ idTarea: parent.task.idTarea }));
    // A failed read still counts as success, as the task was made.
    const read = await dispatch(getTaskById({ idTarea, isNewTask: true }));
    return { ok: true, data: read.ok ? read.data : undefined };
  };
