/*
 * Keeps the key-value store in `localStorage`, where each value is held as text and decoded by the
 * getter that asks for it. A prefix marks the store's own keys, so listing and clearing leave the
 * origin's other entries alone.
 */
import type { KeyValue, KeyValueStore } from './keyValue';

const PREFIX = 'quelva:';

function read<Value>(key: string, decode: (text: string) => Value): Value | undefined {
  const text = localStorage.getItem(PREFIX + key);
  return text === null ? undefined : decode(text);
}

const store: KeyValueStore = {
  getString: (key) => read(key, String),
  getNumber: (key) => read(key, Number),
  getBoolean: (key) => read(key, (text) => text === 'true'),
  set: (key, value) => localStorage.setItem(PREFIX + key, String(value)),
  remove: (key) => localStorage.removeItem(PREFIX + key),
  getAllKeys: () =>
    Object.keys(localStorage)
      .filter((key) => key.startsWith(PREFIX))
      .map((key) => key.slice(PREFIX.length)),
  clearAll() {
    // `getAllKeys` gives a finished array, so removing entries during the loop skips none.
    for (const key of store.getAllKeys()) store.remove(key);
  },
};

export const keyValue: KeyValue = { open: () => store };
