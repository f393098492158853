/*
 * Holds the recent items and the pinned fast list, and changes them for loads, the person's own
 * actions and socket pushes. The two loads replace a list; the other cases edit loaded lists and
 * leave a null one null, so that a pushed item can't pass for a complete load. Ids are compared as
 * strings when items are taken out, so 7 and '7' match.
 */
import { type Cases, defineSlice, typesOf } from '@/core/store/defineSlice';
import { type Id, sameId } from '@/core/utils/sameId';
import type { RecentItemRecord } from './records';

type List = RecentItemRecord[] | null;

/** Each list is null until its first load. */
export interface RecentContentState {
  recentContentData: List;
  fastListData: List;
}

const initial: RecentContentState = { recentContentData: null, fastListData: null };

function without(list: List, ids: readonly Id[]) {
  const gone = new Set(ids.map(String));
  return list?.filter(({ idReciente }) => !gone.has(String(idReciente))) ?? null;
}

/**
 * `ids` may be missing from a push; then both lists keep all their items.
 */
const forget = (state: RecentContentState, ids: readonly Id[] = []) => ({
  recentContentData: without(state.recentContentData, ids),
  fastListData: without(state.fastListData, ids),
});

const recentChanges = {
  RECENT_CONTENT_RECENT_SOCKET: (state, { reciente }: { reciente: RecentItemRecord }) => {
    const list = reciente.wip ? 'fastListData' : 'recentContentData';
    const others = without(state[list], [reciente.idReciente]);
    // A known item moves to the front with its new data rather than appearing twice.
    return others ? { [list]: [reciente, ...others] } : state;
  },
  RECENT_CONTENT_DELETE: (state, { idReciente }: { idReciente: Id }) => forget(state, [idReciente]),
  RECENT_CONTENT_DELETE_SOCKET: (state, { idsRecientes }: { idsRecientes?: Id[] }) => forget(state, idsRecientes),
  RECENT_FAST_LIST_SET_COLOR: ({ fastListData }, { idReciente, color }: { idReciente: Id; color?: string }) => ({
    fastListData:
      fastListData?.map((item) => (sameId(item.idReciente, idReciente) ? { ...item, color } : item)) ?? null,
  }),
  /** Without a `toIndex`, the item's place follows from its `orden`. */
  RECENT_FAST_LIST_ORDEN: (
    state,
    { idReciente, orden, toIndex }: { idReciente: Id; orden?: number; toIndex?: number },
  ) => {
    const moved = state.fastListData?.find((item) => sameId(item.idReciente, idReciente));
    const others = without(state.fastListData, [idReciente]);
    if (!moved || !others) return state;
    // Counts the items with a smaller order: among 10 and 30, an `orden` of 20 gives index 1. A
    // missing one counts as 0.
    const index = toIndex ?? others.filter((item) => (item.orden ?? 0) < (orden ?? 0)).length;
    return { fastListData: [...others.slice(0, index), { ...moved, orden }, ...others.slice(index)] };
  },
} satisfies Cases<typeof initial>;

export const recentContentSlice = defineSlice(initial, 'RECENT_CONTEN_RESET', {
  ...recentChanges,
  RECENT_CONTENT_RECENT: (_, recentContentData: RecentItemRecord[]) => ({ recentContentData }),
  RECENT_FAST_LIST: (_, fastListData: RecentItemRecord[]) => ({ fastListData }),
});

/**
 * Leaves out the two loads, which replace whole lists.
 */
export const RECENT_CHANGES = typesOf(recentChanges);
