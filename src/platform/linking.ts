import { Linking } from 'react-native';

export type Links = {
  /** Rejects with the `code` "EUNSPECIFIED" when no app handles the address. */
  openURL(url: string): Promise<void>;
  /** Opens the app's page in the system's settings. */
  openSettings(): Promise<void>;
  /** The link that started the app. */
  initialURL(): Promise<string | null>;
  subscribe(listener: (url: string) => void): () => void;
};

export const linking: Links = {
  openURL: (url) => Linking.openURL(url),
  openSettings: () => Linking.openSettings(),
  initialURL: async () => (await Linking.getInitialURL()) ?? null,
  subscribe(listener) {
    const subscription = Linking.addEventListener('url', ({ url }) => listener(url));
    return () => subscription.remove();
  },
};
