import { defineSlice } from '@/core/store/defineSlice';
import type { ChatRecord } from '@/features/chats/records';

export type SupportChatRecord = ChatRecord & {
  servicioSoporte?: { respuestasPreparadas?: { id: number | string; texto: string }[] };
};

export interface ChatsSupportState {
  chats: Record<string, SupportChatRecord>;
  /** The chats that wait under "esperando"; the unread messages under every other section. */
  counterBySections: Partial<Record<string, number>>;
}

const initial: ChatsSupportState = { chats: {}, counterBySections: {} };

export const chatsSupportSlice = defineSlice(initial, 'CHATS_SUPPORT_RESET', {
  CHATS_SUPPORT_GET_COUNTERS: (_, { counters }: { counters: Record<string, number> }) => ({
    counterBySections: counters,
  }),
  CHATS_SUPPORT_GET_CHAT: (state, { chat }: { chat: SupportChatRecord }) => ({
    chats: { ...state.chats, [String(chat.idChat)]: chat },
  }),
});
