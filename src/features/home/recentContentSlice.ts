/*
 * Defines the state for recent content and for the fast list, each null at first and paired with a
 * number of its own.
 */
import { defineSlice } from '@/core/store/defineSlice';

export interface RecentContentState {
  recentContentData: unknown[] | null;
  recentContentDataUpdated: number | null;
  fastListData: unknown[] | null;
  fastListDataUpdated: number | null;
}

const initial: RecentContentState = {
  recentContentData: null,
  recentContentDataUpdated: null,
  fastListData: null,
  fastListDataUpdated: null,
};

export const recentContentSlice = defineSlice(initial, 'RECENT_CONTEN_RESET', {});
