import { getInitialNotification, getMessaging, setBackgroundMessageHandler } from '@react-native-firebase/messaging';
import { withFirebase } from './firebase';

export type PushMessage = {
  messageId?: string;
  /** Present when the system displays the push itself. */
  notification?: { title?: string; body?: string };
  data?: Record<string, string | object>;
};

export type PushHandler = (message: PushMessage) => Promise<void>;

export type Push = {
  setBackgroundHandler(handler: PushHandler): void;
  /** The push that opened the app is told once; after this nobody is told. */
  discardInitialNotification(): Promise<void>;
};

export const push: Push = {
  setBackgroundHandler: (handler) => void withFirebase(() => setBackgroundMessageHandler(getMessaging(), handler)),
  discardInitialNotification: () => withFirebase(() => getInitialNotification(getMessaging())),
};
