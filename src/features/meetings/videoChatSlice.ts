/*
 * Tracks the chats with somebody in their call, and the single call that is ringing.
 */
import { defineSlice } from '@/core/store/defineSlice';
import { type Id, sameId } from '@/core/utils/sameId';
import type { VideoChatRecord } from './records';

export interface VideoChatState {
  /** The chats in whose call somebody is. */
  videoChatsActives: Record<string, true>;
  /** The call that is ringing. */
  currentCall: { idChat: Id; videoChat: VideoChatRecord } | null;
}

const initial: VideoChatState = { videoChatsActives: {}, currentCall: null };

/**
 * Takes the chat out and puts it back only if active, so an ended call leaves no key rather than a
 * false one.
 */
function setActive({ videoChatsActives }: VideoChatState, idChat: Id, active: boolean) {
  const { [idChat]: _, ...others } = videoChatsActives;
  return { videoChatsActives: active ? { ...others, [idChat]: true as const } : others };
}

export const videoChatSlice = defineSlice(initial, 'VIDEO_CHAT_RESET', {
  VIDEO_CHAT_INIT_VIDEO_CHAT: (state, currentCall: { idChat: Id; videoChat: VideoChatRecord }) => ({
    ...setActive(state, currentCall.idChat, true),
    currentCall,
  }),
  VIDEO_CHAT_NUM_CONNECTED_CLIENTS: (state, { idChat, numClients }: { idChat: Id; numClients: number }) =>
    setActive(state, idChat, numClients > 0),
  // Only this chat's ringing stops: the end of a call in chat 5 leaves one ringing in chat 7.
  VIDEO_CHAT_FINISH_VIDEO_CHAT: (state, { idChat }: { idChat: Id }) => ({
    ...setActive(state, idChat, false),
    currentCall: sameId(state.currentCall?.idChat, idChat) ? null : state.currentCall,
  }),
  // The chat stays marked as active, so its banner can still offer the call.
  VIDEO_CHAT_STOP_RINGING: () => ({ currentCall: null }),
});
