import { defineSlice } from '@/core/store/defineSlice';

export interface UnattendedProcessState {
  progress: Record<string, number>;
}

const initial: UnattendedProcessState = { progress: {} };

export const unattendedProcessSlice = defineSlice(initial, 'UNATTENDED_PROCESS_RESET', {});
