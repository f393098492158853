import { useEffect } from 'react';
import type { PersonRecord } from '@/core/records';
import { searchedText } from '@/core/utils/UserUtils';

const SLICE = 250;

/** Folds the names a few at a time while the person types, so that the search finds them ready. */
export function useSearchPreparation(persons: readonly PersonRecord[], typing: boolean) {
  useEffect(() => {
    if (!typing) return;
    const prepare = (from: number) => {
      persons.slice(from, from + SLICE).forEach(searchedText);
      if (from + SLICE < persons.length) timer = setTimeout(() => prepare(from + SLICE));
    };
    let timer = setTimeout(() => prepare(0));
    return () => clearTimeout(timer);
  }, [persons, typing]);
}
