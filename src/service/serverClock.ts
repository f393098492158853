let ahead = 0;

/** Phones may be wrong by hours. Each answer's `Date` header tells the server's own clock, to the second. */
export function noteServerTime(date: string | null) {
  const time = Date.parse(date ?? '');
  if (time) ahead = time - Date.now();
}

/** Never later than the server's own clock. */
export const serverNow = () => Date.now() + ahead;
