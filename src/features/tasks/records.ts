import type { Flag, PersonRecord } from '@/core/records';
import type { Id } from '@/core/utils/sameId';
import type { FileRecord } from '@/features/files/records';
import type { GroupRecord, NetRecord } from '@/features/nets/records';

type Permissions<Name extends string> = Partial<Record<Name, Flag>>;

export type TaskPermission =
  | 'puedeEditar'
  | 'puedeEliminar'
  | 'puedeCrearChecklist'
  | 'puedeEscribirSeguimientos'
  | 'puedeEscribirSeguimientosInternos'
  | 'puedeSerFollower'
  | 'puedeCambiarEstadoGlobal'
  | 'puedeCambiarEstadoGlobalPendiente'
  | 'puedeCambiarEstadoPersonal'
  | 'puedeCancelarTarea'
  | 'puedeRecuperarTarea'
  | 'esNecesarioMotivarElCierre'
  | 'puedeCrearEnlaces'
  | 'puedePonerTags'
  | 'puedeAplazar'
  | 'puedeCrearSubtareas'
  | 'puedeDuplicarTarea'
  | 'puedeAutoasignar'
  | 'puedeYoMeEncargo'
  | 'puedeQuitarYoMeEncargo'
  | 'puedeCronometrar'
  | 'puedeVerCronometros'
  | 'puedeVerCronometrosOtrasPersonas';

export type ChecklistItemPermission =
  | 'puedeEditar'
  | 'bloqueado'
  | 'puedeChequear'
  | 'puedeCambiarColor'
  | 'puedeEliminar'
  | 'puedeConvertirSubtarea'
  | 'puedeConvertirNuevaTarea';

/** `manual` tells that `persona` forced the state, where otherwise the completion rule decides it. */
export type TaskStateRecord = { idEstado: number; manual?: Flag; persona?: PersonRecord };

export type TaskAssignmentRecord = {
  idPersona: number;
  /** The person's own state in the task. */
  idEstado?: number;
  /** Set once the person has been removed. */
  fechaFin?: string;
  persona?: PersonRecord;
};

export type TaskChecklistItemRecord = {
  idOpcion: Id;
  orden: number;
  texto?: string;
  color?: string;
  checked?: Flag;
  /** A deleted item stays in the list. */
  eliminada?: Flag;
  /** The task that was made from the item. */
  idTareaBloquea?: string;
  /** The attached form, and the activity that holds it. */
  idActividadFormulario?: string;
  idActividad?: string;
  idFormularioPlantilla?: Id;
  fechaCreacion?: string;
  persona?: PersonRecord;
  permisos?: Permissions<ChecklistItemPermission>;
};

export type TaskFileRecord = FileRecord & { permisos?: Permissions<'puedeEliminarFicheroDesdeTarea'> };

export type TaskFollowUpRecord = {
  idSeguimiento: Id;
  /** HTML. */
  texto?: string;
  textoPlano?: string;
  persona?: PersonRecord;
  antiguedad?: string;
  fechaModificacion?: string;
  automatico?: Flag;
  nuevo?: Flag;
  interno?: Flag;
  idSeguimientoResponde?: Id;
  /** Some follow-ups bring bare ids in place of records. */
  ficheros?: (TaskFileRecord | Id)[];
  permisos?: Permissions<'puedeEditar' | 'puedeEliminar'>;
};

export type TaskTagRecord = { tag: string; color?: string; puedeEliminar?: Flag; sistema?: Flag };

export type TaskTopicRecord = { idTemaTarea: number; nombre?: string };

/** The file exists only once its form has been filled in. */
export type TaskFormFileRecord = { nombre: string; fecha_str?: string; urlFichero?: string; existe?: Flag };

export type DeletedFileRecord = { idFichero: Id; nombre?: string };

