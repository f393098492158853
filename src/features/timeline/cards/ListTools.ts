import { createContext, useContext, useState } from 'react';
import type { Dispatch, RootState } from '@/core/store/store';
import type { Outcome, ServerAction } from '@/service/callServer';

/** What a list lends to its cards and their menus. It never changes, so it redraws none of them. */
export type ListTools = {
  /** The net whose timeline it is. */
  idRed?: number;
  dispatch: Dispatch;
  getState: () => RootState;
  /** Runs an action while the list is covered. `goOn` follows a success, if the screen is still in front. */
  submit: <Result>(
    action: ServerAction<Result>,
    goOn?: (result: Result) => unknown,
  ) => Promise<Outcome<Result> | undefined>;
  /** Scrolls to the card after (1) or before (-1) that one. */
  goToNeighbour: (idActividad: number, step: 1 | -1) => void;
  toggleFold: (key: string) => void;
  /** What rows remember while they are out of view, and so unmounted. */
  kept: Map<string, unknown>;
};

export const ListToolsContext = createContext<ListTools | undefined>(undefined);

export function useListTools() {
  const tools = useContext(ListToolsContext);
  if (!tools) throw new Error('A card is drawn outside an ActivitiesList');
  return tools;
}

/** A row's state that lasts as long as its list. */
export function useKept<Value>(key: string, initial: Value) {
  const { kept } = useListTools();
  const [value, setValue] = useState((kept.get(key) as Value | undefined) ?? initial);
  function keep(next: Value) {
    kept.set(key, next);
    setValue(next);
  }
  return [value, keep] as const;
}
