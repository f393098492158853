import { onSessionEnd } from '@/core/sessionScope';
import { isIOS } from '@/platform/os';
import type { PushMessage } from '@/platform/push';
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
