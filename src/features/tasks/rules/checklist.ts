/*
 * Works out which checklist items still count, how much of a list is ticked, and the request that
 * gathers the ticked items at one end. All of it computes from the lists given and changes none of
 * them.
 */
import type { Id } from '@/core/utils/sameId';
import type { TaskChecklistItemRecord, TaskFields } from '../records';

type Items = readonly TaskChecklistItemRecord[];

export type ChecklistMoveRequest = {
  idsOpciones: Id[];
  alInicio?: boolean;
  alFinal?: boolean;
  antesDe?: Id;
  despuesDe?: Id;
};

export const liveItems = ({ checklist }: TaskFields) => checklist?.filter(({ eliminada }) => !eliminada) ?? [];

/**
 * An empty list gives 0 instead of dividing by zero; 2 of 3 gives 67.
 */
export const percentChecked = (items: Items) =>
  items.length ? Math.round((items.filter(({ checked }) => checked).length * 100) / items.length) : 0;

/** Gathers the ticked items at one end, next to those that are there already. Nothing when none has to move. */
export function moverCompletados(items: Items, end: 'alInicio' | 'alFinal'): ChecklistMoveRequest | undefined {
  const toStart = end === 'alInicio';
  // Reading a reversed copy lets both ends share the same search. For 'xx-xx' to alFinal it reads
  // 4, 3, 2, 1, 0, stops at 2, collects 1 and 0, and sends [0, 1] antesDe 3.
  const fromThatEnd = toStart ? [...items] : [...items].reverse();
  const inPlace = fromThatEnd.findIndex(({ checked }) => !checked);
  const ids = inPlace < 0 ? [] : fromThatEnd.slice(inPlace).flatMap((item) => (item.checked ? [item.idOpcion] : []));
  if (ids.length === 0) return undefined;
  const neighbour = fromThatEnd[inPlace - 1];
  return {
    idsOpciones: toStart ? ids : ids.reverse(),
    alInicio: toStart && !neighbour,
    alFinal: !toStart && !neighbour,
    ...(neighbour && { [toStart ? 'despuesDe' : 'antesDe']: neighbour.idOpcion }),
  };
}
