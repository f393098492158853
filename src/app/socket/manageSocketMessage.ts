/*
 * Takes each pushed payload and sends it to the counters or to the handler of its `tipo`. Refresh
 * signals are recognised first and leave early; the rest is looked up in `socketKinds`, after chat
 * messages that are empty or repeat the previous one are dropped. The last chat message is kept in
 * the module until the session ends.
 */
import { onSessionEnd } from '@/core/sessionScope';
import type { Thunk } from '@/core/store/store';
import { hearEcho } from '@/service/echoes';
import { reportFault } from '@/service/errors/reportFault';
import type { SocketMessage } from '@/service/socket/records';
import { onFlaggedSignal, onRefreshSignal } from '@/service/socket/refreshSignals';
import { withoutNulls } from '@/service/withoutNulls';
import { refreshCounters, socketKinds } from './socketKinds';

let lastChatMessage: SocketMessage['mensajeChat'];

// Two linked accounts may be in the same chat: what one has seen is no repeat for the other.
onSessionEnd(() => {
  lastChatMessage = undefined;
});

export const manageSocketMessage =
  (pushed: unknown): Thunk =>
  (dispatch, getState) => {
    const payload = withoutNulls(pushed);
    const state = getState();
    const signedIn = !!state.user.user;
    const message = (typeof payload === 'object' && payload ? payload : {}) as SocketMessage;
    hearEcho(message.data);

    // This signal may come as a bare string or as an `accion`; the flagged one below is accepted
    // only as a string.
    if (payload === 'getNotificaciones' || message.accion === 'getNotificaciones') {
      return onRefreshSignal(() => dispatch(refreshCounters()), signedIn);
    }
    if (payload === 'getNotificacionesConBanderas') {
      return onFlaggedSignal(() => dispatch(refreshCounters({ conBanderas: true })), signedIn);
    }
    // Checking for an own key keeps a `tipo` such as `constructor` from finding a member that
    // every object inherits.
    if (typeof message.tipo !== 'string' || !Object.hasOwn(socketKinds, message.tipo)) return;
    try {
      if (isEmptyOrRepeatedChatMessage(message)) return;
      socketKinds[message.tipo]?.(message, state, dispatch);
    } catch (error) {
      // A malformed message ends only its own handling.
      reportFault(error, `socket ${message.tipo}`);
    }
  };

function isEmptyOrRepeatedChatMessage({ tipo, subtipo, mensajeChat }: SocketMessage): boolean {
  if (tipo !== 'chat' || subtipo !== 'mensaje') return false;
  if (!mensajeChat) return true;
  const last = lastChatMessage;
  // Only the latest message is remembered, so ids 1, 1, 2, 1 in one chat let through 1, 2 and 1.
  lastChatMessage = mensajeChat;
  return !!last && last.idChat === mensajeChat.idChat && last.idMensajeChat === mensajeChat.idMensajeChat;
}
