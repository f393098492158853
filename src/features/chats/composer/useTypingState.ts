import { useEffect, useRef } from 'react';

const REST_MS = 3000;

/** Tells when typing begins, and when it has rested or the text is sent. */
export function useTypingState(tell: (isWritting: boolean) => void) {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  function stopped() {
    clearTimeout(timer.current);
    timer.current = undefined;
    tell(false);
  }

  function typed() {
    if (timer.current === undefined) tell(true);
    clearTimeout(timer.current);
    timer.current = setTimeout(stopped, REST_MS);
  }

  return { typed, stopped };
}
