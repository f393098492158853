import type { ReceivedShareItem, ReceivedShares } from './receivedShares';
import { expose } from './twins';

/** What waits for the app's next return to the foreground. A file's `uri` may be a data address. */
export type ReceivedSharesTwin = { items: ReceivedShareItem[] };

const twin = expose('receivedShares', { items: [] });

export const receivedShares: ReceivedShares = {
  read: async () => twin.items,
  forget() {
    twin.items = [];
  },
};
