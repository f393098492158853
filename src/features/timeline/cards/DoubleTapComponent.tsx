import { type ReactNode, useEffect, useRef } from 'react';
import { Pressable } from 'react-native';

const SECOND_TAP_MS = 250;

/** Gives the handler of a press. `onPress` runs only once no second press has come. */
export function useDoubleTap(onDoubleTap: () => void, onPress?: () => void) {
  const waiting = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(waiting.current), []);
  return () => {
    const isSecond = waiting.current !== undefined;
    clearTimeout(waiting.current);
    waiting.current = undefined;
    if (isSecond) return onDoubleTap();
    waiting.current = setTimeout(() => {
      waiting.current = undefined;
      onPress?.();
    }, SECOND_TAP_MS);
  };
}

/** A shortcut for fingers. It is no control of its own: screen readers read what it wraps. */
export function DoubleTapComponent({ onDoubleTap, children }: { onDoubleTap: () => void; children: ReactNode }) {
  return (
    <Pressable
      accessible={false}
      tabIndex={-1}
      onPress={useDoubleTap(onDoubleTap)}
      style={{ cursor: 'auto', outlineWidth: 0 }}
    >
      {children}
    </Pressable>
  );
}
