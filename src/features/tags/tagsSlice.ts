/*
 * Holds the tags by type number, each with a count of the objects that carry it. A read replaces a
 * type's list, while additions and removals adjust one count.
 */
import { defineSlice } from '@/core/store/defineSlice';
import type { TagRecord } from './records';

type State = { tags: Partial<Record<number, TagRecord[]>> };
type Change = { tag: string; type: number };

function count({ tags }: State, { tag, type }: Change, by: number) {
  // Never goes below zero: 0 and -1 give 0. A tag at zero stays listed, and an unread type stays
  // undefined.
  const counted = tags[type]?.map((one) =>
    one.tag === tag ? { ...one, numOcurrencias: Math.max(0, (one.numOcurrencias ?? 0) + by) } : one,
  );
  return { tags: { ...tags, [type]: counted } };
}

const initial: State = { tags: {} };

export const tagsSlice = defineSlice(initial, 'TAGS_RESET', {
  TAGS_GET_SUCCESS: (state, { tags, type }: { tags: TagRecord[]; type: number }) => ({
    tags: { ...state.tags, [type]: tags },
  }),
  TAGS_ADD_SUCCESS: (state, change: Change) => {
    const list = state.tags[change.type] ?? [];
    // A listed tag gains one; an unlisted one is appended with 1.
    if (list.some(({ tag }) => tag === change.tag)) return count(state, change, 1);
    return { tags: { ...state.tags, [change.type]: [...list, { tag: change.tag, numOcurrencias: 1 }] } };
  },
  TAGS_REMOVE_SUCCESS: (state, change: Change) => count(state, change, -1),
});
