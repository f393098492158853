import { notices } from '@/platform/notices';
import type { NotificationCountersRecord } from './records';

type Counters = NotificationCountersRecord | null | undefined;

/** The types that count on the bell. Activities, messages and chats have counters of their own. */
const BELL_TYPES = [
  1, 6, 8, 9, 10, 12, 15, 16, 20, 24, 25, 26, 27, 29, 30, 33, 34, 35, 36, 37, 38, 39, 40, 41, 44, 45, 46, 47, 49, 50,
  51,
];
const ACTIVITY_TYPES = [3, 4];
const MESSAGE_TYPES = [5];

const countOf = (counters: Counters, types: number[]) =>
  types.reduce((sum, type) => sum + Number(counters?.numNotificacionesPorTipo?.[type] ?? 0), 0);

export type NotificationTotals = ReturnType<typeof getNumNotificationsByNotificationsType>;

export const getNumNotificationsByNotificationsType = (counters: Counters) => ({
  notifications: countOf(counters, BELL_TYPES),
  activities: countOf(counters, ACTIVITY_TYPES),
  messages: countOf(counters, MESSAGE_TYPES),
  updatedAt: Date.now(),
});

/** The number on the app's icon. Not every launcher shows one. */
export const setNumNotificationBadge = (count: number) => notices.setBadge(count).catch(() => {});
