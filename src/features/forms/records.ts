import type { Flag, PersonRecord } from '@/core/records';
import type { Id } from '@/core/utils/sameId';
import type { FileRecord } from '@/features/files/records';
import type { NetRecord } from '@/features/nets/records';

/** `Valor` is both what is shown and what is stored. `IdFiltro` is the parent's option that it belongs under. */
export type OptionRecord = { Id: Id; Valor: string; IdFiltro?: Id };

/** A component of a form, or a column of one of its tables. */
export interface FormComponentRecord {
  idActividadFormularioComponente?: number;
  idGrupoFormularioComponente?: number;
  idTablaFormularioComponente?: number;
  /** Its kind. */
  idFormularioComponente: number;
  idFormularioPlantillaComponente?: number;
  /** The same as a public id, by which pushes name it. A column has it as `_id`. */
  _idFormularioPlantillaComponente?: string;
  _id?: string;
  propiedades?: Partial<Record<number, { Valor?: string | number }>>;
  valor?: string | number | FileRecord[];
  /** Ours: the option that a record's cell holds. A form's own choice is stored by its text alone. */
  storedOption?: Id;
  multivalores?: Record<string, OptionRecord>;
  isEditable?: Flag;
  /** Present, with whatever value, when the server computes it. */
  formula?: unknown;
  tabla?: TableRecord;
}

export interface TableRecord {
  idTablaFormulario: number;
  componentes?: Record<string, FormComponentRecord>;
  registros?: Record<string, TableRowRecord>;
}

export interface TableRowRecord {
  idTablaFormularioRegistro: number;
  /** 1 while it is live. */
  estado?: number;
  columnas?: Partial<Record<string, { Valor?: string | number; Id?: Id }>>;
}

export type RgpdRecord = { textoRGPD?: string; componentesAfectados?: string[] };

export interface FormHeaderRecord {
  /** The public id. */
  _id?: string;
  /** Negative until the activity that carries the form is published. */
  idActividad?: Id;
  idRed?: number;
  idGrupo?: number;
  idEntorno?: number;
  idEntornoRed?: number;
  idFormularioPlantilla?: number;
  botones?: { mostrarBotonGuardar?: Flag; mostrarBotonFacturaE?: Flag };
  rgpd?: RgpdRecord;
}

/** Both maps go by `idActividadFormulario`. */
export interface FormInstanceRecord {
  actividadesFormularios?: Record<string, FormHeaderRecord>;
  componentesFormulariosActividades?: Record<string, FormComponentRecord[]>;
}

export interface GroupFormRecord {
  grupoFormulario?: FormHeaderRecord;
  componentesFormularioGrupo?: FormComponentRecord[];
}

/** Where a form lies. A group's form has -1 for its instance and its activity. */
export type FormPlace = {
  idActividadFormulario: number;
  idActividad?: Id;
  idRed?: number;
  idEntornoRed?: number;
  idGrupo?: number;
};

/** `id` is the chosen option's, and -1 for every other kind. */
export type FieldValue = { id: Id; valor: unknown };

export type FormValuesChange = Record<
  number,
  { idFormularioComponente: number; anterior: FieldValue; nuevo: FieldValue }
>;

/** What the server has recomputed, by the template component's public id. */
export type PushedValues = Partial<Record<string, { nuevoValor?: string | number }>>;

type MatchingSide = { idActividadFormularioComponente: number; id?: Id; valor?: string };
export type MatchingFieldRecord = { nombre?: string; actual: MatchingSide; nuevo: MatchingSide };

export interface FormChangeRecord {
  persona?: PersonRecord;
  descripcion?: string;
  fechaStr?: string;
  fecha?: Id;
  idActividadFormularioComponente?: number;
}

export interface ConditionRecord {
  idComponente: Id;
  /** The component's kind, followed by two digits. */
  idCondicional: Id;
  nombre?: string;
  /** "#****#" is asked for at each run. */
  valor?: string | null;
}

/** A saved query over the answers to one template. */
export interface MetaformRecord {
  _id: string;
  idMetaformulario: Id;
  nombre?: string;
  descripcion?: string;
  editores?: Id[];
  personaCreador?: PersonRecord & { nombreEntorno?: string };
  /** Alternatives, each of conditions that must all hold. */
  filtros?: ConditionRecord[][];
  entornosRedesGrupos?: { red?: NetRecord; grupo?: { idGrupo?: number; nombre?: string } }[];
  plantillaFormulario?: { nombre?: string; componentes?: Record<string, Pick<FormComponentRecord, 'multivalores'>> };
  campos?: Record<string, { _id: string; nombre?: string; index?: number }>;
}

/** By the component's kind. */
export type ConditionCatalogue = Partial<Record<string, { condicionales?: { id: number; nombre?: string }[] }>>;

export interface MetaformAnswerRecord {
  idActividadFormulario?: number;
  idActividadFormulario_?: string;
  permisos?: { puedeEditarFormulario?: Flag };
  /** By the `_id` of the metaform's `campos`. */
  datos?: Partial<Record<string, { valor?: unknown; idFormularioComponente?: number; ficheros?: FileRecord[] }>>;
}

export interface MetaformPageRecord {
  datosPorActividades?: Record<string, MetaformAnswerRecord>;
  totalActividadesFormulariosDespuesDeFiltrar?: number;
  totalBytesDespuesDeFiltrar?: number;
  /** Absent on the last page. */
  nextIdActividadOffset?: Id;
}
