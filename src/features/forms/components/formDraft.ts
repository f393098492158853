import { createContext, useContext, useSyncExternalStore } from 'react';
import { mayDiscard } from '@/components/ui/overlays/mayDiscard';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { useLeaveGuard } from '@/core/navigation/useLeaveGuard';
import { t } from '@/i18n';
import type { Registration } from '../actions/forms';
import { idOf } from '../FormsUtils';
import { type Edit, type Filling, shownText } from '../formValues';
import type { FormComponentRecord, FormPlace } from '../records';
import type { Pictures } from './usePictures';

export type Draft = ReturnType<typeof createDraft>;

/** What the person has entered. It lies outside React, so that a keystroke redraws its own field alone. */
export function createDraft() {
  const listeners = new Set<() => void>();
  const edits = new Map<number, Edit>();
  const openedAt = Date.now();
  let missing = new Set<number>();
  let unsaved = false;

  function changed() {
    for (const listener of listeners) listener();
  }

  return {
    subscribe(listener: () => void) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
    over: (components: FormComponentRecord[]): Filling => ({ components, edits, openedAt }),
    isMissing: (id: number) => missing.has(id),
    isUnsaved: () => unsaved,
    /** Without an edit it only takes the field's mark away. */
    keep(id: number, edit?: Edit, { byPerson = true } = {}) {
      if (edit !== undefined) edits.set(id, edit);
      unsaved ||= byPerson && edit !== undefined;
      missing.delete(id);
      changed();
    },
    setUnsaved(value: boolean) {
      unsaved = value;
      changed();
    },
    /** Marks exactly these, and tells the person when there are any. */
    markMissing(components: FormComponentRecord[]) {
      missing = new Set(components.map(idOf));
      changed();
      if (components.length > 0) void showAlert(t('MVL_existen_campos_requeridos_vacios'));
    },
  };
}

/** What the screen gives its fields. */
export type Host = {
  draft: Draft;
  components: FormComponentRecord[];
  /** An edit is finished, and the formulas may be recomputed. */
  onFinished?: (component: FormComponentRecord) => void;
  /** Absent in the editor of a table's record. */
  form?: {
    place: FormPlace;
    pictures: Pictures;
    register: (request: Registration) => void;
    sign: (signature: FormComponentRecord) => void;
  };
};

export const HostContext = createContext<Host>({ draft: createDraft(), components: [] });

export type FieldProps = { component: FormComponentRecord; label: string };

export function useField(component: FormComponentRecord) {
  const host = useContext(HostContext);
  const { draft, components } = host;
  const id = idOf(component);
  return {
    ...host,
    value: useSyncExternalStore(draft.subscribe, () => shownText(draft.over(components), component)),
    hasError: useSyncExternalStore(draft.subscribe, () => draft.isMissing(id)),
    isReadOnly: !component.isEditable,
    keep: (edit?: Edit) => draft.keep(id, edit),
  };
}

/** A component of its own, so that the first edit doesn't redraw the screen. */
export function DraftGuard({ draft, sending = false }: { draft: Draft; sending?: boolean }) {
  const unsaved = useSyncExternalStore(draft.subscribe, draft.isUnsaved);
  useLeaveGuard(unsaved || sending, async (signal) => !(draft.isUnsaved() || sending) || mayDiscard(signal));
  return null;
}
