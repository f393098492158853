/*
 * Turns what the server pushes over the socket into changes of the chats in the store, local
 * notices and sounds. Two handlers are exported, one for chat events and one for commands, and
 * each picks a function by the name in the push. These functions get the state as it was when the
 * push arrived, so they can compare before and after their own dispatches. Requests that come in
 * bursts, such as reloads and presence changes, are held back in `pending`, which all of them
 * share and which starts anew when the session ends.
 */
import { appSlice } from '@/core/appSlice';
import { goBack } from '@/core/navigation/navigation';
import type { Flag, PersonRecord } from '@/core/records';
import { onSessionEnd, sessionTimeout } from '@/core/sessionScope';
import type { Dispatch, RootState, Thunk } from '@/core/store/store';
import { playSound } from '@/core/utils/playSound';
import { type Id, sameId } from '@/core/utils/sameId';
import { getConnectedAudioRoomClients } from '@/features/meetings/actions';
import { showLocalPushNotification } from '@/features/notifications/localNotification';
import { t } from '@/i18n';
import { defineHandler } from '@/service/socket/defineHandler';
import type { SocketMessage } from '@/service/socket/records';
import { getChatsFromPerson, removeChatSoon } from './actions/chats';
import { claimEcho } from './actions/outboxEntries';
import { findChat, getChatTitle, isOwnUser } from './ChatUtils';
import { chatsSlice, type StatusChange } from './chatsSlice';
import { chatType, userStatus } from './codes';
import { findMessage, type Reaction } from './messageCases';
import { findReaction } from './reactions';
import type { ChatMessageRecord, ChatRecord } from './records';

const { actions } = chatsSlice;

/**
 * Each deferred request starts this pause again, so a steady stream would never be served without
 * the two limits below.
 */
const LIST_PAUSE_MS = 1500;
const MOST_DEFERRED = 10;
const LONGEST_DEFERRAL_MS = 10_000;
const MEMBERS_PAUSE_MS = 1000;
const REMOVAL_DELAY_MS = 250;
const PRESENCE_BATCH_MS = 8000;

/**
 * The payload of most chat events: which chat it is and which person it concerns, plus the fields
 * of the event itself.
 */
type About<More = object> = SocketMessage<{ idChat: string; idPersona: Id } & More>;

/**
 * A function and not a constant, so that every session gets its own map, array and objects and
 * nothing is carried over from the previous user.
 */
const untouched = () => ({
  /** `leftAt` tells when the app had last been left at the last reload made at once. */
  list: { deferred: 0 } as { deferred: number; since?: number; leftAt?: number; cancel?: () => void },
  memberTimers: new Map<string, () => void>(),
  presence: { changes: {} } as { changes: Record<string, StatusChange>; since?: number; cancel?: () => void },
  /** The last messages that were counted: a resumed connection may send them again. */
  counted: [] as string[],
});

let pending = untouched();

onSessionEnd(() => {
  pending = untouched();
});

const isMe = ({ user }: RootState, idPersona: Id | undefined) => sameId(idPersona, user.user?.idPersona);

/**
 * Both conditions are needed: a conversation covered by another screen, such as its members, is
 * still the current chat but isn't on screen.
 */
const isOnScreen = ({ router, chats }: RootState, idChat: Id) =>
  router.routeName === 'conversation' && sameId(chats.currentChatId, idChat);

/** The chat, when what happens in it deserves a notice. */
function noticedChat(state: RootState, idChat: Id) {
  // The whole chat is returned, not just a yes, because the callers put it into the notice. A chat
  // that isn't in the list gives none.
  const chat = findChat(state.chats.chats, idChat);
  return chat && !chat.estaSilenciada && !isOnScreen(state, idChat) ? chat : undefined;
}

/** The server asks once for every change. The first request after a start or a return to the app is served at once. */
function reloadList({ app }: RootState, dispatch: Dispatch) {
  const { list } = pending;
  // Resetting both fields starts a new round of deferrals, whether the reload comes from the timer
  // or at once.
  const reload = () => {
    list.deferred = 0;
    list.since = undefined;
    void dispatch(getChatsFromPerson());
  };
  // With a request every 1400 ms the pause never runs out. If the first deferred one comes at
  // 1400, the one at 11200 has waited 9800 and is deferred again, and the one at 12600 has waited
  // 11200 and reloads, although only eight had been deferred.
  const waitedLong = list.since !== undefined && Date.now() - list.since > LONGEST_DEFERRAL_MS;
  if (list.leftAt !== app.updatedLastTime || list.deferred >= MOST_DEFERRED || waitedLong) {
    list.leftAt = app.updatedLastTime;
    // A timer that is already waiting isn't cancelled here, so its reload still follows this one.
    return reload();
  }
  // Set only by the first deferred request of a round, as the wait is measured from there.
  list.since ??= Date.now();
  list.deferred += 1;
  list.cancel?.();
  list.cancel = sessionTimeout(reload, LIST_PAUSE_MS);
}

