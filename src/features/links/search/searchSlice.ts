/*
 * Keeps search hits in the store as a map by `hitKey`: a later result is merged into the earlier
 * ones, and a hit with a known key replaces the old.
 */
import { defineSlice } from '@/core/store/defineSlice';
import { hitKey, type SearchResultRecord } from './records';

interface SearchState {
  /** The hits of the search screen, by `hitKey`. */
  searchResult: Partial<Record<string, SearchResultRecord>>;
}

const initial: SearchState = { searchResult: {} };

export const searchSlice = defineSlice(initial, 'SEARCH_RESET', {
  SEARCH_GET_SUCCESS: ({ searchResult }, result: SearchResultRecord[]) => ({
    searchResult: { ...searchResult, ...Object.fromEntries(result.map((hit) => [hitKey(hit), hit])) },
  }),
});
