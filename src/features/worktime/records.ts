import type { Flag } from '@/core/records';
import type { Id } from '@/core/utils/sameId';

export interface ChronometerRecord {
  idCronometro: Id;
  nombre?: string;
  /** It is running. */
  activo?: Flag;
  /** The start of the run in progress. */
  startedAt?: string;
  /** Seconds of the finished runs. */
  duration?: number;
  idPersona?: number;
  /** The task, activity or comment that it measures. */
  QuelvaData?: { idEntidad?: number; id?: Id; idActividad?: Id; idComentario?: Id };
  /** When the client stored it. */
  updatedAt?: number;
}
