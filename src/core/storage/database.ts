import { type KeyValueStore, keyValue } from '@/platform/keyValue';

let database: KeyValueStore | undefined;

/** Until it is called, reads find nothing and writes do nothing. */
export function initDatabase() {
  database ??= keyValue.open();
}

export const readText = (key: string) => database?.getString(key);
export const readNumber = (key: string) => database?.getNumber(key);
export const readFlag = (key: string) => database?.getBoolean(key) === true;

/** A text that cannot be parsed counts as absent. */
export function read<Value>(key: string): Value | undefined {
  try {
    return JSON.parse(readText(key) ?? 'null') ?? undefined;
  } catch {
    return undefined;
  }
}

/** Records and lists are stored as JSON. A value that cannot be stored leaves the old one in place. */
export function write(key: string, value: string | number | boolean | object) {
  try {
    database?.set(key, typeof value === 'object' ? JSON.stringify(value) : value);
  } catch {}
}

export const remove = (key: string): void => void database?.remove(key);

export const keysStartingWith = (prefix: string) =>
  database?.getAllKeys().filter((key) => key.startsWith(prefix)) ?? [];

export const removeAll = () => database?.clearAll();

export function removeAllBut(isKept: (key: string) => boolean) {
  for (const key of database?.getAllKeys() ?? []) if (!isKept(key)) remove(key);
}
