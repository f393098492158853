/*
 * Gives a screen the state it shares with its list, and the cards one `tools` object that stays
 * the same between renders. `submit` can differ from render to render, so `tools` reaches it
 * through a ref.
 */
import { useLayoutEffect, useMemo, useRef, useState } from 'react';
import { useStore } from 'react-redux';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { useAppDispatch } from '@/core/store/hooks';
import type { RootState } from '@/core/store/store';
import type { ListTools } from '../cards/ListTools';
import { useSeeking } from './useSeeking';

export type ActivitiesTools = ReturnType<typeof useActivitiesTools>;

/** What a screen and its `ActivitiesList` share: the busy state, the open folds and the scrolling. */
export function useActivitiesTools(idRed?: number) {
  const dispatch = useAppDispatch();
  const { getState } = useStore<RootState>();
  const { busy, submit } = useSubmit();
  const [unfolded, setUnfolded] = useState<ReadonlySet<string>>(new Set());
  const { listProps, noteRows, goToTop, goToNeighbour } = useSeeking();
  const latestSubmit = useRef(submit);
  // Runs after every render, so a card holding an older `tools` still calls the current `submit`.
  useLayoutEffect(() => {
    latestSubmit.current = submit;
  });

  // A new `idRed` builds new tools, and `kept` starts empty again.
  const tools = useMemo<ListTools>(
    () => ({
      idRed,
      dispatch,
      getState,
      goToNeighbour,
      kept: new Map(),
      submit: (action, goOn) => latestSubmit.current(action, goOn),
      // Builds a new set each time, since React would ignore the same one changed in place.
      toggleFold: (key) =>
        setUnfolded((before) => new Set(before.has(key) ? [...before].filter((one) => one !== key) : [...before, key])),
    }),
    [idRed, dispatch, getState, goToNeighbour],
  );
  return { tools, busy, unfolded, listProps, noteRows, goToTop };
}
