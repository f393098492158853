/** By how much the server's clock is ahead of the phone's. */
let ahead: number | undefined;

/** The `Date` header tells whole seconds, and the answer took its time. */
const COARSENESS_MS = 5000;

/** Phones may be wrong by hours. Of what the answers tell, the latest time is the truest, until somebody sets the clock. */
export function noteServerTime(date: string | null) {
  const told = Date.parse(date ?? '') - Date.now();
  if (Number.isNaN(told)) return;
  if (ahead === undefined || told > ahead || ahead - told > COARSENESS_MS) ahead = told;
}

/** Never later than the server's own clock. */
export const serverNow = () => Date.now() + (ahead ?? 0);
