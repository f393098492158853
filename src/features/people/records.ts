import type { PersonEnvironment, PersonRecord } from '@/core/records';
import type { Id } from '@/core/utils/sameId';

export type OrganizationRecord = Pick<PersonEnvironment, 'idEntorno' | 'nombre'>;

/** An entry of the list of charts. */
export interface ChartEntry {
  idOrganigrama: string;
  /** The chart that shows until another is chosen. */
  principal?: boolean;
  nombre: string;
  descripcion?: string;
  color?: string;
}

export interface ChartNode {
  idNodo: string;
  nombre?: string;
  totalIntegrantes?: number;
}

export interface ChartData {
  /** The children of each node that has any, by its id. `CHART_TOP` holds the head of the chart. */
  organigrama?: Partial<Record<string, ChartNode[]>>;
  organizacion?: { nombre?: string; urlImagen?: string };
  permisos?: unknown;
}

export type NodePerson = { persona: PersonRecord };

export const CHART_TOP = '-1';

/** An entry of the organisation's catalogue. */
export interface SkillRecord {
  idEntornoHabilidad: number;
  habilidad: string;
}

/** A skill that a person claims. */
export interface PersonSkillRecord {
  idPersonaHabilidad: Id;
  idEntornoHabilidad: number;
  nombre: string;
}

export interface TeamRecord {
  idEquipo: number;
  nombre: string;
  descripcion?: string;
  /** Compared as a text with the colours of `TeamsUtils`, never parsed. */
  color?: string;
  /** The server's name of a glyph: see `getIconName`. */
  icono?: string;
  numeroTelefono?: string | number;
  integrantes?: PersonRecord[];
  /** When this client last replaced the record by a fresh one. */
  ultimaModificacionMS?: number;
}
