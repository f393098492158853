import { checklistPalette } from '@/components/ui/color/palettes';
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { type MenuEntry, menuIcon, offer, option } from '@/components/ui/sheet/menuEntries';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { getStore } from '@/core/store/store';
import { formatDate } from '@/core/utils/dates';
import { bestUserName } from '@/core/utils/UserUtils';
import { type TextKey, t } from '@/i18n';
import { deleteChecklistOptionTask, editChecklistOptionTask, moveItemsChecklist } from '../../actions/checklist';
import { confirmDeletion } from '../../components/taskOptions';
import type { TaskOperations } from '../../components/useTaskOperations';
import type { TaskChecklistItemRecord as Item, TaskRecord } from '../../records';
import { newTaskBeside } from '../../routes';
import { moverCompletados } from '../../rules/checklist';
import * as rules from '../../TasksUtils';

/** What the next published text does, in place of going to the end. */
export type Target = { kind: 'edit' | 'before'; item: Item };

type Context = { task: TaskRecord; operations: TaskOperations; aim: (target: Target) => void };
type Row = [id: string, offered: boolean, text: TextKey, glyph: GlyphName, run: () => unknown];

const showInfo = ({ persona, fechaCreacion }: Item) =>
  showAlert(
    t('MSG_informacion'),
    [
      `${t('MSG_creador__TAREAS')}\n${bestUserName(persona)}`,
      `${t('MSG_fecha_de_creacion__TAREAS')}\n${formatDate(fechaCreacion, 'DD/MM/YYYY HH:mm')}`,
    ].join('\n\n'),
    [{ text: t('MSG_cerrar') }],
  );

const colorOptions = Object.entries(checklistPalette).map(([key, color]) => ({
  id: `color-${key}`,
  name: key === 'white' ? t('MVL_sin_color') : '',
  color,
}));

export async function openItemOptions(item: Item, { task, operations, aim }: Context) {
  const { dispatch } = getStore();
  const of = { idTarea: task.idTarea, item };
  const arranges = rules.canCreateChecklist(task);
  const move = (end: 'alInicio' | 'alFinal') => () =>
    operations.submit(moveItemsChecklist(task.idTarea, { idsOpciones: [item.idOpcion], [end]: true }));
  async function paint() {
    const chosen = await chooseOption(colorOptions);
    if (chosen) await dispatch(editChecklistOptionTask(of, { color: chosen.color }));
  }

  // biome-ignore format: a table
  const groups: Row[][] = [
    [
      ['edit', rules.canEditChecklistItem(item), 'MSG_editar', 'pencil', () => aim({ kind: 'edit', item })],
      ['color', rules.canChangeColorChecklistItem(item), 'MSG_colorear', 'paint-brush', paint],
    ],
    [
      ['newSubtask', !task.esIncidencia && rules.canCreateSubtaskFromChecklistItem(item), 'MSG_convertir_en_subtarea__TAREAS', 'level-down-alt',
        () => newTaskBeside(task, { defaultTitle: item.texto, createSubtaskFromChecklistItemTask: { task, item } })],
      ['newTask', !task.esIncidencia && rules.canCreateTaskFromChecklistItem(item), 'MSG_convertir_en_nueva_tarea', 'plus',
        () => newTaskBeside(task, { defaultTitle: item.texto, createTaskFromChecklistItemTask: { task, item } })],
      ['delete', rules.canDeleteChecklistItem(item), 'MSG_eliminar', 'trash-alt',
        async () => (await confirmDeletion()) && dispatch(deleteChecklistOptionTask(of))],
    ],
    [
      ['addNewItem', arranges, 'MSG_anadir_aqui_item_checklist__TAREAS', 'plus', () => aim({ kind: 'before', item })],
      ['moveTop', arranges, 'MSG_mover_al_inicio__TAREAS', 'chevron-up', move('alInicio')],
      ['moveBottom', arranges, 'MSG_mover_al_final', 'chevron-down', move('alFinal')],
    ],
    [['info', true, 'MSG_ver_mas_info', 'info-circle', () => showInfo(item)]],
  ];
  const options: MenuEntry[] = [];
  for (const group of groups) {
    const offered = group.filter(([, holds]) => holds);
    if (offered.length > 0 && options.length > 0) options.push({ id: `_separator-${options.length}`, separator: true });
    for (const [id, , text, glyph, run] of offered) options.push(option(id, t(text), glyph, run));
  }
  await offer(options);
}

export async function openListOptions(items: readonly Item[], { task, operations }: Context) {
  const chosen = await chooseOption([
    { id: 'ponerAlInicio', name: t('MVL_mover_completados_al_inicio'), icon: menuIcon('chevron-up') },
    { id: 'ponerAlFinal', name: t('MVL_mover_completados_al_final'), icon: menuIcon('chevron-down') },
  ]);
  const request = chosen && moverCompletados(items, chosen.id === 'ponerAlInicio' ? 'alInicio' : 'alFinal');
  if (request) await operations.submit(moveItemsChecklist(task.idTarea, request));
}
