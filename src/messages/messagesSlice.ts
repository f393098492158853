/*
 * Defines a store slice with no cases of its own. Its lists start as null rather than empty, and
 * isFinal is absent at first.
 */
import { defineSlice } from '@/app/store/defineSlice';
import type { PersonRecord } from '@/people/records';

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
