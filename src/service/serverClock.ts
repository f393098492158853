/** By how much the server's clock is ahead of the phone's. */
let ahead: number | undefined;

/** The `Date` header tells whole seconds. */
const COARSENESS_MS = 1000;

/**
 * Phones may be wrong by hours. The header was written between the sending and now, and an answer may have been long on its
 * way: so the latest time told is the truest, until an answer proves that somebody has set the clock.
 */
export function noteServerTime(date: string | null, sentAt: number) {
  const time = Date.parse(date ?? '');
  if (Number.isNaN(time)) return;
  const least = time - Date.now();
  const most = time + COARSENESS_MS - sentAt;
  if (ahead === undefined || least > ahead || most < ahead) ahead = least;
}

/** Never later than the server's own clock. */
export const serverNow = () => Date.now() + (ahead ?? 0);
