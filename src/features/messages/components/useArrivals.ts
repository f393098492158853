import { useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import { useOnReturn } from '@/components/ui/screen/useOnReturn';
import type { Pages } from '@/components/ui/screen/usePages';
import { useAppSelector } from '@/core/store/hooks';
import type { Id } from '@/core/utils/sameId';

export type Refreshable = Pages<Id> & { refresh: () => unknown };

function withArrivals(shown: Id[], ids: Id[]) {
  const isNew = (id: Id) => !shown.includes(id);
  const known = ids.findIndex((id) => !isNew(id));
  const newer = known < 0 ? ids : ids.slice(0, known);
  return [...newer, ...shown, ...ids.slice(newer.length).filter(isNew)];
}

/**
 * Reads a mailbox again on each return, and when there is more to read. What has left it since, as a read message
 * leaves the unread ones, stays in its place until the person reloads the list: they may just have answered it.
 */
export function useArrivals(pages: Refreshable): Pages<Id> {
  const [shown, setShown] = useState<{ key?: string; ids?: Id[] }>();
  if (shown && shown.key !== pages.key) setShown(undefined);
  const kept = shown?.key === pages.key ? shown?.ids : undefined;
  const ids = useMemo(() => (kept && pages.ids ? withArrivals(kept, pages.ids) : pages.ids), [kept, pages.ids]);
  function takeIn() {
    setShown({ key: pages.key, ids });
    void pages.refresh();
  }
  useOnReturn(takeIn);

  const unread = useAppSelector(({ notifications }) => notifications.numNotificationsByNotifications?.messages ?? 0);
  const counted = useRef(unread);
  const compare = useEffectEvent(() => {
    if (unread > counted.current) takeIn();
    counted.current = unread;
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: it compares whenever the count has changed
  useEffect(() => compare(), [unread]);

  function reload() {
    setShown(undefined);
    return pages.reload();
  }
  return { ...pages, ids, reload };
}
