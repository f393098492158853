/*
 * Finds a chat by id and follows its changes in the store.
 */
import { useAppSelector } from '@/core/store/hooks';
import { findChat } from './ChatUtils';

export const useChat = (idChat: string | undefined) => useAppSelector((state) => findChat(state.chats.chats, idChat));
