import type { Flag, PersonRecord } from '@/core/records';
import type { Id } from '@/core/utils/sameId';
import type { ObjectTag } from '@/features/tags/records';

/** A name under which members publish in place of their own. */
export interface IdentityRecord {
  /** 0 stands for the person themselves. */
  idIdentidad: number;
  nombre?: string;
  imagen?: string;
}

export interface NetPermissions {
  puedeCrearTareasAutomaticas?: Flag;
  puedeModificarDatosRed?: Flag;
  puedeEliminarRed?: Flag;
  puedeCrearGrupos?: Flag;
  puedeAbandonarRed?: Flag;
  puedeClonarRed?: Flag;
  puedeInvitar?: Flag;
  puedeSugerirInvitacion?: Flag;
  puedeTransferirRed?: Flag;
  puedeVerInformacionRed?: Flag;
  puedeHacerFavorita?: Flag;
  puedeMarcarRedComoLeida?: Flag;
  puedeObtenerEnlaceRed?: Flag;
  puedeOcultarRed?: Flag;
  puedeSilenciarRed?: Flag;
  puedeCrearTags?: Flag;
  puedeCrearTagsCompartidos?: Flag;
  encuesta?: { abrirSoloFormulario?: Flag };
}

/** The nets list is asked in a short form, so any field but the id may be missing. */
export interface NetRecord {
  idRed: number;
  nombre?: string;
  /** Polls and the nets with a mail account pack their settings in here: see `packedTexts`. */
  descripcion?: string;
  tipoRed?: { idTipoRed: number; nombre?: string };
  entorno?: { idEntorno?: number; nombre?: string };
  creador?: PersonRecord;
  /** 1 the creator, 2 the administrator. */
  propietario?: { idPropietario?: number };
  privacidad?: { idPrivacidad?: number };
  /** One-way: publishing goes through the identities of the groups. */
  unidireccionalidad?: Flag;
  estaCifrada?: Flag;
  favorita?: Flag;
  oculta?: Flag;
  silenciada?: Flag;
  redDeBaja?: Flag;
  redObsoleta?: Flag;
  redSuspendida?: Flag;
  /** The organisation's main net. */
  principal?: Flag;
  /** Background and text of the square of initials. */
  color1?: string;
  color2?: string;
  /** Both hold "__TOKEN__": load them through `normalizeQuelvaUrlImage`. */
  urlImagen?: string;
  urlImagenPublica?: string;
  formatoRegistro?: string;
  incrementalSiguiente?: number;
  necesitaAutenticacion?: string;
  datosEmail?: { puedeURLRoundCube?: Flag };
  urlBuzonDenuncias?: string;
  identidadesRed?: IdentityRecord[];
  /** Only in some answers, among them those for the nets of one type. */
  grupos?: GroupRecord[];
  tagsObj?: ObjectTag[];
  personaRedPersonal?: { idPersona?: number };
  permisos?: NetPermissions;
}

export interface GroupPermissions {
  puedePublicar?: Flag;
  puedeEliminarGrupo?: Flag;
  puedeModificarDatosGrupo?: Flag;
  puedeCrearCarpetas?: Flag;
  puedeUsarPlantillasActividades?: Flag;
  puedeInvitar?: Flag;
  puedeSugerirInvitacion?: Flag;
  puedeBloquearActividades?: Flag;
}

/** Where the ratings of a support group go, and which of them (0 to 5) may be given. */
export interface SupportData {
  idRed?: number;
  idGrupo?: number;
  arrayPuntuaciones?: number[];
}

export interface GroupRecord {
  /** Unique within its net only. 1 is the general group. */
  idGrupo: number;
  nombre?: string;
  descripcion?: string;
  /** "#999" and "null" both mean none: read it with `groupColor`. */
  color?: string;
  /** Answers carry one or the other: read them with `groupType`. */
  idTipoGrupo?: number;
  tipoGrupo?: { idTipoGrupo?: number; nombre?: string };
  orden?: number;
  /** False while the person has muted the group. */
  notificaciones?: Flag;
  /** Its first entry is the group's identity. */
  identidadesGrupo?: IdentityRecord[];
  /** Those that the person may publish with here. */
  identidadesPersona?: IdentityRecord[];
  /** "solo" when the group accepts nothing but forms. */
  usoFormularios?: string;
  /** -1 when the group has no form of its own. */
  idFormularioPlantilla?: Id;
  idsFormulariosPlantillas?: (Id | null)[];
  /** The form templates that may be added to its activities. */
  formulariosActividades?: Id[];
  carpetaObligatoria?: Flag;
  esDeSoporte?: Flag;
  datosSoporte?: SupportData;
  conAcuseDeRecibo?: Flag;
  conEnvioEmailConPublicacionActividades?: Flag;
  permisos?: GroupPermissions;
}

/** A kind of form that a group offers. */
export type FormTemplateRecord = { _id: string; idFormularioPlantilla: number; nombre?: string };

export type ById<Value> = Partial<Record<Id, Value>>;

export interface MembershipRecord {
  /** Set until the person accepts. */
  invitacion?: unknown;
  /** Keyed by the teams through which the person belongs; "-1" is their own membership. */
  equipos?: ById<unknown>;
  idIdentidad?: number;
}

export interface SuggestionRecord {
  idSugerenciaInvitacion: number;
  idPersonaSugiere?: number;
}

export interface MatrixTeam {
  idEquipo: number;
  nombre?: string;
  icono?: string;
  color?: string;
  integrantes?: ById<PersonRecord>;
}

/** Who manages a net gets all suggestions for a person and group, as a list. Who suggests gets their own one. */
export interface NetMembersMatrixRecord<Suggested = SuggestionRecord[]> {
  matrix?: {
    /** By group, then by person; so are the suggestions. */
    personasPorGrupo?: ById<ById<MembershipRecord>>;
    sugerencias?: ById<ById<Suggested>>;
    supervisores?: ById<unknown>;
    supervisoresCiegos?: ById<unknown>;
    vips?: ById<unknown>;
  };
  diccionario?: {
    personas?: ById<PersonRecord>;
    equipos?: ById<MatrixTeam>;
    grupos?: ById<GroupRecord>;
    identidades?: ById<IdentityRecord>;
  };
}

export interface MailProviderRecord {
  nombre: string;
  imapEmail?: string;
  imapPortEmail?: number | string;
  smtpEmail?: string;
  smtpPortEmail?: number | string;
}
