/*
 * Holds the store's cases for messages: loading, receiving, sending, reading, reacting and
 * deleting. Each case returns only the parts of the state that change, built from helpers that
 * keep untouched messages as the same objects. A chat's messages lie newest first in two lists,
 * the shown ones in `messages` and the rest in `olderMessages`, from which scrolling takes further
 * portions. A sent message waits in the outbox under a local id until the server accepts it, then
 * stands in the list until the server's own record replaces it.
 */
import { type Cases, typesOf } from '@/core/store/defineSlice';
import { type Id, sameId } from '@/core/utils/sameId';
import { findChat } from './ChatUtils';
import { type ChatsState, withChat } from './chatsState';
import { chatType, messageType } from './codes';
import type { ChatFile, ChatMessageRecord, InChat, OneMessage, OutboxEntry, UnsentNote } from './records';

/**
 * Both the least number of messages shown after a load and the size of each further portion.
 */
const NUM_CHAT_SLICE = 100;

export type Reaction = OneMessage & {
  idPersona?: Id;
  /** None takes the person's entry away. */
  reaccion?: string;
  /** The server's counts, when it was the server that told. */
  recuentoReacciones?: Record<string, number>;
};
/**
 * Must return the very same object when nothing changes, because the helpers compare by identity.
 */
type Change = (message: ChatMessageRecord) => ChatMessageRecord;

/**
 * Compares through `sameId`, since ids may come as different types.
 */
export const findMessage = (messages: readonly ChatMessageRecord[] | undefined, id: Id | undefined) =>
  messages?.find(({ idMensajeChat }) => sameId(idMensajeChat, id));

/** Also one that waits for its list to be scrolled to it. */
export const findHeldMessage = (
  { messages, olderMessages }: Pick<ChatsState, 'messages' | 'olderMessages'>,
  { idChat, idMensajeChat }: OneMessage,
) => findMessage(messages[idChat], idMensajeChat) ?? findMessage(olderMessages[idChat], idMensajeChat);

/** A message that `change` hands back as it is keeps its row from being drawn again. */
function withMessages(
  state: ChatsState,
  idChat: string,
  change: Change,
  list: 'messages' | 'olderMessages' = 'messages',
) {
  const held = state[list][idChat];
  const changed = held?.map(change);
  // When no message changed, or the chat has no such list, the result is an empty object and the
  // state's lists stay as they are.
  return changed?.some((message, index) => message !== held?.[index])
    ? { [list]: { ...state[list], [idChat]: changed } }
    : {};
}

function withMessage(state: ChatsState, { idChat, idMensajeChat }: OneMessage, change: Change): Partial<ChatsState> {
  // A message found in neither list falls to `olderMessages`, where the mapping then changes
  // nothing.
  const list = findMessage(state.messages[idChat], idMensajeChat) ? 'messages' : 'olderMessages';
  return withMessages(state, idChat, (held) => (sameId(held.idMensajeChat, idMensajeChat) ? change(held) : held), list);
}

/** `withMessage` for another content, of which the message's answers carry copies. */
function withContent(state: ChatsState, which: OneMessage, change: Change) {
  // The original is taken before the change, so that `renew` can recognise it by identity in
  // whichever list it lies.
  const before = findHeldMessage(state, which);
  const now = before && change(before);
  if (!now || now === before) return {};
  // A quotation keeps the text under `mensaje`, while the message itself has it under `texto`.
  const { tipo, texto: mensaje, fichero } = now;
  const renew: Change = (message) => {
    if (message === before) return now;
    const { mensajeCitado: quoted } = message;
    return quoted && sameId(quoted.idMensajeChat, which.idMensajeChat)
      ? { ...message, mensajeCitado: { ...quoted, tipo, mensaje, fichero } }
      : message;
  };
  // An answer may be shown while the message it quotes is still among the older ones, so both
  // lists are gone through.
  return {
    ...withMessages(state, which.idChat, renew),
    ...withMessages(state, which.idChat, renew, 'olderMessages'),
  };
}

