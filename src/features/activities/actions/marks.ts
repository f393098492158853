/*
 * Sends the marks a person puts on activities and comments, and keeps the store in step. Likes,
 * read marks and ratings show at once and carry an undo for a refusal; flags, locks and mutes
 * change the store through the save's own store step. Undo values come from the state as it was
 * before the change, so they must be taken before anything is shown. A read mark also moves the
 * unread counter and may need the activity read again.
 */
import type { Action } from '@/core/store/store';
import { playSound } from '@/core/utils/playSound';
import { bestUserName } from '@/core/utils/UserUtils';
import { type ServerAction, saveOnServer } from '@/service/callServer';
import { found } from '@/service/found';
import { optimistically } from '@/service/optimistically';
import { gustaAlUsuario, hasAcuseDeRecibo } from '../ActivityUtils';
import { activitiesSlice, findActivity, findPost } from '../activitiesSlice';
import type { PostId, RatingRecord } from '../records';
import { getActividad } from './reads';
import { fromStore, placeOf } from './writes';

const { actions } = activitiesSlice;

/**
 * Each pair holds the method for an activity first and the one for a comment second; methodOf
 * relies on that order.
 */
const METHODS = {
  like: ['actividades_setMeGustaActividad', 'comentarios_setMeGustaComentario'],
  unlike: ['actividades_setNoMeGustaActividad', 'comentarios_setNoMeGustaComentario'],
  read: ['actividades_setActividadLeida', 'comentarios_setComentarioLeido'],
  unread: ['actividades_setActividadNoLeida', 'comentarios_setComentarioNoLeido'],
} as const;

const methodOf = ({ idComentario }: PostId, mark: keyof typeof METHODS) => METHODS[mark][idComentario ? 1 : 0];

/**
 * Like and unlike of one post share a key, as do read and unread. Activity 3 gives "like:3:", its
 * comment 7 gives "like:3:7".
 */
const keyOf = (mark: string, { idActividad, idComentario }: PostId) => `${mark}:${idActividad}:${idComentario ?? ''}`;

/** An undo must not cover what the look-up read. */
const keepPushed = ['ACTIVITIES_GET_ACTIVITY_SUCCESS'] as const;

export const setLikeMe = ({ like, ...post }: PostId & { like: boolean }) =>
  fromStore((state) => {
    // The same user object is used to show the like and to look for an earlier one. The undo
    // restores what was there: liking a post that was already liked leaves it liked after a
    // refusal.
    const user = state.user.user ?? {};
    const show = (liked: boolean) => actions.ACTIVITIES_LIKE_SUCCESS({ ...post, like: liked, user });
    playSound({ url: 'sound_in' });
    return optimistically(
      {
        key: keyOf('like', post),
        show: show(like),
        undo: show(gustaAlUsuario(findPost(state, post), user)),
        keepPushed,
      },
      saveOnServer(methodOf(post, like ? 'like' : 'unlike'), post, { repeatable: true }),
    );
  });

const countUnread = (more: boolean): Action => ({
  type: 'NOTIFICATIONS_UPDATE_NUM_NOTIFICATIONS',
  data: { type: 'activities', actionType: more ? 'add' : 'remove' },
});

export const setRead =
  ({ markAsReaded, ...post }: PostId & { markAsReaded: boolean }): ServerAction =>
  async (dispatch, getState) => {
    // Taken before the mark is shown. The undo, the notification id sent along and the receipt
    // check all need the earlier record.
    const record = findPost(getState(), post);
    const show = (read: boolean) => actions.ACTIVITIES_SET_READ_SUCCESS({ ...post, markAsReaded: read });
    const method = methodOf(post, markAsReaded ? 'read' : 'unread');

    // Both values must be read before countUnread is dispatched, since they are compared with the
    // state after the answer.
    const { numNotificationsByNotifications: counters, lastDateGetNotifications: countedAt } = getState().notifications;
    // With the counter at 0, marking as read has nothing to take off, so a refusal must not add
    // one. Marking as unread always moves it.
    const movesCounter = !markAsReaded || !!counters?.activities;
    dispatch(countUnread(!markAsReaded));
    const outcome = await dispatch(
      optimistically(
        { key: keyOf('read', post), show: show(markAsReaded), undo: show(!!record?.isReaded) },
        saveOnServer(method, { ...post, idNotificacion: record?.idNotificacion }, { repeatable: true }),
      ),
    );
    // A changed date means the counters were fetched again while the request ran. Correcting that
    // fresh number would put it off by one.
    const recounted = getState().notifications.lastDateGetNotifications !== countedAt;
    if (!outcome.ok && movesCounter && !recounted) dispatch(countUnread(markAsReaded));
    // The server holds back the text until its receipt is acknowledged.
    if (outcome.ok && markAsReaded && hasAcuseDeRecibo(record)) {
      // keepMarksOf lets the new record bring the text without losing the read mark just set. It
      // is awaited, so the text has been asked for and answered when the outcome is returned.
      await dispatch(getActividad({ idActividad: post.idActividad, keepMarksOf: post }));
    }
    return outcome;
  };

