import { defineSlice } from '@/core/store/defineSlice';

export interface DeviceState {
  register: boolean;
  deviceToken: string | null;
}

const initial: DeviceState = { register: false, deviceToken: null };

export const deviceSlice = defineSlice(initial, 'DEVICE_RESET', {
  DEVICE_REGISTER: (_, { deviceToken }: { deviceToken: string }) => ({ register: true, deviceToken }),
  DEVICE_DELETE: () => initial,
});
