import type { Flag, PersonRecord } from '@/core/records';
import type { Id } from '@/core/utils/sameId';

interface TemplateDocument {
  titulo?: string;
  /** HTML in which some elements stand for variables. */
  texto?: string;
  /** Once prepared: the ids of the variables in the text, in order. */
  textoConVariables?: string[];
  soloUsarEnComentarios?: Flag;
}

export interface TemplateRecord {
  idPlantilla: number;
  nombre?: string;
  descripcion?: string;
  publicada?: Flag;
  propiedad?: 'entorno' | 'red' | 'persona';
  soloGestores?: Flag;
  colaborativa?: Flag;
  asignada?: Flag;
  numAsignaciones?: number;
  persona?: PersonRecord;
  createdAt?: string;
  updatedAt?: string;
  doc?: TemplateDocument;
}

export interface TemplateVariableRecord {
  nombreVisible?: string;
  /** "enum" is a choice among `valores`; any other is typed. */
  tipo?: string;
  valores?: { idValor: Id; texto: string }[];
  /** Of a variable that the activity's form fills in. Only "string" values are used. */
  valorTipo?: string;
  valor?: string;
}

export type Variables = Partial<Record<string, TemplateVariableRecord>>;

export interface TemplateCollectionRecord {
  idColeccion: Id;
  variables?: Variables;
}

export interface PreparedTemplateRecord {
  idsColecciones?: Id[];
  doc?: TemplateDocument;
  variables?: Variables;
  variablesNecesarias?: unknown[];
}

/** A prepared template with the collections that its text uses. */
export type ReadyTemplate = PreparedTemplateRecord & { listVariablesCollection?: TemplateCollectionRecord[] };
