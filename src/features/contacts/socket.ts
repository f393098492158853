/*
 * Puts the total of a `nuevaLlamadaPerdida` message into the phone slice as the number of missed
 * calls, or 0 without a total.
 */
import { defineHandler } from '@/service/socket/defineHandler';
import type { SocketMessage } from '@/service/socket/records';
import { phoneSlice } from './phoneSlice';

export const managePhoneMessages = defineHandler('CallsPhone', {
  nuevaLlamadaPerdida: ({ data }: SocketMessage<{ total?: number }>, _, dispatch) => {
    dispatch(phoneSlice.actions.PHONE_GET_MISSED_CALLS({ numMissedCalls: data?.total ?? 0 }));
  },
});
