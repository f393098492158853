/*
 * Builds the menus of the board, of a card and of a list, and ties each option to a navigation, a
 * store action or a callback from the caller. Changes to a list go through the caller's `submit`,
 * while removing a card is dispatched directly.
 */
import { confirmDeletion } from '@/components/ui/overlays/confirm';
import { offer, option } from '@/components/ui/sheet/menuEntries';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { push } from '@/core/navigation/navigation';
import type { Thunk } from '@/core/store/store';
import { t } from '@/i18n';
import type { ServerAction } from '@/service/callServer';
import { deleteColumnWorkArea, deleteEntityToWorkArea, moveColumnWorkArea } from '../actions';
import type { WorkAreaColumnRecord, WorkAreaRecord } from '../records';
import { orderAt, shownColumns } from '../WorkAreasUtils';

export const openBoardOptions = (workArea: WorkAreaRecord) =>
  offer([
    option('show-users-work-area', t('MSG_personas_en_el_area_de_trabajo'), 'users', () =>
      push('workAreaUsers', { workArea }),
    ),
  ]);

/**
 * The task is looked up when the option is chosen, not when the menu opens. If the store lacks it,
 * the details open with the id alone.
 */
export const openCardOptions =
  (idAreaTrabajo: number, id: string): Thunk<Promise<void>> =>
  (dispatch, getState) =>
    offer([
      option('show', t('MSG_ver_tarea'), 'square-arrow-up-right', () =>
        push('taskInfo', { task: getState().tasks.tasks[id] ?? { idTarea: id } }),
      ),
      option('delete', t('MSG_quitar_esta_tarea_del_area_de_trabajo'), 'trash-can', () =>
        dispatch(deleteEntityToWorkArea({ idAreaTrabajo, id })),
      ),
    ]);

type Operations = { rename: () => void; submit: (change: ServerAction) => unknown };

/** The options of a list. */
export async function openColumnOptions(
  workArea: WorkAreaRecord,
  { idColumna, orden: ordenAnterior }: WorkAreaColumnRecord,
  { rename, submit }: Operations,
) {
  const list = { idAreaTrabajo: workArea.idAreaTrabajo, idColumna };

  async function move() {
    const columns = shownColumns(workArea);
    const own = columns.findIndex((column) => column.idColumna === idColumna);
    const chosen = await chooseOption(
      columns.map((_, id) => ({ id, name: `${id + 1} ${id === own ? `(${t('MSG_actual')})` : ''}` })),
    );
    // Closing the sheet, or choosing the present position, sends nothing.
    if (!chosen || chosen.id === own) return;
    // The chosen position counts among the other lists, with this one taken out. Moving A to the
    // third place in A, B, C, D leaves B, C, D, and index 2 there falls between C and D, giving B,
    // C, A, D.
    const others = columns.filter((_, index) => index !== own);
    await submit(moveColumnWorkArea({ ...list, orden: orderAt(others, chosen.id), ordenAnterior }));
  }
  async function remove() {
    if (await confirmDeletion(t('MSG_atencion'), t('MSG_eliminar_lista__KANBAN')))
      await submit(deleteColumnWorkArea(list));
  }

  await offer([
    option('edit', t('MSG_cambiar_nombre'), 'pen-to-square', rename),
    option('move', t('MSG_mover_la_columna'), 'arrows-up-down-left-right', move),
    option('delete', t('MSG_eliminar_lista__KANBAN'), 'trash-can-list', remove),
  ]);
}
