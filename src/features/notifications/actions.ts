import { getDeviceToken, getUserLogged } from '@/core/LocalStore';
import { os } from '@/platform/os';
import { callServer } from '@/service/callServer';
import { notificationsSlice } from './notificationsSlice';
import type { NotificationCountersRecord } from './records';

export const getNotifications = ({ conBanderas = false } = {}) =>
  callServer<NotificationCountersRecord | undefined>(
    'notificaciones_getNotificacionesPendientesDePersona',
    {
      version: 4,
      idsNotificaciones: null,
      idsTiposNotificaciones: null,
      incluirNotificaciones: 0,
      conBanderas: Number(conBanderas),
      conBanderaNegra: Number(conBanderas),
    },
    {
      store: (counters) =>
        notificationsSlice.actions.GET_NOTIFICATIONS_SUCCESS({ notifications: counters ?? {}, conBanderas }),
      errorType: 'NOTIFICATIONS_ERROR',
    },
  );

/** Stops the push messages to this phone. */
export const deleteDevice = () =>
  callServer(
    `${os}_deleteDevice`,
    { ...getUserLogged(), deviceToken: getDeviceToken() },
    { store: (data) => ({ type: 'DEVICE_DELETE', data }), errorType: 'DEVICE_ERROR' },
  );
