/**
 * Why a session ends. What a person wrote (drafts, unsent messages) outlives an `expired` session and a `switch`;
 * only a chosen `signOut` wipes it.
 */
export type SessionEnd = 'signOut' | 'expired' | 'switch';

let sessionNumber = 0;
const cleanUps = new Set<(reason: SessionEnd) => void>();
const timers = new Set<ReturnType<typeof setTimeout>>();

/** Registers the clean-up of something that is kept outside the store: a map, a player, a waiting burst. */
export function onSessionEnd(cleanUp: (reason: SessionEnd) => void): () => void {
  cleanUps.add(cleanUp);
  return () => cleanUps.delete(cleanUp);
}

/** Taken before a wait, it tells afterwards whether the session is still the same. */
export function watchSession(): () => boolean {
  const watched = sessionNumber;
  return () => watched === sessionNumber;
}

/** A timer that never fires into a later session. Returns its cancellation. */
export function sessionTimeout(run: () => void, ms: number): () => void {
  const cancel = () => {
    clearTimeout(timer);
    timers.delete(timer);
  };
  const timer = setTimeout(() => {
    cancel();
    run();
  }, ms);
  timers.add(timer);
  return cancel;
}

export function endSessionScope(reason: SessionEnd) {
  sessionNumber += 1;
  for (const timer of timers) clearTimeout(timer);
  timers.clear();
  for (const cleanUp of cleanUps) {
    try {
      cleanUp(reason);
    } catch {
      // One feature's fault must not leave the others' data on the phone.
    }
  }
}
