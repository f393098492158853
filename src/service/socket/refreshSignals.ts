import { sessionTimeout } from '@/core/sessionScope';

// The server signals "your counters changed" once for every change, and each refresh fetches all counters.

const WINDOW_MS = 5000;
const MOST_DEFERRED = 10;
const FLAGGED_WAIT_MS = 6000;

let served = false;
let windowStart: number | null = null;
let deferredCount = 0;
let cancelDeferred: (() => void) | undefined;
let cancelFlagged: (() => void) | undefined;

function closeWindow() {
  windowStart = null;
  deferredCount = 0;
}

export function onRefreshSignal(refresh: () => void, signedIn: boolean) {
  cancelDeferred?.();
  const now = Date.now();
  if (!served || (windowStart !== null && now > windowStart + WINDOW_MS) || deferredCount >= MOST_DEFERRED) {
    served = true;
    closeWindow();
    refresh();
    return;
  }
  windowStart ??= now;
  deferredCount += 1;
  cancelDeferred = sessionTimeout(() => {
    closeWindow();
    if (signedIn) refresh();
  }, WINDOW_MS);
}

export function onFlaggedSignal(refresh: () => void, signedIn: boolean) {
  cancelFlagged?.();
  cancelFlagged = signedIn ? sessionTimeout(refresh, FLAGGED_WAIT_MS) : undefined;
}

export function cancelPendingRefreshes() {
  cancelDeferred?.();
  cancelFlagged?.();
}
