import { defineSlice } from '@/core/store/defineSlice';

export interface ChatsSupportState {
  /** The chats that wait under "esperando"; the unread messages under every other section. */
  counterBySections: Partial<Record<string, number>>;
}

const initial: ChatsSupportState = { counterBySections: {} };

export const chatsSupportSlice = defineSlice(initial, 'CHATS_SUPPORT_RESET', {
  CHATS_SUPPORT_GET_COUNTERS: (_, { counters }: { counters: Record<string, number> }) => ({
    counterBySections: counters,
  }),
});
