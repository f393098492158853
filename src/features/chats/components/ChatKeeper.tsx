import { useEffect } from 'react';
import { useCatchUp } from '@/components/ui/screen/useCatchUp';
import { sessionTimeout } from '@/core/sessionScope';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { hasChat } from '@/core/utils/UserUtils';
import { setNotifications } from '@/core/utils/WidgetUtils';
import { useOnReconnect } from '@/service/socket/useOnReconnect';
import { getChatsFromPerson } from '../actions/chats';
import { resumeOutbox } from '../actions/outbox';
import { getNumNotReaded } from '../ChatUtils';
import { setChatsToShareSelector } from '../chatsToShare';

const REST_MS = 500;
/** The server asks for the first load as soon as the socket is announced, so this one is seldom needed. */
const UNASKED_LOAD_MS = 5000;

/** What the chats need whichever screen is open: unsent messages go out, and the widget and the share sheet follow. */
export function ChatKeeper() {
  const dispatch = useAppDispatch();
  const idPersona = useAppSelector(({ user }) => (user.loggedUser ? user.user?.idPersona : undefined));
  const online = useAppSelector(
    ({ app }) => app.currentStateApp === 'active' && app.networkStatus?.isConnected !== false,
  );
  const chats = useAppSelector((state) => state.chats.chats);

  // biome-ignore lint/correctness/useExhaustiveDependencies: also offline, to show what waits; and again when online
  useEffect(() => {
    if (idPersona) void dispatch(resumeOutbox());
  }, [dispatch, idPersona, online]);
  useOnReconnect(() => dispatch(resumeOutbox()));
  useCatchUp(undefined, () => chats && dispatch(getChatsFromPerson()));

  // Without the list there are neither notices of messages nor a count of the unread.
  const lacksList = useAppSelector(({ user }) => !!user.loggedUser && hasChat(user.user)) && !chats;
  useEffect(() => {
    if (lacksList) return sessionTimeout(() => void dispatch(getChatsFromPerson()), UNASKED_LOAD_MS);
  }, [dispatch, lacksList]);

  useEffect(() => {
    if (!chats) return;
    return sessionTimeout(() => {
      setNotifications('chat', getNumNotReaded(chats));
      setChatsToShareSelector(chats);
    }, REST_MS);
  }, [chats]);

  return null;
}
