/*
 * Turns an activity card, or one comment of it, into the entries of its option sheets and carries
 * out what is chosen. `subjectOf` finds the records in the store. The functions that open a sheet
 * build its entries from them and give the list to `offer`, with a falsy value in place of an
 * entry whose condition fails. Chosen entries either send an action through the card tools or open
 * another screen with `push`. Toggles that other people can affect read the store again when
 * pressed, because the records behind an open sheet may have aged.
 */
import { idAccion, typeEntities } from '@/components/ui/EntitiesUtils';
import { confirm } from '@/components/ui/overlays/confirm';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { offer, option } from '@/components/ui/sheet/menuEntries';
import { AppColors } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import type { RootState } from '@/core/store/store';
import { sameId } from '@/core/utils/sameId';
import { decodeEntities } from '@/core/utils/textWithoutHtml';
import * as can from '@/features/activities/ActivityUtils';
import { lockActivity, markActivityThreadAsReaded, setFlag } from '@/features/activities/actions/marks';
import { activitiesSlice, BROADCAST_FLAG, findActivity } from '@/features/activities/activitiesSlice';
import type { ActivityRecord, CommentRecord, PostId } from '@/features/activities/records';
import { pinToFastList } from '@/features/recent/actions';
import { editObjectTags } from '@/features/tags/selectTags';
import { tagType } from '@/features/tags/TagsUtils';
import { startMeasuring, stopMeasuring } from '@/features/worktime/startMeasuring';
import { runningTimeOf, runningTimes } from '@/features/worktime/timesSlice';
import { t } from '@/i18n';
import type { ListTools } from '../cards/ListTools';

/** The records behind a card. */
export type Subject = { activity: ActivityRecord; comment?: CommentRecord };

/**
 * Gives undefined when the activity isn't in the store, and also when a comment is asked for that
 * its `comentarios` don't hold. A caller therefore doesn't get the whole activity in place of a
 * lost comment.
 */
export function subjectOf(state: RootState, { idActividad, idComentario }: PostId): Subject | undefined {
  const activity = findActivity(state, idActividad);
  const comment = activity?.comentarios?.find((one) => one.idComentario === idComentario);
  return activity && (comment ? { activity, comment } : idComentario ? undefined : { activity });
}

/**
 * The title is also the text of the accept button unless `acceptText` is given.
 */
export const ask = (title: string, message = '', acceptText = title) =>
  confirm(title, message, { acceptText, cancelable: false });

/**
 * Text and files come from the comment when there is one, but title, net and group are the
 * activity's in both cases. Without a net or a group nothing opens.
 */
export function edit({ activity: { idActividad, red, grupo, titulo, ...activity }, comment }: Subject) {
  // `activity` here is what is left of the record after the fields named in the parameter were
  // taken out of it.
  const { texto, ficheros } = comment ?? activity;
  const editData = {
    idActividad,
    idComentario: comment?.idComentario,
    title: decodeEntities(titulo),
    content: texto,
    files: ficheros,
  };
  if (red && grupo) push('newActivity', { selectedNet: red, selectedGroup: grupo, editData });
}

/**
 * The position of a row is the flag number that `openFlags` sends, from 0 for no flag to 3 for the
 * last row. Reordering the rows or inserting one would change what the entries set.
 */
const FLAGS = [
  ['MSG_sin_bandera', AppColors.gray],
  ['MSG_bandera_siguiendo', AppColors.success],
  ['MSG_bandera_urgente', AppColors.warning],
  ['MSG_bandera_muy_urgente', AppColors.error],
] as const;

export const openFlags = ({ submit }: ListTools, { activity: { idActividad, idBandera = 0 } }: Subject) =>
  offer(
    FLAGS.map(([key, color], idBanderaNueva) => {
      // The change is sent as a pair of old and new flag. An activity without `idBandera` counts
      // as 0, so choosing the third row sends 0 and 2.
      const choose = () => submit(setFlag({ idActividad, idBanderaActual: idBandera, idBanderaNueva }));
      return option(key, t(key), 'flag', choose, { color, solid: true });
    }),
  );

/**
 * `stops` is read once, before the question, so the text that the person agrees to and the flags
 * sent afterwards describe the same direction.
 */
