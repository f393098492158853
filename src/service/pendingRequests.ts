import { deviceUniqueId } from '@/core/utils/deviceId';
import { nextLocalId } from '@/core/utils/uniqueID';
import { CANCELLED_BY_USER, TIMED_OUT } from './ServiceFailure';

type PendingRequest = { id: string; source: (reason: string) => void };

const requestIds = new Set<PendingRequest>();

/** The counter starts anew with each run: a call that may be repeated in a later one brings an id of its own. */
export const generateTransactionID = (id: string | number = nextLocalId()) => `movil-${deviceUniqueId()}_${id}`;

export const existTransactionID = (id?: string | null) => [...requestIds].some((pending) => pending.id === id);

/** Lists a call as in flight until the returned function is called. */
export function trackRequest(id: string, cancel: (reason: string) => void): () => void {
  const pending = { id, source: cancel };
  requestIds.add(pending);
  return () => requestIds.delete(pending);
}

function cancelAll(entries: PendingRequest[], reason: string) {
  for (const pending of entries) requestIds.delete(pending);
  for (const pending of entries) pending.source(reason);
}

export const cancelPendingRequest = () => cancelAll([...requestIds], TIMED_OUT);

export function cancelPendingRequestById(id: string) {
  cancelAll(
    [...requestIds].filter((pending) => pending.id === id),
    CANCELLED_BY_USER,
  );
}
