import type { Action } from '@/core/store/store';
import { playSound } from '@/core/utils/playSound';
import { sameId } from '@/core/utils/sameId';
import { bestUserName } from '@/core/utils/UserUtils';
import { type ServerAction, saveOnServer } from '@/service/callServer';
import { found } from '@/service/found';
import { optimistically } from '@/service/optimistically';
import { getNotificationsActivity, gustaAlUsuario, hasAcuseDeRecibo, isBroadcastBy } from '../ActivityUtils';
import { activitiesSlice, BROADCAST_FLAG, findActivity, findPost } from '../activitiesSlice';
import type { PostId, RatingRecord } from '../records';
import { foundPost } from './lookUps';
import { getActividad } from './reads';
import { fromStore, placeOf } from './writes';

const { actions } = activitiesSlice;

const METHODS = {
  like: ['actividades_setMeGustaActividad', 'comentarios_setMeGustaComentario'],
  unlike: ['actividades_setNoMeGustaActividad', 'comentarios_setNoMeGustaComentario'],
  read: ['actividades_setActividadLeida', 'comentarios_setComentarioLeido'],
  unread: ['actividades_setActividadNoLeida', 'comentarios_setComentarioNoLeido'],
} as const;

const methodOf = ({ idComentario }: PostId, mark: keyof typeof METHODS) => METHODS[mark][idComentario ? 1 : 0];

const keyOf = (mark: string, { idActividad, idComentario }: PostId) => `${mark}:${idActividad}:${idComentario ?? ''}`;

/** An undo must not cover what the look-up read. */
const keepPushed = ['ACTIVITIES_GET_ACTIVITY_SUCCESS'] as const;

export const setLikeMe = ({ like, ...post }: PostId & { like: boolean }) =>
  fromStore((state) => {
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
      saveOnServer(methodOf(post, like ? 'like' : 'unlike'), post, {
        lookUp: foundPost(post, (held) => gustaAlUsuario(held, user) === like),
      }),
    );
  });

const countUnread = (more: boolean): Action => ({
  type: 'NOTIFICATIONS_UPDATE_NUM_NOTIFICATIONS',
  data: { type: 'activities', actionType: more ? 'add' : 'remove' },
});

export const setRead =
  ({ markAsReaded, ...post }: PostId & { markAsReaded: boolean }): ServerAction =>
  async (dispatch, getState) => {
    const record = findPost(getState(), post);
    const show = (read: boolean) => actions.ACTIVITIES_SET_READ_SUCCESS({ ...post, markAsReaded: read });
    const method = methodOf(post, markAsReaded ? 'read' : 'unread');

    const { numNotificationsByNotifications: counters, lastDateGetNotifications: countedAt } = getState().notifications;
    const movesCounter = !markAsReaded || !!counters?.activities;
    dispatch(countUnread(!markAsReaded));
    const outcome = await dispatch(
      optimistically(
        { key: keyOf('read', post), show: show(markAsReaded), undo: show(!!record?.isReaded) },
        saveOnServer(
          method,
          { ...post, idNotificacion: record?.idNotificacion },
          { lookUp: foundPost(post, ({ idNotificacion }) => !idNotificacion === markAsReaded) },
        ),
      ),
    );
    const recounted = getState().notifications.lastDateGetNotifications !== countedAt;
    if (!outcome.ok && movesCounter && !recounted) dispatch(countUnread(markAsReaded));
    // The server holds back the text until its receipt is acknowledged.
    if (outcome.ok && markAsReaded && hasAcuseDeRecibo(record)) {
      await dispatch(getActividad({ idActividad: post.idActividad, keepMarksOf: post }));
    }
    return outcome;
  };

export const markActivityThreadAsReaded = (thread: { idActividad: number; idsNotificaciones: string }) =>
  saveOnServer(
    'notificaciones_deleteNotificacionesByIdsNotificaciones',
    { idsNotificaciones: thread.idsNotificaciones },
    {
      store: () => actions.ACTIVITIES_MARK_READED_THREAD({ ...thread, idActivity: thread.idActividad }),
      lookUp: found(
        getActividad({ idActividad: thread.idActividad }),
        (activity) => !getNotificationsActivity(activity).some((id) => thread.idsNotificaciones.includes(id)),
      ),
    },
  );

export const setFlag = (flag: { idActividad: number; idBanderaActual: number; idBanderaNueva: number }) =>
  fromStore((state) => {
    const user = { idPersona: state.user.user?.idPersona, nombreCompleto: bestUserName(state.user.user) };
    return saveOnServer(
      'actividades_setBanderaActividad',
      { ...flag, ...placeOf(findActivity(state, flag.idActividad)), nombreCompleto: user.nombreCompleto },
      {
        store: () => actions.ACTIVITIES_FLAG_SUCCESS({ ...flag, idBanderaAnterior: flag.idBanderaActual, user }),
        lookUp: foundPost({ idActividad: flag.idActividad }, (held) =>
          [flag.idBanderaActual, flag.idBanderaNueva].includes(BROADCAST_FLAG)
            ? isBroadcastBy(held, user) === (flag.idBanderaNueva === BROADCAST_FLAG)
            : held.idBandera === flag.idBanderaNueva,
        ),
      },
    );
  });

export const lockActivity = ({ idActividad, lock }: { idActividad: number; lock: boolean }) =>
  fromStore(({ user: { user } }) =>
    saveOnServer(
      lock ? 'actividades_bloquearActividad' : 'actividades_desbloquearActividad',
      { idActividad },
      {
        store: () => actions.ACTIVITIES_LOCK_ACTIVITY_SUCCESS({ idActividad, lock, user }),
        lookUp: foundPost(
          { idActividad },
          ({ personaBloquea: holder }) => sameId(holder?.idPersona, user?.idPersona) === lock,
        ),
      },
    ),
  );

export const muteActivity = ({ idActividad, mute }: { idActividad: number; mute: boolean }) =>
  saveOnServer(
    mute ? 'actividades_silenciarActividad' : 'actividades_escucharActividad',
    { idActividad },
    {
      store: () => actions.ACTIVITIES_MUTE_ACTIVITY_SUCCESS({ idActividad, mute }),
      lookUp: foundPost({ idActividad }, ({ silenciada }) => !!silenciada === mute),
    },
  );

export function ratingActivity({ idActividad, puntuacion }: { idActividad: number; puntuacion: number }) {
  const show = (value?: RatingRecord) => actions.ACTIVITIES_RATING_ACTIVITY({ idActividad, value });
  return optimistically(
    {
      key: keyOf('rating', { idActividad }),
      show: show({ modificable: true, esDeUsuarioActual: true, puntuacion }),
      undo: (state) => show(findActivity(state, idActividad)?.valoracion),
      keepPushed,
    },
    saveOnServer<RatingRecord | undefined>(
      'actividades_setValoracion',
      { idActividad, puntuacion },
      {
        store: (value) => (value ? show(value) : undefined),
        lookUp: foundPost(
          { idActividad },
          ({ valoracion }) => Number(valoracion?.puntuacion) === puntuacion && valoracion,
        ),
      },
    ),
  );
}
