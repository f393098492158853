import type { LockOrientation, Orientation } from './orientation';
import { expose } from './twins';

/** A browser's window cannot be turned: only the wish is noted. */
export type OrientationTwin = { locked: Orientation | null };

const twin = expose('orientation', { locked: null });

export const lockOrientation: LockOrientation = (orientation) => {
  const before = twin.locked;
  twin.locked = orientation;
  return () => {
    twin.locked = before;
  };
};
