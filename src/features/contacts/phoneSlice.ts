import { defineSlice } from '@/core/store/defineSlice';

export const phoneSlice = defineSlice({ numMissedCalls: 0 }, 'PHONE_RESET', {
  PHONE_GET_MISSED_CALLS: (_, { numMissedCalls }: { numMissedCalls: number }) => ({ numMissedCalls }),
});
