import type { PersonRecord } from '@/core/records';
import { defineSlice } from '@/core/store/defineSlice';

export interface MessagesState {
  messages: unknown[] | null;
  messagesByIds: unknown[] | null;
  isFinal?: boolean;
  users: PersonRecord[] | null;
  error: string | null;
  success: true | null;
}

const initial: MessagesState = {
  messages: null,
  messagesByIds: null,
  users: null,
  error: null,
  success: null,
};

export const messagesSlice = defineSlice(initial, 'MESSAGES_RESET', {});
