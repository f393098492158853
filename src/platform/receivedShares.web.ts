import type { ReceivedShareItem, ReceivedShares } from './receivedShares';
import { expose } from './twins';

/** What waits for the app's next return to the foreground. A file's `uri` may be a data address. */
export type ReceivedSharesTwin = { items: ReceivedShareItem[] };

const twin = expose('receivedShares', { items: [] });

let read: ReceivedShareItem[] | undefined;

export const receivedShares: ReceivedShares = {
  async read() {
    read = twin.items;
    return read;
  },
  forget() {
    if (twin.items !== read) return false;
    twin.items = [];
    return true;
  },
};
