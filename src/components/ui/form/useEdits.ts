import { useState } from 'react';

/**
 * The fields of a form over those of a record. It holds only what the person has changed, so the rest follows the
 * record when others change it, and `edits` are all that a save has to bring about.
 */
export function useEdits<Fields extends object>(stored: Fields) {
  const [edits, setEdits] = useState<Partial<Fields>>({});
  const all = Object.entries(edits);
  const open = all.filter(([field, value]) => field in stored && value !== stored[field as keyof Fields]);
  if (open.length < all.length) setEdits(Object.fromEntries(open) as Partial<Fields>);
  return {
    values: { ...stored, ...edits },
    edits,
    isEdited: open.length > 0,
    change: (changes: Partial<Fields>) => setEdits((before) => ({ ...before, ...changes })),
  };
}
