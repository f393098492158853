import { defineSlice } from '@/core/store/defineSlice';

/** Whether this phone gets the person's push messages. */
const initial = { register: false };

export const deviceSlice = defineSlice(initial, 'DEVICE_RESET', {
  DEVICE_REGISTER: () => ({ register: true }),
  DEVICE_DELETE: () => initial,
});
