import { defineSlice } from '@/core/store/defineSlice';

export interface AssistantState {
  /** The length of the device's countdown in seconds; 0 when there is none. */
  timer: number;
  /** When it runs out; -1 for a copy of one that had run out already. */
  expires: number;
}

const initial: AssistantState = { timer: 0, expires: 0 };

export const assistantSlice = defineSlice(initial, null, {
  ASSISTANT_TIMER: (_, { timer, expires }: { timer: number; expires: number }) => ({ timer, expires }),
  ASSISTANT_TIMER_RESET: () => ({ timer: 0, expires: 0 }),
});
