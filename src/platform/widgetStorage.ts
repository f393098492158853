import { createMMKV } from 'react-native-mmkv';

/** What the app shares with its home-screen widget. Values are kept as JSON text. */
export type WidgetStorage = {
  set(key: string, value: object): void;
  clear(): void;
};

const storage = createMMKV({ id: 'widget' });

export const widgetStorage: WidgetStorage = {
  set: (key, value) => storage.set(key, JSON.stringify(value)),
  clear: () => storage.clearAll(),
};