/** What a template presets of a task. Dates are in ISO 8601. */
export type TaskFields = {
  titulo?: string;
  textoHTML?: string;
  personaAsigna?: PersonRecord;
  personasAsignadas?: TaskAssignmentRecord[];
  /** 1: done when the first one finishes; 2: when all have. */
  idCondicionCompletada?: number;
  publica?: Flag;
  temaTarea?: TaskTopicRecord;
  prioridad?: { idPrioridad?: number };
  dificultad?: { idDificultad?: number };
  impacto?: { idImpacto?: number };
  tiempoEstimado?: { idUnidad?: number; unidades?: number };
  fechaInicio?: string;
  fechaFin?: string;
  checklist?: TaskChecklistItemRecord[];
};

export type TaskRecord = TaskFields & {
  idTarea: string;
  numSeqTarea?: string;
  texto?: string;
  estado?: TaskStateRecord;
  idPersonaEncargada?: number;
  personasFollowers?: PersonRecord[];
  progreso?: number;
  fecha?: string;
  fechaUltimoCambioEstado?: string;
  /** The days for which the person has minimised it; -1 for good. */
  aplazada?: number;
  tags?: TaskTagRecord[];
  red?: NetRecord;
  grupo?: GroupRecord;
  /** The ticket's id when `esIncidencia`. */
  idActividad?: string;
  idComentario?: Id;
  /** The person is not in the task's group. */
  noPertenece?: Flag;
  esIncidencia?: Flag;
  padre?: { idTarea: string };
  /** Newest first. */
  seguimientos?: TaskFollowUpRecord[];
  ficherosEliminados?: DeletedFileRecord[];
  ficherosActividadesFormularios?: TaskFormFileRecord[];
  noRecibirNotificaciones?: Flag;
  idsMisCronometros?: string[];
  permisos?: Permissions<TaskPermission>;
};

export type TaskTemplateRecord = TaskFields & { idPlantillaTarea: Id; nombrePlantilla?: string; fecha_str?: string };

export type TaskFilterNetRecord = { idRed: number; nombre?: string; grupos?: { idGrupo: number; nombre?: string }[] };

export type ByState<Value> = Partial<Record<number, Value>>;

export type TaskPanelAnswerRecord = {
  arrayTareasPorEstado?: ByState<TaskRecord[]>;
  totalPorEstados?: ByState<number>;
  idOffsetNextPorEstado?: ByState<string>;
};

export type PanelId = 'for-me' | 'assigned' | 'my-community' | 'following';

/** What a new task and a change of one say alike. */
type TaskParams = {
  titulo: string;
  publica: boolean;
  idTemaTarea: number;
  idCondicionCompletada: number;
  idPrioridad: number;
  idDificultad: number;
  idImpacto: number;
  idUnidadTiempoEstimado: number;
  noRecibirNotificaciones: boolean;
};

/** Lists of ids and of tags are joined by commas; dates are "DD/MM/YYYY". */
export type NewTaskFields = TaskParams & {
  idRed?: number;
  idGrupo?: number;
  idEntornoRed?: number;
  texto: string | null;
  unidadesTiempoEstimado?: number;
  idsPersonasAsignadas: string;
  /** One task for each person. */
  unitaria?: boolean;
  fechaInicio?: string;
  fechaFin?: string;
  crearEvento?: true;
  /** The checklist to copy, as JSON. */
  opciones?: string;
  idPlantillaTarea?: Id;
  tags?: string;
  idTareaPadre?: string;
  idOpcionPadre?: Id;
  idActividad?: Id;
  idComentario?: Id;
};

/** An absent field stays as it is. The dates -1 remove the range. */
export type TaskChangeFields = { idTarea: string } & Partial<
  TaskParams & {
    texto: string;
    unidadesTiempoEstimado: number;
    fechaInicio: string | -1;
    fechaFin: string | -1;
    progreso: string;
    addIdsPersonasAsignadas: string;
    delIdsPersonasAsignadas: string;
    addTags: string;
    delTags: string;
    autoasignar: 1;
    setYoMeEncargo: 1;
    unsetYoMeEncargo: 1;
  }
>;
