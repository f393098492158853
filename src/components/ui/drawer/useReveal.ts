import { useEffect, useEffectEvent, useState } from 'react';
import { useSharedValue, withTiming } from 'react-native-reanimated';

const LEAVING_MS = 220;

export const slide = (to: number) => withTiming(to, { duration: LEAVING_MS });

interface Options {
  enter?: (to: number) => number;
  onHidden?: () => void;
}

/** `progress` runs to 1 while `open` and back to 0; `visible` stays true until it has had the time to get there. */
export function useReveal(open: boolean, { enter = slide, onHidden }: Options = {}) {
  const progress = useSharedValue(open ? 1 : 0);
  const [visible, setVisible] = useState(open);
  if (open && !visible) setVisible(true);

  const show = useEffectEvent(() => progress.set(enter(1)));
  const hide = useEffectEvent(() => {
    setVisible(false);
    onHidden?.();
  });
  useEffect(() => {
    if (open) return show();
    if (!visible) return;
    progress.set(slide(0));
    // A timer rather than the animation's end, which never comes on a screen that is not being drawn.
    const timer = setTimeout(hide, LEAVING_MS);
    return () => clearTimeout(timer);
  }, [open, visible, progress]);

  return { progress, visible };
}
