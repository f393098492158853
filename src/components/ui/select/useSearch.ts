import { useCallback, useEffect, useMemo, useState } from 'react';
import { sanitizeTextToSearch } from '@/core/utils/TextUtils';

const REST = 250;

/** Makes a `find` that looks through one text of each item, whatever its case and accents. */
export const findBy =
  <Searched>(textOf: (item: Searched) => string | undefined) =>
  <Item extends Searched>(items: readonly Item[], text: string) => {
    const wanted = sanitizeTextToSearch(text);
    return items.filter((item) => sanitizeTextToSearch(textOf(item)).includes(wanted));
  };

/** A search text that shows at once, and the items that `find` (a stable function) keeps once the typing rests. */
export function useSearch<Item>(
  items: readonly Item[],
  find: (items: readonly Item[], text: string) => readonly Item[],
  restMs = REST,
) {
  const [text, search] = useState('');
  const [rested, setRested] = useState('');
  useEffect(() => {
    if (text === rested) return;
    const timer = setTimeout(() => setRested(text), restMs);
    return () => clearTimeout(timer);
  }, [text, rested, restMs]);
  const found = useMemo(() => (rested ? find(items, rested) : items), [items, find, rested]);
  const reset = useCallback(() => {
    search('');
    setRested('');
  }, []);
  return { text, search, query: rested, found, reset };
}
