/*
 * Builds the menus of a single checklist item and of the whole list, and carries out what is
 * chosen. The item menu is put together from groups of entries filtered by the rules for that
 * item; an entry then sends a request, opens a new task, or sets the target so that the form above
 * the list takes over. The list menu moves the completed items as one block.
 */
import { checklistPalette } from '@/components/ui/color/palettes';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { menuIcon, offer, offered, option } from '@/components/ui/sheet/menuEntries';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { getStore } from '@/core/store/store';
import { formatDate } from '@/core/utils/dates';
import { bestUserName } from '@/core/utils/UserUtils';
import { t } from '@/i18n';
import { deleteChecklistOptionTask, editChecklistOptionTask, moveItemsChecklist } from '../../actions/checklist';
import { mayDelete } from '../../components/taskOptions';
import type { TaskOperations } from '../../components/useTaskOperations';
import type { TaskChecklistItemRecord as Item, TaskRecord } from '../../records';
import { newTaskBeside } from '../../routes';
import { moverCompletados } from '../../rules/checklist';
import * as rules from '../../TasksUtils';

/** What the next published text does, in place of going to the end. */
export type Target = { kind: 'edit' | 'before'; item: Item };

/**
 * Passed along by the checklist screen: aim is its state setter, so an entry that needs text only
 * marks the item and leaves the writing to the form.
 */
type Context = { task: TaskRecord; operations: TaskOperations; aim: (target: Target) => void };

const showInfo = ({ persona, fechaCreacion }: Item) =>
  showAlert(
    t('MSG_informacion'),
    [
      `${t('MSG_creador__TAREAS')}\n${bestUserName(persona)}`,
      `${t('MSG_fecha_de_creacion__TAREAS')}\n${formatDate(fechaCreacion, 'DD/MM/YYYY HH:mm')}`,
    ].join('\n\n'),
    [{ text: t('MSG_cerrar') }],
  );

/**
 * Only white carries a name, as the choice for no colour; the others are told apart by the colour
 * itself.
 */
const colorOptions = Object.entries(checklistPalette).map(([key, color]) => ({
  id: `color-${key}`,
  name: key === 'white' ? t('MVL_sin_color') : '',
  color,
}));

/**
 * Takes dispatch from the store because this is a plain function run on a press, where hooks
 * cannot be used. Converting an item into a task is offered only when the task is not an
 * incidencia, and deleting asks for confirmation before anything is dispatched.
 */
export async function openItemOptions(item: Item, { task, operations, aim }: Context) {
  const { dispatch } = getStore();
  const of = { idTarea: task.idTarea, item };
  const arranges = rules.canCreateChecklist(task);
  // The name of the end becomes a flag in the request: moving item 7 to the top sends idsOpciones
  // [7] with alInicio true.
  const move = (end: 'alInicio' | 'alFinal') =>
    operations.submit(moveItemsChecklist(task.idTarea, { idsOpciones: [item.idOpcion], [end]: true }));
  // Opens a second sheet with the palette; if nothing is chosen there, the item keeps its colour.
  async function paint() {
    const chosen = await chooseOption(colorOptions);
    if (chosen) await dispatch(editChecklistOptionTask(of, { color: chosen.color }));
  }

  // biome-ignore format: a table
  const groups = [
    [
      rules.canEditChecklistItem(item) && option('edit', t('MSG_editar'), 'pencil', () => aim({ kind: 'edit', item })),
      rules.canChangeColorChecklistItem(item) && option('color', t('MSG_colorear'), 'paint-brush', paint),
    ],
    [
      !task.esIncidencia && rules.canCreateSubtaskFromChecklistItem(item) &&
        option('newSubtask', t('MSG_convertir_en_subtarea__TAREAS'), 'level-down-alt',
          () => newTaskBeside(task, { defaultTitle: item.texto, createSubtaskFromChecklistItemTask: { task, item } })),
      !task.esIncidencia && rules.canCreateTaskFromChecklistItem(item) &&
        option('newTask', t('MSG_convertir_en_nueva_tarea'), 'plus',
          () => newTaskBeside(task, { defaultTitle: item.texto, createTaskFromChecklistItemTask: { task, item } })),
      rules.canDeleteChecklistItem(item) &&
        option('delete', t('MSG_eliminar'), 'trash-alt', async () => (await mayDelete()) && dispatch(deleteChecklistOptionTask(of))),
    ],
    arranges ? [
      option('addNewItem', t('MSG_anadir_aqui_item_checklist__TAREAS'), 'plus', () => aim({ kind: 'before', item })),
      option('moveTop', t('MSG_mover_al_inicio__TAREAS'), 'chevron-up', () => move('alInicio')),
      option('moveBottom', t('MSG_mover_al_final'), 'chevron-down', () => move('alFinal')),
    ] : [],
    [option('info', t('MSG_ver_mas_info'), 'info-circle', () => showInfo(item))],
  ].map(offered).filter((group) => group.length > 0);
  // Gives false for the first group, so the menu does not begin with a line. Groups left empty by
  // the rules were removed beforehand, so two separators cannot meet: groups of two, one and one
  // entries become two entries, a separator, one entry, a separator, one entry.
  const separator = (index: number) => index > 0 && { id: `_separator-${index}`, separator: true };
  await offer(groups.flatMap((group, index) => [separator(index), ...group]));
}

/**
 * Works on the items as they were when the menu was opened, since the list is handed in and not
 * read again after the choice.
 */
export async function openListOptions(items: readonly Item[], { task, operations }: Context) {
  const chosen = await chooseOption([
    { id: 'ponerAlInicio', name: t('MVL_mover_completados_al_inicio'), icon: menuIcon('chevron-up') },
    { id: 'ponerAlFinal', name: t('MVL_mover_completados_al_final'), icon: menuIcon('chevron-down') },
  ]);
  // No request is sent when nothing is chosen, nor when moverCompletados returns nothing to move.
  const request = chosen && moverCompletados(items, chosen.id === 'ponerAlInicio' ? 'alInicio' : 'alFinal');
  if (request) await operations.submit(moveItemsChecklist(task.idTarea, request));
}