async function toggleBroadcast({ getState, submit }: ListTools, idActividad: number) {
  const stops = can.isBroadcastBy(findActivity(getState(), idActividad), getState().user.user);
  const agreed = stops
    ? ask(t('MSG_dejar_de_difundir'))
    : ask(
        t('MSG_difundir'),
        t(
          'MSG_difundir_una_actividad_destacara_la_actividad_de_manera_visible_para_usted_y_el_resto_de_los_miembros_del_grupo',
        ),
      );
  // Broadcasting goes through the same action as the flags: starting moves from 0 to
  // `BROADCAST_FLAG`, stopping moves back to 0.
  const [idBanderaActual, idBanderaNueva] = stops ? [BROADCAST_FLAG, 0] : [0, BROADCAST_FLAG];
  if (await agreed) await submit(setFlag({ idActividad, idBanderaActual, idBanderaNueva }));
}

async function toggleBaton({ getState, submit }: ListTools, idActividad: number) {
  // Somebody may have taken it while the sheet was open.
  const holder = findActivity(getState(), idActividad)?.personaBloquea;
  // Another person's hold ends in a notice and sends nothing. Otherwise `holder` decides both the
  // question and `lock`: with no holder it asks to take the baton and sends true, with the user as
  // holder it asks to release it and sends false.
  if (holder && !sameId(holder.idPersona, getState().user.user?.idPersona)) {
    await showAlert(t('MSG_tomar_el_testigo'), t('MSG_el_testigo_ha_sido_tomado_por_otra_persona'));
  } else if (
    await (holder ? ask(t('MVL_liberar_testigo')) : ask(t('MSG_tomar_el_testigo'), t('MSG_tomar_el_testigo_DESC')))
  ) {
    await submit(lockActivity({ idActividad, lock: !holder }));
  }
}

async function editTags({ dispatch }: ListTools, { idActividad, entorno, tagsObj: tags }: ActivityRecord) {
  const object = { tipo: tagType.activities, idObjeto: idActividad, idEntornoObjeto: entorno?.idEntorno };
  // The result of the editing is what goes into the store, so the second dispatch has to wait for
  // this one.
  const tagsObj = await dispatch(editObjectTags({ ...object, tags }));
  dispatch(activitiesSlice.actions.ACTIVITIES_SET_TAGS({ idActividad, tagsObj }));
}

/**
 * Flag, baton and tag entries appear only for the activity itself, and adding a chronometer here
 * only for a comment. Conditions are worked out once, when the sheet opens.
 */
