import { watchSession } from '@/core/sessionScope';
import type { Outcome } from './callServer';
import type { Failure } from './ServiceFailure';
import { settled } from './settled';

/** `mark` is absent for the first page. `stillWanted` goes to `callServer`, which then stores no late answer. */
export type PageRequest<Mark> = { mark?: Mark; stillWanted: () => boolean };

/** A page's rows, and the mark of the next page if there is one: an id, an offset, a token or a whole record. */
export type Page<Id, Mark> = { ids: Id[]; next?: Mark | null };

export type PagerState<Id> = {
  /** Every row so far, each once; absent until the first page is in. */
  ids?: Id[];
  hasMore: boolean;
  /** "again" reads all that is held once more. The list stays as it is until that has come. */
  asking?: 'first' | 'more' | 'again';
  /** Of the last request, until another leaves. */
  failure?: Failure;
  failed?: 'first' | 'more';
};

/** Pages through a server list. `more` may be called as often as a list's end comes into view. */
export function createPager<Id, Mark>(loadPage: (request: PageRequest<Mark>) => Promise<Outcome<Page<Id, Mark>>>) {
  const listeners = new Set<() => void>();
  let state: PagerState<Id> = { hasMore: false };
  let next: Mark | undefined;
  let answered = new Set<string>();
  let lastRequest = 0;

  function show(shown: PagerState<Id>) {
    state = shown;
    for (const listener of listeners) listener();
  }

  function beginRequest() {
    const request = ++lastRequest;
    const sameSession = watchSession();
    return () => request === lastRequest && sameSession();
  }

  /** The rows with those of the page that `mark` stood for. */
  function withPage(before: Id[], page: Page<Id, Mark>, mark: Mark | undefined) {
    if (mark === undefined) answered = new Set();
    else answered.add(JSON.stringify(mark));
    next = answered.has(JSON.stringify(page.next)) ? undefined : (page.next ?? undefined);
    return [...new Set([...before, ...page.ids])];
  }

  async function ask(asking: 'first' | 'more', load = loadPage): Promise<void> {
    const stillWanted = beginRequest();
    const mark = asking === 'more' ? next : undefined;
    const { ids: held, hasMore } = state;
    show({ ids: held, hasMore, asking });
    const outcome = await settled(() => load({ mark, stillWanted }));
    if (!stillWanted()) return;
    if (!outcome.ok) return show({ ids: held, hasMore, failure: outcome.failure, failed: asking });

    const before = (asking === 'more' && held) || [];
    const ids = withPage(before, outcome.data, mark);
    state = { ids, hasMore: next !== undefined };
    // The server filters after it pages. A page that adds nothing doesn't move the list, so nobody would ask for more.
    if (state.hasMore && ids.length === before.length) return ask('more');
    show(state);
  }

  async function refresh(loadFirst = loadPage): Promise<void> {
    const { ids: held, hasMore, asking } = state;
    if (asking === 'first' || asking === 'again') return;
    if (!held) return ask('first', loadFirst);
    const stillWanted = beginRequest();
    show({ ids: held, hasMore, asking: 'again' });
    let ids: Id[] | undefined;
    let mark: Mark | undefined;
    do {
      const outcome = await settled(() => (mark === undefined ? loadFirst : loadPage)({ mark, stillWanted }));
      if (!stillWanted()) return;
      // What has come so far may already have taken the place of the rest.
      if (!outcome.ok) break;
      ids = withPage(ids ?? [], outcome.data, mark);
      mark = next;
    } while (mark !== undefined && ids.length < held.length);
    show(ids ? { ids, hasMore: next !== undefined } : { ids: held, hasMore });
  }

  return {
    getState: () => state,
    subscribe(listener: () => void) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
    /** Asks for the first page. The pages held, and their next mark, stay until it has come. */
    reload: () => ask('first'),
    /** Begins anew with a first page that came some other way, or with its failure. */
    take: (first: Outcome<Page<Id, Mark>>) => ask('first', async () => first),
    more: async () => (state.hasMore && !state.asking ? ask('more') : undefined),
    /** Reads again what is held, however many pages, so that the reader keeps the place. */
    refresh,
    /** Asks again for what failed. */
    retry: async () => (state.asking ? undefined : ask(state.failed ?? 'first')),
    /** Nobody wants the answer that is on its way. */
    abandon() {
      lastRequest += 1;
    },
  };
}
