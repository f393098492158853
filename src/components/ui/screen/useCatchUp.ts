import { getStore } from '@/core/store/store';
import type { Failure } from '@/service/ServiceFailure';
import { useOnReconnect } from '@/service/socket/useOnReconnect';

/** Reads again what a screen shows once the connection is back, since pushes may have been missed. A refusal stays. */
export function useCatchUp(failure: Failure | undefined, refresh: () => unknown) {
  useOnReconnect(() => {
    // The session's first connection follows what the start has just loaded.
    const isFirst = getStore().getState().socket.connections === 1;
    const isFinal = failure?.kind === 'refused' || failure?.kind === 'fault';
    if (failure ? !isFinal : !isFirst) refresh();
  });
}
