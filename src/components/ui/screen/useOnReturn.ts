import { NavigationContext } from '@react-navigation/native';
import { useContext, useEffect, useEffectEvent } from 'react';

/** Calls back when the person returns from another screen: for lists that others change and no push tells of. */
export function useOnReturn(callback: () => unknown) {
  const onReturn = useEffectEvent(callback);
  const navigation = useContext(NavigationContext);
  useEffect(() => {
    // The first focus is the arrival.
    let hasLeft = false;
    const stops = [
      navigation?.addListener('blur', () => {
        hasLeft = true;
      }),
      navigation?.addListener('focus', () => {
        if (hasLeft) onReturn();
        hasLeft = false;
      }),
    ];
    return () => {
      for (const stop of stops) stop?.();
    };
  }, [navigation]);
}
