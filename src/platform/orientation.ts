import { getOrientationLockAsync, lockAsync, OrientationLock } from 'expo-screen-orientation';

export type Orientation = 'portrait' | 'landscape';

/** Holds the screen that way. Gives the function that puts back what held before. */
export type LockOrientation = (orientation: Orientation) => () => void;

const LOCKS = { portrait: OrientationLock.PORTRAIT_UP, landscape: OrientationLock.LANDSCAPE_LEFT };

// In turn, or a lock that follows a release at once would take the released one for the earlier state.
let queue: Promise<unknown> = Promise.resolve();

function inTurn(step: () => Promise<unknown>) {
  queue = queue.then(step).catch(() => {});
}

export const lockOrientation: LockOrientation = (orientation) => {
  let before = OrientationLock.DEFAULT;
  inTurn(async () => {
    before = await getOrientationLockAsync();
    await lockAsync(LOCKS[orientation]);
  });
  return () => inTurn(() => lockAsync(before));
};
