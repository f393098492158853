/*
 * Turns work on a chat's messages into store actions: loading, marking as read, deleting, reacting
 * and telling the server whether the person is writing. Where an answer changes the chat, a store
 * callback passes it to chatsSlice. Loading is tied to the outbox: a successful load fills the
 * store and then lets waiting entries claim their own copies, which the outbox relies on before it
 * repeats a send.
 */
import type { Id } from '@/core/utils/sameId';
import { t } from '@/i18n';
import { type CallOptions, callServer, type ServerAction, saveOnServer } from '@/service/callServer';
import { found } from '@/service/found';
import { inTurn } from '@/service/inTurn';
import { optimistically } from '@/service/optimistically';
import { chatsSlice } from '../chatsSlice';
import { findMessage, MESSAGE_CHANGES } from '../messageCases';
import type { ChatMessageRecord, InChat, OneMessage } from '../records';
import { claimArrived } from './outboxEntries';

const { actions } = chatsSlice;

export type ChatAddress = InChat & { idEntornoChat?: number };

/**
 * An empty answer becomes an empty list. Nothing reaches the store unless the options bring a
 * store callback, and their type leaves out pick because the spread would replace the one given
 * here.
 */
const readMessages = (
  { idChat, idEntornoChat }: ChatAddress,
  options?: Omit<CallOptions<ChatMessageRecord[], ChatMessageRecord[] | undefined>, 'pick'>,
) =>
  callServer(
    'chats_getMensajesDeConversacion',
    { idChat, idEntornoChat, version: 2 },
    { pick: (messages?: ChatMessageRecord[]) => messages ?? [], ...options },
  );

/** Gives all messages of the chat, oldest first. */
export const getMessagesConversation =
  ({ idChat, idEntornoChat }: ChatAddress, { quiet = false } = {}): ServerAction<ChatMessageRecord[]> =>
  async (dispatch) => {
    const outcome = await dispatch(
      readMessages(
        { idChat, idEntornoChat },
        {
          store: (messages) => actions.CHATS_GET_MESSAGES_CHAT_SUCCESS({ idChat, messages }),
          keepPushed: MESSAGE_CHANGES,
          quiet,
        },
      ),
    );
    // The claim must be dispatched before the outcome is returned: the outbox checks right after
    // this load whether its entry is settled. A failed load says nothing about what has arrived.
    if (outcome.ok) dispatch(claimArrived(idChat, outcome.data));
    return outcome;
  };

export const setReadMessagesChat = ({ idChat, idEntornoChat }: ChatAddress) =>
  callServer(
    'chats_setMensajesDeConversacionLeidos',
    { idChat, idEntornoChat },
    { store: () => actions.CHATS_SET_READ_MESSAGES_CHAT_SUCCESS({ idChat }) },
  );

/**
 * When the answer is lost, lookUp reads the chat again and takes fechaEliminado as proof of the
 * deletion. A message that is not in the list gives false.
 */
export const deleteChatMessage = (which: OneMessage, { quiet }: Pick<CallOptions<unknown>, 'quiet'> = {}) =>
  saveOnServer('chats_deleteMensajeDeConversacion', which, {
    store: () => actions.CHATS_DELETE_MESSAGE({ ...which, texto: t('MVL_mensaje_eliminado') }),
    repeatable: true,
    // Its list on show stays as it is.
    lookUp: found(readMessages(which), (messages) => !!findMessage(messages, which.idMensajeChat)?.fechaEliminado),
    quiet,
  });

export const reactionToMessage =
  ({ reaccion, ...which }: OneMessage & { reaccion: string }): ServerAction =>
  (dispatch, getState) => {
    const { user, chats } = getState();
    const idPersona = user.user?.idPersona;
    const react = (given?: string) =>
      actions.CHATS_REACTION_MESSAGE_CHAT_SUCCESS({ ...which, idPersona, reaccion: given });
    // Read before show overwrites it. If the person goes from 'a' to 'b', show puts in 'b' and
    // undo puts back 'a'; without an earlier reaction, undo carries undefined.
    const before = findMessage(chats.messages[which.idChat], which.idMensajeChat)?.reacciones?.[String(idPersona)];
    return dispatch(
      optimistically(
        {
          key: `reaction:${which.idMensajeChat}`,
          show: react(reaccion),
          undo: react(before?.reaccion),
          keepPushed: ['CHATS_REACTION_MESSAGE_CHAT_SUCCESS'],
        },
        saveOnServer('chats_reaccionar_a_mensaje', { ...which, reaccion }, { analytics: true, repeatable: true }),
      ),
    );
  };

/**
 * Both states share one key per chat, so a stop can't overtake the start before it.
 */
export const changeConversationState = ({
  idChat,
  newState,
}: InChat & { newState: 'escribiendo' | 'no-escribiendo' }) =>
  inTurn(
    `writing:${idChat}`,
    callServer(
      newState === 'escribiendo'
        ? 'chats_cambiarEstadoConversacion_Escribiendo'
        : 'chats_cambiarEstadoConversacion_NoEscribiendo',
      { idChat },
    ),
  );

export const getPredefinedMessages = ({ idChat, idPersonaConsultar }: InChat & { idPersonaConsultar?: Id }) =>
  callServer(
    'chats_getMensajesPredefinidos',
    { idChat, idPersonaConsultar },
    {
      // A gap at any level gives an empty string, so the store gets a text in any case.
      pick: (data?: { respuestasPreparadas?: { texto?: string } }) => data?.respuestasPreparadas?.texto ?? '',
      store: (text) => actions.CHATS_PREDEFINED_MESSAGES({ idChat, text }),
    },
  );

export const setCurrentChat = ({ idChat }: InChat) => actions.CHATS_SET_CURRENT_CHAT({ currentChatId: idChat });

export const {
  CHATS_CLEAR_STATES: clearStates,
  CHATS_LOAD_MESSAGES_CHAT_FROM_MEMORY: loadMessagesChatFromMemory,
  CHATS_SET_READ_MESSAGE_CHAT_SUCCESS: setReadMessageChatInLocalDevice,
  CHATS_VISIBLES_MESSAGES: setVisibleMessageInChatScroll,
  CHATS_MESSAGE_CHAT_FILE_UPDATE: updateFileMessage,
  CHATS_PLAY_VIDEO_MESSAGE: setPlayVideoMessage,
} = actions;
