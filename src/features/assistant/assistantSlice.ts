import { defineSlice } from '@/core/store/defineSlice';

export interface AssistantState {
  textToAudio: string | null;
  textToShow: string | null;
  timer: number;
  timerDateValue: number | null;
  expires: number;
  createdTimer: number | null;
  timeInBackground: number | null;
  messages: unknown[];
  messagesUpdated: number | null;
  lastAccess: number | null;
}

const initial: AssistantState = {
  textToAudio: null,
  textToShow: null,
  timer: 0,
  timerDateValue: null,
  expires: 0,
  createdTimer: null,
  timeInBackground: 0,
  messages: [],
  messagesUpdated: null,
  lastAccess: null,
};

export const assistantSlice = defineSlice(initial, null, {
  // The timer outlives the conversation, so no single action brings the whole slice back.
  ASSISTANT_RESET: () => ({
    textToAudio: null,
    textToShow: null,
    lastAccess: null,
    messagesUpdated: null,
    messages: [],
  }),
  ASSISTANT_TIMER_RESET: () => ({
    timer: 0,
    timerDateValue: null,
    expires: 0,
    timeInBackground: null,
    createdTimer: null,
  }),
  ASSISTANT_AUDIO_RESET: () => ({ textToAudio: null }),
  ASSISTANT_TEXT_RESET: () => ({ textToShow: null }),
});
