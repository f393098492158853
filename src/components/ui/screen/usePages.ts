import { useEffect, useLayoutEffect, useMemo, useRef, useSyncExternalStore } from 'react';
import { useAppDispatch } from '@/core/store/hooks';
import type { ServerAction } from '@/service/callServer';
import { createPager, type Page, type PageRequest, type PagerState } from '@/service/paging';
import { useCatchUp } from './useCatchUp';

export type Pages<Id = unknown> = PagerState<Id> & {
  /** Changes with the arguments: another list begins. */
  key?: string;
  reload: () => Promise<void>;
  more: () => Promise<void>;
  retry: () => Promise<void>;
};

/**
 * `useLoad` for a list that comes in pages: it runs `action(page, ...args)`, and starts anew when the arguments change
 * as JSON. Pages of earlier arguments, or of a screen that has closed, are no longer wanted.
 */
export function usePages<Args extends unknown[], Id, Mark>(
  action: ((page: PageRequest<Mark>, ...args: Args) => ServerAction<Page<Id, Mark>>) | undefined,
  ...args: Args
): Pages<Id> & { refresh: () => Promise<void> } {
  const dispatch = useAppDispatch();
  const key = action && JSON.stringify(args);
  const latest = useRef(action);
  useLayoutEffect(() => {
    latest.current = action;
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: the key stands for the arguments
  const pager = useMemo(
    () =>
      createPager<Id, Mark>(async (page) =>
        latest.current ? dispatch(latest.current(page, ...args)) : { ok: true, data: { ids: [] } },
      ),
    [key],
  );
  useEffect(() => {
    if (key !== undefined) void pager.reload();
    return pager.abandon;
  }, [pager, key]);

  const state = useSyncExternalStore(pager.subscribe, pager.getState);
  useCatchUp(state.failure, pager.refresh);
  return useMemo(
    () => ({ ...state, key, reload: pager.reload, more: pager.more, retry: pager.retry, refresh: pager.refresh }),
    [state, key, pager],
  );
}
