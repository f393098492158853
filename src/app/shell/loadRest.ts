import { useEffect, useState } from 'react';
import { sleep } from '@/core/utils/sleep';

type Rest = typeof import('./rest');

const RETRY_MS = 2000;

let loading: Promise<Rest> | undefined;
let loaded: Rest | undefined;

async function insist() {
  while (!loaded) loaded = await import('./rest').catch(() => sleep(RETRY_MS).then(() => undefined));
  return loaded;
}

/** Always the same promise, which never rejects: those who wait for it go on in the order in which they came. */
export function loadRest() {
  loading ??= insist();
  return loading;
}

export function useRest() {
  const [rest, setRest] = useState(loaded);
  useEffect(() => {
    // A phone has the file at hand, and would run it before showing what has just been drawn.
    const frame = requestAnimationFrame(() => void loadRest().then(setRest));
    return () => cancelAnimationFrame(frame);
  }, []);
  return rest;
}
