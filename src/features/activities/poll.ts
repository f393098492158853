import type { Flag } from '@/core/records';
import type { ActivityRecord } from './records';

export interface PollRecord {
  /** Both "DD/MM/YYYY". */
  fechaInicio?: string;
  fechaFin?: string;
  /** HTML. */
  descripcionEncuesta?: string;
  sePuedeModificarElFormulario?: Flag;
  /** Its first entry holds the person's own form. */
  actividad?: ActivityRecord[];
}

/** In the phone's time zone. NaN for what is no date. */
function startOfDay(text = '') {
  const [day, month, year] = text.split('/').map((part) => Number.parseInt(part, 10));
  return new Date(Number(year), Number(month) - 1, day).getTime();
}

/** A poll ends as its last day begins. One whose dates cannot be read counts as running, so the server is asked. */
export function pollState({ fechaInicio, fechaFin }: PollRecord, now = Date.now()) {
  if (now < startOfDay(fechaInicio)) return 'noIniciada';
  return now >= startOfDay(fechaFin) ? 'finalizada' : 'enCurso';
}
