import type { Flag, PersonRecord } from '@/core/records';
import type { Id } from '@/core/utils/sameId';
import type { NetRecord } from '@/features/nets/records';

type CountById = Partial<Record<string, number>>;

/** The signed-in person's pending notifications, counted. An id that is absent counts as 0. */
export type NotificationCountersRecord = {
  idsNotificacionesPorTipo?: Partial<Record<string, Id[]>>;
  numNotificacionesPorTipo?: CountById;
  numNotificacionesPorPersona?: CountById;
  numNotificacionesPorRed?: CountById;
  /** By `idRed:idGrupo`. */
  numNotificacionesPorRedGrupo?: CountById;
  /** 1 following, 2 urgent, 3 very urgent, 4 broadcast. */
  numNotificacionesPorBandera?: CountById;
};

export type NotificationTypeRecord = {
  idTipoNotificaciones: number;
  nombre?: string;
  /** What the type asks of the person: "solicitud", "invitacion", "mencion" and others. */
  intencion?: string;
};

export type EventAlertRecord = { accion?: string; unidad?: string; cantidad?: number };

export type NotificationAnswer = 'ACEPTADA' | 'RECHAZADA' | 'DESCONOCIDA' | 'ELIMINADA';

export type NotificationRecord = {
  idNotificacion: Id;
  /** The key of what it is about. Its form follows the type. */
  id?: Id;
  tipoNotificaciones?: NotificationTypeRecord;
  /** Neither read nor answered. */
  nueva?: Flag;
  estado?: NotificationAnswer;
  fecha?: string;
  texto?: string;
  html?: string;
  personaEmite?: PersonRecord;
  identidadEmite?: { idIdentidad?: number; nombre?: string; imagen?: string };
  red?: NetRecord;
  grupo?: { nombre?: string };
  entidad?: { idEntidad?: number };
  /** The team through which an invitation to a net came. */
  idEquipo?: number;
  /** Present when the net of an invitation is encrypted. */
  passwordDeCifrado?: string;
  avisosOriginales?: Record<string, EventAlertRecord>;
};

/** The JSON of a push message's data field "payload", with the id that the push service gave the message. */
export type PushPayloadRecord = {
  category?: number | string;
  title?: string;
  body?: string;
  notifee_options?: { body?: string };
  chat?: { idChat?: Id; idTipoChat?: number; nombre?: string };
  persona?: PersonRecord;
  fichero?: { idFichero?: Id; extension?: string };
  data?: { idPersona?: Id };
  idChat?: Id;
  idVotacion?: Id;
  idEvento?: Id;
  responseParams?: string | object;
  idMensaje?: Id;
  messageId?: string;
};

/** A pressed notice's data, or the whole payload of a pressed push that the system displayed itself. */
export type PressedNotice = { data: PushPayloadRecord & { type?: string }; userInteractionDate: number };