function reloadMembers({ data: { idChat } }: About, _: RootState, dispatch: Dispatch) {
  // One timer for each chat: several people joining the same chat lead to one reload a second
  // after the last of them, and other chats aren't held up by it.
  pending.memberTimers.get(idChat)?.();
  pending.memberTimers.set(
    idChat,
    sessionTimeout(() => dispatch(getChatsFromPerson({ idChat })), MEMBERS_PAUSE_MS),
  );
}

function loseChat({ data: { idChat } }: About, state: RootState, dispatch: Dispatch) {
  // The deletion of a chat and one's own leaving can both be pushed for the same chat. The mark
  // set below makes the second one stop here, or `goBack` could leave a further screen.
  if (sameId(state.chats.idChatToRemove, idChat)) return;
  dispatch(actions.CHATS_CHAT_TO_REMOVE({ idChat: String(idChat) }));
  if (isOnScreen(state, idChat)) goBack();
  dispatch(removeChatSoon(idChat, REMOVAL_DELAY_MS));
}

/** Somebody whose app died while they were writing never says that they have stopped. */
const endWriting =
  (idPersona: Id | undefined, idChat?: Id): Thunk =>
  (dispatch, getState) => {
    // Read from `getState` when the thunk runs. With an `idChat`, only writing in that chat is
    // ended: a message in one chat says nothing about what the person is writing in another.
    // Without it, writing anywhere ends.
    const writing = getState().chats.users[String(idPersona)]?.writingInChat;
    if (!idPersona || !writing || (idChat && !sameId(writing, idChat))) return;
    dispatch(actions.CHATS_USER_STATUS_WRITTING({ idUser: idPersona, idChat: writing, isWritting: false }));
  };

/**
 * The order matters: whether the message is news is settled first, from the state before it is
 * stored, and the notice, the sound and the unread count all depend on that. Storing comes last
 * and happens for repeated messages too.
 */
function receiveMessage(
  pushed: SocketMessage<{ transactionID?: string } | undefined>,
  state: RootState,
  dispatch: Dispatch,
) {
  const message = pushed.mensajeChat as ChatMessageRecord;
  const idChat = String(message.idChat);
  // The chat is part of the key, so equal message ids in two chats don't hide each other.
  const key = `${idChat}:${message.idMensajeChat}`;
  const isOwn = isOwnUser(message, state.user.user);
  const isNews =
    !isOwn && !pending.counted.includes(key) && !findMessage(state.chats.messages[idChat], message.idMensajeChat);
  // Newest first and at most 201 keys, so the list doesn't grow with the session.
  pending.counted = [key, ...pending.counted.slice(0, 200)];

  // Messages with `control` tell an event, such as somebody being added. They give no notice but
  // still count as unread.
  const chat = isNews && !message.control && noticedChat(state, idChat);
  if (chat) {
    const data = { message, chat, textoPlano: pushed.textoPlano };
    void showLocalPushNotification({ type: 'chat', data, userState: state.user.user?.estado });
  }
  if (isNews && isOnScreen(state, idChat)) playSound({ url: 'sound_message_in' });
  if (!message.control) dispatch(endWriting(message.persona?.idPersona, idChat));
  // An own message comes back as an echo, with the transaction id that it was sent with, and is
  // claimed before it is stored.
  if (isOwn) dispatch(claimEcho(idChat, message, pushed.data?.transactionID));
  // Compares with the current chat, not with what is on screen: in a covered conversation a
  // message gives a notice but isn't counted. A chat with 4 unread messages gets 5, and one that
  // isn't in the list gets 1. Without counting, 0 is passed.
  const counts = isNews && !sameId(state.chats.currentChatId, idChat);
  const unread = counts ? (findChat(state.chats.chats, idChat)?.numMensajesNoLeidos ?? 0) + 1 : 0;
  dispatch(actions.CHATS_GET_MESSAGE({ idChat, message, unread }));
}

