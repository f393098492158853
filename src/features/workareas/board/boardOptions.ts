import { confirmDeletion } from '@/components/ui/overlays/confirm';
import { menuIcon } from '@/components/ui/sheet/menuEntries';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { push } from '@/core/navigation/navigation';
import type { Thunk } from '@/core/store/store';
import { t } from '@/i18n';
import type { ServerAction } from '@/service/callServer';
import { deleteColumnWorkArea, deleteEntityToWorkArea, moveColumnWorkArea } from '../actions';
import type { WorkAreaColumnRecord, WorkAreaRecord } from '../records';
import { orderAt, shownColumns } from '../WorkAreasUtils';

export async function openBoardOptions(workArea: WorkAreaRecord) {
  const option = {
    id: 'show-users-work-area',
    name: t('MSG_personas_en_el_area_de_trabajo'),
    icon: menuIcon('users'),
  } as const;
  if (await chooseOption([option])) push('workAreaUsers', { workArea });
}

export const openCardOptions =
  (idAreaTrabajo: number, id: string): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const chosen = await chooseOption([
      { id: 'show', name: t('MSG_ver_tarea'), icon: menuIcon('square-arrow-up-right') },
      { id: 'delete', name: t('MSG_quitar_esta_tarea_del_area_de_trabajo'), icon: menuIcon('trash-can') },
    ] as const);
    if (chosen?.id === 'show') push('taskInfo', { task: getState().tasks.tasks[id] ?? { idTarea: id } });
    else if (chosen) await dispatch(deleteEntityToWorkArea({ idAreaTrabajo, id }));
  };

async function chooseMove(workArea: WorkAreaRecord, { idColumna, orden: ordenAnterior }: WorkAreaColumnRecord) {
  const columns = shownColumns(workArea);
  const own = columns.findIndex((column) => column.idColumna === idColumna);
  const chosen = await chooseOption(
    columns.map((_, id) => ({ id, name: `${id + 1} ${id === own ? `(${t('MSG_actual')})` : ''}` })),
  );
  if (!chosen || chosen.id === own) return undefined;
  const others = columns.filter((_, index) => index !== own);
  return moveColumnWorkArea({
    idAreaTrabajo: workArea.idAreaTrabajo,
    idColumna,
    orden: orderAt(others, chosen.id),
    ordenAnterior,
  });
}

/** Shows the options of a list. Gives the change that the person has chosen and confirmed, or the wish to rename it. */
export async function chooseColumnOption(
  workArea: WorkAreaRecord,
  column: WorkAreaColumnRecord,
): Promise<ServerAction | 'rename' | undefined> {
  const chosen = await chooseOption([
    { id: 'edit', name: t('MSG_cambiar_nombre'), icon: menuIcon('pen-to-square') },
    { id: 'move', name: t('MSG_mover_la_columna'), icon: menuIcon('arrows-up-down-left-right') },
    { id: 'delete', name: t('MSG_eliminar_lista__KANBAN'), icon: menuIcon('trash-can-list') },
  ] as const);
  if (chosen?.id === 'edit') return 'rename';
  if (chosen?.id === 'move') return chooseMove(workArea, column);
  if (!chosen || !(await confirmDeletion(t('MSG_atencion'), t('MSG_eliminar_lista__KANBAN')))) return undefined;
  return deleteColumnWorkArea({ idAreaTrabajo: workArea.idAreaTrabajo, idColumna: column.idColumna });
}
