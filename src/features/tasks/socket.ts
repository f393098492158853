/*
 * Keeps the held tasks in step with the server's pushes. Events about a task that the store does
 * not hold are dropped by `ifHeld`, except for new tasks, which just mark their activity. The
 * others lead to a fresh read of the task, usually after a pause.
 */
import { onSessionEnd, sessionTimeout } from '@/core/sessionScope';
import type { Dispatch } from '@/core/store/store';
import { createRereads } from '@/core/utils/rereads';
import type { Id } from '@/core/utils/sameId';
import { defineHandler, type SocketHandler } from '@/service/socket/defineHandler';
import { getTaskById, markActivity } from './actions/tasks';
import { tasksState } from './columns';
import { tasksSlice } from './tasksSlice';

type Event = { idTarea: Id; idActividad?: Id; operacion?: string; idNuevoEstado?: number };

/** One change often makes several events: the task is read once they have stopped. */
const REFETCH_PAUSE_MS = 1000;

const reread = createRereads();
/**
 * Holds the cancel function of each waiting read, by task; the end of the session empties it.
 */
const pauses = new Map<string, () => void>();
onSessionEnd(() => pauses.clear());

const refetch = ({ idTarea }: Event, dispatch: Dispatch) => reread(idTarea, () => dispatch(getTaskById({ idTarea })));

function refetchLater(event: Event, dispatch: Dispatch) {
  // As text, 12 and '12' share one pause.
  const id = String(event.idTarea);
  // Each event restarts the pause: events at 0, 400 and 900 ms lead to one read at 1900 ms.
  pauses.get(id)?.();
  const cancel = sessionTimeout(() => {
    pauses.delete(id);
    void refetch(event, dispatch);
  }, REFETCH_PAUSE_MS);
  pauses.set(id, cancel);
}

const ifHeld =
  (handle: (event: Event, dispatch: Dispatch) => unknown): SocketHandler<Event> =>
  ({ data }, { tasks }, dispatch) => {
    if (data && tasks.tasks[data.idTarea]) handle(data, dispatch);
  };

const nuevaTarea: SocketHandler<Event> = ({ data }, _, dispatch) => dispatch(markActivity(data?.idActividad));

/**
 * Adding or editing a checklist item reads at once; its other operations wait.
 */
export const manageTasksMessages = defineHandler('TAREAS', {
  nuevaTarea,
  editada: ifHeld(refetchLater),
  nuevoSeguimiento: ifHeld(refetchLater),
  editSeguimiento: ifHeld(refetchLater),
  seguimientoEliminado: ifHeld(refetchLater),
  cambioAplazar: ifHeld(refetchLater),
  checklistModificado: ifHeld((event, dispatch) =>
    (event.operacion === 'add' || event.operacion === 'edit' ? refetch : refetchLater)(event, dispatch),
  ),
  cambioEstado: ifHeld((event, dispatch) => {
    // A missing state gives NaN, which skips the state change below and leaves just the read.
    const newState = Number(event.idNuevoEstado);
    // A deleted task is not read again.
    if (newState === tasksState.eliminada) dispatch(markActivity(event.idActividad));
    else refetchLater(event, dispatch);
    // The card moves now, ahead of the paused read.
    if (newState) dispatch(tasksSlice.actions.TASKS_CHANGE_STATE_TASK({ idTask: String(event.idTarea), newState }));
  }),
});
