/*
 * Fetches the missed-call count, passing `eliminar` on to the server, and stores it in the phone
 * slice, as zero without a total.
 */
import { callServer } from '@/service/callServer';
import { phoneSlice } from '../phoneSlice';

export const getMissedCalls = ({ eliminar = false } = {}) =>
  callServer<{ total?: number } | undefined>(
    'telefono_call_getLlamadaPerdidas',
    { eliminar },
    {
      store: (calls) => phoneSlice.actions.PHONE_GET_MISSED_CALLS({ numMissedCalls: calls?.total ?? 0 }),
      keepPushed: ['PHONE_GET_MISSED_CALLS'],
      errorType: 'PHONE_ERROR',
    },
  );
