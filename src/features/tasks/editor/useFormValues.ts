import { useState } from 'react';
import { type Edits, edited, type TaskFormValues, withEdits } from './formValues';

export function useFormValues(base: TaskFormValues) {
  const [edits, setEdits] = useState<Edits>({});
  return {
    edits,
    values: withEdits(base, edits),
    touched: Object.keys(edits).length > 0,
    change: (change: Partial<TaskFormValues>) => setEdits((before) => edited(base, before, change)),
    /** What was typed while the save was under way stays. */
    forget: (saved: Edits) =>
      setEdits((now) =>
        Object.fromEntries(Object.entries(now).filter(([field, value]) => saved[field as keyof Edits] !== value)),
      ),
  };
}

export type Form = ReturnType<typeof useFormValues>;
