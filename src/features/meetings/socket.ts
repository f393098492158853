/*
 * Turns socket messages about video calls and audio rooms into store changes, and opens the call
 * screen. An `iniciar` message that passes the checks is stored as the current call, and rings a
 * second later if that same call is still there. Head counts and endings go straight to the
 * slices.
 */
import { push } from '@/core/navigation/navigation';
import { sessionTimeout } from '@/core/sessionScope';
import type { Thunk } from '@/core/store/store';
import { type Id, sameId } from '@/core/utils/sameId';
import { defineHandler, type SocketHandler } from '@/service/socket/defineHandler';
import type { SocketMessage } from '@/service/socket/records';
import { audioRoomsSlice } from './audioRoomsSlice';
import type { VideoChatRecord } from './records';
import { videoChatSlice } from './videoChatSlice';

const RING_AFTER_MS = 1000;

const calls = videoChatSlice.actions;
const rooms = audioRoomsSlice.actions;

const ring =
  (videoChat: VideoChatRecord): Thunk =>
  (_, getState) => {
    // The caller may have given up meanwhile.
    if (getState().videoChat.currentCall?.videoChat === videoChat) push('videoCall');
  };

const iniciar: SocketHandler<{ idChat: Id; idPersona?: Id; videoChat?: VideoChatRecord }> = (
  { data },
  state,
  dispatch,
) => {
  const { idChat } = data;
  // This very object goes both to the store and to `ring`, which compares by identity. A copy in
  // either place would never ring, and a newer call in the same chat is not mistaken for this one.
  const videoChat = { idPersona: data.idPersona, ...data.videoChat };
  const isKnown = state.chats.chats?.some((chat) => sameId(chat.idChat, idChat));
  const isFree = state.app.currentStateApp === 'active' && !state.videoChat.currentCall;
  // Unknown chats, an app in the background, a call already ringing and the person's own calls are
  // all passed over.
  if (!isKnown || !isFree || sameId(videoChat.idPersona, state.user.user?.idPersona)) return;
  dispatch(calls.VIDEO_CHAT_INIT_VIDEO_CHAT({ idChat, videoChat }));
  sessionTimeout(() => dispatch(ring(videoChat)), RING_AFTER_MS);
};

export const manageVideoChatMessages = defineHandler('Video Chat', {
  iniciar,
  connectedClients: ({ data }, _, dispatch) => dispatch(calls.VIDEO_CHAT_NUM_CONNECTED_CLIENTS(data)),
  finalizar: ({ data }, _, dispatch) => dispatch(calls.VIDEO_CHAT_FINISH_VIDEO_CHAT(data)),
});

export const manageAudioRoomsMessages = defineHandler('AudioRooms', {
  connectedClients: ({ data }, _, dispatch) => dispatch(rooms.AUDIO_ROOMS_CONNECTED_CLIENTS(data)),
  cambioVisibilidadRoom({ data }: SocketMessage<{ idRoom: Id; visible?: boolean }>, _, dispatch) {
    // A message without `visible` counts as hidden.
    if (!data.visible) dispatch(rooms.AUDIO_ROOMS_LEAVE_AUDIO_ROOM(data));
  },
});
