import { createMMKV } from 'react-native-mmkv';

export type KeyValueStore = {
  getString(key: string): string | undefined;
  getNumber(key: string): number | undefined;
  getBoolean(key: string): boolean | undefined;
  set(key: string, value: string | number | boolean): void;
  remove(key: string): void;
  getAllKeys(): string[];
  /** Unlike `remove`, it leaves nothing of the values in the store's file. */
  clearAll(): void;
};

export type KeyValue = { open(): KeyValueStore };

export const keyValue: KeyValue = { open: () => createMMKV() };
