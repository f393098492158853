/*
 * Fetches notification counters, lists and types, marks notifications as read, and answers chat
 * requests. A fetch of the counters can start a chain: its store step compares the new ids with
 * the stored ones, fetches the first added notification and passes it on as a local notice. Those
 * fetches share the module's request numbers, which decide whether a late answer may still be
 * stored.
 */
import { sessionTimeout } from '@/core/sessionScope';
import type { Thunk } from '@/core/store/store';
import { type Id, sameId } from '@/core/utils/sameId';
import { setNotifications } from '@/core/utils/WidgetUtils';
import { callServer, type LookUp, type ServerAction, saveOnServer } from '@/service/callServer';
import { found } from '@/service/found';
import { isFirstNoticeOf } from './delivered';
import { showLocalPushNotification } from './localNotification';
import { compareNotifications } from './NotificationUtils';
import { NOTIFICATION_CHANGES, notificationsSlice } from './notificationsSlice';
import type {
  NotificationAnswer,
  NotificationCountersRecord,
  NotificationRecord,
  NotificationTypeRecord,
} from './records';

const { actions } = notificationsSlice;
const PENDING = 'notificaciones_getNotificacionesPendientesDePersona';
const ALL = 'notificaciones_getTodasLasNotificacionesDeIdPersona';
const ANY = { fechaDesde: '', fechaHasta: '', idPersonaEmite: 0 };
const WIDGET_DELAY_MS = 500;

export const {
  NOTIFICATIONS_UPDATE_NUM_NOTIFICATIONS: updateNumNotifications,
  NOTIFICATIONS_CHECK_NOTIFICATION: checkNotification,
  NOTIFICATIONS_RESET_NEW_CONTENT: resetNewContent,
  NOTIFICATIONS_USER_INTERACTION_NOTIFICATION: setUserInteractionNotification,
} = actions;

export const resetRemoteNotification = () => setUserInteractionNotification({ notification: null });

const tellWidget: Thunk = (_, getState) =>
  void sessionTimeout(() => {
    // The totals are read when the timer fires, not when it is set, so the widget gets the counts
    // as they stand by then.
    const totals = getState().notifications.numNotificationsByNotifications;
    setNotifications('avisos', totals?.notifications);
    setNotifications('timeline', totals?.activities);
    setNotifications('messages', totals?.messages);
  }, WIDGET_DELAY_MS);

// Requests are numbered, so that counters never go back to those of an answer that was overtaken.
let lastAsked = 0;
/**
 * The number of the latest stored request of each kind. They are kept apart so that a plain answer
 * doesn't make a flagged one look overtaken.
 */
const lastStored = { plain: 0, flagged: 0 };

/** Fetches the counters. The first personal notification that they add becomes a local notice. */
export const getNotifications =
  ({ conBanderas = false } = {}): ServerAction<NotificationCountersRecord | undefined> =>
  (dispatch, getState) => {
    // Taken before the call goes out, so the numbers follow the order of asking and not that of
    // the answers.
    const asked = ++lastAsked;
    const kind = conBanderas ? 'flagged' : 'plain';
    const currentRouteName = getState().router.routeName;
    const params = {
      version: 4,
      idsNotificaciones: null,
      idsTiposNotificaciones: null,
      incluirNotificaciones: 0,
      conBanderas: Number(conBanderas),
      conBanderaNegra: Number(conBanderas),
    };
    return dispatch(
      callServer<NotificationCountersRecord | undefined>(PENDING, params, {
        // With plain requests 4 and 5 under way, an answer to 5 that is stored first sets
        // `lastStored.plain` to 5. The answer to 4 then fails 4 > 5 and is discarded.
        stillWanted: () => asked > lastStored[kind],
        store(counters, state) {
          lastStored[kind] = asked;
          // This has to come before the success action replaces the stored counters, or there
          // would be nothing left to compare with. While no id lists are stored the result is
          // empty, so no notice follows. With ids added under types 5 and 8, the first one under 5
          // is taken.
          const [idNotification] = compareNotifications(counters, state.notifications.notifications);
          return [
            actions.GET_NOTIFICATIONS_SUCCESS({ notifications: counters ?? {}, conBanderas, currentRouteName }),
            ...(conBanderas ? [] : [tellWidget]),
            ...(idNotification ? [getNotification({ idNotification })] : []),
          ];
        },
      }),
    );
  };

const getNotification = ({ idNotification }: { idNotification: Id }) =>
  callServer(
    PENDING,
    { version: 4, conBanderas: 0, conBanderaNegra: 0, idsNotificaciones: idNotification },
    {
      pick: (data?: { notificaciones?: Partial<Record<string, NotificationRecord>> }) =>
        data?.notificaciones?.[idNotification],
      // `isFirstNoticeOf` also records the id as shown, so it must be asked once for a notice, and
      // after the check that there is data. The result is a thunk, because a notice is an effect
      // and not a change of state.
      store: (data, { user }) =>
        data && isFirstNoticeOf(data)
          ? () => showLocalPushNotification({ type: 'notification', data, userState: user.user?.estado })
          : undefined,
    },
  );

