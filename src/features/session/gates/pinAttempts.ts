/*
 * Counts wrong PINs in the database and locks entry for a minute at the fifth.
 */
import { read, remove, write } from '@/core/storage/database';

export const MAX_ATTEMPTS = 5;
export const LOCK_MS = 60_000;

/** Kept on the phone, so that a restart gives no new attempts. */
const KEY = 'pinAttempts';

type Attempts = { failures: number; lockedUntil?: number };

const attempts = () => read<Attempts>(KEY) ?? { failures: 0 };

export const remainingLockMs = () => Math.max(0, (attempts().lockedUntil ?? 0) - Date.now());

export function countWrongPin() {
  // After 4 failures this gives 5, which sets the lock and returns the count to 0 for afterwards.
  const failures = attempts().failures + 1;
  write(KEY, failures < MAX_ATTEMPTS ? { failures } : { failures: 0, lockedUntil: Date.now() + LOCK_MS });
}

export const forgetWrongPins = () => remove(KEY);
