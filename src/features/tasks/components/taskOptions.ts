/*
 * Decides which actions a task's menu offers and what each one does. The rules in TasksUtils judge
 * the task and the user, the place narrows the choice further, and the accepted options carry
 * closures that act through the given Operations or through navigation. The menu is built from the
 * values passed in at that moment, so it has to be built anew whenever the task, the user or the
 * chronometer changes.
 */
import { idAccion, typeEntities } from '@/components/ui/EntitiesUtils';
import { confirm } from '@/components/ui/overlays/confirm';
import { offered, option } from '@/components/ui/sheet/menuEntries';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { push } from '@/core/navigation/navigation';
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

/**
 * Keeps this module free of the hook that runs the actions: whoever builds the menu supplies them,
 * and the closures call them only when an option is pressed.
 */
export type Operations = {
  submit: (action: ServerAction) => unknown;
  changeState: (task: TaskRecord, change: { idNuevoEstado: number }) => unknown;
  toggleMeasuring: (task: TaskRecord) => unknown;
};

export const createTaskLink = (task: TaskRecord) =>
  push('newLink', { entity: task, idEntity: typeEntities.tarea, idAction: idAccion.abrir });

/** Asks in the words for a task or an item of its checklist. */
export const mayDelete = () =>
  confirm(t('MSG_eliminar'), t('MVL_esta_seguro_que_desea_eliminar_el_elemento_PREGUNTA'), { cancelable: false });

/**
 * Names what a press will do, not the present condition: while time is running it offers to stop.
 */
export const measuringText = (running: boolean) =>
  t(running ? 'MSG_parar_de_medir_tiempo__TAREAS' : 'MSG_comenzar_a_medir_tiempo__TAREAS');

async function postpone({ idTarea }: TaskRecord, { submit }: Operations) {
  // The ids only tell the choices apart; dias is what gets sent. Here 0 stands for not minimising
  // and -1 for doing so indefinitely.
  const chosen = await chooseOption([
    { id: 'now', name: t('MSG_no_minimizar__TAREAS'), dias: 0 },
    { id: 'tomorrow', name: t('MSG_minimizar_1_dia__TAREAS'), dias: 1 },
    { id: 'week', name: t('MSG_minimizar_1_semana__TAREAS'), dias: 7 },
    { id: 'never', name: t('MSG_minimizar_indefinidamente__TAREAS'), dias: -1 },
  ]);
  // Tests the chosen entry and not its dias, because 0 is a valid choice that must be sent too.
  // Closing the sheet without a choice sends nothing.
  if (chosen) submit(postponeTask({ idTarea, dias: chosen.dias }));
}

type Context = { user: rules.Person; place: OptionsPlace; measuring?: boolean; operations: Operations };

/**
 * The list order is the menu order, and a refused option leaves a falsy entry for offered to
 * handle. Some options need more than their rule: taking charge requires at least two active
 * assignments, and giving it up requires somebody in charge. Postponing is limited to the panel.
 * Deleting is a change of state as well, made only after mayDelete has been confirmed.
 */
export function taskOptions(task: TaskRecord, { user, place, measuring = false, operations }: Context) {
  const { idTarea } = task;
  const { submit, changeState, toggleMeasuring } = operations;
  // The drawer goes without measuring, restoring and following; the cards, both in the panel and
  // in lists, may offer them.
  const onCard = place !== 'drawer';
  // A ticket makes its task by itself, and its id would pass for that of somebody's activity.
  const inActivity = !task.esIncidencia;
  // Read once for both the label and the request, so they agree: a follower sees the option to
  // unsubscribe and sends addFollower false.
  const follows = rules.isFollower(task, user);
  // Cancelling, restoring and deleting all pass through changeState and not straight to submit, so
  // whatever it asks beforehand, such as a motive for closing, applies to them too.
  const moveTo = (idNuevoEstado: number) => changeState(task, { idNuevoEstado });

  // biome-ignore format: a table
  return offered([
    onCard && rules.canMeasureTime(task, user) && option('measure-time', measuringText(measuring), 'stopwatch', () => toggleMeasuring(task)),
    rules.canCancel(task) && option('cancel', t('MVL_cancelar'), 'ban', () => moveTo(rules.tasksState.cancelada)),
    onCard && rules.canRestoreTask(task) && option('restore', t('MSG_recuperar_tarea__TAREAS'), 'undo', () => moveTo(rules.tasksState.pendiente)),
    rules.canDelete(task) &&
      option('delete', t('MSG_eliminar'), 'trash-alt', async () => (await mayDelete()) && moveTo(rules.tasksState.eliminada)),
    rules.canDoTask(task) && rules.activeAssignments(task).length > 1 &&
      option('doTask', t('MVL_encargarme_de_la_tarea'), 'hand-fist', () => submit(editTask({ idTarea, setYoMeEncargo: 1 }))),
    rules.canRemoveDoTask(task) && task.idPersonaEncargada &&
      option('removeDoTask', t(rules.otherInCharge(task, user) ? 'MVL_quitar_encargado_actual' : 'MVL_dejar_de_encargarme_de_la_tarea'), 'hand',
        () => submit(editTask({ idTarea, unsetYoMeEncargo: 1 }))),
    onCard && rules.canBeFollower(task) &&
      option('follow', t(follows ? 'MSG_desuscribir_tarea__TAREAS' : 'MSG_seguir_tarea__TAREAS'), 'rss',
        () => submit(followerTask({ idTarea, idsPersonasFollowers: user?.idPersona, addFollower: !follows }))),
    rules.canCreateLink(task) && option('create-link', t('MSG_crear_enlace'), 'link', () => createTaskLink(task)),
    place === 'panel' && rules.canPostponeTask(task) && option('postpone', t('MSG_aplazar_tarea__TAREAS'), 'minus-square', () => postpone(task, operations)),
    inActivity && rules.canCreateSubTask(task) &&
      option('new-sub-task', t('MSG_nueva_subtarea__TAREAS'), 'level-down-alt', () => newTaskBeside(task, { createSubtask: { task } })),
    inActivity && rules.canDuplicateTask(task) &&
      option('duplicate-task', t('MSG_duplicar_tarea_misma_actividad__TAREAS'), 'copy', () => newTaskBeside(task, { duplicateTask: { task } })),
    inActivity && rules.canDuplicateTask(task) &&
      option('duplicate-new-activity-task', t('MSG_duplicar_tarea__TAREAS'), 'copy', () => newTaskBeside(task, { duplicateTask: { task, createInNewActivity: true } })),
    inActivity && option('new-task', t('MVL_nueva_tarea_en_esta_misma_actividad'), 'plus', () => newTaskBeside(task)),
    canCreateWorkArea(user) && option('add-work-area', t('MSG_anadir_al_area_de_trabajo__TAREAS'), 'chalkboard', () => push('workAreaSelector', { item: task })),
    option('addFastList', t('MSG_anclar_a_lista_rapida'), 'star', () => submit(pinToFastList(task))),
  ]);
}
