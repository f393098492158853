import { onSessionEnd } from '../sessionScope';
import type { Id } from './sameId';

/**
 * For pushes that say "read this record again". However many come for one id, one read runs and one waits:
 * the one that runs may have left before the last change. Made once for a kind of record, at a module's top.
 */
export function createRereads() {
  type Read = () => Promise<unknown>;
  const running = new Map<string, { waiting?: Read }>();
  onSessionEnd(() => running.clear());

  return async function reread(id: Id, read: Read): Promise<void> {
    const key = String(id);
    const earlier = running.get(key);
    if (earlier) {
      earlier.waiting = read;
      return;
    }
    const own: { waiting?: Read } = {};
    running.set(key, own);
    try {
      await read();
    } finally {
      if (running.get(key) === own) {
        running.delete(key);
        if (own.waiting) await reread(id, own.waiting);
      }
    }
  };
}
