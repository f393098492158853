import type { ReactNode } from 'react';
import { onSessionEnd } from '@/core/sessionScope';
import { liveList } from './liveList';

export type OverlayControls<Value> = {
  /** Answers with a value and closes, once `accept` agrees. */
  resolve: (value: Value) => void;
  /** Closes without a value. */
  dismiss: () => void;
  /** True while `accept` is deciding; `resolve` and `dismiss` do nothing meanwhile. */
  busy: boolean;
};

export type OverlayOptions<Value> = {
  /** Keeps the overlay open until it gives true. Telling the person why it did not is up to this function. */
  accept?: (value: Value) => Promise<boolean> | boolean;
  outlivesSession?: boolean;
  /** Closes it from outside. */
  signal?: AbortSignal;
};

type Overlay = { key: number; draw: () => ReactNode; withdraw: () => void };

export const overlays = liveList<Overlay>();
let lastKey = 0;

/**
 * Shows what `render` gives (an `AppModal` or a `ModalLayer`) above everything that is open.
 * Gives the chosen value, or nothing when it was dismissed or the session ended.
 */
export function openOverlay<Value>(
  render: (controls: OverlayControls<Value>) => ReactNode,
  { accept, outlivesSession, signal }: OverlayOptions<Value> = {},
): Promise<Value | undefined> {
  if (signal?.aborted) return Promise.resolve(undefined);
  return new Promise((settle) => {
    const key = ++lastKey;
    let busy = false;

    const close = (value?: Value) => {
      stopWatching?.();
      signal?.removeEventListener('abort', withdraw);
      overlays.set(overlays.get().filter((overlay) => overlay.key !== key));
      settle(value);
    };
    const withdraw = () => close();
    const setBusy = (next: boolean) => {
      busy = next;
      overlays.set(overlays.get().map((overlay) => (overlay.key === key ? { ...overlay } : overlay)));
    };
    const dismiss = () => {
      if (!busy) close();
    };
    const resolve = async (value: Value) => {
      if (busy) return;
      if (!accept) return close(value);
      setBusy(true);
      try {
        if (await accept(value)) close(value);
      } finally {
        setBusy(false);
      }
    };

    const stopWatching = outlivesSession ? undefined : onSessionEnd(withdraw);
    signal?.addEventListener('abort', withdraw);
    overlays.add({ key, withdraw, draw: () => render({ resolve, dismiss, busy }) });
  });
}