/** The server's copy, with what only the sending device knows. */
function renewed(held: ChatMessageRecord | undefined, fresh: ChatMessageRecord): ChatMessageRecord {
  // Without a `localId` the message was not sent from here, and the server's copy is taken whole.
  if (!held?.localId) return fresh;
  // The local file's address survives, as the server's copy does not know it. `standsIn` is not
  // carried over, so a renewed message stops standing in.
  const fichero = fresh.fichero && { ...fresh.fichero, localUri: held.fichero?.localUri };
  return { ...fresh, localId: held.localId, fichero };
}

function withNewest(state: ChatsState, idChat: string, message: ChatMessageRecord, ifHeld: Change) {
  const held = state.messages[idChat];
  // A chat whose messages were not loaded gets no list, since one with a single message would pass
  // for the loaded conversation.
  if (!held) return {};
  const { idMensajeChat } = message;
  if (findMessage(held, idMensajeChat)) return withMessage(state, { idChat, idMensajeChat }, ifHeld);
  return { messages: { ...state.messages, [idChat]: [message, ...held] } };
}

/**
 * Replaces the person's one reaction and corrects the counts. With risa at 2, a person who goes
 * from risa to another reaction leaves risa at 1 and adds 1 to the other. Repeating the same one
 * takes 1 away and gives it back, so the count stays at 2. The server's counts, when given, win
 * over this sum.
 */
function withReaction(message: ChatMessageRecord, { idPersona, reaccion, recuentoReacciones }: Reaction) {
  const { [String(idPersona)]: previous, ...others } = message.reacciones ?? {};
  const counts = { ...message.recuentoReacciones };
  if (previous) counts[previous.reaccion] = Math.max(0, (counts[previous.reaccion] ?? 0) - 1);
  if (reaccion) counts[reaccion] = (counts[reaccion] ?? 0) + 1;
  const reacciones = reaccion ? { ...others, [String(idPersona)]: { reaccion } } : others;
  return { ...message, reacciones, recuentoReacciones: recuentoReacciones ?? counts };
}

/**
 * A message already read keeps its identity, so marking a whole chat redraws only the unread rows.
 */
const asRead: Change = (message) => (message.leido ? message : { ...message, leido: true });

/**
 * Works because an entry's message bears its local id as `idMensajeChat` while it waits.
 */
const without = (outbox: OutboxEntry[], localId: string) =>
  outbox.filter(({ message }) => message.idMensajeChat !== localId);

/**
 * Kept as a group of its own because `MESSAGE_CHANGES` is derived from it.
 */
