/*
 * Holds the state of the chats: the list with its unread count, people's presence, and what
 * belongs to the open conversation. Cases return only the fields they change. Those that touch
 * listed chats go through `withChat` or `withChats`, which recount the unread messages together
 * with the list. Presence is kept by person and is tied to private chats: it comes with them and
 * leaves with them.
 */
import { type Cases, defineSlice, typesOf } from '@/core/store/defineSlice';
import type { ActionType } from '@/core/store/store';
import { type Id, sameId } from '@/core/utils/sameId';
import { findChat, newestFirst } from './ChatUtils';
import { type ChatsState, withChat, withChats } from './chatsState';
import { chatType } from './codes';
import { messageCases } from './messageCases';
import type { ChatRecord, ChatUserPresence, InChat, PresenceRecord, SentInvitationRecord } from './records';

export type StatusChange = { idUser: Id; status?: number; lastConnection: number };

const initial: ChatsState = {
  chats: null,
  numChatNotifications: 0,
  users: {},
  currentChatId: null,
  messages: {},
  olderMessages: {},
  outbox: [],
  unsentNotes: {},
  idChatToRemove: null,
  visibleMessages: {},
  chatsInvitations: null,
  idMessagePlayVideo: null,
  predefinedMessages: {},
};

const presenceOf = ({ estado, ultimaConexion }: PresenceRecord): ChatUserPresence => ({
  status: estado,
  writingInChat: null,
  lastConnection: ultimaConexion,
});

/**
 * Only private chats bring presence along; the members of other kinds are left out.
 */
const privateMembers = (chats: ChatRecord[]) =>
  chats.flatMap(({ idTipoChat, integrantes = [] }) => (idTipoChat === chatType.private ? integrantes : []));

/**
 * Works out the list after an answer. With a list held, an empty answer about one chat drops that
 * chat, and an empty answer about all changes nothing. A full answer, or the first one of any
 * kind, is sorted anew. An answer about one chat replaces it in place or appends it, without
 * sorting.
 */
function listAfter(held: ChatRecord[] | null, chats: ChatRecord[], idChat?: string): ChatRecord[] {
  if (held && !chats.length) return idChat ? held.filter((chat) => !sameId(chat.idChat, idChat)) : held;
  if (!held || !idChat) return [...chats].sort(newestFirst);
  const known = findChat(held, idChat);
  return known ? held.map((chat) => (chat === known ? (chats[0] ?? chat) : chat)) : [...held, ...chats];
}

/**
 * People without a held presence are skipped, so this never adds anyone. A change without a
 * `status` field keeps the held status.
 */
function withStatuses({ users: held }: ChatsState, changes: StatusChange[]) {
  const users = { ...held };
  for (const { idUser, ...change } of changes) if (held[idUser]) users[idUser] = { ...held[idUser], ...change };
  return { users };
}

/**
 * Kept apart from the other cases so that `CHAT_CHANGES` can derive its types from it.
 */
