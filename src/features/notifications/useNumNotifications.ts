/*
 * Reads counts of pending notifications from the store. The wide hook builds a new object whenever
 * its selector runs, so `shallowEqual` is what spares a component from rendering again while the
 * counts stay the same.
 */
import { shallowEqual } from 'react-redux';
import { useAppSelector } from '@/core/store/hooks';
import type { Id } from '@/core/utils/sameId';

/** The counts of pending notifications. A row that shows one count selects just that one instead. */
export const useNumNotifications = () =>
  useAppSelector(
    ({ notifications: { notifications, numNotificationsByNotifications } }) => ({
      notificationsByFlags: notifications?.numNotificacionesPorBandera,
      notificationsByNet: notifications?.numNotificacionesPorRed,
      notificationsByNetGroup: notifications?.numNotificacionesPorRedGrupo,
      notificationsByUsers: notifications?.numNotificacionesPorPersona,
      notificationsNotRead: numNotificationsByNotifications?.activities ?? 0,
    }),
    shallowEqual,
  );

/**
 * Gives 0 while the counts are not loaded or hold no entry for the person. The result is a plain
 * number, so it needs no `shallowEqual`.
 */
export const useNumNotificationsOfPerson = (idPerson: Id | undefined) =>
  useAppSelector((state) => state.notifications.notifications?.numNotificacionesPorPersona?.[idPerson ?? ''] ?? 0);