export const getNotificationsType = () =>
  callServer(
    'notificaciones_getTiposNotificaciones',
    {},
    {
      pick: (data?: { arrayTiposNotificaciones?: NotificationTypeRecord[] }) => data?.arrayTiposNotificaciones ?? [],
      store: actions.GET_NOTIFICATIONS_TYPE_SUCCESS,
    },
  );

export type NotificationsFilter = { idTipoNotificaciones: number; soloNoLeidas: boolean };

/** Only an empty page ends the list. */
export const getAllNotifications = (
  { mark, stillWanted }: { mark?: Id; stillWanted: () => boolean },
  { idTipoNotificaciones, soloNoLeidas }: NotificationsFilter,
) =>
  callServer(
    ALL,
    {
      ...ANY,
      idTipoNotificaciones,
      soloNoLeidas: Number(soloNoLeidas),
      idNotificacionOffset: mark ?? '',
      numNotificaciones: 20,
    },
    {
      // `next` is the last id in the order received: a page with 40, 38 and 31 gives 31. An empty
      // page gives undefined.
      pick(data?: { arrayNotificaciones?: NotificationRecord[] }) {
        const notifications = data?.arrayNotificaciones ?? [];
        const ids = notifications.map(({ idNotificacion }) => idNotificacion);
        return { notifications, ids, next: ids.at(-1) };
      },
      store: ({ notifications }) =>
        actions.GET_ALL_NOTIFICATIONS_SUCCESS({ notifications, idNotificacionOffset: mark }),
      keepPushed: NOTIFICATION_CHANGES,
      stillWanted,
    },
  );

/** Marks one as read. The bell drops at once, and gets its count back after a failure. */
export const deleteNotification =
  ({ idNotificacion }: { idNotificacion: Id }): ServerAction =>
  async (dispatch, getState) => {
    // Both are read before the bell drops, since the failure branch needs the total and the
    // counters of that moment.
    const { notifications: counters, numNotificationsByNotifications: totals } = getState().notifications;
    dispatch(updateNumNotifications({ type: 'notifications', actionType: 'remove' }));
    const store = () => actions.DELETE_NOTIFICATIONS_SUCCESS({ idNotification: idNotificacion });
    const outcome = await dispatch(
      saveOnServer(
        'notificaciones_deleteNotificacionesByIdNotificacion',
        { idNotificacion },
        { store, repeatable: true },
      ),
    );
    // Counters fetched meanwhile hold it already.
    const isUncounted =
      totals?.notifications &&
      counters?.numNotificacionesPorTipo === getState().notifications.notifications?.numNotificacionesPorTipo;
    // With 3 on the bell, it drops to 2 and a failure brings back 3. A bell that stood at 0 gets
    // nothing back. The counters are compared by reference, so a newly fetched object counts as a
    // change even if its numbers are equal.
    if (!outcome.ok && isUncounted) dispatch(updateNumNotifications({ type: 'notifications', actionType: 'add' }));
    return outcome;
  };

/** Reads a request again, which may have been answered on another device. */
export const renewNotification = ({ idNotificacion, tipoNotificaciones }: NotificationRecord) =>
  callServer(
    ALL,
    {
      ...ANY,
      idTipoNotificaciones: tipoNotificaciones?.idTipoNotificaciones,
      soloNoLeidas: 0,
      idNotificacionOffset: '',
      numNotificaciones: 100,
    },
    {
      // The search covers the 100 notifications of this type that were asked for. One that isn't
      // among them gives undefined, and then nothing is stored.
      pick: (data?: { arrayNotificaciones?: NotificationRecord[] }) =>
        data?.arrayNotificaciones?.find((held) => sameId(held.idNotificacion, idNotificacion)),
      // A notification that is still new has nothing to update, so just one that has been dealt
      // with reaches the store.
      store: (held) => (held && !held.nueva ? checkNotification(held) : undefined),
      quiet: true,
    },
  );

/** Proves an answer. That its notice is gone doesn't: it may have been read, or answered otherwise, elsewhere. */
export const foundAnswered = (notification: NotificationRecord, answer: NotificationAnswer) =>
  found(renewNotification(notification), (held) => (held?.estado === answer ? null : undefined));

/**
 * Builds both chat answers, which differ in the server method alone. An empty reason is turned
 * into undefined, so it isn't passed on as a text.
 */
const answerNewChat =
  (method: string) =>
  ({ idChat, motivacion }: { idChat: Id; motivacion?: string }, lookUp?: LookUp<null>) =>
    saveOnServer(method, { idChat, motivacion: motivacion || undefined }, { repeatable: true, lookUp });

export const acceptNewChat = answerNewChat('chats_aceptarNuevoChat');
export const rejectNewChat = answerNewChat('chats_rechazarNuevoChat');
