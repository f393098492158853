import { startActivityAsync } from 'expo-intent-launcher';
import { Linking } from 'react-native';
import { isIOS } from './os';

export type AndroidActivity = { packageName: string; className: string };

/** In a task of its own, an activity answers at once instead of when it closes. */
const NEW_TASK = 0x10000000;

async function openIn(activity: AndroidActivity, data: string) {
  await startActivityAsync('android.intent.action.VIEW', { ...activity, data, flags: NEW_TASK }).catch((failure) => {
    const missing = /ActivityNotFound|Unable to find explicit activity/.test(String(failure));
    throw missing
      ? Object.assign(new Error(`${activity.packageName} is not installed`), { code: 'EUNSPECIFIED' })
      : failure;
  });
}

export type Links = {
  /** Rejects with the `code` "EUNSPECIFIED" when no app handles the address. With `onlyIn`, no other app gets it. */
  openURL(url: string, onlyIn?: AndroidActivity): Promise<void>;
  /** Opens the app's page in the system's settings. */
  openSettings(): Promise<void>;
  /** The link that started the app. */
  initialURL(): Promise<string | null>;
  subscribe(listener: (url: string) => void): () => void;
};

export const linking: Links = {
  openURL: (url, onlyIn) => (onlyIn && !isIOS ? openIn(onlyIn, url) : Linking.openURL(url)),
  openSettings: () => Linking.openSettings(),
  initialURL: async () => (await Linking.getInitialURL()) ?? null,
  subscribe(listener) {
    const subscription = Linking.addEventListener('url', ({ url }) => listener(url));
    return () => subscription.remove();
  },
};
