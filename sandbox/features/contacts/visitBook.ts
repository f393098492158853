import type { Call } from '../../core/feature';
import { defineState } from '../../core/world';
import { type Activity, placeOf } from '../activities/model';
import { GROUP_TYPES } from '../nets/model';

export type Visit = { idPersonaVisitada?: number; emailVisitante: string; json: string };

/** By the id of the visit's activity. */
export const visitBook = defineState(() => new Map<number, Visit>());

/** `permisos.visitas`; nothing for an activity that is no visit. */
export function visitRights({ world, me }: Pick<Call, 'world' | 'me'>, activity: Activity) {
  if (!visitBook(world).has(activity.idActividad)) return undefined;
  const open = !me.soloLectura && placeOf(world, activity).group.idTipoGrupo !== GROUP_TYPES.pastVisits;
  return {
    puedeEditarVisitas: open,
    puedeFinalizarVisita: open,
    puedeReenviarEmailVisita: open,
    puedeCancelarVisita: open,
  };
}
