import type { Thunk } from '@/core/store/store';
import type { Id } from '@/core/utils/sameId';
import { canAccessFuncionality } from '@/core/utils/UserUtils';
import { callServer } from '@/service/callServer';
import { inTurn } from '@/service/inTurn';
import { chatsSupportSlice, type SupportChatRecord } from './chatsSupportSlice';

const { actions } = chatsSupportSlice;

type Section = number | { numChats?: number; numMensajesNoLeidos?: number } | null;

function countOf(name: string, section: Section) {
  if (typeof section === 'number') return section;
  return (name === 'esperando' ? section?.numChats : section?.numMensajesNoLeidos) ?? 0;
}

export const getChatsSupportCounters = () =>
  inTurn(
    'supportCounters',
    callServer(
      'chatsSoporte_getContadores',
      {},
      {
        pick: (sections: Record<string, Section> | null) => ({
          counters: Object.fromEntries(Object.entries(sections ?? {}).map(([name, own]) => [name, countOf(name, own)])),
        }),
        store: actions.CHATS_SUPPORT_GET_COUNTERS,
      },
    ),
  );

export const getCountersOfOperator = (): Thunk => (dispatch, getState) => {
  if (canAccessFuncionality(getState().user.user, 'chatSoporte')) void dispatch(getChatsSupportCounters());
};

export const getChatSupport = ({ idChat }: { idChat: Id }) =>
  callServer(
    'chatsSoporte_getChatsSoporte',
    { idChat },
    {
      pick: (data: SupportChatRecord[] | { chats?: SupportChatRecord[] } | null) =>
        (Array.isArray(data) ? data : data?.chats)?.[0],
      store: (chat) => chat && actions.CHATS_SUPPORT_GET_CHAT({ chat }),
    },
  );
