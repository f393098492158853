import type { GlyphName } from '@/components/ui/icons/glyphs';
import { decodeEntities } from '@/core/utils/textWithoutHtml';
import { bestUserName } from '@/core/utils/UserUtils';
import { type TextKey, t } from '@/i18n';
import { notificationsType } from './NotificationUtils';
import type { EventAlertRecord, NotificationRecord, NotificationTypeRecord } from './records';

const INTENTIONS: Partial<Record<string, { icon: GlyphName; color: string }>> = {
  solicitud: { icon: 'hand-point-left', color: '#d86a1b' },
  invitacion: { icon: 'square-question', color: '#d81bb9' },
  sugerencia: { icon: 'paper-plane', color: '#D81B60' },
  mencion: { icon: 'at', color: '#300050' },
  aceptacion: { icon: 'badge-check', color: '#27AE60' },
  rechazo: { icon: 'seal-exclamation', color: '#be0000' },
};

export const getInfoTypeNotification = ({
  idTipoNotificaciones,
  nombre = '',
  intencion = '',
}: NotificationTypeRecord) => ({
  text: t(`MSG_tipo_notificacion_${idTipoNotificaciones}`, { defaultValue: nombre }),
  ...(INTENTIONS[intencion] ?? { icon: 'bell' as const, color: '#009f6e' }),
});

/** What stands between the sender and the net's name, by type. */
const DEEDS: Partial<Record<number, string>> = {
  1: 'te ha invitado a la red',
  6: 'ha aceptado la invitación a la red',
  8: 'te ha mencionado en una actividad de la red',
  9: 'te ha mencionado en un comentario de la red',
  10: 'te ha asignado una nueva tarea en la red',
  12: 'ha modificado el estado de una tarea de la red',
  15: 'ha solicitado traspasarte la red',
  16: 'ha aceptado la transferencia de la red',
  20: 'te ha mencionado en una tarea de la red',
  24: 'ha realizado sugerencias de invitación en la red',
  25: 'ha aceptado las sugerencias de invitación de la red',
  26: 'te ha añadido como seguidor en una tarea de la red',
  27: 'te ha respondido a un seguimiento de tarea de la red',
};

export const typeOf = ({ tipoNotificaciones }: NotificationRecord) => Number(tipoNotificaciones?.idTipoNotificaciones);

export const isMention = (type: number) =>
  type === notificationsType.mencionActividad || type === notificationsType.mencionComentario;

export const senderName = (person: NotificationRecord['personaEmite']) =>
  person ? bestUserName(person, { format: 'conPrimerApellido', alias: false }) : '';

/** The body of a local notice. */
export function getTextTypeNotification(notification: NotificationRecord): string {
  const type = typeOf(notification);
  const sender = (isMention(type) && notification.identidadEmite?.nombre) || senderName(notification.personaEmite);
  if (type === notificationsType.nuevoMensaje) return `${sender} te ha enviado un nuevo mensaje privado`;
  const deed = DEEDS[type];
  return deed ? `${sender} ${deed} ${notification.red?.nombre ?? ''}` : decodeEntities(notification.texto);
}

const UNITS: Partial<Record<string, [one: TextKey, several: TextKey]>> = {
  H: ['MSG_hora', 'MSG_duracion_horas__TAREAS'],
  m: ['MSG_minuto', 'MSG_duracion_minutos__TAREAS'],
  D: ['MSG_dia', 'MSG_duracion_dias__TAREAS'],
};

export function generateEventCalendarNotificationAlert({ cantidad, unidad = '', accion = '' }: EventAlertRecord) {
  const unit = UNITS[unidad]?.[cantidad === 1 ? 0 : 1];
  const when = unit ? `${t(unit)} ${t('MSG_antes')}`.toLowerCase() : unidad === 'F' ? t('MSG_fecha') : '';
  const ways: Partial<Record<string, string>> = {
    EMAIL: t('MSG_email'),
    DISPLAY: t('MSG_mensaje'),
    TELEFONO: 'Quelva Phone',
  };
  return `${cantidad} ${when} (${ways[accion] ?? ''} )`;
}
