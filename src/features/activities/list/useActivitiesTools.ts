/*
 * Gives a list screen one stable `tools` object for its cards, plus the state and list controls
 * around it. The rows come in through `noteRows`; `goToNeighbour` then finds the next or previous
 * activity in them and asks for a jump. Where the target is still unmeasured, `seek` scrolls to an
 * estimated offset and tries the jump again by timer, until it succeeds or measuring stalls.
 * `latest` and `seeking` are refs, so changes to them cause no render.
 */
import { useEffect, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { useStore } from 'react-redux';
import type { ListHandle } from '@/components/ui/screen/List';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { useAppDispatch } from '@/core/store/hooks';
import type { RootState } from '@/core/store/store';
import type { ListTools } from '../cards/ListTools';
import type { ThreadRow } from '../cards/threadRows';

export type ActivitiesTools = ReturnType<typeof useActivitiesTools>;

const SEEK_AGAIN_MS = 80;
const MOST_STALLS = 40;

type Unmeasured = { index: number; highestMeasuredFrameIndex: number; averageItemLength: number };

/** What a screen and its `ActivitiesList` share: the busy state, the open folds and the scrolling. */
export function useActivitiesTools(idRed?: number) {
  const dispatch = useAppDispatch();
  const { getState } = useStore<RootState>();
  const { busy, submit } = useSubmit();
  const [unfolded, setUnfolded] = useState<ReadonlySet<string>>(new Set());
  const list = useRef<ListHandle<ThreadRow>>(null);
  // The memoised `tools` read `submit` and the rows from here, so the object can stay the same
  // while they change.
  const latest = useRef({ submit, rows: [] as readonly ThreadRow[] });
  const seeking = useRef<{ measured: number; stalls: number; timer?: ReturnType<typeof setTimeout> }>({
    measured: 0,
    stalls: 0,
  });
  useLayoutEffect(() => {
    latest.current.submit = submit;
  });
  useEffect(() => () => clearTimeout(seeking.current.timer), []);

  const tools = useMemo<ListTools>(
    () => ({
      idRed,
      dispatch,
      getState,
      kept: new Map(),
      submit: (action, goOn) => latest.current.submit(action, goOn),
      toggleFold: (key) =>
        setUnfolded((before) => new Set(before.has(key) ? [...before].filter((one) => one !== key) : [...before, key])),
      goToNeighbour(idActividad, step) {
        const { rows } = latest.current;
        const cards = rows.filter(({ type }) => type === 'activity');
        const place = cards.findIndex((card) => card.idActividad === idActividad);
        // The step counts activities, not rows: with rows activity, comment, comment, activity, a
        // step of 1 from the first leads to row 3. Past either end the lookup gives undefined and
        // the list stays put.
        const neighbour = place < 0 ? undefined : cards[place + step];
        clearTimeout(seeking.current.timer);
        seeking.current.stalls = 0;
        if (neighbour) list.current?.scrollToIndex({ index: rows.indexOf(neighbour) });
      },
    }),
    [idRed, dispatch, getState],
  );

  /** A row that has not been measured is reached in steps, each of which has the list draw further. */
  function seek({ index, highestMeasuredFrameIndex: measured, averageItemLength }: Unmeasured) {
    const search = seeking.current;
    // Frames measured 12, 12, 15 give stalls of 0, 1, 0 when starting from fewer; the 41st stall
    // in a row ends the search.
    search.stalls = measured > search.measured ? 0 : search.stalls + 1;
    search.measured = measured;
    if (search.stalls > MOST_STALLS) return;
    list.current?.scrollToOffset({ offset: index * averageItemLength, animated: false });
    search.timer = setTimeout(() => {
      // The rows may have changed during the wait, so the index is checked against the current
      // ones.
      if (index < latest.current.rows.length) list.current?.scrollToIndex({ index, animated: false });
    }, SEEK_AGAIN_MS);
  }

  return {
    tools,
    busy,
    unfolded,
    list,
    seek,
    stopSeeking: () => clearTimeout(seeking.current.timer),
    noteRows(rows: readonly ThreadRow[]) {
      latest.current.rows = rows;
    },
    goToTop: () => list.current?.scrollToOffset({ offset: 0, animated: false }),
  };
}
