import { watchSession } from '@/core/sessionScope';
import type { Outcome } from './callServer';

/** What a loaded page tells: whether it brought rows, and the mark of the next one, if there is one. */
export type Page<Mark> = { empty: boolean; next?: Mark | null };

/** Loads one page, the first without a mark. `stillWanted` goes to `callServer`, which then drops a late answer. */
type LoadPage<Mark> = (mark: Mark | undefined, stillWanted: () => boolean) => Promise<Outcome<Page<Mark>>>;

/** Pages through a server list. `more` may be called as often as a list's end comes into view. */
export function createPager<Mark extends string | number>(loadPage: LoadPage<Mark>) {
  type Load = { asked: Set<Mark | undefined>; next?: Mark | null; sameSession: () => boolean };
  let current: Load | undefined;

  async function ask(load: Load, mark: Mark | undefined): Promise<Outcome<Page<Mark>> | undefined> {
    if (load.asked.has(mark)) return;
    load.asked.add(mark);
    const stillWanted = () => current === load && load.sameSession();
    const outcome = await loadPage(mark, stillWanted);
    if (!stillWanted()) return;
    if (!outcome.ok) {
      load.asked.delete(mark);
      return outcome;
    }
    const { empty, next } = outcome.data;
    load.next = next != null && !load.asked.has(next) ? next : null;
    // The server filters after it pages. An empty page doesn't move the list, so nothing else would ask for the next.
    return empty && load.next != null ? ask(load, load.next) : outcome;
  }

  const hasMore = () => current?.next != null && current.sameSession();

  return {
    hasMore,
    reload() {
      current = { asked: new Set(), sameSession: watchSession() };
      return ask(current, undefined);
    },
    more: async () => (current?.next != null && hasMore() ? ask(current, current.next) : undefined),
  };
}
