import type { Flag, PersonRecord } from '@/core/records';
import type { Id } from '@/core/utils/sameId';
import type { FileRecord } from '@/features/files/records';
import type { GroupRecord, IdentityRecord, NetRecord } from '@/features/nets/records';
import type { ObjectTag } from '@/features/tags/records';

export interface ActivityPermissions {
  puedeComentarActividad?: Flag;
  puedeEditar?: Flag;
  puedeEliminar?: Flag;
  puedeCrearEnlaces?: Flag;
  puedeCrearEventos?: Flag;
  puedeVerMeGustas?: Flag;
  puedeCrearTareas?: Flag;
  puedePonerTags?: Flag;
  puedeVerFechasLeidas?: Flag;
  puedeRealizarLlamadas?: Flag;
  puedeEscribirAnotacion?: Flag;
  puedePonerBanderas?: Flag;
  puedeUsarPlantillasComentarios?: Flag;
  puedeCronometrar?: Flag;
  puedeVerCronometros?: Flag;
  puedeVerCronometrosOtrasPersonas?: Flag;
  visitas?: {
    puedeEditarVisitas?: Flag;
    puedeFinalizarVisita?: Flag;
    puedeReenviarEmailVisita?: Flag;
    puedeCancelarVisita?: Flag;
  };
}

/** What an activity or a comment says, now or in an earlier version. */
export interface VersionRecord {
  titulo?: string;
  /** The stored HTML, which the composer edits. */
  texto?: string;
  /** The HTML prepared for the phone, which the card shows. */
  textoApps?: string;
  fecha_str?: string;
  antiguedad?: string;
  ficheros?: FileRecord[];
  personasMencionadas?: PersonRecord[];
}

export interface NoteRecord {
  texto?: string;
  fecha?: string;
}

export interface CallHistoryRecord {
  idHistorialLlamada: Id;
  /** Who called. */
  persona?: PersonRecord;
  numeroTelefono?: string;
  fecha_str?: string;
  inicioStr?: string;
  inicio?: string;
  fin?: string;
}

export interface PostEventRecord {
  idEvento: string;
  idCalendario?: Id;
  titulo?: string;
  /** Instants, as ISO text or milliseconds. */
  fechaInicio?: string | number;
  fechaFin?: string | number;
  color?: string;
}

/** What activities and comments have in common. A list that is left out counts as empty. */
export interface PostRecord extends VersionRecord {
  persona?: PersonRecord;
  identidad?: IdentityRecord;
  /** Oldest first. */
  historial?: VersionRecord[];
  personasMeGusta?: PersonRecord[];
  /** They come as whole records, which `tasks` knows. */
  tareas?: { idTarea: string }[];
  eventos?: PostEventRecord[];
  historialDeLlamadas?: CallHistoryRecord[];
  conAcuseDeRecibo?: Flag;
  miAnotacion?: NoteRecord;
  /** Newest first. */
  idsMisCronometros?: number[];
  /** The pending notification, null when there is none. One counts as read once the phone has set `isReaded`. */
  idNotificacion?: string | null;
  isReaded?: boolean;
  /** "DD-MM-YYYY HH:mm" */
  fechaLeidaNotificacion?: string;
  antiguedadLeidaNotificacion?: string;
  permisos?: ActivityPermissions;
}

export interface CommentRecord extends PostRecord {
  idComentario: string;
}

export interface RatingRecord {
  modificable?: Flag;
  esDeUsuarioActual?: Flag;
  puntuacion?: number;
  texto?: string;
}

type FormPermission =
  | 'puedeRellenar'
  | 'puedeVer'
  | 'puedeFirmarFormulario'
  | 'puedeCompartir'
  | 'puedeCopiarValores'
  | 'puedePegarValores'
  | 'puedeActualizarPDF'
  | 'puedeCompartirPDF'
  | 'puedeBloquear'
  | 'puedeEliminar'
  | 'puedeVerHistorialFormulario';

/** A form attached to an activity. */
export interface ActivityFormRecord {
  idActividadFormulario?: Id;
  /** Its public id. Each call takes one of the two. */
  _idActividadFormulario?: Id;
  plantillaFormulario?: { idFormularioPlantilla?: Id; nombre?: string };
  /** Set while it is locked. */
  bloqueo?: unknown;
  permisos?: Partial<Record<FormPermission, Flag>>;
  serverFileName?: string;
  preview?: string;
}

/** A thread published in a group of a net. */
export interface ActivityRecord extends PostRecord {
  idActividad: number;
  red?: NetRecord;
  grupo?: GroupRecord;
  entorno?: { idEntorno?: number };
  comentarios?: CommentRecord[];
  formulario?: ActivityFormRecord;
  tagsObj?: ObjectTag[];
  /** The person's own flag: 0 none, 1 following, 2 urgent, 3 very urgent. */
  idBandera?: number;
  /** Who has broadcast it (flag 4). */
  banderasNegras?: Pick<PersonRecord, 'idPersona' | 'nombreCompleto'>[];
  /** Who holds its baton. */
  personaBloquea?: PersonRecord;
  cerrada?: Flag;
  cerradaPuedeAbrir?: Flag;
  cerradaPuedeCerrar?: Flag;
  silenciada?: Flag;
  valoracion?: RatingRecord;
  /** It lies in an encrypted net and was asked without the right password. */
  cifradaSinPassword?: Flag;
}

/** Names an activity, or one of its comments. */
export type PostId = { idActividad: number; idComentario?: string };

/** Somebody who will see a publication. */
export interface AudienceMemberRecord extends PersonRecord {
  puedeSerMencionado?: Flag;
  tieneIdentidad?: Flag;
  identidad?: IdentityRecord;
}

export interface ActivityReaderRecord extends PersonRecord {
  sinNotificacion?: Flag;
  notificacionNoLeida?: Flag;
  fechaLeidaNotificacion?: string;
  antiguedadLeidaNotificacion?: string;
}
