/*
 * Holds a search state that starts with a null result and `next` at 0, and has no handlers of its
 * own.
 */
import { defineSlice } from '@/core/store/defineSlice';

export interface SearchState {
  searchResult: unknown[] | null;
  isFinal: boolean;
  next: number;
  noResults: boolean;
  error: string | null;
}

const initial: SearchState = {
  searchResult: null,
  isFinal: false,
  next: 0,
  noResults: false,
  error: null,
};

export const searchSlice = defineSlice(initial, 'SEARCH_RESET', {});
