import { useSyncExternalStore } from 'react';

const listeners = new Set<() => void>();
let now = 0;
let ticker: ReturnType<typeof setInterval> | undefined;

function subscribe(listener: () => void) {
  listeners.add(listener);
  ticker ??= setInterval(() => {
    now = Date.now();
    for (const tell of listeners) tell();
  }, 1000);
  return () => {
    listeners.delete(listener);
    if (listeners.size > 0) return;
    clearInterval(ticker);
    ticker = undefined;
  };
}

function read() {
  // No tick comes while nobody listens, or while the app is in the background.
  if (Math.abs(Date.now() - now) > (ticker ? 1500 : 250)) now = Date.now();
  return now;
}

const neverTicks = () => () => {};

/** The one clock of counters and timers. It redraws the caller once a second, so call it in the text that changes. */
export const useNow = (ticking = true) => useSyncExternalStore(ticking ? subscribe : neverTicks, read);
