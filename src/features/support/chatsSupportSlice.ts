import { defineSlice } from '@/core/store/defineSlice';

export interface ChatsSupportState {
  chats: Record<string, unknown>;
  /** The chats that wait under "esperando"; the unread messages under every other section. */
  counterBySections: Partial<Record<string, number>>;
}

const initial: ChatsSupportState = { chats: {}, counterBySections: {} };

export const chatsSupportSlice = defineSlice(initial, 'CHATS_SUPPORT_RESET', {});
