import type { Id } from '@/core/utils/sameId';
import { notices } from '@/platform/notices';
import type { NotificationCountersRecord } from './records';

type Counters = NotificationCountersRecord | null | undefined;

export const notificationsType = {
  invitacionRed: 1,
  nuevaActividad: 3,
  nuevoComentario: 4,
  nuevoMensaje: 5,
  respuestaInvitacionRed: 6,
  mencionActividad: 8,
  mencionComentario: 9,
  tareaAsignada: 10,
  cambioEstadoTarea: 12,
  chat: 14,
  traspasoRed: 15,
  respuestaTraspasoRed: 16,
  mencionTarea: 20,
  sugerenciaInvitacion: 24,
  aceptarSugerenciaInvitacion: 25,
  nuevoFollowerTarea: 26,
  nuevoSeguimientoTarea: 27,
  alarmaEvento: 28,
  invitacionEvento: 29,
  respuestaInvitacionEvento: 30,
  reservaRecursoSupervisada: 31,
  invitadoAlmacen: 32,
  recursoAsignado: 33,
  recursoDesasignado: 34,
  asignacionRecursoEditada: 35,
  eliminaInvitacionEventoAceptada: 36,
  invitacionReunion: 37,
  respuestaInvitacionReunion: 38,
  novedadIncidencia: 39,
  nuevaIncidencia: 40,
  acuseDeRecibo: 41,
  llamadaAudioRoom: 42,
  reaccionMensajeChat: 43,
  solicitudBajaUsuarioInterno: 44,
  bajaUsuarioInvitado: 45,
  nuevoDocumentoParaFirmar: 46,
  invitacionEventoRechazada: 47,
  invitacionBovedaAlmacenClaves: 49,
  secretoRecibidoAlmacenClaves: 50,
  validacionNuevoChat: 51,
} as const;

/** The types that count on the bell. Activities, messages and chats have counters of their own. */
const BELL_TYPES = [
  1, 6, 8, 9, 10, 12, 15, 16, 20, 24, 25, 26, 27, 29, 30, 33, 34, 35, 36, 37, 38, 39, 40, 41, 44, 45, 46, 47, 49, 50,
  51,
];
export const ACTIVITY_TYPES = [3, 4];
const MESSAGE_TYPES = [5];
/** A new one of these raises a local notice. */
const PERSONAL_TYPES = [1, 5, 6, 8, 9, 10, 12, 15, 16, 20, 26, 27, 29, 41, 44, 45, 46];
/** A new one of these raises the timeline's mark of new content. */
const CONTENT_TYPES = [3, 4, 41];

const countOf = (counters: Counters, types: number[]) =>
  types.reduce((sum, type) => sum + Number(counters?.numNotificacionesPorTipo?.[type] ?? 0), 0);

export type NotificationTotals = ReturnType<typeof getNumNotificationsByNotificationsType>;

export const getNumNotificationsByNotificationsType = (counters: Counters) => ({
  notifications: countOf(counters, BELL_TYPES),
  activities: countOf(counters, ACTIVITY_TYPES),
  messages: countOf(counters, MESSAGE_TYPES),
});

/** The ids that `fetched` adds, by rising type. A type whose list kept its length is passed over. */
export function compareNotifications(fetched: Counters, stored: Counters, personal = true): Id[] {
  const [now, before] = [fetched?.idsNotificacionesPorTipo, stored?.idsNotificacionesPorTipo];
  if (!now || !before) return [];
  return (personal ? PERSONAL_TYPES : CONTENT_TYPES).flatMap((type) => {
    const [ids = [], old = []] = [now[type], before[type]];
    if (ids.length === old.length) return [];
    const known = new Set(old.map(String));
    return ids.filter((id) => !known.has(String(id)));
  });
}

/** The number on the app's icon. Not every launcher shows one. */
export const setNumNotificationBadge = (count: number) => notices.setBadge(count).catch(() => {});
