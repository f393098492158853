/*
 * Defines the drafts' part of the store, starting with no drafts and a null `updatedDrafts`.
 */
import { defineSlice } from '@/core/store/defineSlice';

export interface DraftsState {
  drafts: unknown[];
  updatedDrafts: number | null;
}

const initial: DraftsState = { drafts: [], updatedDrafts: null };

export const draftsSlice = defineSlice(initial, 'DRAFTS_RESET', {});
