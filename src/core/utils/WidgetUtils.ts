import { widgetStorage } from '@/platform/widgetStorage';

/** One of the counters that the home-screen widget shows. */
export function setNotifications(key: 'avisos' | 'timeline' | 'messages' | 'chat', count = 0) {
  try {
    widgetStorage.set(key, { [key]: String(count) });
  } catch {
    // The app does not depend on the widget.
  }
}