type PushedReaction = Reaction & {
  persona?: PersonRecord;
  idPersonaMensajeChat?: Id;
  textoMensaje?: string;
  chat?: ChatRecord;
  alert?: string;
};

function receiveReaction({ data }: SocketMessage<PushedReaction>, state: RootState, dispatch: Dispatch) {
  const { idChat, idMensajeChat, idPersona, persona, reaccion, recuentoReacciones } = data;
  // A notice only for the author of the message, and not for their own reaction. The reaction is
  // stored below in any case.
  const chat = isMe(state, data.idPersonaMensajeChat) && !isMe(state, idPersona) && noticedChat(state, idChat);
  if (chat) {
    const words = {
      nombre: persona?.nombreCompleto,
      reaccion: findReaction(reaccion)?.emoji,
      texto: data.textoMensaje,
    };
    // The server's own wording wins; if it is missing or empty, the sentence is put together here.
    const texto = data.alert || t('TEMPLATE_NOMBRE_ha_reaccionado_REACCION_a_TEXTO', words);
    void showLocalPushNotification({
      type: 'reaccion_a_mensaje',
      data: { chat: data.chat ?? chat, message: { persona, texto, idMensajeChat }, textoPlano: texto },
      userState: state.user.user?.estado,
    });
  }
  dispatch(
    actions.CHATS_REACTION_MESSAGE_CHAT_SUCCESS({ idChat, idMensajeChat, idPersona, reaccion, recuentoReacciones }),
  );
}

/**
 * The keys are the values of `subtipo` in the pushes, so they can't be renamed on this side alone.
 */
export const manageChatMessages = defineHandler('Chat', {
  getConversacionesChat({ data, chat }: SocketMessage<{ idChat?: string } | undefined>, state, dispatch) {
    // The id may come in `data` or in `chat`. With one, only that chat is fetched, and at once;
    // without one, the whole list is reloaded under the limits of `reloadList`.
    const idChat = data?.idChat ?? (chat as ChatRecord | undefined)?.idChat;
    if (idChat) void dispatch(getChatsFromPerson({ idChat }));
    else reloadList(state, dispatch);
  },
  updateChat({ data }: SocketMessage<{ idChat?: string } | undefined>, _, dispatch) {
    if (data?.idChat) void dispatch(getChatsFromPerson({ idChat: data.idChat }));
  },
  personaEntraEnConversacion: reloadMembers,
  setPersonaSupervisorConversacion: reloadMembers,
  eliminarConversacion: loseChat,
  personaAbandonaConversacion(message: About, state, dispatch) {
    const { idChat, idPersona } = message.data;
    // When it is oneself who leaves, perhaps on another device, the whole chat goes; otherwise
    // only the member is taken out.
    if (isMe(state, idPersona)) loseChat(message, state, dispatch);
    else dispatch(actions.CHATS_DELETE_USER_CHAT_SUCCESS({ idChat, idPersonaEliminada: idPersona }));
  },
  mensaje: receiveMessage,
  // Goes round `receiveMessage`, so an edited or deleted message gives no notice, sound or unread
  // count.
  mensajeEditado({ mensajeChat }: SocketMessage, _, dispatch) {
    const message = mensajeChat as ChatMessageRecord;
    dispatch(actions.CHATS_UPDATE_MESSAGE({ idChat: String(message.idChat), message }));
  },
  reaccion_a_mensaje: receiveReaction,
  cambioEstado({ data: { idChat, idPersona, estado } }: About<{ estado?: string }>, state, dispatch) {
    const isWritting = estado === userStatus.writting;
    // The end of the writing counts on any screen, or "writing" would greet the person on their return.
    const matters = isWritting
      ? ['chat', 'conversation'].includes(state.router.routeName ?? '')
      : state.chats.users[idPersona]?.writingInChat;
    if (matters && !isMe(state, idPersona)) {
      dispatch(actions.CHATS_USER_STATUS_WRITTING({ idUser: idPersona, idChat, isWritting }));
    }
  },
  silenciar({ chat }: SocketMessage, state, dispatch) {
    // This event brings its fields in `chat` instead of `data`. Another member's muting changes
    // nothing here.
    const { idChat, idPersona, silenciar } = chat as About<{ silenciar?: Flag }>['data'];
    if (isMe(state, idPersona)) dispatch(actions.CHATS_ACTIVE_MUTE_NOTIFICATIONS_CHAT({ idChat, mute: !!silenciar }));
  },
  destacar({ data: { idChat, destacada } }: About<{ destacada?: Flag }>, _, dispatch) {
    dispatch(actions.CHATS_HIGHLIGHT_CHAT_SUCCESS({ idChat, highlight: !!destacada }));
  },
  mensajesLeidos({ data: { idChat, idPersona, idsMensajesChat } }: About<{ idsMensajesChat?: Id[] }>, state, dispatch) {
    // Reading by oneself marks the chat as read. Reading by somebody else only concerns the
    // messages listed, and only if that chat's messages are loaded.
    if (isMe(state, idPersona)) dispatch(actions.CHATS_READED_CHAT({ idChat }));
    else if (idsMensajesChat?.length && state.chats.messages[idChat]) {
      dispatch(actions.CHATS_READED_MESSAGES({ idChat, idPersona, idsMessages: idsMensajesChat }));
    }
  },
  audioRoomChatOpened({ data: { idChat, idRoom, idPersona } }: About<{ idRoom: string }>, state, dispatch) {
    const chat = !isMe(state, idPersona) && noticedChat(state, idChat);
    if (chat) {
      const message = t('MVL_usuario_ha_entrado_a_la_audioroom', { nombre: getChatTitle(chat, state.user.user) });
      const data = { idRoom, idPersona, chat, message };
      void showLocalPushNotification({ type: 'audioRoom', data, userState: state.user.user?.estado });
    }
    // Outside the condition: the people in the room are asked for even if the chat is muted or on
    // screen, or it was oneself who entered.
    dispatch(getConnectedAudioRoomClients({ idChat, idRoom }));
  },
});

