import { useEffect, useMemo, useState } from 'react';
import { rowsAtOnce } from '@/platform/rowsAtOnce';

/** Longer than a list takes to notice that it was scrolled, and to draw the rows around its new place. */
const STEP_MS = 150;

/** Rows for a list that may be read far from its start: those that come in front are taken in a few at a time. */
export function useRowsInPlace<Row>(
  rows: readonly Row[] | undefined,
  keyOf: (row: Row) => string,
  isAway: boolean,
): readonly Row[] | undefined {
  const [taken, setTaken] = useState({ rows, waiting: 0 });

  let { waiting } = taken;
  if (!isAway || !rowsAtOnce) waiting = 0;
  else if (rows !== taken.rows) {
    const shown = new Set(taken.rows?.slice(waiting).map(keyOf));
    waiting = Math.max(0, rows?.findIndex((row) => shown.has(keyOf(row))) ?? 0);
  }
  if (rows !== taken.rows || waiting !== taken.waiting) setTaken({ rows, waiting });

  useEffect(() => {
    if (!waiting || !rowsAtOnce) return;
    const left = Math.max(0, waiting - rowsAtOnce);
    const timer = setTimeout(() => setTaken((now) => ({ ...now, waiting: left })), STEP_MS);
    return () => clearTimeout(timer);
  }, [waiting]);

  return useMemo(() => (waiting ? rows?.slice(waiting) : rows), [rows, waiting]);
}
