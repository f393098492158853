import { useSyncExternalStore } from 'react';
import { appState } from '@/platform/appState';

const MINUTE_MS = 60_000;

const listeners = new Set<() => void>();
let timer: ReturnType<typeof setTimeout> | undefined;
let stopWatching: (() => void) | undefined;

/** Looks at every full minute, since midnight comes at its own one in each time zone and timers rest while a phone sleeps. */
function look() {
  clearTimeout(timer);
  timer = setTimeout(look, MINUTE_MS - (Date.now() % MINUTE_MS));
  for (const listener of listeners) listener();
}

function subscribe(listener: () => void) {
  listeners.add(listener);
  if (listeners.size === 1) {
    look();
    stopWatching = appState.subscribe(look);
  }
  return () => {
    listeners.delete(listener);
    if (listeners.size > 0) return;
    clearTimeout(timer);
    stopWatching?.();
  };
}

const startOfDeviceDay = () => new Date().setHours(0, 0, 0, 0);

/**
 * The day, by its first instant; `read` gives that of another time zone. It redraws the caller when the next one begins,
 * and never else: call it wherever a text says "today" or "2 days ago".
 */
export const useToday = (read: () => number = startOfDeviceDay) => useSyncExternalStore(subscribe, read);
