import type { Id } from '@/core/utils/sameId';
import { findChat, getNumNotReaded } from './ChatUtils';
import type {
  ChatMessageRecord,
  ChatRecord,
  ChatUserPresence,
  OutboxEntry,
  SentInvitationRecord,
  UnsentNote,
} from './records';

export interface ChatsState {
  chats: ChatRecord[] | null;
  /** Unread messages in the chats that are not muted. */
  numChatNotifications: number;
  /** Presence by person id. */
  users: Record<string, ChatUserPresence>;
  /** The chat of the conversation that was last in front and is still open. */
  currentChatId: string | null;
  /** By chat, newest first: what its conversation lists. */
  messages: Record<string, ChatMessageRecord[]>;
  /** By chat, newest first: the server sends a chat whole, and these wait until the list is scrolled to them. */
  olderMessages: Record<string, ChatMessageRecord[]>;
  /** Oldest first. Kept apart from `messages`, so that no load can drop one. */
  outbox: OutboxEntry[];
  /** By chat. */
  unsentNotes: Partial<Record<string, UnsentNote>>;
  /** The chat that this device is leaving or deleting. */
  idChatToRemove: string | null;
  /** By chat, the messages that have been on screen. */
  visibleMessages: Record<string, string[]>;
  /** Null until they have been read. */
  chatsInvitations: SentInvitationRecord[] | null;
  idMessagePlayVideo: string | null;
  /** By chat, the text of its banner. */
  predefinedMessages: Record<string, string>;
}

export const withChats = (chats: ChatRecord[]) => ({ chats, numChatNotifications: getNumNotReaded(chats) });

/** The fields of the state that change with one chat; none when it isn't listed or already is so. */
export function withChat(
  { chats }: ChatsState,
  idChat: Id | undefined,
  change: (chat: ChatRecord) => Partial<ChatRecord>,
): Partial<ChatsState> {
  const chat = findChat(chats, idChat);
  if (!chats || !chat) return {};
  const changes = change(chat);
  if (Object.entries(changes).every(([field, value]) => chat[field as keyof ChatRecord] === value)) return {};
  return withChats(chats.map((held) => (held === chat ? { ...chat, ...changes } : held)));
}
