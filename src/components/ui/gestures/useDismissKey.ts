import { NavigationContext } from '@react-navigation/native';
import { useContext, useEffect, useEffectEvent } from 'react';
import { onDismissKey } from '@/platform/dismissKey';

let open = 0;

/** How many things lie open that the key would close. */
export const countDismissible = () => open;

/** While `dismiss` is given, back or Escape calls it instead of leaving the screen, unless another screen covers it. */
export function useDismissKey(dismiss: (() => void) | undefined) {
  const navigation = useContext(NavigationContext);
  const handle = useEffectEvent(() => {
    if (navigation?.isFocused() === false) return false;
    dismiss?.();
    return true;
  });
  const active = !!dismiss;
  useEffect(() => {
    if (!active) return;
    open += 1;
    const stop = onDismissKey(() => handle());
    return () => {
      open -= 1;
      stop();
    };
  }, [active]);
}
