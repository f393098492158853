/*
 * Adds the notification totals to the chat count and writes the sum to the app's icon, after a
 * pause without changes.
 */
import { useEffect } from 'react';
import { sessionTimeout } from '@/core/sessionScope';
import { useAppSelector } from '@/core/store/hooks';
import { setNumNotificationBadge } from '@/features/notifications/NotificationUtils';

const QUIET_MS = 500;

/** Writes the number on the app's icon once the counters have come to rest. */
export function useAppIconBadge() {
  const totals = useAppSelector((state) => state.notifications.numNotificationsByNotifications);
  const chats = useAppSelector((state) => state.chats.numChatNotifications);
  useEffect(() => {
    // Leaves the icon alone until something is known. Loaded totals pass even when all are 0, so
    // the number can be cleared.
    if (!totals && !chats) return;
    const pending = totals ? totals.notifications + totals.activities + totals.messages : 0;
    // The returned cancel function is the effect's cleanup: a change within 500 ms drops the
    // pending write and starts the wait again.
    return sessionTimeout(() => setNumNotificationBadge(pending + chats), QUIET_MS);
  }, [totals, chats]);
}
