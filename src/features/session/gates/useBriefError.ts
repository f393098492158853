import { useEffect, useState } from 'react';

/** An error text that goes away by itself, and the function that shows it. */
export function useBriefError(text: string, ms: number) {
  const [shown, setShown] = useState(false);
  useEffect(() => {
    if (!shown) return;
    const timer = setTimeout(() => setShown(false), ms);
    return () => clearTimeout(timer);
  }, [shown, ms]);
  return [shown ? text : undefined, () => setShown(true)] as const;
}