const chatChanges = {
  /** With `idChat`, the answer is about that chat alone. */
  CHATS_GET_CHATS_SUCCESS(state, { chats, idChat }: { chats: ChatRecord[]; idChat?: string }) {
    const users = { ...state.users };
    for (const member of privateMembers(chats)) {
      const id = member.persona?.idPersona ?? -1;
      // Presence that is already held wins over what comes with the chat. Members without a person
      // id get no entry.
      if (id !== -1) users[id] ??= presenceOf(member);
    }
    return { ...withChats(listAfter(state.chats, chats, idChat)), users };
  },
  CHATS_REMOVE_CHAT_SUCCESS(state, { idChat }: InChat) {
    // The mark is cleared even if the chat isn't listed any more, but a mark for another chat
    // stays.
    const idChatToRemove = sameId(state.idChatToRemove, idChat) ? null : state.idChatToRemove;
    const removed = findChat(state.chats, idChat);
    if (!state.chats || !removed) return { idChatToRemove };
    const users = { ...state.users };
    // Works on the copy made above, as the held state must not be altered.
    for (const { persona } of privateMembers([removed])) delete users[String(persona?.idPersona)];
    return { ...withChats(state.chats.filter((chat) => chat !== removed)), users, idChatToRemove };
  },
  CHATS_ACTIVE_MUTE_NOTIFICATIONS_CHAT: (state, { idChat, mute }: InChat & { mute: boolean }) =>
    withChat(state, idChat, () => ({ estaSilenciada: mute })),
  CHATS_HIGHLIGHT_CHAT_SUCCESS: (state, { idChat, highlight }: InChat & { highlight: boolean }) =>
    withChat(state, idChat, () => ({ destacada: highlight })),
  CHATS_SET_WALKIE_TALKIE: (state, { idChat, idRoom }: InChat & { idRoom: string }) =>
    withChat(state, idChat, ({ audioRooms }) => ({ audioRooms: { ...audioRooms, walkietalkie: idRoom } })),
  // The member stays in the list as inactive instead of being taken out.
  CHATS_DELETE_USER_CHAT_SUCCESS: (state, { idChat, idPersonaEliminada }: InChat & { idPersonaEliminada: Id }) =>
    withChat(state, idChat, ({ integrantes }) => ({
      integrantes: integrantes?.map((member) =>
        sameId(member.persona?.idPersona, idPersonaEliminada) ? { ...member, activo: false } : member,
      ),
    })),
} satisfies Cases<typeof initial>;

export const chatsSlice = defineSlice(initial, 'CHATS_RESET', {
  ...chatChanges,
  ...messageCases,
  CHATS_CHAT_TO_REMOVE: (_, { idChat }: { idChat: string | null }) => ({ idChatToRemove: idChat }),
  CHATS_SET_CURRENT_CHAT: (_, { currentChatId }: { currentChatId: string }) => ({ currentChatId }),
  /** A conversation has closed. Another may have opened meanwhile. */
  CHATS_CLEAR_STATES: (state, { idChat }: InChat) =>
    sameId(state.currentChatId, idChat) ? { currentChatId: null, idMessagePlayVideo: null } : state,
  // Accepted invitations are not kept, so an empty list means that none is open, while null means
  // not read yet.
  CHAT_CHATS_INVITATIONS: (_, { invitations }: { invitations: SentInvitationRecord[] }) => ({
    chatsInvitations: invitations.filter(({ aceptada }) => !aceptada),
  }),
  CHATS_PREDEFINED_MESSAGES: (state, { idChat, text }: InChat & { text: string }) => ({
    predefinedMessages: { ...state.predefinedMessages, [idChat]: text },
  }),

  CHATS_USER_STATUS: (state, change: StatusChange) => withStatuses(state, [change]),
  CHATS_USERS_STATUS: (state, { statusUserList }: { statusUserList: Record<string, StatusChange> }) =>
    withStatuses(state, Object.values(statusUserList)),
  CHATS_USER_STATUS_WRITTING: (
    state,
    { idUser, idChat, isWritting }: InChat & { idUser: Id; isWritting: boolean },
  ) => ({
    users: { ...state.users, [idUser]: { ...state.users[idUser], writingInChat: isWritting ? String(idChat) : null } },
  }),
  CHAT_GET_USERS_STATUS(state, { statusByUser }: { statusByUser: Record<string, PresenceRecord> }) {
    // An answer ends all writing marks, also for people it doesn't mention, who keep the rest of
    // their record. Those it does mention get a whole new record, even if they had none.
    const users = { ...state.users };
    for (const [id, held] of Object.entries(users))
      if (held.writingInChat) users[id] = { ...held, writingInChat: null };
    for (const [id, told] of Object.entries(statusByUser)) users[id] = presenceOf(told);
    return { users };
  },
});

/**
 * A case added to `chatChanges` joins by itself; the types named here lie outside it and must be
 * listed by hand.
 */
export const CHAT_CHANGES: ActionType[] = [
  ...typesOf(chatChanges),
  'CHATS_GET_MESSAGE',
  'CHATS_READED_CHAT',
  'CHATS_SET_READ_MESSAGES_CHAT_SUCCESS',
];
