import type { Id } from '@/core/utils/sameId';
import { parseServerTime } from '@/core/utils/serverTime';

export interface VisitRecord {
  /** The ids of its activity and of that one's first comment, joined by a colon. */
  _id?: string;
  idRed?: Id;
  idGrupo?: Id;
  /** `VisitData` as JSON. */
  texto?: string;
  menciones?: unknown[];
}

/** In the order in which they are written. */
const FIELDS = [
  'emailVisitante',
  'fecha',
  'horaInicio',
  'duracionEstimada',
  'nombreVisitante',
  'nombreEmpresaVisitante',
  'dniVisitante',
  'nombrePersonaVisitada',
  'departamento',
  'motivo',
  'observaciones',
  'ubicacion',
] as const;

/** `fecha` is "DD/MM/YYYY" and `horaInicio` "HH:mm", on the device's clock. */
export type VisitData = Record<(typeof FIELDS)[number], string>;

/** Every field, as a text; empty where none is given. */
export const visitDataOf = (given: Record<string, unknown>) =>
  Object.fromEntries(FIELDS.map((field) => [field, String(given[field] ?? '')])) as VisitData;

export function parseVisitData(texto: string | undefined): VisitData | undefined {
  try {
    return visitDataOf(JSON.parse(texto ?? ''));
  } catch {
    return undefined;
  }
}

export function momentOf({ fecha, horaInicio }: VisitData): Date | undefined {
  const time = parseServerTime(`${fecha} ${horaInicio || '00:00'}`);
  return time && new Date(time.year, time.month - 1, time.date, time.hour, time.minute);
}

/** What a new visit and an edited one both send. `noProgramada` is only ever false: for a visit that has begun. */
export function requestOf(data: VisitData) {
  const hasBegun = (momentOf(data)?.getTime() ?? Number.NaN) <= Date.now() + 60_000;
  return { emailVisitante: data.emailVisitante, json: JSON.stringify(data), ...(hasBegun && { noProgramada: false }) };
}
