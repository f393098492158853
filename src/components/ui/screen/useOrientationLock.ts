import { useEffect } from 'react';
import { lockOrientation, type Orientation } from '@/platform/orientation';

/** Holds the screen that way while the caller is mounted; without an orientation it holds nothing. */
export function useOrientationLock(orientation: Orientation | undefined) {
  useEffect(() => orientation && lockOrientation(orientation), [orientation]);
}
