import { defineSlice } from '@/core/store/defineSlice';
import type { Id } from '@/core/utils/sameId';
import type { ById } from './records';

/** Work that the server goes on with after it has answered. */
export interface UnattendedProcessState {
  /** In percent, by process. */
  progress: ById<number>;
}

const initial: UnattendedProcessState = { progress: {} };

export const unattendedProcessSlice = defineSlice(initial, 'UNATTENDED_PROCESS_RESET', {
  // A quick process has pushed its progress before the answer that names it arrives.
  UNATTENDED_PROCESS_INIT: ({ progress }, { idDesatendido }: { idDesatendido: Id }) => ({
    progress: { [idDesatendido]: 0, ...progress },
  }),
  UNATTENDED_PROCESS_PROGRESS: (
    { progress },
    { idDesatendido, progreso }: { idDesatendido: Id; progreso: number },
  ) => ({
    progress: { ...progress, [idDesatendido]: progreso },
  }),
});
