/*
 * Gives the shapes of the ticket, scope, section, comment and person records that the store, the
 * editing helpers and the screens share. A ticket is the centre and refers to the others. It comes
 * either as a list's entry or in full, and `_completo` tells which. These are types alone, with no
 * check at run time, so readers must cope with the many optional fields being absent.
 */
import type { IconDescriptor } from '@/components/ui/icons/IconDescriptor';
import type { PersonEnvironment, PersonRecord } from '@/core/records';
import type { Id } from '@/core/utils/sameId';
import type { FileRecord } from '@/features/files/records';
import type { TaskRecord } from '@/features/tasks/records';

/**
 * An absent flag reads as undefined, so code that tests it treats the permission as not given.
 */
type Flags<Name extends string> = Partial<Record<Name, boolean>>;

export type EnvironmentRecord = PersonEnvironment;

/** A larger `valor` is more severe. */
export type ClassificationRecord = { valor: number; nombre: string };

export type IncidenceScopeRecord = {
  idAmbito: number;
  nombre?: string;
  descripcion?: string;
  urlImagen?: string;
  /** The acronym. */
  resumen?: string;
  privacidad?: { idPrivacidad: number };
  visibilidadPorDefecto?: { id: number };
  bgColor?: string;
  fgColor?: string;
  /**
   * A list here, but sent back as one text, which writeClassifications builds.
   */
  gravedades?: ClassificationRecord[];
  /**
   * Its idEntorno is how the store finds which list a scope belongs to when an action doesn't say.
   */
  entorno?: EnvironmentRecord;
  esSupervisor?: boolean;
  noSuscrito?: boolean;
  permisos?: Flags<'puedeEditar' | 'puedeCrearSecciones' | 'puedeArchivar' | 'puedeResolverIncidencias'>;
};

export type IncidenceSectionRecord = {
  /**
   * Not just a number: a section added in the editor has a text id until it is saved.
   */
  idSeccion: Id;
  nombre: string;
  resumen?: string;
  permisos?: Flags<'puedeEditar' | 'puedeEliminar'>;
};

/**
 * Omit is needed because intersecting two `permisos` would demand the flags of both, instead of
 * replacing them.
 */
export type ScopePersonRecord = Omit<PersonRecord, 'permisos'> & {
  idPersona: number;
  /** Of the entry with the id -1, which is no person. */
  icon?: IconDescriptor;
  supervisor?: boolean;
  permisos?: Flags<'puedeSerSupervisor' | 'puedeDejarSupervisor'>;
};

export type AffectedPersonRecord = { idPersona: number; nombreCompleto?: string; email?: string; urlImagen?: string };

export type IncidenceCommentRecord = {
  idComentario: Id;
  /** The platform's own comments come from person -1. */
  persona?: Partial<PersonRecord>;
  tipo?: { id?: number };
  texto?: string;
  textoSupervisores?: string;
  ficheros?: FileRecord[];
  fecha_str?: string;
  antiguedad?: string;
};

export type IncidenceRecord = {
  idTicket: number;
  numTicket?: Id;
  titulo?: string;
  texto?: string;
  estado?: { idEstado?: number };
  visibilidad?: { id?: number };
  gravedad?: { nombre?: string };
  ambito?: IncidenceScopeRecord;
  seccion?: IncidenceSectionRecord;
  /**
   * Kept apart from the lists of voters and comments, which only a full reading brings.
   */
  contadores?: { numVotos?: number; numComentarios?: number };
  persona?: PersonRecord;
  fecha?: string;
  fechaHoraIncidencia?: string;
  personaAsignada?: PersonRecord;
  fechaAsignada?: string;
  idTarea?: Id;
  tareas?: TaskRecord[];
  heVotado?: boolean;
  tieneNovedades?: boolean;
  personasHanVotado?: AffectedPersonRecord[];
  comentarios?: IncidenceCommentRecord[];
  ficheros?: FileRecord[];
  permisos?: Flags<
    'puedoComentar' | 'puedoSupervisar' | 'puedoAsignar' | 'puedoDesasignar' | `puedeCambiarVisibilidad${0 | 1 | 2}`
  >;
  /** Absent on the entries of a list. */
  _completo?: boolean;
};
