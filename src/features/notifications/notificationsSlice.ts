import { defineSlice } from '@/core/store/defineSlice';
import { getNumNotificationsByNotificationsType, type NotificationTotals } from './NotificationUtils';
import type { NotificationCountersRecord } from './records';

type NotificationsState = {
  notifications: NotificationCountersRecord | null;
  numNotificationsByNotifications: NotificationTotals | null;
  lastDateGetNotifications: number | null;
};

type Fetched = { notifications: NotificationCountersRecord; conBanderas: boolean };

const initial: NotificationsState = {
  notifications: null,
  numNotificationsByNotifications: null,
  lastDateGetNotifications: null,
};

export const notificationsSlice = defineSlice(initial, 'NOTIFICATIONS_RESET', {
  /** The counts by flag come only with a fetch that asks for them, and such a fetch changes nothing else. */
  GET_NOTIFICATIONS_SUCCESS: ({ notifications: stored }, { notifications: fetched, conBanderas }: Fetched) => {
    const { numNotificacionesPorBandera } = conBanderas ? fetched : (stored ?? fetched);
    return conBanderas
      ? { notifications: { ...stored, numNotificacionesPorBandera } }
      : {
          notifications: { ...fetched, numNotificacionesPorBandera },
          numNotificationsByNotifications: getNumNotificationsByNotificationsType(fetched),
          lastDateGetNotifications: Date.now(),
        };
  },
});
