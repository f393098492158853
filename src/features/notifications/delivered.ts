import { onSessionEnd } from '@/core/sessionScope';
import { notices } from '@/platform/notices';
import { isIOS } from '@/platform/os';
import type { PushMessage } from '@/platform/push';
import { widgetStorage } from '@/platform/widgetStorage';

/** The pushes that the system displayed itself: a notification named in one of them gets no second notice. */
export const deliveredNotificationsPayload: string[] = [];

onSessionEnd(() => {
  deliveredNotificationsPayload.length = 0;
});

export function setDeliveredNotificationsPayload({ data }: PushMessage) {
  const key = isIOS ? data?.id : data?.payload;
  if (key && typeof key === 'string') deliveredNotificationsPayload.push(key);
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
