import type { Push, PushHandler, PushMessage } from './push';
import { expose } from './twins';

export type PushTwin = {
  /** The push whose press opened the app. */
  initial: PushMessage | null;
  /** Settles when the app has handled the message. */
  deliverInBackground(message: PushMessage): Promise<void>;
};

let backgroundHandler: PushHandler | undefined;

const twin = expose('push', { initial: null, deliverInBackground: async (message) => backgroundHandler?.(message) });

export const push: Push = {
  setBackgroundHandler(handler) {
    backgroundHandler = handler;
  },
  async discardInitialNotification() {
    twin.initial = null;
  },
};
