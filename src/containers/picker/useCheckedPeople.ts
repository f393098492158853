import { useCallback, useState } from 'react';
import type { PersonRecord } from '@/core/records';
import { flipped } from '@/core/utils/flipped';

// The server writes ids as numbers and as texts.
export const idOf = (person: PersonRecord) => Number(person.idPersona);

/** The ids of the checked persons, set back to `preselected` whenever that names other persons. */
export function useCheckedPeople(preselected: readonly PersonRecord[] | undefined) {
  const ids = preselected?.map(idOf);
  const [checked, setChecked] = useState<ReadonlySet<number>>(() => new Set(ids));
  const restore = () => ids && setChecked(new Set(ids));

  const [known, setKnown] = useState(ids?.join());
  if (known !== ids?.join()) {
    setKnown(ids?.join());
    restore();
  }

  const flip = useCallback((person: PersonRecord) => {
    setChecked((before) => flipped(before, idOf(person)));
  }, []);
  return { checked, flip, restore };
}
