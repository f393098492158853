import { appState } from './appState';
import type { Push, PushHandler, PushMessage } from './push';
import { expose } from './twins';

export type PushTwin = {
  token: string;
  /** The push whose press opened the app. */
  initial: PushMessage | null;
  /** Settles when the app has handled the message. */
  deliverInBackground(message: PushMessage): Promise<void>;
  /** Presses a push that the system displayed itself. */
  open(message: PushMessage): void;
};

const POLL_MS = 1000;

let backgroundHandler: PushHandler | undefined;
let openListener: ((message: PushMessage) => void) | undefined;
let hasToken = false;
let polling = false;

const twin = expose('push', {
  token: `browser-${Math.random().toString(36).slice(2)}`,
  initial: null,
  deliverInBackground: async (message) => backgroundHandler?.(message),
  open: (message) => openListener?.(message),
});

/** The sandbox stands in for the push service. As on a phone, only an app in the background gets pushes. */
async function poll() {
  polling = true;
  let cursor = '';
  while (appState.current() === 'background') {
    const answer = await fetch(`/pushService?deviceToken=${twin.token}${cursor}`)
      .then((reply) => reply.json())
      .catch(() => {});
    if (answer?.data) cursor = `&after=${answer.data.after}`;
    for (const message of answer?.data?.pushes ?? []) await twin.deliverInBackground(message);
    await new Promise((resolve) => setTimeout(resolve, POLL_MS));
  }
  polling = false;
}

appState.subscribe(() => hasToken && !polling && poll());

export const push: Push = {
  setBackgroundHandler(handler) {
    backgroundHandler = handler;
  },
  async getToken() {
    hasToken = true;
    return twin.token;
  },
  onOpened(listener) {
    openListener = listener;
  },
  async takeInitial() {
    const { initial } = twin;
    twin.initial = null;
    return initial;
  },
};
