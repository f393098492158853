import { appState } from '@/platform/appState';
import { notices } from '@/platform/notices';
import { widgetStorage } from '@/platform/widgetStorage';

/** The badge and a running timer's scheduled notice stay. */
export const cancelDeliveredNotifications = () => notices.cancelDisplayed().catch(() => {});

/** Some seconds after the person's return. If they have left again by then, a notice may be new to them. */
export const clearSeenNotices = () => {
  if (appState.current() === 'active') void cancelDeliveredNotifications();
};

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
