import type { TimerRecord } from '@/features/countdown/records';
import type { FileRecord, SharedContentRecord } from '@/features/files/records';
import type { ChatMember, ChatMessageRecord, ChatRecord } from './records';

/** What somebody wants to put into a chat. A note's value is its page as JSON. */
type SharedIntoChat = SharedContentRecord | { type: 'timer'; value: TimerRecord } | { type: 'note'; value: string };

export type ShareParams = {
  shareDataFromSelector?: SharedIntoChat;
  /** A file of the platform, with the address at which it can be seen. */
  shareQuelvaFile?: FileRecord & { fileUrlSever?: string };
};

export type ChatListParams = ShareParams & { shareWith?: boolean };

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    chat: ChatListParams | undefined;
    shareWith: ChatListParams | undefined;
    /** `chat` stands in until the list of chats is loaded. */
    conversation: ShareParams & { idChat: string; chat?: ChatRecord };
    membersChat: { idChat: string };
    newGroupChat: { type?: 'diffusion' } | undefined;
    listPersonReactions: { reactions: ChatMessageRecord['reacciones']; chatMembers?: ChatMember[] };
  }
}