/**
 * Takes the ids of the notifications as one string. The store action also makes the activity be
 * read again when one of its posts asks for a receipt.
 */
export const markActivityThreadAsReaded = (thread: { idActividad: number; idsNotificaciones: string }) =>
  saveOnServer(
    'notificaciones_deleteNotificacionesByIdsNotificaciones',
    { idsNotificaciones: thread.idsNotificaciones },
    {
      store: () => actions.ACTIVITIES_MARK_READED_THREAD({ ...thread, idActivity: thread.idActividad }),
      repeatable: true,
    },
  );

export const setFlag = (flag: { idActividad: number; idBanderaActual: number; idBanderaNueva: number }) =>
  fromStore((state) => {
    // One user object serves both sides: the server gets the name, the store the name and the id.
    const user = { idPersona: state.user.user?.idPersona, nombreCompleto: bestUserName(state.user.user) };
    return saveOnServer(
      'actividades_setBanderaActividad',
      { ...flag, ...placeOf(findActivity(state, flag.idActividad)), nombreCompleto: user.nombreCompleto },
      {
        store: () => actions.ACTIVITIES_FLAG_SUCCESS({ ...flag, idBanderaAnterior: flag.idBanderaActual, user }),
        repeatable: true,
      },
    );
  });

/**
 * The look-up takes a lock as done when the activity, read again, names this person as its locker,
 * and an unlock as done when it does not. An activity that is gone confirms neither.
 */
export const lockActivity = ({ idActividad, lock }: { idActividad: number; lock: boolean }) =>
  fromStore(({ user: { user } }) =>
    saveOnServer(
      lock ? 'actividades_bloquearActividad' : 'actividades_desbloquearActividad',
      { idActividad },
      {
        store: () => actions.ACTIVITIES_LOCK_ACTIVITY_SUCCESS({ idActividad, lock, user }),
        repeatable: true,
        lookUp: found(getActividad({ idActividad }), (held, { isMe }) => !!held && isMe(held.personaBloquea) === lock),
      },
    ),
  );

export const muteActivity = ({ idActividad, mute }: { idActividad: number; mute: boolean }) =>
  saveOnServer(
    mute ? 'actividades_silenciarActividad' : 'actividades_escucharActividad',
    { idActividad },
    {
      store: () => actions.ACTIVITIES_MUTE_ACTIVITY_SUCCESS({ idActividad, mute }),
      repeatable: true,
    },
  );

/**
 * Shows the person's own score at once, then replaces it with the rating the server returns. An
 * empty answer leaves the shown one in place.
 */
export function ratingActivity({ idActividad, puntuacion }: { idActividad: number; puntuacion: number }) {
  const show = (value?: RatingRecord) => actions.ACTIVITIES_RATING_ACTIVITY({ idActividad, value });
  return optimistically(
    {
      key: keyOf('rating', { idActividad }),
      show: show({ modificable: true, esDeUsuarioActual: true, puntuacion }),
      // A function, because no state is at hand here. An activity without an earlier rating goes
      // back to having none.
      undo: (state) => show(findActivity(state, idActividad)?.valoracion),
      keepPushed,
    },
    saveOnServer<RatingRecord | undefined>(
      'actividades_setValoracion',
      { idActividad, puntuacion },
      { store: (value) => (value ? show(value) : undefined), repeatable: true },
    ),
  );
}
