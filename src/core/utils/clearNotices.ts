import { notices } from '@/platform/notices';
import { widgetStorage } from '@/platform/widgetStorage';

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
