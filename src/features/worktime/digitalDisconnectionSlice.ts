/*
 * Defines a slice that starts with no schedules and no message, and passes no cases besides its
 * reset type.
 */
import { defineSlice } from '@/core/store/defineSlice';

export interface DigitalDisconnectionState {
  schedules: unknown[];
  showMessage: boolean;
  minutesToDisconnecction: number;
}

const initial: DigitalDisconnectionState = { schedules: [], showMessage: false, minutesToDisconnecction: 0 };

export const digitalDisconnectionSlice = defineSlice(initial, 'DIGITAL_DISCONNECTION_RESET', {});
