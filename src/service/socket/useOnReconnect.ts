import { useEffect, useEffectEvent } from 'react';
import { getStore } from '@/core/store/store';

/** Calls back each time the socket connects while the caller is mounted: pushes may have been missed before. */
export function useOnReconnect(callback: () => unknown) {
  const onReconnect = useEffectEvent(callback);
  useEffect(() => {
    const store = getStore();
    let seen = store.getState().socket.connections;
    return store.subscribe(() => {
      const { connections } = store.getState().socket;
      const isNew = connections > seen;
      seen = connections;
      if (isNew) onReconnect();
    });
  }, []);
}
