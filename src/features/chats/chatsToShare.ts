import { read, write } from '@/core/storage/database';
import { chatType } from './codes';
import type { ChatRecord } from './records';

const KEY = 'chatsToShareSelector';
const MOST = 4;

/** Offered for content from another app until the list of chats is in. */
export const getChatsToShareSelector = () => read<ChatRecord[]>(KEY) ?? [];

export function setChatsToShareSelector(chats: readonly ChatRecord[]) {
  const newestFirst = chats
    .filter(({ idTipoChat }) => idTipoChat === chatType.private || idTipoChat === chatType.group)
    .sort((a, b) => (b.ultimaModificacionMS ?? 0) - (a.ultimaModificacionMS ?? 0));
  write(KEY, newestFirst.slice(0, MOST));
}
