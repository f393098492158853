import { readText, write } from '@/core/storage/database';
import type { Id } from '@/core/utils/sameId';
import { normalizeFileName } from '@/core/utils/TextUtils';

const keyOf = (idChat?: Id) => `chat.${idChat}`;

export const getChatNameByKey = (idChat: Id) => readText(keyOf(idChat));

/** Remembers each chat's title in the form that names the folder of its files. */
export function setChatsKeysNames<Chat extends { idChat?: Id }>(
  chats: readonly Chat[],
  titleOf: (chat: Chat) => string,
) {
  for (const chat of chats) {
    const [key, name] = [keyOf(chat.idChat), normalizeFileName(titleOf(chat)).toLowerCase()];
    if (readText(key) !== name) write(key, name);
  }
}
