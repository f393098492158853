/*
 * Keeps the support counters current by asking the server for them again when chat events arrive.
 * Message events wait for a pause first; the other events share one keyed reread.
 */
import { sessionTimeout } from '@/core/sessionScope';
import { createRereads } from '@/core/utils/rereads';
import { defineHandler, type SocketHandler } from '@/service/socket/defineHandler';
import { getChatsSupportCounters } from './actions';

const AFTER_LAST_MESSAGE_MS = 1000;
const AFTER_READING_MS = 10_000;

const reread = createRereads();
/**
 * Cancels the recount that is still waiting, so a burst of messages ends in one request.
 */
let cancelCount: (() => void) | undefined;

const changed: SocketHandler = (_, __, dispatch) => void reread('counters', () => dispatch(getChatsSupportCounters()));

export const manageChatSupportMessages = defineHandler('ChatSupport', {
  mensaje(_, __, dispatch) {
    cancelCount?.();
    cancelCount = sessionTimeout(() => dispatch(getChatsSupportCounters()), AFTER_LAST_MESSAGE_MS);
  },
  // Each reading event sets its own timer and cancels none.
  mensajesLeidos: (_, __, dispatch) => sessionTimeout(() => dispatch(getChatsSupportCounters()), AFTER_READING_MS),
  notaChatActualizada: changed,
  estadoSolicitudFicheros: changed,
  chatAsignado: changed,
  chatNuevo: changed,
  updateChat: changed,
});
