/*
 * Puts the chats, the meetings and the voice rooms on one screen, each present if the user's
 * record allows it, and reports the user's presence while the chats are available here. The second
 * screen shows the same chat list for choosing where to share.
 */
import { useEffect, useState } from 'react';
import { TabbedPages } from '@/components/ui/pager/TabbedPages';
import { AppColors } from '@/components/ui/theme';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppDispatch, useMe } from '@/core/store/hooks';
import { hasAudioRooms, hasChat, hasMeeting } from '@/core/utils/UserUtils';
import { AudioRooms, Meetings } from '@/features/meetings/components/Meetings';
import { updateUserState } from '@/features/session/actions/presence';
import { t } from '@/i18n';
import { ChatList } from '../components/ChatList';

export function ChatWrapper({ route }: ScreenProps<'chat'>) {
  const dispatch = useAppDispatch();
  const me = useMe();
  const [active, setActive] = useState('');
  const chats = hasChat(me);

  // The cleanup sets the state back when the screen goes away or the user loses the chats. Without
  // chats neither state is reported.
  useEffect(() => {
    if (!chats) return;
    void dispatch(updateUserState({ newState: 'enLinea' }));
    return () => void dispatch(updateUserState({ newState: 'conectado' }));
  }, [dispatch, chats]);

  const pages = [
    chats && {
      id: 'chats',
      text: t('MSG_chats'),
      color: AppColors.chatHeader,
      content: <ChatList {...route.params} />,
    },
    hasMeeting(me) && {
      id: 'meetings',
      text: t('MSG_reuniones'),
      color: AppColors.meetingHeader,
      content: <Meetings />,
    },
    hasAudioRooms(me) && {
      id: 'audioRooms',
      text: t('MSG_salas_de_voz'),
      color: AppColors.audioRoomHeader,
      content: <AudioRooms />,
    },
  ].filter((page) => !!page);

  // Tabs need at least two pages: a single one is drawn bare, and with none the screen is empty.
  return pages.length > 1 ? (
    <TabbedPages pages={pages} activeView={active} onChangeView={setActive} />
  ) : (
    pages[0]?.content
  );
}

/**
 * The flag stands after the spread so that it wins over a shareWith in the params.
 */
export const ShareWith = ({ route }: ScreenProps<'shareWith'>) => <ChatList {...route.params} shareWith />;
