/*
 * Puts notifications into words: the label, icon and colour of a type, the body of a local notice
 * and the line that describes an event's alarm. For a notice, the type number picks a phrase that
 * is joined with the sender's and the net's names, and a type without a phrase falls back to the
 * text that came with the record. The functions take records and return plain values, and they
 * keep no state between calls.
 */
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { decodeEntities } from '@/core/utils/textWithoutHtml';
import { bestUserName } from '@/core/utils/UserUtils';
import { type TextKey, t } from '@/i18n';
import { notificationsType } from './NotificationUtils';
import type { EventAlertRecord, NotificationRecord, NotificationTypeRecord } from './records';

/**
 * Keyed by `intencion` as the record spells it. The `Partial` makes a lookup possibly undefined,
 * so a reader has to bring a fallback.
 */
const INTENTIONS: Partial<Record<string, { icon: GlyphName; color: string }>> = {
  solicitud: { icon: 'hand-point-left', color: '#d86a1b' },
  invitacion: { icon: 'square-question', color: '#d81bb9' },
  sugerencia: { icon: 'paper-plane', color: '#D81B60' },
  mencion: { icon: 'at', color: '#300050' },
  aceptacion: { icon: 'badge-check', color: '#27AE60' },
  rechazo: { icon: 'seal-exclamation', color: '#be0000' },
};

/**
 * The translation for the type's number wins, and `nombre` shows only where there is none. An
 * absent or unlisted `intencion` gives the green bell.
 */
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
  1: t('MVL_te_ha_invitado_a_la_red'),
  6: t('MVL_ha_aceptado_la_invitacion_a_la_red'),
  8: t('MVL_te_ha_mencionado_en_una_actividad'),
  9: t('MVL_te_ha_mencionado_en_un_comentario'),
  10: t('MVL_te_ha_asignado_una_nueva'),
  12: t('MVL_ha_modificado_el_estado_de_una_tarea'),
  15: t('MVL_ha_solicitado_traspasarte_la_red'),
  16: t('MVL_ha_aceptado_la_transferencia_de_la_red'),
  20: t('MVL_te_ha_mencionado_en_una_tarea'),
  24: t('MVL_ha_realizado_sugerencias_de_invitacion'),
  25: t('MVL_ha_aceptado_las_sugerencias_de_invitacion'),
  26: t('MVL_te_ha_anadido_como_seguidor'),
  27: t('MVL_te_ha_respondido_a_un_seguimiento'),
};

/**
 * A record without a type gives NaN, which equals no type and finds no phrase, so such a notice
 * ends up with the record's own text.
 */
export const typeOf = ({ tipoNotificaciones }: NotificationRecord) => Number(tipoNotificaciones?.idTipoNotificaciones);

export const isMention = (type: number) =>
  type === notificationsType.mencionActividad || type === notificationsType.mencionComentario;

export const senderName = (person: NotificationRecord['personaEmite']) =>
  person ? bestUserName(person, { format: 'conPrimerApellido', alias: false }) : '';

/** The body of a local notice. */
export function getTextTypeNotification(notification: NotificationRecord): string {
  const type = typeOf(notification);
  // Only a mention is signed with the identity's name. With `||` an empty name also falls through
  // to the person.
  const sender = (isMention(type) && notification.identidadEmite?.nombre) || senderName(notification.personaEmite);
  // This sentence takes the sender as a parameter, so it has to leave before the sender, phrase
  // and net are joined below.
  if (type === notificationsType.nuevoMensaje) return t('MVL_te_ha_enviado_un_nuevo', { nombre: sender });
  const deed = DEEDS[type];
  return deed ? `${sender} ${deed} ${notification.red?.nombre ?? ''}` : decodeEntities(notification.texto);
}

const MINUTES = ['MSG_minuto', 'MSG_duracion_minutos__TAREAS'] as const;

/** A minute is an "m" in some alarms and an "M" in others. */
const UNITS: Partial<Record<string, readonly [one: TextKey, several: TextKey]>> = {
  H: ['MSG_hora', 'MSG_duracion_horas__TAREAS'],
  m: MINUTES,
  M: MINUTES,
  D: ['MSG_dia', 'MSG_duracion_dias__TAREAS'],
};

export function generateEventCalendarNotificationAlert({ cantidad, unidad = '', accion = '' }: EventAlertRecord) {
  // Only a count of exactly 1 takes the singular. An unknown unit leaves this undefined.
  const unit = UNITS[unidad]?.[cantidad === 1 ? 0 : 1];
  // A count of 2 with "D" gives "2 days before" in English. "F" has no entry in `UNITS` and gets
  // the word for a date instead, and any other unit gives nothing.
  const when = unit ? `${t(unit)} ${t('MSG_antes')}`.toLowerCase() : unidad === 'F' ? t('MSG_fecha') : '';
  const ways: Partial<Record<string, string>> = {
    EMAIL: t('MSG_email'),
    DISPLAY: t('MSG_mensaje'),
    TELEFONO: 'Quelva Phone',
  };
  return `${cantidad} ${when} (${ways[accion] ?? ''} )`;
}
