/*
 * Fetches the support chat counters and single support chats from the server. Counters are reduced
 * to one number per section before they reach chatsSupportSlice, while a chat is picked from the
 * answer and not stored here.
 */
import type { Thunk } from '@/core/store/store';
import type { Id } from '@/core/utils/sameId';
import { canAccessFuncionality } from '@/core/utils/UserUtils';
import type { ChatRecord } from '@/features/chats/records';
import { callServer } from '@/service/callServer';
import { inTurn } from '@/service/inTurn';
import { chatsSupportSlice } from './chatsSupportSlice';

type Section = number | { numChats?: number; numMensajesNoLeidos?: number } | undefined;

function countOf(name: string, section: Section) {
  if (typeof section === 'number') return section;
  // The section esperando counts chats and the others count unread messages. So { esperando: {
  // numChats: 3 }, otra: 5 } becomes 3 and 5, and a section without its number becomes 0.
  return (name === 'esperando' ? section?.numChats : section?.numMensajesNoLeidos) ?? 0;
}

export const getChatsSupportCounters = () =>
  inTurn(
    'supportCounters',
    callServer(
      'chatsSoporte_getContadores',
      {},
      {
        pick: (sections: Record<string, Section> = {}) => ({
          counters: Object.fromEntries(Object.entries(sections).map(([name, own]) => [name, countOf(name, own)])),
        }),
        store: chatsSupportSlice.actions.CHATS_SUPPORT_GET_COUNTERS,
      },
    ),
  );

export const getCountersOfOperator = (): Thunk => (dispatch, getState) => {
  // Users without access to chatSoporte cause no request. For the rest the call isn't awaited.
  if (canAccessFuncionality(getState().user.user, 'chatSoporte')) void dispatch(getChatsSupportCounters());
};

/**
 * The answer may be a list or an object that holds one under chats. The first chat is taken, or
 * undefined when there is none.
 */
export const getChatSupport = ({ idChat }: { idChat: Id }) =>
  callServer(
    'chatsSoporte_getChatsSoporte',
    { idChat },
    { pick: (data?: ChatRecord[] | { chats?: ChatRecord[] }) => (Array.isArray(data) ? data : data?.chats)?.[0] },
  );
