import { sessionTimeout } from '@/core/sessionScope';
import { createRereads } from '@/core/utils/rereads';
import type { Id } from '@/core/utils/sameId';
import { defineHandler, type SocketHandler } from '@/service/socket/defineHandler';
import { getChatSupport, getChatsSupportCounters } from './actions';

const AFTER_LAST_MESSAGE_MS = 1000;
const AFTER_READING_MS = 10_000;

const reread = createRereads();
let cancelCount: (() => void) | undefined;

const mensaje: SocketHandler = (message, _, dispatch) => {
  const { idChat, solicitudFicheros } = (message.mensaje ?? {}) as { idChat?: Id; solicitudFicheros?: unknown };
  if (idChat && solicitudFicheros) void reread(idChat, () => dispatch(getChatSupport({ idChat })));
  cancelCount?.();
  cancelCount = sessionTimeout(() => dispatch(getChatsSupportCounters()), AFTER_LAST_MESSAGE_MS);
};

const changed: SocketHandler<{ idChat?: Id } | undefined> = ({ data }, state, dispatch) => {
  const idChat = data?.idChat;
  void reread('counters', () => dispatch(getChatsSupportCounters()));
  if (idChat && state.chatsSupport.chats[idChat]) void reread(idChat, () => dispatch(getChatSupport({ idChat })));
};

export const manageChatSupportMessages = defineHandler('ChatSupport', {
  mensaje,
  mensajesLeidos: (_, __, dispatch) => sessionTimeout(() => dispatch(getChatsSupportCounters()), AFTER_READING_MS),
  notaChatActualizada: changed,
  estadoSolicitudFicheros: changed,
  chatAsignado: changed,
  chatNuevo: changed,
  updateChat: changed,
});
