/*
 * Shows one conversation: its messages, its banners and the composer. The outer component finds
 * the chat by its id, loads the list of chats if the store has none, and leaves the screen when
 * the chat cannot be found. The inner one starts afresh for each chat and joins the parts: the
 * message rows reach it through a host object, the composer through callbacks, and both act by
 * dispatching. Messages travel through the store, so nothing sent from here is handed to the list
 * directly.
 */
import { useCallback, useEffect, useEffectEvent, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { Keyboard, StyleSheet, type TextInput, View } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { useHeader } from '@/components/ui/headers/useHeader';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { type MenuEntry, offer } from '@/components/ui/sheet/menuEntries';
import { AppColors } from '@/components/ui/theme';
import { goBack, navigatePopToByKey } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { sessionTimeout } from '@/core/sessionScope';
import { useAppDispatch, useAppSelector, useMyId } from '@/core/store/hooks';
import { getStore } from '@/core/store/store';
import { goToQuelvaMeeting } from '@/features/meetings/companionApps';
import { JoinAudioRoom, JoinVideoChat } from '@/features/meetings/components/joinBanners';
import { t } from '@/i18n';
import { getChatsFromPerson } from '../actions/chats';
import { changeConversationState, setReadMessageChatInLocalDevice, setReadMessagesChat } from '../actions/messages';
import { newChatMessage, SEND_DELAY_MS, sendText } from '../actions/outbox';
import { sendFile } from '../actions/sendFile';
import { canDoVideoCall, canWriteInChat } from '../ChatUtils';
import { messageType } from '../codes';
import { ConversationFooter } from '../composer/ConversationFooter';
import { useUnsent } from '../composer/useUnsent';
import {
  ConversationBackground,
  HeaderMessageConversation,
  UserDigitalDesconnectionChat,
} from '../conversation/banners';
import { ConversationList, type ConversationListHandle } from '../conversation/ConversationList';
import { goToAudioRoom, goToShare, refreshMessageFile } from '../conversation/conversationActions';
import { chatOptions, type MenuContext, messageOptions, objectOptions } from '../conversation/conversationOptions';
import { SearchMessagesConversation } from '../conversation/SearchMessagesConversation';
import { TitleHeaderChat } from '../conversation/TitleHeaderChat';
import { addressOf, useConversation } from '../conversation/useConversation';
import { findHeldMessage } from '../messageCases';
import type { MessageHost } from '../messages/host';
import type { ChatMessageRecord, ChatRecord } from '../records';
import type { ShareParams } from '../routes';
import { useChat } from '../useChat';

/**
 * Delay in milliseconds between a send and marking the chat as read; a further send within it
 * starts the wait again.
 */
const READ_AFTER_SEND_MS = 2000;

/**
 * The keyboard goes first so that it does not take the room of the menu.
 */
function showMenu(entries: MenuEntry[]) {
  Keyboard.dismiss();
  return offer(entries);
}

export function Conversation({ route }: ScreenProps<'conversation'>) {
  const { idChat, chat: given, shareDataFromSelector, shareQuelvaFile } = route.params;
  // The listed record wins over the one from the params, because it follows the store. The given
  // one serves until the list is there.
  const listed = useChat(idChat);
  const hasList = useAppSelector(({ chats }) => !!chats.chats);
  // A list with chats in it that lacks this one outweighs the given record. An empty list does
  // not: with no chats listed and a record given, the conversation stays open, while with chats 2
  // and 3 listed and chat 1 asked for, it is lost.
  const isLost = useAppSelector(({ chats }) => !!chats.chats?.length) && !listed;
  const load = useLoad(hasList ? undefined : getChatsFromPerson);
  const chat = listed ?? given;

  // Going back to this route by its key comes first, so that goBack leaves the conversation itself
  // and not a screen that lies above it. As an effect event it sees the current route without
  // making the effect below run again.
  const lose = useEffectEvent(() => {
    navigatePopToByKey(route.key);
    goBack();
    void showAlert(t('MSG_atencion'), t('MSG_no_se_ha_podido_conectar_al_chat'));
  });
  const isMissing = isLost || (hasList && !chat);
  useEffect(() => {
    if (isMissing) lose();
  }, [isMissing]);

  // The key below remounts the inner component when the id changes, so its refs, search state and
  // fixed title do not pass from one chat to another.
  if (!chat) return <NotLoaded load={load} icon="comments" failureText={t('MSG_no_se_ha_podido_conectar_al_chat')} />;
  return (
    <OpenConversation
      key={idChat}
      chat={chat}
      shareDataFromSelector={shareDataFromSelector}
      shareQuelvaFile={shareQuelvaFile}
    />
  );
}

function OpenConversation({ chat, ...shared }: ShareParams & { chat: ChatRecord }) {
  const dispatch = useAppDispatch();
  const idPersona = useMyId();
  const { idChat, idTipoChat, integrantes, integranteChatPrivadoMovil: partner } = chat;
  const address = addressOf(chat);
  const canWrite = canWriteInChat(chat);
  // An empty array counts as loaded; a chat whose messages have not been stored has no entry.
  const loaded = useAppSelector(({ chats }) => !!chats.messages[idChat]);
  const list = useRef<ConversationListHandle>(null);
  // Cancels the read mark that the last send has scheduled, if there is one.
  const cancelReadCheck = useRef<() => void>(undefined);
  const input = useRef<TextInput>(null);
  const [replyTo, setReplyTo] = useUnsent('replyTo', idPersona, idChat);
  // What is kept is the id of the quoted message, and the record is looked up in the store. While
  // the store does not hold that message, the result is undefined and a text goes out without a
  // quote.
  const messageToReply = useAppSelector(({ chats }) =>
    replyTo ? findHeldMessage(chats, { idChat, idMensajeChat: replyTo }) : undefined,
  );
  const setMessageToReply = useCallback(
    ({ idMensajeChat }: ChatMessageRecord) => {
      setReplyTo(idMensajeChat);
      input.current?.focus();
    },
    [setReplyTo],
  );
  const [searching, setSearching] = useState(false);
  const { busy, submit } = useSubmit();
  const load = useConversation(chat);

  const context: MenuContext = { chat, idPersona, dispatch, submit, setMessageToReply };
  // The rows would all be drawn again for each change of the chat, were their host made from it.
  const newest = useRef(context);
  // Without a dependency list this runs after each commit, before the user can press anything, so
  // a menu opened from a row finds the chat as last drawn.
  useLayoutEffect(() => {
    newest.current = context;
  });
  // Rebuilt when a value that the rows draw from changes, such as the members. Everything else
  // must be read at the time of the call, through a ref or the store, or a row would act on old
  // data.
  const host = useMemo<MessageHost>(
    () => ({
      idPersona,
      idTypeChat: idTipoChat,
      usersChat: integrantes,
      onSelectedMessage: (message) => showMenu(messageOptions(newest.current, message)),
      showOptions: (message) => showMenu(objectOptions(newest.current, message)),
      goToShare,
      goToMessage: (id) => list.current?.goToMessage(id),
      setMessageToReply,
      setReadedMessage: (idMensajeChat) => dispatch(setReadMessageChatInLocalDevice({ idChat, idMensajeChat })),
      handleRefreshMessageFile: (message) => dispatch(refreshMessageFile(idChat, message)),
    }),
    [dispatch, idPersona, idChat, idTipoChat, integrantes, setMessageToReply],
  );

  // Reads the store at the time of the call instead of subscribing, so that a new message does not
  // draw the whole screen again.
  const heldMessages = () => getStore().getState().chats.messages[idChat];
  // The state initializer makes the element once, so the header gets the same one on each render.
  // Its opened prop therefore stays the chat as it was on opening.
  const [titleView] = useState(() => <TitleHeaderChat opened={chat} />);
  useHeader({
    titleView,
    // Search is left out when the chat is known to have no messages. While they are not loaded the
    // length is undefined, not 0, and search is offered.
    openMenu: () => showMenu(chatOptions(context, heldMessages()?.length === 0 ? undefined : () => setSearching(true))),
  });

  const { shareDataFromSelector: content } = shared;
  const sendObject = useEffectEvent((texto: string, tipo: number) =>
    dispatch(newChatMessage({ ...address, texto, tipo }, { delay: SEND_DELAY_MS })),
  );
  // Runs once for each shared object, since the sender is an effect event and no dependency. A
  // timer still has to be turned into JSON, whereas a note arrives as JSON. Other kinds are not
  // sent here; the composer receives the same params.
  useEffect(() => {
    if (content?.type === 'timer') void sendObject(JSON.stringify(content.value), messageType.timer);
    if (content?.type === 'note') void sendObject(content.value, messageType.textNote);
  }, [content]);

  // A blank text sends nothing but still scrolls to the newest message and renews the read mark.
  function send(text: string) {
    if (text.trim()) void dispatch(sendText({ ...address, text, messageToReply }, SEND_DELAY_MS));
    list.current?.goToNewest();
    // The earlier timer is dropped before a new one starts: sends at 0 and 1500 ms with unread
    // messages lead to one call, at 3500 ms.
    cancelReadCheck.current?.();
    // Nothing is scheduled when all held messages are read, which is also true of an empty array.
    // With no messages loaded the test gives undefined, and the mark is scheduled.
    if (heldMessages()?.every(({ leido }) => leido)) return;
    cancelReadCheck.current = sessionTimeout(() => dispatch(setReadMessagesChat(address)), READ_AFTER_SEND_MS);
  }

  return (
    <View style={styles.screen}>
      <ConversationBackground />
      {searching && (
        <SearchMessagesConversation
          idChat={idChat}
          navigateToMessage={(id) => list.current?.goToMessage(id)}
          onClose={() => setSearching(false)}
        />
      )}
      <HeaderMessageConversation chat={chat} />
      {canDoVideoCall(chat) && (
        <JoinVideoChat idChat={idChat} goToVideoCall={() => dispatch(goToQuelvaMeeting({ chat }))} />
      )}
      {!!chat.audioRooms?.walkietalkie && (
        <JoinAudioRoom idRoom={chat.audioRooms.walkietalkie} goToAudioRoom={() => submit(goToAudioRoom(chat))} />
      )}
      {partner && <UserDigitalDesconnectionChat currentUser={partner} />}
      <ConversationList ref={list} idChat={idChat} host={host} load={load} />
      {canWrite ? (
        <ConversationFooter
          {...shared}
          chat={chat}
          input={input}
          loadedMessages={loaded}
          messageToReply={messageToReply}
          deleteReply={() => setReplyTo('')}
          handleSubmit={send}
          handleSendMessageFile={(file, source) => {
            list.current?.goToNewest();
            return dispatch(sendFile(address, file, source));
          }}
          handleIsWritting={(on) =>
            dispatch(changeConversationState({ idChat, newState: on ? 'escribiendo' : 'no-escribiendo' }))
          }
        />
      ) : (
        <View style={styles.noComposer} />
      )}
      {busy && <BusyCover />}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: AppColors.chatBackgroundColor },
  noComposer: { height: 20 },
});
