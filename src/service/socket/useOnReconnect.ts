import { NavigationContext } from '@react-navigation/native';
import { useContext, useEffect, useEffectEvent } from 'react';
import { getStore } from '@/core/store/store';

/**
 * Calls back each time the socket connects while the caller is mounted: pushes may have been missed before. A screen
 * that another one covers waits for the person's return, unless it is needed `evenCovered`.
 */
export function useOnReconnect(callback: () => unknown, { evenCovered = false } = {}) {
  const onReconnect = useEffectEvent(callback);
  const navigation = useContext(NavigationContext);
  useEffect(() => {
    const store = getStore();
    let seen = store.getState().socket.connections;
    let isDue = false;
    function catchUp() {
      isDue = !evenCovered && navigation?.isFocused() === false;
      if (!isDue) onReconnect();
    }
    const stopWatching = store.subscribe(() => {
      const { connections } = store.getState().socket;
      const isNew = connections > seen;
      seen = connections;
      if (isNew) catchUp();
    });
    const stopWaiting = navigation?.addListener('focus', () => isDue && catchUp());
    return () => {
      stopWatching();
      stopWaiting?.();
    };
  }, [navigation, evenCovered]);
}
