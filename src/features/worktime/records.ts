import type { Flag } from '@/core/records';
import type { Id } from '@/core/utils/sameId';

/** An instant, as a text in ISO form or as epoch milliseconds. */
export type Moment = string | number;

export interface ChronometerIntervalRecord {
  id: Id;
  startedAt?: Moment;
  stoppedAt?: Moment;
  /** Seconds. */
  duration?: number;
  /** Added by hand. */
  manual?: Flag;
  /** The edits made to it. */
  changes?: unknown[];
  color?: string;
}

export interface ChronometerRecord {
  idCronometro: Id;
  nombre?: string;
  /** It is running. */
  activo?: Flag;
  /** The start of the run in progress. */
  startedAt?: Moment;
  /** Seconds of the finished runs. */
  duration?: number;
  lastActivity?: Moment;
  /** Empty when it never ran. */
  lastStopAt?: Moment;
  tieneNotas?: Flag;
  idPersona?: number;
  intervals?: ChronometerIntervalRecord[];
  /** The task, activity or comment that it measures. A comment's has the kind and the `id` of its activity. */
  QuelvaData?: { idEntidad?: number; id?: Id; idActividad?: Id; idComentario?: Id };
  permisos?: {
    puedeUsar?: Flag;
    puedeEliminar?: Flag;
    puedeEditar?: Flag;
    puedeAnadirIntervals?: Flag;
    puedeModificarIntervals?: Flag;
    puedeAnotar?: Flag;
  };
}

export const MAIN_NOTE = '@global@';
export const RUNNING_NOTE = '@draft@';

export interface ChronometerNoteRecord {
  /** `MAIN_NOTE`, `RUNNING_NOTE`, or that of a finished interval. */
  idNota: string;
  text?: string;
  interval?: Pick<ChronometerIntervalRecord, 'startedAt' | 'stoppedAt'>;
  updatedAt?: Moment;
  permisos?: { puedeEditar?: Flag };
}

/** What a chronometer can be tied to. Without `idComentario` it is the activity itself. */
export type Measured = { idTarea: Id } | { idActividad: Id; idComentario?: Id };

/** Which chronometers a list shows: the person's own when nothing is set. */
export type TimesView = {
  idActividad?: Id;
  idComentario?: Id;
  /** With `idActividad`: leaves its comments' out. */
  noComentario?: 0 | 1;
  multientidad?: 0 | 1;
  paginando?: 0 | 1;
  idTareaOrSubtarea?: Id;
  /** Other persons' too. */
  allUsers?: boolean;
};
