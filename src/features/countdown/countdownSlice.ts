import { defineSlice } from '@/core/store/defineSlice';

interface State {
  /** The length of the device's countdown in seconds; 0 when there is none. */
  timer: number;
  /** When it runs out; -1 for a copy of one that had run out already. */
  expires: number;
}

const initial: State = { timer: 0, expires: 0 };

export const countdownSlice = defineSlice(initial, null, {
  ASSISTANT_TIMER: (_, { timer, expires }: { timer: number; expires: number }) => ({ timer, expires }),
  ASSISTANT_TIMER_RESET: () => ({ timer: 0, expires: 0 }),
});
