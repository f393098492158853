/*
 * Defines the store's tags: lists under string keys, empty at first.
 */
import { defineSlice } from '@/core/store/defineSlice';

export interface TagsState {
  tags: Record<string, unknown[]>;
  error: string | null;
}

const initial: TagsState = { tags: {}, error: null };

export const tagsSlice = defineSlice(initial, 'TAGS_RESET', {});
