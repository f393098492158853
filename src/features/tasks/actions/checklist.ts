/*
 * Changes the items of a task's checklist on the server and in the store. Edits, deletions and
 * ticks update the stored item once accepted; additions and moves go through `thenReread` with the
 * task's id. Ticks and reorderings show before the server answers: a tick through a waiting value
 * that is cleared after its request, a reordering through `optimistically` with an undo. Where a
 * request names a lookup, the task is read to tell whether the change was made.
 */
import { onSessionEnd, sessionTimeout } from '@/core/sessionScope';
import type { Thunk } from '@/core/store/store';
import { type Id, sameId } from '@/core/utils/sameId';
import { heard } from '@/service/echoes';
import { found, holds } from '@/service/found';
import { inTurn } from '@/service/inTurn';
import { optimistically } from '@/service/optimistically';
import type { TaskChecklistItemRecord } from '../records';
import type { ChecklistMoveRequest } from '../rules/checklist';
import { tasksSlice } from '../tasksSlice';
import { RECENT, saveTasks } from './taskCall';
import { getTaskById, thenReread } from './tasks';

const { actions } = tasksSlice;

/**
 * `orden` is the item's order before a change; `sortChecklist` returns to it when it undoes.
 */
export type OfItem = { idTarea: string; item: Pick<TaskChecklistItemRecord, 'idOpcion' | 'orden'> };

const paramsOf = ({ idTarea, item: { idOpcion, orden } }: OfItem) => ({ ...RECENT, idTarea, idOpcion, orden });
/**
 * The store's actions say `idOption` where the server says `idOpcion`.
 */
const inStore = ({ idTarea, item }: OfItem) => ({ idTarea, idOption: item.idOpcion });

/**
 * Text alone could match an older item, so the author and creation date must pass `isFresh` too.
 */
const foundItem = (idTarea: string, texto: string) =>
  found(getTaskById({ idTarea }), (task, { isFresh }) =>
    task?.checklist?.some((item) => isFresh(item.persona, item.fechaCreacion) && holds(item, { texto })),
  );

/** Without `antesDe` the item goes to the end. */
export const addChecklistOptionTask = (params: { idTarea: string; texto: string; antesDe?: Id }) =>
  thenReread(
    params.idTarea,
    saveTasks(
      'tareas_addOpcionAChecklist',
      { ...RECENT, ...params },
      { lookUp: heard(undefined, foundItem(params.idTarea, params.texto)) },
    ),
  );

/**
 * Changes the text or the colour, and the same object goes to the server and into the store.
 */
export const editChecklistOptionTask = (of: OfItem, change: { texto: string } | { color: string }) =>
  saveTasks(
    'tareas_editOpcionAChecklist',
    { ...paramsOf(of), ...change },
    {
      store: () => actions.TASKS_EDIT_CHECKLIST_OPTION_SUCCESS({ ...inStore(of), ...change }),
      repeatable: true,
    },
  );

/**
 * For the lookup, an item is gone when it is absent or marked `eliminada`. A task that came
 * without a checklist proves nothing, so it does not count as deleted.
 */
export const deleteChecklistOptionTask = (of: OfItem) =>
  saveTasks('tareas_deleteOpcionAChecklist', paramsOf(of), {
    store: () => actions.TASKS_DELETE_CHECKLIST_OPTION_SUCCESS(inStore(of)),
    repeatable: true,
    lookUp: found(
      getTaskById(of),
      (task) =>
        !!task?.checklist && !task.checklist.some((held) => sameId(held.idOpcion, of.item.idOpcion) && !held.eliminada),
    ),
  });

const checkChecklistOptionTask = (of: OfItem, checked: boolean) =>
  saveTasks(
    checked ? 'tareas_checkOpcionAChecklist' : 'tareas_uncheckOpcionAChecklist',
    { ...paramsOf(of), checked },
    {
      store: () => actions.TASKS_CHECK_CHECKLIST_OPTION_SUCCESS({ ...inStore(of), checked }),
      repeatable: true,
    },
  );

/** The cancellation of each item's last tick. */
const lastTicks = new Map<string, () => void>();
// Keys and cancellations belong to one session and must not reach the next.
onSessionEnd(() => lastTicks.clear());

/** Shows a tick at once and sends it after the pause, unless the item is pressed again. It outlives its screen. */
export const tickChecklistItem =
  (of: OfItem, checked: boolean, pauseMs = 0): Thunk =>
  (dispatch) => {
    // One key for each item of each task, so ticks on different items do not cancel each other.
    const key = `tick:${of.idTarea}:${of.item.idOpcion}`;
    dispatch(actions.TASKS_SET_WAITING_TICK({ ...inStore(of), checked }));
    // Ticking and then unticking within the pause sends only the untick.
    lastTicks.get(key)?.();
    const cancel = sessionTimeout(async () => {
      // The item's key makes a tick and a later untick share one queue.
      await dispatch(inTurn(key, checkChecklistOptionTask(of, checked)));
      // If the item was pressed again during the request, the map holds the newer cancellation.
      // Clearing the waiting tick now would wipe the newer press from the screen.
      if (lastTicks.get(key) !== cancel) return;
      lastTicks.delete(key);
      // Without `checked` the waiting value is cleared, and the stored state shows again.
      dispatch(actions.TASKS_SET_WAITING_TICK(inStore(of)));
    }, pauseMs);
    lastTicks.set(key, cancel);
  };

export const sortChecklist = (of: OfItem, nuevoOrden: number) =>
  optimistically(
    {
      key: `order:${of.idTarea}:${of.item.idOpcion}`,
      show: actions.TASKS_SORT_CHECK_CHECKLIST_OPTION({ ...inStore(of), orden: nuevoOrden }),
      undo: actions.TASKS_SORT_CHECK_CHECKLIST_OPTION({ ...inStore(of), orden: of.item.orden }),
      keepPushed: ['TASKS_GET_TASK_SUCCESS'],
    },
    saveTasks(
      'tareas_reordenarChecklist',
      { ...RECENT, idTarea: of.idTarea, idOpcion: of.item.idOpcion, nuevoOrden },
      {
        // A record that was read meanwhile has the former order.
        store: () => actions.TASKS_SORT_CHECK_CHECKLIST_OPTION({ ...inStore(of), orden: nuevoOrden }),
        repeatable: true,
      },
    ),
  );

/**
 * The ids are sent as one text: 4 and 7 become "4,7".
 */
export const moveItemsChecklist = (idTarea: string, move: ChecklistMoveRequest) =>
  thenReread(
    idTarea,
    saveTasks(
      'tareas_moverItemsChecklist',
      { ...RECENT, idTarea, ...move, idsOpciones: move.idsOpciones.join(',') },
      { repeatable: true },
    ),
  );
