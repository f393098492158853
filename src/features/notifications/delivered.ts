import { onSessionEnd } from '@/core/sessionScope';
import { notices } from '@/platform/notices';
import { isIOS } from '@/platform/os';
import type { PushMessage } from '@/platform/push';
import { widgetStorage } from '@/platform/widgetStorage';
import type { NotificationRecord } from './records';

/** The pushes that the system displayed itself: a notification named in one of them gets no second notice. */
export const deliveredNotificationsPayload: string[] = [];

const localPushNotificationDisplayed = new Set<string>();

onSessionEnd(() => {
  deliveredNotificationsPayload.length = 0;
  localPushNotificationDisplayed.clear();
});

export function setDeliveredNotificationsPayload({ data }: PushMessage) {
  const key = isIOS ? data?.id : data?.payload;
  if (key && typeof key === 'string') deliveredNotificationsPayload.push(key);
}

const holds = (value: unknown, id: string): boolean =>
  typeof value === 'object' && value ? Object.values(value).some((inner) => holds(inner, id)) : String(value) === id;

function names(payload: string, id: string) {
  try {
    // The category is a type's number, which may well equal an id.
    return holds(
      JSON.parse(payload, (key, value) => (key === 'category' ? undefined : value)),
      id,
    );
  } catch {
    return payload === id;
  }
}

/** True once for each notification, and never for one that a delivered push has named. */
export function isFirstNoticeOf({ idNotificacion, id }: NotificationRecord): boolean {
  if (localPushNotificationDisplayed.has(String(idNotificacion))) return false;
  localPushNotificationDisplayed.add(String(idNotificacion));
  return id === undefined || !deliveredNotificationsPayload.some((payload) => names(payload, String(id)));
}

/** When the person is back in the app. The badge and a running timer's scheduled notice stay. */
export const cancelDeliveredNotifications = () => notices.cancelDisplayed().catch(() => {});

/** At sign-out: no notice, no badge and nothing in the widget. */
export async function cancelNotificationsBackground() {
  try {
    await notices.cancelAll();
    await notices.setBadge(0);
    widgetStorage.clear();
  } catch {
    // The sign-out goes on.
  }
}