/** On the list, presence changes come together: a row that keeps changing under the finger is a nuisance. */
function batchPresence(change: StatusChange, dispatch: Dispatch) {
  const { presence } = pending;
  const flush = () => {
    // A fresh batch takes the place of this one before the dispatch, so a change that comes later
    // isn't added to one already shown.
    pending.presence = { changes: {} };
    dispatch(actions.CHATS_USERS_STATUS({ statusUserList: presence.changes }));
  };
  // Keyed by person, so only the latest of several changes is shown.
  presence.changes[change.idUser] = change;
  presence.since ??= Date.now();
  presence.cancel?.();
  // The wait counts from the first change of the batch. With one every second from 0, the change
  // at 8000 restarts the timer, since 8000 isn't more than 8000, and the one at 9000 shows them
  // all.
  if (Date.now() - presence.since > PRESENCE_BATCH_MS) flush();
  else presence.cancel = sessionTimeout(flush, PRESENCE_BATCH_MS);
}

/**
 * Commands carry their name in `mensaje`, hence the last argument.
 */
export const manageCommandMessages = defineHandler(
  'Comando',
  {
    cambioEstado({ idPersona, estado, enLinea }: SocketMessage, state, dispatch) {
      const { router, chats } = state;
      // Comes before the returns below, so whoever goes offline stops writing on any screen, even
      // while the list of chats isn't loaded.
      if (!enLinea) dispatch(endWriting(idPersona));
      if (idPersona === undefined || isMe(state, idPersona) || !chats.chats) return;
      const change = { idUser: idPersona, status: Number(estado), lastConnection: Date.now() };
      if (router.routeName === 'chat') return batchPresence(change, dispatch);
      // Outside the list, a change is only applied in the open private conversation with that very
      // person; on other screens it is dropped.
      const chat = router.routeName === 'conversation' ? findChat(chats.chats, chats.currentChatId) : undefined;
      if (chat?.idTipoChat === chatType.private && sameId(chat.integranteChatPrivadoMovil?.idPersona, idPersona)) {
        // An older change may still wait from the list. If status 2 was collected at 0 and status
        // 0 comes at 3000 in the conversation, the batch would bring back 2 at 8000.
        delete pending.presence.changes[idPersona];
        dispatch(actions.CHATS_USER_STATUS(change));
      }
    },
    userMessage({ data }: SocketMessage<{ title?: string; html?: string } | undefined>, _, dispatch) {
      const { title, html } = data ?? {};
      // Needs both a title and a text, and leaves out the messages with this title.
      if (!title || !html || title.includes('Historial de cambios')) return;
      dispatch(appSlice.actions.APP_SHOW_INFO_MESSAGE({ title, html, createdAt: Date.now() }));
    },
  },
  'mensaje',
);
