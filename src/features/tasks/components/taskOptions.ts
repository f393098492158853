import { idAccion, typeEntities } from '@/components/ui/EntitiesUtils';
import type { IconDescriptor } from '@/components/ui/icons/IconDescriptor';
import { confirm } from '@/components/ui/overlays/confirm';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { AppColors } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import type { PersonRecord } from '@/core/records';
import { canCreateWorkArea } from '@/core/utils/UserUtils';
import { pinToFastList } from '@/features/recent/actions';
import { t } from '@/i18n';
import type { ServerAction } from '@/service/callServer';
import { editTask, followerTask, postponeTask } from '../actions/tasks';
import type { TaskRecord } from '../records';
import { newTaskBeside } from '../routes';
import * as rules from '../TasksUtils';

/** Where the options are offered: a card of the panel, a card of an activity or ticket, or the task screen's drawer. */
export type OptionsPlace = 'panel' | 'list' | 'drawer';

export type Operations = {
  submit: (action: ServerAction) => unknown;
  changeState: (task: TaskRecord, change: { idNuevoEstado: number }) => unknown;
  toggleMeasuring: (task: TaskRecord) => unknown;
};

type TaskOption = { id: string; name: string; icon: IconDescriptor; run: (operations: Operations) => unknown };

export const createTaskLink = (task: TaskRecord) =>
  push('newLink', { entity: task, idEntity: typeEntities.tarea, idAction: idAccion.abrir });

export const confirmDeletion = () =>
  confirm(t('MSG_eliminar'), t('MVL_esta_seguro_que_desea_eliminar_el_elemento_PREGUNTA'), { cancelable: false });

export const measuringText = (running: boolean) =>
  t(running ? 'MSG_parar_de_medir_tiempo__TAREAS' : 'MSG_comenzar_a_medir_tiempo__TAREAS');

async function postpone({ idTarea }: TaskRecord, { submit }: Operations) {
  const chosen = await chooseOption([
    { id: 'now', name: t('MSG_no_minimizar__TAREAS'), dias: 0 },
    { id: 'tomorrow', name: t('MSG_minimizar_1_dia__TAREAS'), dias: 1 },
    { id: 'week', name: t('MSG_minimizar_1_semana__TAREAS'), dias: 7 },
    { id: 'never', name: t('MSG_minimizar_indefinidamente__TAREAS'), dias: -1 },
  ]);
  if (chosen) submit(postponeTask({ idTarea, dias: chosen.dias }));
}

type Context = { user: PersonRecord | null | undefined; place: OptionsPlace; measuring?: boolean };

export function taskOptions(task: TaskRecord, { user, place, measuring = false }: Context): TaskOption[] {
  const { idTarea } = task;
  const onCard = place !== 'drawer';
  // A ticket makes its task by itself, and its id would pass for that of somebody's activity.
  const inActivity = !task.esIncidencia;
  const follows = rules.isFollower(task, user);
  const moveTo = (state: keyof typeof rules.tasksState) => (operations: Operations) =>
    operations.changeState(task, { idNuevoEstado: rules.tasksState[state] });
  const send = (action: ServerAction) => (operations: Operations) => operations.submit(action);

  // biome-ignore format: a table
  const rows: [id: string, offered: unknown, name: string, glyph: IconDescriptor['name'], run: TaskOption['run']][] = [
    ['measure-time', onCard && rules.canMeasureTime(task, user), measuringText(measuring), 'stopwatch',
      (operations) => operations.toggleMeasuring(task)],
    ['cancel', rules.canCancel(task), t('MVL_cancelar'), 'ban', moveTo('cancelada')],
    ['restore', onCard && rules.canRestoreTask(task), t('MSG_recuperar_tarea__TAREAS'), 'undo', moveTo('pendiente')],
    ['delete', rules.canDelete(task), t('MSG_eliminar'), 'trash-alt',
      async (operations) => (await confirmDeletion()) && moveTo('eliminada')(operations)],
    ['doTask', rules.canDoTask(task) && rules.activeAssignments(task).length > 1, t('MVL_encargarme_de_la_tarea'), 'hand-fist',
      send(editTask({ idTarea, setYoMeEncargo: 1 }))],
    ['removeDoTask', rules.canRemoveDoTask(task) && task.idPersonaEncargada,
      rules.otherInCharge(task, user) ? t('MVL_quitar_encargado_actual') : t('MVL_dejar_de_encargarme_de_la_tarea'), 'hand',
      send(editTask({ idTarea, unsetYoMeEncargo: 1 }))],
    ['follow', onCard && rules.canBeFollower(task), t(follows ? 'MSG_desuscribir_tarea__TAREAS' : 'MSG_seguir_tarea__TAREAS'), 'rss',
      send(followerTask({ idTarea, idsPersonasFollowers: user?.idPersona, addFollower: !follows }))],
    ['create-link', rules.canCreateLink(task), t('MSG_crear_enlace'), 'link', () => createTaskLink(task)],
    ['postpone', place === 'panel' && rules.canPostponeTask(task), t('MSG_aplazar_tarea__TAREAS'), 'minus-square',
      (operations) => postpone(task, operations)],
    ['new-sub-task', inActivity && rules.canCreateSubTask(task), t('MSG_nueva_subtarea__TAREAS'), 'level-down-alt',
      () => newTaskBeside(task, { createSubtask: { task } })],
    ['duplicate-task', inActivity && rules.canDuplicateTask(task), t('MSG_duplicar_tarea_misma_actividad__TAREAS'), 'copy',
      () => newTaskBeside(task, { duplicateTask: { task } })],
    ['duplicate-new-activity-task', inActivity && rules.canDuplicateTask(task), t('MSG_duplicar_tarea__TAREAS'), 'copy',
      () => newTaskBeside(task, { duplicateTask: { task, createInNewActivity: true } })],
    ['new-task', inActivity, t('MVL_nueva_tarea_en_esta_misma_actividad'), 'plus', () => newTaskBeside(task)],
    ['add-work-area', canCreateWorkArea(user), t('MSG_anadir_al_area_de_trabajo__TAREAS'), 'chalkboard',
      () => push('workAreaSelector', { item: task })],
    ['addFastList', true, t('MSG_anclar_a_lista_rapida'), 'star', send(pinToFastList(task))],
  ];
  return rows
    .filter(([, offered]) => offered)
    .map(([id, , name, glyph, run]) => ({
      id,
      name,
      run,
      icon: { type: 'FontAwesome6Pro', name: glyph, color: id === 'delete' ? AppColors.error : undefined },
    }));
}
