/*
 * Reads from an activity's permissions what the user may do with a visit. A missing `permisos`,
 * `visitas` or flag counts as not permitted.
 */
import type { ActivityPermissions, ActivityRecord } from '@/features/activities/records';
import { esRedVisitas } from '@/features/nets/NetUtils';

const permitted = (flag: keyof NonNullable<ActivityPermissions['visitas']>) => (activity: ActivityRecord) =>
  !!activity.permisos?.visitas?.[flag];

export const canEditarVisitas = permitted('puedeEditarVisitas');
export const canFinalizarVisita = permitted('puedeFinalizarVisita');
export const canReenviarEmailVisita = permitted('puedeReenviarEmailVisita');
export const canCancelarVisita = permitted('puedeCancelarVisita');

/**
 * One permission is enough, but the activity must also have a net, and that net must be one for
 * visits.
 */
export const showVisitOptions = (activity: ActivityRecord) =>
  !!activity.red &&
  esRedVisitas(activity.red) &&
  [canEditarVisitas, canFinalizarVisita, canReenviarEmailVisita, canCancelarVisita].some((can) => can(activity));
