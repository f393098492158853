/*
 * Keeps an open conversation in step with the store and the server for as long as its screen is
 * mounted. It makes the chat the current one while focused, loads the messages with retries
 * whenever the app becomes active or the socket reconnects, and marks them read after the first
 * good load. When the screen goes, it clears what the visit left behind. The caller gets the last
 * failure and a way to try again.
 */
import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { Load } from '@/components/ui/screen/useLoad';
import { getStackRoutes } from '@/core/navigation/navigation';
import { watchSession } from '@/core/sessionScope';
import { useAppDispatch, useAppSelector, useMyId } from '@/core/store/hooks';
import type { Thunk } from '@/core/store/store';
import { sleep } from '@/core/utils/sleep';
import type { Failure } from '@/service/ServiceFailure';
import { useOnReconnect } from '@/service/socket/useOnReconnect';
import {
  type ChatAddress,
  changeConversationState,
  clearStates,
  getMessagesConversation,
  setCurrentChat,
  setPlayVideoMessage,
  setReadMessagesChat,
} from '../actions/messages';
import { resetVoicePlayer } from '../actions/voicePlayer';
import { findChat, getActiveUsersChat, getEntornoChat } from '../ChatUtils';
import type { ChatRecord } from '../records';
import { usePresenceOf } from '../usePresenceOf';

/**
 * Counts the repetitions after the first attempt: up to four calls with three pauses of 1000 ms
 * between them.
 */
const RETRIES = 3;
const RETRY_MS = 1000;
const READ_AFTER_LOAD_MS = 250;
const ECHO_MS = 2000;

export const addressOf = (chat: ChatRecord) => ({ idChat: chat.idChat, idEntornoChat: getEntornoChat(chat) });

const leaveChat =
  (address: ChatAddress): Thunk =>
  (dispatch, getState) => {
    const { idChat } = address;
    // An unloaded list of chats cannot prove that the person has left, so the chat then counts as
    // still theirs.
    const { chats, messages, idChatToRemove } = getState().chats;
    // The server would refuse these for a chat that the person is no longer in.
    if (idChatToRemove !== idChat && (!chats || findChat(chats, idChat))) {
      void dispatch(changeConversationState({ idChat, newState: 'no-escribiendo' }));
      // Without loaded messages the person has seen nothing, so nothing is marked read.
      if (messages[idChat]) void dispatch(setReadMessagesChat(address));
    }
    dispatch(clearStates({ idChat }));
    dispatch(resetVoicePlayer());
  };

/** What an open conversation owes the store and the server: its load, which it gives, its read marks, its presence. */
export function useConversation(chat: ChatRecord): Load {
  const dispatch = useAppDispatch();
  const idPersona = useMyId();
  const { idChat, idEntornoChat } = addressOf(chat);
  const focused = useIsFocused();
  const isCurrent = useAppSelector(({ chats }) => chats.currentChatId === idChat);
  const isActive = useAppSelector(({ app }) => app.currentStateApp === 'active');
  const [loads, setLoads] = useState(0);
  const [failure, setFailure] = useState<Failure>();
  // A ref, as changing it should not draw anything. It allows one read mark by `load` for each
  // mounting of the screen.
  const isMarked = useRef(false);

  // The list of chats, when it lies below, follows the partners already.
  const [overList] = useState(() => getStackRoutes().some(({ name }) => name === 'chat'));
  usePresenceOf(
    overList
      ? []
      : getActiveUsersChat(chat).flatMap(({ persona }) => (persona.idPersona === idPersona ? [] : persona.idPersona)),
  );

  // Runs again when another chat has become the current one and this screen regains the focus.
  useEffect(() => {
    if (focused && !isCurrent) dispatch(setCurrentChat({ idChat }));
  }, [dispatch, focused, isCurrent, idChat]);
  // A video must not play on behind another screen.
  useEffect(() => {
    if (!focused) dispatch(setPlayVideoMessage({ idMensajeChat: null }));
  }, [dispatch, focused]);

  // As an effect event it sees the latest ids without making them a reason to load again.
  const load = useEffectEvent(async (signal: AbortSignal) => {
    const address = { idChat, idEntornoChat };
    for (let failures = 0; failures <= RETRIES && !signal.aborted; failures++) {
      // Only the first attempt may be loud; repetitions run quietly.
      const outcome = await dispatch(getMessagesConversation(address, { quiet: failures > 0 }));
      if (!outcome.ok && outcome.failure.kind === 'cancelled') return;
      if (outcome.ok) {
        await sleep(READ_AFTER_LOAD_MS);
        // The signal may have been aborted during the pause. The mark then stays unset, and the
        // next load can still do it.
        if (isMarked.current || signal.aborted) return;
        isMarked.current = true;
        return dispatch(setReadMessagesChat(address));
      }
      if (failures < RETRIES) await sleep(RETRY_MS);
      else if (!signal.aborted) setFailure(outcome.failure);
    }
  });
  useOnReconnect(() => setLoads((count) => count + 1));
  // biome-ignore lint/correctness/useExhaustiveDependencies: `loads` counts the reasons to load again
  useEffect(() => {
    // Each run has its own controller, so leaving the foreground or a new reason to load stops the
    // earlier loop before its next step.
    const loading = new AbortController();
    if (isActive) void load(loading.signal);
    return () => loading.abort();
  }, [isActive, loads]);

  // Only the server's own record of a sent message can be opened, answered or deleted, and its push may never come.
  const unechoed = useAppSelector(
    ({ chats }) => chats.messages[idChat]?.find(({ standsIn }) => standsIn)?.idMensajeChat,
  );
  // The wait starts again when a newer message takes the place of the watched one. If the same id
  // still stands in after the reread, the effect does not repeat.
  useEffect(() => {
    if (!unechoed) return;
    const reread = () => void dispatch(getMessagesConversation({ idChat, idEntornoChat }, { quiet: true }));
    const timer = setTimeout(reread, ECHO_MS);
    return () => clearTimeout(timer);
  }, [dispatch, idChat, idEntornoChat, unechoed]);

  useEffect(() => {
    // After a change of session the cleanup must not act for the next person with the old chat's
    // ids.
    const sameSession = watchSession();
    return () => {
      if (sameSession()) dispatch(leaveChat({ idChat, idEntornoChat }));
    };
  }, [dispatch, idChat, idEntornoChat]);

  // Clears the failure before the new count starts the load effect again.
  const retry = () => {
    setFailure(undefined);
    setLoads((count) => count + 1);
  };
  return { failure, retry };
}
