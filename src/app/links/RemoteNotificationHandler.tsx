/*
 * Turns a pressed notice kept in the store into navigation. The component draws nothing: its
 * selector gives the notice once `mayOpenTargets` agrees, and the effect then empties the store
 * and dispatches `openPressed`. That thunk chooses by category between a delayed push, the opening
 * of a chat, and `openEntity`, which takes the same road as links do.
 */
import { useEffect } from 'react';
import { aboveModals } from '@/components/ui/overlays/aboveModals';
import { push, replace } from '@/core/navigation/navigation';
import { sessionTimeout, watchSession } from '@/core/sessionScope';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { getRouteNameFromStore } from '@/core/store/selectors';
import type { Thunk } from '@/core/store/store';
import { type Id, sameId } from '@/core/utils/sameId';
import { receivedAlarmEvent } from '@/features/calendar/actions/events';
import { getChat } from '@/features/chats/actions/chats';
import { askAboutEndedCountdown } from '@/features/countdown/countdown';
import { openEntity } from '@/features/links/decodeLink';
import { resetRemoteNotification } from '@/features/notifications/actions';
import { leadsToList } from '@/features/notifications/presses';
import type { PressedNotice } from '@/features/notifications/records';
import { mayOpenTargets } from '@/features/session/gates/gateState';

const OPEN_DELAY_MS = 1000;

/**
 * Compared after `String()`, so 14 and '14' both match, while '14_no_reply' does not.
 */
const CHAT = ['14', '43'];
const ALARM = ['28', 'alarm'];

/** Nothing opens while the person is on one of those routes already. */
function openUnlessOn(routes: string[], open: () => unknown) {
  // The route is looked at when the notice is pressed, not after the delay. An empty list lets the
  // opening through from any route.
  if (!routes.includes(getRouteNameFromStore())) sessionTimeout(() => aboveModals(open), OPEN_DELAY_MS);
}

/** Opens the message's chat, in place of another that is being read, or else the list of chats. */
const openChat =
  (idChat?: Id): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    // Taken before the request, so a chat that arrives after the session has changed is dropped.
    const sameSession = watchSession();
    const found = idChat ? await dispatch(getChat({ idChat })) : undefined;
    if (!sameSession()) return;
    const chat = found?.ok && found.data;
    // Read after the request, because the person may have moved to another screen meanwhile.
    const { router, chats } = getState();
    const inConversation = router.routeName === 'conversation';
    // No id, a failed read and an empty answer all end here.
    if (!chat) {
      if (!inConversation && router.routeName !== 'chat') push('chat');
    } else if (!inConversation || !sameId(chats.currentChatId, chat.idChat)) {
      // While chat 1 is being read, a press for 1 does nothing and a press for 2 replaces it, so
      // conversations don't pile up in the history.
      (inConversation ? replace : push)('conversation', { chat, idChat: chat.idChat });
    }
  };

/**
 * The conditions are separate, not a chain, so one notice can meet several of them.
 */
export const openPressed =
  (data: PressedNotice['data']): Thunk =>
  (dispatch, getState) => {
    if (getState().app.version?.deprecated) return;
    const { idEvento, idMensaje, idVotacion, responseParams, idChat = data.chat?.idChat } = data;
    const category = String(data.category ?? '');
    if (data.type === 'temporizador') void dispatch(askAboutEndedCountdown());
    if (CHAT.includes(category)) openUnlessOn([], () => dispatch(openChat(idChat)));
    if (leadsToList(data)) openUnlessOn(['notifications'], () => push('notifications'));
    if (category === 'inicioSesion') openUnlessOn(['sessions'], () => push('sessions'));
    if (category === 'quiz' && idVotacion) openUnlessOn([], () => push('quizzes', { idChat, idVotacion }));
    if (category === 'message') void dispatch(openEntity({ tipo: 'mensaje', idMensaje }));
    if (ALARM.includes(category)) {
      // An object becomes text, {a: 1} turning into '{"a":1}'. Null counts as an object too and
      // would become 'null', which is why the next line also tests the original value.
      const text = typeof responseParams === 'object' ? JSON.stringify(responseParams) : responseParams;
      if (responseParams && text) void dispatch(receivedAlarmEvent({ responseParams: text }));
      void dispatch(openEntity({ tipo: 'eventoCalendario', idEvento }));
    }
  };

/** Opens what a pressed notice points to, once somebody is signed in and past the gate. */
export function RemoteNotificationHandler() {
  const dispatch = useAppDispatch();
  const pressed = useAppSelector((state) => mayOpenTargets(state) && state.notifications.remoteNotification);
  useEffect(() => {
    if (!pressed) return;
    // Emptied before opening, so a later run of the effect doesn't open the same notice again.
    dispatch(resetRemoteNotification());
    dispatch(openPressed(pressed.data));
  }, [dispatch, pressed]);
  return null;
}
