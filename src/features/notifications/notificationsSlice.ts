/*
 * Keeps what the app knows of the person's notifications: the server's counters, the totals worked
 * out from them, the fetched list and the last pressed notice. A record is held once, in `listed`,
 * while `allNotifications` has only the order of ids, so a change to a record leaves the order
 * alone. A counter fetch replaces counts and totals together, and single steps adjust a total in
 * between. The cases return just the fields that change, or the state itself when there is nothing
 * to do.
 */
import { type Cases, defineSlice, typesOf } from '@/core/store/defineSlice';
import type { Id } from '@/core/utils/sameId';
import {
  ACTIVITY_TYPES,
  compareNotifications,
  getNumNotificationsByNotificationsType,
  type NotificationTotals,
} from './NotificationUtils';
import type { NotificationCountersRecord, NotificationRecord, NotificationTypeRecord, PressedNotice } from './records';

type NotificationsState = {
  notifications: NotificationCountersRecord | null;
  numNotificationsByNotifications: NotificationTotals | null;
  /**
   * Null until the first fetch of the counters, which is how `noteNewContent` recognises that
   * first fetch.
   */
  lastDateGetNotifications: number | null;
  notificationsType: NotificationTypeRecord[];
  /** The records of the list's pages, by `idNotificacion`. */
  listed: Partial<Record<string, NotificationRecord>>;
  /** The list as last fetched, in the server's order. */
  allNotifications: Id[] | null;
  /** The timeline's mark that something new has come. */
  newContent: boolean;
  /** The notifications about content that have had their chance to raise that mark. */
  notificationsHistory: string[];
  remoteNotification: PressedNotice | null;
};

type Fetched = { notifications: NotificationCountersRecord; conBanderas: boolean; currentRouteName?: string | null };
type Checked = Pick<NotificationRecord, 'idNotificacion' | 'nueva' | 'estado'>;
type CounterStep = { type: keyof NotificationTotals; actionType: 'add' | 'remove' };

const initial: NotificationsState = {
  notifications: null,
  numNotificationsByNotifications: null,
  lastDateGetNotifications: null,
  notificationsType: [],
  listed: {},
  allNotifications: null,
  newContent: false,
  notificationsHistory: [],
  remoteNotification: null,
};

/**
 * On the first fetch, whatever is already waiting goes into the history and raises nothing. Later
 * only ids outside the history count as new.
 */
function noteNewContent(state: NotificationsState, { notifications, currentRouteName }: Fetched) {
  if (!state.lastDateGetNotifications) {
    const ids = ACTIVITY_TYPES.flatMap((type) => notifications.idsNotificacionesPorTipo?.[type] ?? []);
    return { notificationsHistory: ids.map(String) };
  }
  // The history holds strings, so fetched ids are turned into strings before they are looked up.
  const seen = new Set(state.notificationsHistory);
  const unseen = compareNotifications(notifications, state.notifications, false)
    .map(String)
    .filter((id) => !seen.has(id));
  if (unseen.length === 0) return {};
  // An unknown route counts as watching. Unseen ids enter the history on any route, so what came
  // during a chat does not raise the mark later, and a mark that is already up stays up.
  const isWatching = !currentRouteName || currentRouteName === 'timeline' || currentRouteName === 'activities';
  return { notificationsHistory: [...seen, ...unseen], newContent: state.newContent || isWatching };
}

/**
 * Copies the map and the one record, so the other records keep their identity. An id that is not
 * listed leaves the state as it is.
 */
function change(state: NotificationsState, id: Id, fields: Partial<NotificationRecord>) {
  const record = state.listed[id];
  return record ? { listed: { ...state.listed, [id]: { ...record, ...fields } } } : state;
}

/**
 * Kept apart from the other cases because their action types are exported together at the end.
 */
const notificationChanges = {
  DELETE_NOTIFICATIONS_SUCCESS: (state, { idNotification }: { idNotification: Id }) =>
    change(state, idNotification, { nueva: false }),
  // `estado` is written even when it is undefined, which clears an earlier answer.
  NOTIFICATIONS_CHECK_NOTIFICATION: (state, { idNotificacion, nueva, estado }: Checked) =>
    change(state, idNotificacion, { nueva, estado }),
} satisfies Cases<typeof initial>;

export const notificationsSlice = defineSlice(initial, 'NOTIFICATIONS_RESET', {
  ...notificationChanges,
  /** The counts by flag come only with a fetch that asks for them, and such a fetch changes nothing else. */
  GET_NOTIFICATIONS_SUCCESS: (state, data: Fetched) => {
    const { notifications: fetched, conBanderas } = data;
    // A fetch without flags keeps the flag counts already held. Only when there are no counters
    // yet does it take its own.
    const { numNotificacionesPorBandera } = conBanderas ? fetched : (state.notifications ?? fetched);
    if (conBanderas) return { notifications: { ...state.notifications, numNotificacionesPorBandera } };
    // `state` still holds the previous counters here, and `noteNewContent` needs them to tell what
    // has been added.
    return {
      ...noteNewContent(state, data),
      notifications: { ...fetched, numNotificacionesPorBandera },
      numNotificationsByNotifications: getNumNotificationsByNotificationsType(fetched),
      lastDateGetNotifications: Date.now(),
    };
  },
  // An empty answer does not wipe the types already known.
  GET_NOTIFICATIONS_TYPE_SUCCESS: (state, notificationsType: NotificationTypeRecord[]) =>
    notificationsType.length > 0 ? { notificationsType } : state,
  GET_ALL_NOTIFICATIONS_SUCCESS: (state, page: { notifications: NotificationRecord[]; idNotificacionOffset?: Id }) => {
    // A page without an offset starts the list afresh, and one with an offset is added to it. The
    // `Set` drops ids that two pages share: 5, 4 followed by 4, 3 becomes 5, 4, 3.
    const earlier = page.idNotificacionOffset ? state : initial;
    const records = page.notifications.map((record) => [record.idNotificacion, record] as const);
    return {
      // Records stay: a pressed notice can open the list over another one, which still shows them.
      listed: { ...state.listed, ...Object.fromEntries(records) },
      allNotifications: [...new Set([...(earlier.allNotifications ?? []), ...records.map(([id]) => id)])],
    };
  },
  NOTIFICATIONS_UPDATE_NUM_NOTIFICATIONS: (state, { type, actionType }: CounterStep) => {
    const totals = state.numNotificationsByNotifications;
    // Before the first fetch there is no total to adjust, so the step is dropped.
    if (!totals) return state;
    // Never below zero: removing from 0 leaves 0, and adding to 2 gives 3.
    const count = Math.max(0, totals[type] + (actionType === 'add' ? 1 : -1));
    return { numNotificationsByNotifications: { ...totals, [type]: count } };
  },
  NOTIFICATIONS_USER_INTERACTION_NOTIFICATION: (_, { notification }: { notification: PressedNotice | null }) => ({
    remoteNotification: notification,
  }),
  // Returning the same state when the mark is down avoids a needless change.
  NOTIFICATIONS_RESET_NEW_CONTENT: (state) => (state.newContent ? { newContent: false } : state),
});

export const NOTIFICATION_CHANGES = typesOf(notificationChanges);