const messageChanges = {
  /** `messages` are all of the chat, oldest first. */
  CHATS_GET_MESSAGES_CHAT_SUCCESS(state, { idChat, messages }: InChat & { messages: ChatMessageRecord[] }) {
    const hidesDeleted = findChat(state.chats, idChat)?.idTipoChat === chatType.interchange;
    // The copy matters, since `reverse` works in place and would otherwise turn the caller's array
    // around.
    const all = (hidesDeleted ? messages.filter(({ fechaEliminado }) => !fechaEliminado) : [...messages]).reverse();
    const before = new Map(state.messages[idChat]?.map((message) => [message.idMensajeChat, message]));
    // A chat loads again at every reconnection, and whoever reads far up must not lose the place.
    const oldest = state.messages[idChat]?.at(-1)?.idMensajeChat;
    // A position plus one is a count, and a missing message (-1) becomes 0. With 100 held and 30
    // new ones, the oldest held lies at 129, so 130 are shown and the reader's place is kept.
    const numShown = all.findIndex(({ idMensajeChat }) => idMensajeChat === oldest) + 1;
    // `splice` also takes the shown messages out of `all`, so what remains there is exactly the
    // older list.
    const shown = all.splice(0, Math.max(NUM_CHAT_SLICE, before.size, numShown)).map((fresh) => {
      const held = before.get(fresh.idMensajeChat);
      const message = renewed(held, fresh);
      // Loaded messages are always new objects, so equality is judged by content and the held
      // object is reused when nothing differs.
      return held && JSON.stringify(held) === JSON.stringify(message) ? held : message;
    });
    return {
      messages: { ...state.messages, [idChat]: shown },
      olderMessages: { ...state.olderMessages, [idChat]: all },
    };
  },
  /** `unread` is the chat's count with this message, so that a repetition counts nothing twice. */
  CHATS_GET_MESSAGE: (state, { idChat, message, unread }: InChat & { message: ChatMessageRecord; unread: number }) => ({
    ...withChat(state, idChat, ({ numMensajesNoLeidos = 0 }) => ({
      ultimaModificacionMS: Date.now(),
      numMensajesNoLeidos: Math.max(numMensajesNoLeidos, unread),
    })),
    ...withNewest(state, idChat, message, (held) => (held.standsIn ? renewed(held, message) : held)),
  }),
  // The later of the two times stays, so a change to an old message does not move the chat back in
  // time.
  CHATS_UPDATE_MESSAGE: (state, { idChat, message }: InChat & { message: ChatMessageRecord }) => ({
    ...withChat(state, idChat, ({ ultimaModificacionMS = 0 }) => ({
      ultimaModificacionMS: Math.max(ultimaModificacionMS, message.fechaHoraMS ?? 0),
    })),
    ...withContent(state, { idChat, idMensajeChat: message.idMensajeChat }, (held) => renewed(held, message)),
  }),
  /** `texto` stands in until the server tells its own words for a deleted message. */
  CHATS_DELETE_MESSAGE: (state, { texto, ...which }: OneMessage & { texto: string }) =>
    withContent(state, which, (held) =>
      held.fechaEliminado
        ? held
        : {
            ...held,
            fechaEliminado: new Date().toISOString(),
            tipo: messageType.text,
            texto,
            textoPlano: texto,
            fichero: undefined,
            mensajeCitado: undefined,
            permisos: {},
          },
    ),
  CHATS_READED_CHAT: (state, { idChat }: InChat) => withChat(state, idChat, () => ({ numMensajesNoLeidos: 0 })),
  // Marks the listed messages as well as the count; those in `olderMessages` are not touched.
  CHATS_SET_READ_MESSAGES_CHAT_SUCCESS: (state, { idChat }: InChat) => ({
    ...withChat(state, idChat, () => ({ numMensajesNoLeidos: 0 })),
    ...withMessages(state, idChat, asRead),
  }),
  CHATS_SET_READ_MESSAGE_CHAT_SUCCESS: (state, which: OneMessage) => withMessage(state, which, asRead),
  CHATS_READED_MESSAGES(state, { idChat, idPersona, idsMessages }: InChat & { idPersona: Id; idsMessages: Id[] }) {
    // Turned into strings, because a set would not match 5 with '5'.
    const ids = new Set(idsMessages.map(String));
    const read: Change = (message) => {
      if (!ids.has(String(message.idMensajeChat))) return message;
      const leidoPor = { ...message.leidoPor, [idPersona]: true };
      // With entries for 2 (true) and 11 (false), a reading by 11 makes every entry true, and so
      // the message read by all. Once set, the flag is not withdrawn.
      const leidoPorTodos = !!message.leidoPorTodos || Object.values(leidoPor).every(Boolean);
      return { ...message, leidoPor, leidoPorTodos, leidoPorAlguien: true, leido: true };
    };
    return {
      ...withChat(state, idChat, () => ({ ultimaModificacionMS: Date.now() })),
      ...withMessages(state, idChat, read),
    };
  },
  CHATS_REACTION_MESSAGE_CHAT_SUCCESS: (state, reaction: Reaction) =>
    withMessage(state, reaction, (held) => withReaction(held, reaction)),
  // Merged field by field, so what the new record does not mention, such as `localUri`, stays.
  CHATS_MESSAGE_CHAT_FILE_UPDATE: (state, { fichero, ...which }: OneMessage & { fichero: ChatFile }) =>
    withMessage(state, which, (held) => ({ ...held, fichero: { ...held.fichero, ...fichero } })),
  /** The server has the entry's message, under the id `idMessageChat`. */
  CHATS_NEW_MESSAGE_CHAT_SUCCESS(state, { entry, idMessageChat }: { entry: OutboxEntry; idMessageChat: string }) {
    const { idChat } = entry.params;
    const localId = entry.message.idMensajeChat;
    const members = findChat(state.chats, idChat)?.integrantes ?? [];
    // Active members start as unread, and the sender is written last to override that. Sender 2
    // with member 11 gives 2 true and 11 false.
    const leidoPor = {
      ...Object.fromEntries(members.flatMap(({ persona, activo }) => (activo ? [[persona?.idPersona, false]] : []))),
      [String(entry.message.persona?.idPersona)]: true,
    };
    // Takes the server's id but remembers the local one, by which `renewed` later knows it as sent
    // from here.
    const accepted = { ...entry.message, idMensajeChat: idMessageChat, localId, leidoPor, standsIn: true };
    // One whose answer was lost long ago may lie beyond the listed messages by now.
    const isFarUp = findMessage(state.olderMessages[idChat], idMessageChat);
    // Leaving the outbox and entering the list happen in one change, so the message is neither
    // missing nor doubled in between. If the server's record arrived first, it stays and only
    // gains the local id and file address.
    return {
      outbox: without(state.outbox, localId),
      ...(!isFarUp && withNewest(state, idChat, accepted, (held) => renewed(accepted, held))),
    };
  },
} satisfies Cases<ChatsState>;

