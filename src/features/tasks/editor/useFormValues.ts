import { useState } from 'react';
import { type Edits, edited, type TaskFormValues, withEdits } from './formValues';

/** A tick changes the record, too, but nothing that is saved here. */
const fieldsOf = (values: TaskFormValues) => JSON.stringify({ ...values, checklist: undefined });

export function useFormValues(given: TaskFormValues) {
  const [edits, setEdits] = useState<Edits>({});
  /** Saved, but not read back: it lies over the values of that moment until others come. */
  const [saved, setSaved] = useState<{ base: TaskFormValues; over: TaskFormValues }>();
  const isUnread = !!saved && fieldsOf(saved.over) === fieldsOf(given);
  if (saved && !isUnread) setSaved(undefined);
  const base = isUnread ? saved.base : given;
  return {
    base,
    edits,
    values: withEdits(base, edits),
    touched: Object.keys(edits).length > 0,
    change: (change: Partial<TaskFormValues>) => setEdits((before) => edited(base, before, change)),
    /** What was typed while the save was under way stays. */
    settle(sent: Edits, { isRead }: { isRead: boolean }) {
      setEdits((now) =>
        Object.fromEntries(Object.entries(now).filter(([field, value]) => sent[field as keyof Edits] !== value)),
      );
      if (!isRead) setSaved({ base: withEdits(base, sent), over: given });
    },
  };
}

export type Form = ReturnType<typeof useFormValues>;
