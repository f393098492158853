import { liveList } from './liveList';

const locks = liveList<AbortSignal>();

/**
 * Until the signal fires, nobody may read or answer anything: new modals and alerts wait, banners and toasts stay
 * hidden. Only what is marked `aboveLock` shows.
 */
export function lockOverlays(until: AbortSignal) {
  if (until.aborted) return;
  locks.add(until);
  until.addEventListener('abort', () => locks.remove(until), { once: true });
}

export const useIsLocked = () => locks.useItems().length > 0;

export async function whenUnlocked() {
  for (let [lock] = locks.get(); lock; [lock] = locks.get()) {
    await new Promise((resolve) => lock?.addEventListener('abort', resolve, { once: true }));
  }
}
