/*
 * Reads the kinds of notification a person can receive, and switches one of them on or off.
 */
import { callServer, saveOnServer } from '@/service/callServer';

export type NotificationTypeOptionRecord = {
  idTipoNotificaciones: number;
  descripcion?: string;
  activo?: boolean;
  /** The title of the section that lists it. */
  grupo?: string;
};

const optionsOf = (answer?: { arrayListadoNotificaciones?: NotificationTypeOptionRecord[] }) =>
  answer?.arrayListadoNotificaciones ?? [];

export const getListNotificationsCanReceive = () =>
  callServer('personas_getListadoNotificaciones', {}, { pick: optionsOf });

/**
 * `activar` chooses the method and isn't sent: with id 3 and false, the "unset" method gets just
 * `idTipoNotificaciones: 3`.
 */
export const setTypeNotificationCanReceive = ({
  activar,
  ...params
}: {
  idTipoNotificaciones: number;
  activar: boolean;
}) =>
  saveOnServer(
    activar ? 'personas_setOpcionListadoNotificaciones' : 'personas_unsetOpcionListadoNotificaciones',
    params,
    { repeatable: true },
  );
