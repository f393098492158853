import { useEffect, useState } from 'react';
import type { ListHandle, ListProps } from '@/components/ui/screen/List';
import type { ThreadRow } from '../cards/threadRows';

const GLIDE_MS = 400;
const AGAIN_MS = 100;
/** Attempts in a row that bring no other row into view. */
const MOST_STALLS = 40;

function createSeeking() {
  let list: ListHandle<ThreadRow> | null = null;
  let rows: readonly ThreadRow[] = [];
  let inView: string[] = [];
  let stalls = 0;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const stop = () => clearTimeout(timer);

  // The list only guesses where a row lies until it has drawn those before it, so each attempt gets nearer.
  function seek(key: string, animated: boolean) {
    const index = rows.findIndex((row) => row.key === key);
    if (index < 0 || ++stalls > MOST_STALLS) return;
    list?.scrollToIndex({ index, animated });
    // What is in view is told late, so just after a thread has unfolded it may still name the row: look once more.
    if (animated || !inView.includes(key)) timer = setTimeout(() => seek(key, false), animated ? GLIDE_MS : AGAIN_MS);
  }

  const listProps = {
    ref(handle: typeof list) {
      list = handle;
    },
    onScrollBeginDrag: stop,
    onScrollToIndexFailed: ({ index, averageItemLength }) =>
      list?.scrollToOffset({ offset: index * averageItemLength, animated: false }),
    onViewableItemsChanged({ viewableItems }) {
      inView = viewableItems.map(({ key }) => key);
      stalls = 0;
    },
  } satisfies Partial<ListProps<ThreadRow>>;

  return {
    listProps,
    stop,
    noteRows(shown: readonly ThreadRow[]) {
      rows = shown;
    },
    goToTop() {
      stop();
      list?.scrollToOffset({ offset: 0, animated: false });
    },
    goToNeighbour(idActividad: number, step: 1 | -1) {
      const cards = rows.filter(({ type }) => type === 'activity');
      const place = cards.findIndex((card) => card.idActividad === idActividad);
      const neighbour = place < 0 ? undefined : cards[place + step];
      stop();
      stalls = 0;
      if (neighbour) seek(neighbour.key, true);
    },
  };
}

/** Scrolls a list of threads from card to card, however many comments lie between them. */
export function useSeeking() {
  const [seeking] = useState(createSeeking);
  useEffect(() => seeking.stop, [seeking]);
  return seeking;
}
