import {
  getInitialNotification,
  getMessaging,
  getToken,
  onNotificationOpenedApp,
  registerDeviceForRemoteMessages,
  setAutoInitEnabled,
  setBackgroundMessageHandler,
} from '@react-native-firebase/messaging';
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
  /** This phone's address at the push service. Nothing while that can't be reached. */
  getToken(): Promise<string | undefined>;
  /** A push that the system displayed itself has been pressed. */
  onOpened(listener: (message: PushMessage) => void): void;
  /** The push that opened the app is told once. */
  takeInitial(): Promise<PushMessage | null | undefined>;
};

export const push: Push = {
  setBackgroundHandler: (handler) => void withFirebase(() => setBackgroundMessageHandler(getMessaging(), handler)),
  getToken: () =>
    withFirebase(async () => {
      await setAutoInitEnabled(getMessaging(), true);
      await registerDeviceForRemoteMessages(getMessaging());
      return getToken(getMessaging());
    }),
  onOpened: (listener) => void withFirebase(() => onNotificationOpenedApp(getMessaging(), listener)),
  takeInitial: () => withFirebase(() => getInitialNotification(getMessaging())),
};