export function openOptions(tools: ListTools, subject: Subject) {
  const { submit, getState } = tools;
  const { activity, comment } = subject;
  const { idActividad, personaBloquea: holder } = activity;
  const idComentario = comment?.idComentario;
  const state = getState();
  const user = state.user.user;
  /** The comment where it allows that, else the activity where it does. */
  const allowing = (allows: typeof can.canCall) =>
    allows(comment) ? subject : allows(activity) && ({ activity } as Subject);
  // If the comment doesn't allow calls but its activity does, `forCall` is `{ activity }`: its
  // `comment` is undefined, so the call is opened for the activity. If neither allows it, the
  // value is falsy and the entry drops out.
  const [forTask, forCall] = [allowing(can.canCreateTask), allowing(can.canCall)];
  // `threadTime`, below, prefers the time running on the activity itself and falls back to the
  // first running one whose `QuelvaData` names the same activity.
  const timedComment = can.canMeasureTime(comment, user);
  const threadTime =
    runningTimeOf(state, { idActividad }) ??
    runningTimes(state).find(({ QuelvaData }) => sameId(QuelvaData?.idActividad, idActividad));
  // Only its truthiness counts: one recorded chronometer or a running time is enough to withhold
  // the entry that adds one.
  const commentHasTime = comment?.idsMisCronometros?.length || runningTimeOf(state, { idActividad, idComentario });
  const entity = { ...activity, ...(comment && { idComentario }) };
  // A pinned comment takes the id, net and group from its activity.
  const pinned = comment ? { ...comment, idActividad, red: activity.red, grupo: activity.grupo } : activity;

  function markThread() {
    // Read at the press, not from `activity`, so the ids are those in the store by then. With
    // none, the joined text is empty and nothing is sent.
    const idsNotificaciones = can.getNotificationsActivity(findActivity(getState(), idActividad)).join(',');
    if (idsNotificaciones)
      void submit(markActivityThreadAsReaded({ idActividad, idsNotificaciones }), () =>
        tools.goToNeighbour(idActividad, 1),
      );
  }

  // biome-ignore format: a table
  return offer([
    can.hasNotification(activity) && option('marcarHiloLeido', t('MSG_marcar_hilo_como_leido'), 'box-check', markThread),
    forTask && option('tarea', t('MSG_tarea'), 'check', () => push('newTask', forTask)),
    forCall && option('telefono', t('MSG_llamar_por_telefono_quelva'), 'phone', () => push('contactsCanCall', { idActividad, idComentario: forCall.comment?.idComentario })),
    timedComment && threadTime && option('stopTimeActivity', t('MVL_detener_el_cronometro_de_la_actividad_principal'), 'stopwatch', () => submit(stopMeasuring(threadTime))),
    timedComment && !commentHasTime && option('addTimeComment', t('MVL_anadir_un_cronometro_al_comentario'), 'stopwatch', () => submit(startMeasuring(subject))),
    !comment && can.canSetFlag(activity) && option('difundir', t('MSG_difundir'), 'wifi-alt', () => toggleBroadcast(tools, idActividad), { type: 'Glyphicons' }),
    option('compartir', t('MSG_crear_enlace'), 'share-alt', () => push('newLink', { entity, idEntity: typeEntities.actividad, idAction: idAccion.abrir })),
    !comment && can.canBlock(activity) && (!holder || sameId(holder.idPersona, user?.idPersona)) &&
      option('tomar-testigo', t(holder ? 'MVL_liberar_testigo' : 'MSG_testigos_tomados_por_mi'), holder ? 'hand-wave' : 'hand-paper', () => toggleBaton(tools, idActividad)),
    !comment && can.canCreateTags(activity) && option('etiquetas', t('MSG_etiquetas'), 'tags', () => editTags(tools, activity)),
    option('addFastList', t('MSG_anclar_a_lista_rapida'), 'star', () => submit(pinToFastList(pinned))),
  ]);
}

/** A post without chronometers of the person's starts one at once. */
export function openTimeOptions({ getState, submit }: ListTools, subject: Subject) {
  const { activity, comment } = subject;
  const ids = { idActividad: activity.idActividad, idComentario: comment?.idComentario };
  const running = runningTimeOf(getState(), ids);
  const toggle = () => submit(running ? stopMeasuring(running) : startMeasuring(subject));
  // Without chronometers there is nothing to list, so no sheet opens. If a time is already running
  // on the post, this same shortcut stops it.
  if (!(comment ?? activity).idsMisCronometros?.length) return toggle();

  const thread = { idActividad: activity.idActividad, paginando: 1 } as const;
  // The entries widen from here: `noComentario` 0 with the comment's id shows that comment, 1
  // shows the activity alone, and leaving it out shows the thread. The entry for other users
  // builds on `thread`, without `multientidad`.
  const own = { ...thread, multientidad: 1 } as const;
  const seesOthers = can.canShowMeasureTimeOtherUsers(activity, getState().user.user);
  // biome-ignore format: a table
  return offer([
    option('toggleUseTimes', t(running ? 'MVL_para_de_medir_tiempo' : 'MVL_comenzar_a_medir_tiempo'), 'stopwatch', toggle),
    comment && option('showTimesComment', t('MVL_ver_mis_cronometros_de_este_comentario'), 'stopwatch', () => push('times', { ...own, ...ids, noComentario: 0 })),
    !comment && option('showTimesActivity', t('MVL_ver_mis_cronometros_de_esta_actividad'), 'stopwatch', () => push('times', { ...own, noComentario: 1 })),
    !comment && option('showAllTimes', t('MVL_ver_mis_cronometros_del_hilo'), 'stopwatch', () => push('times', own)),
    !comment && seesOthers && option('showAllTimesOtherUsers', t('MVL_ver_todos_los_cronometros_del_hilo'), 'stopwatch', () => push('times', { ...thread, allUsers: true })),
  ]);
}