/**
 * The cases added here move, mark or queue messages and are left out of `MESSAGE_CHANGES`.
 */
export const messageCases = {
  ...messageChanges,
  CHATS_LOAD_MESSAGES_CHAT_FROM_MEMORY(state, { idChat }: InChat) {
    const older = state.olderMessages[idChat];
    // Handing back the state itself means no change. With 250 older messages, one call moves 100
    // to the end of the shown list and leaves 150.
    if (!older?.length) return state;
    return {
      messages: { ...state.messages, [idChat]: [...(state.messages[idChat] ?? []), ...older.slice(0, NUM_CHAT_SLICE)] },
      olderMessages: { ...state.olderMessages, [idChat]: older.slice(NUM_CHAT_SLICE) },
    };
  },
  CHATS_VISIBLES_MESSAGES(state, { idChat, idsMensajes }: InChat & { idsMensajes: string[] }) {
    // The set keeps each id once, however often its row comes into view.
    const seen = [...new Set([...(state.visibleMessages[idChat] ?? []), ...idsMensajes])];
    return { visibleMessages: { ...state.visibleMessages, [idChat]: seen } };
  },
  CHATS_PLAY_VIDEO_MESSAGE: (_, { idMensajeChat }: { idMensajeChat: string | null }) => ({
    idMessagePlayVideo: idMensajeChat,
  }),

  // Without a `note` the chat's entry becomes undefined, which clears the draft.
  CHATS_UNSENT_NOTE: (state, { idChat, note }: InChat & { note?: UnsentNote }) => ({
    unsentNotes: { ...state.unsentNotes, [idChat]: note },
  }),
  /** Puts an entry into the outbox, or renews it there. */
  CHATS_SENDING_MESSAGE: (state, entry: OutboxEntry) => ({
    ...(!entry.attempted && withChat(state, entry.params.idChat, () => ({ ultimaModificacionMS: Date.now() }))),
    outbox: [...without(state.outbox, entry.message.idMensajeChat), entry].sort((a, b) => a.order - b.order),
  }),
  // Removing an id that is not in the outbox leaves the same entries.
  CHATS_DISCARD_MESSAGE: (state, localId: string) => ({ outbox: without(state.outbox, localId) }),
} satisfies Cases<ChatsState>;

/**
 * Taken from the object's own keys, so a case added to `messageChanges` is included without
 * further work.
 */
export const MESSAGE_CHANGES = typesOf(messageChanges);
