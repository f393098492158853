import { useCallback, useMemo } from 'react';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useSearch } from '@/components/ui/select/useSearch';
import { useAppSelector, useMe } from '@/core/store/hooks';
import { getChatsFromPerson } from './actions/chats';
import { findChatsByText, sortChats } from './ChatUtils';
import type { ChatRecord } from './records';

/** The chats in the list's order, loaded if they aren't yet, and a search by title among those that `keep` lets in. */
export function useChatSearch(keep?: (chat: ChatRecord) => boolean) {
  const me = useMe();
  const chats = useAppSelector((state) => state.chats.chats);
  const load = useLoad(chats ? undefined : getChatsFromPerson);
  const sorted = useMemo(() => sortChats(chats).filter((chat) => keep?.(chat) ?? true), [chats, keep]);
  const find = useCallback((among: readonly ChatRecord[], text: string) => findChatsByText(me, among, text), [me]);
  return { chats, load, ...useSearch(sorted, find) };
}
