/*
 * Keeps an immutable array in a closure. Every change goes through `set`, which swaps the array
 * before it emits, so a woken subscriber already reads the new items.
 */
import { useSyncExternalStore } from 'react';
import { createListeners } from '@/platform/listeners';

/** A list kept outside React that components can follow. */
export function liveList<Item>() {
  let items: readonly Item[] = [];
  const listeners = createListeners<void>();
  const get = () => items;
  const set = (next: readonly Item[]) => {
    items = next;
    listeners.emit();
  };
  return {
    get,
    set,
    add: (item: Item) => set([...items, item]),
    // Matches by identity: an equal copy removes nothing.
    remove: (item: Item) => set(items.filter((other) => other !== item)),
    useItems: () => useSyncExternalStore(listeners.add, get),
  };
}
