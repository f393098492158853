import { defineSlice } from '@/core/store/defineSlice';
import type { Id } from '@/core/utils/sameId';
import type { ChatRecord, ChatUserPresence, PresenceRecord } from './records';

export interface ChatsState {
  chats: ChatRecord[] | null;
  users: Record<string, ChatUserPresence>;
  currentChatId: number | null;
  messages: Record<string, unknown[]>;
  messagesUpdated: Record<string, number>;
  currentChatMyMessagesSocket: unknown[];
  numChatNotifications: number;
  chatsUpdated: number | null;
  usersUpdated: number | null;
  idChatAdded: number | null;
  idChatToRemove: number | null;
  visibleMessages: Record<string, Id[]>;
  chatsInvitations: unknown[];
  idMessagePlayVideo: Id | null;
  predefinedMessages: Record<string, string>;
  error: true | null;
}

const initial: ChatsState = {
  chats: null,
  users: {},
  currentChatId: null,
  messages: {},
  messagesUpdated: {},
  currentChatMyMessagesSocket: [],
  numChatNotifications: 0,
  chatsUpdated: null,
  usersUpdated: null,
  idChatAdded: null,
  idChatToRemove: null,
  visibleMessages: {},
  chatsInvitations: [],
  idMessagePlayVideo: null,
  predefinedMessages: {},
  error: null,
};

export const chatsSlice = defineSlice(initial, 'CHATS_RESET', {
  CHAT_GET_USERS_STATUS: (state, { statusByUser }: { statusByUser: Record<string, PresenceRecord> }) => {
    const users: ChatsState['users'] = {};
    for (const [id, presence] of Object.entries(state.users)) users[id] = { ...presence, writingInChat: null };
    for (const [id, { enLinea, estado, ultimaConexion }] of Object.entries(statusByUser)) {
      users[id] = {
        active: true,
        inline: enLinea,
        status: estado,
        writingInChat: null,
        lastConnection: ultimaConexion,
      };
    }
    return { users, usersUpdated: Date.now() };
  },
});
