import type { ReactNode } from 'react';
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { Providers } from '@/app/Providers';
import { getStore } from '@/core/store/store';
import { sleep } from '@/core/utils/sleep';
import { chatsSlice } from '@/features/chats/chatsSlice';
import { ChatList } from '@/features/chats/components/ChatList';
import { ConversationList } from '@/features/chats/conversation/ConversationList';
import type { ChatMessageRecord, ChatRecord } from '@/features/chats/records';
import { type InAppMeasure, median } from '../measure';

const ROUNDS = 9;
const SETTLED = 400;
const idChat = 'bench';
const { actions } = chatsSlice;

/** What has been drawn: a bubble reads its sender's name each time, and a presence line whether its person is active. */
const drawn = new Set<string>();

const message = (id: number): ChatMessageRecord => ({
  idMensajeChat: String(id),
  tipo: 1,
  texto: '¿Revisamos las mediciones después de comer?',
  leido: true,
  fechaHoraMS: 1_700_000_000_000 + id * 1000,
  fecha_str: '14/11/2023',
  hora_str: '10:00',
  persona: {
    idPersona: 1 + (id % 3),
    get nombre() {
      drawn.add(`message ${id}`);
      return 'Ana';
    },
  },
});

function chat(id: number): ChatRecord {
  const persona = {
    idPersona: id,
    nombre: `Persona ${id}`,
    get activo() {
      drawn.add(`chat ${id}`);
      return true;
    },
  };
  return {
    idChat: String(id),
    idTipoChat: 1,
    integrantes: [{ persona, activo: true }],
    integranteChatPrivadoMovil: persona,
  };
}

const many = <Item,>(count: number, make: (id: number) => Item) =>
  Array.from({ length: count }, (_, at) => make(at + 1));

function time(change: () => unknown) {
  const began = performance.now();
  flushSync(change);
  document.body.getBoundingClientRect();
  return performance.now() - began;
}

async function ratio(run: (size: number) => Promise<number>, few: number, most: number) {
  const ratios: number[] = [];
  for (let round = 0; round < ROUNDS; round++) ratios.push((await run(most)) / (await run(few)));
  return median(ratios);
}

function redrawnBy(change: () => unknown) {
  drawn.clear();
  time(change);
  return drawn.size;
}

export const measure: InAppMeasure = async () => {
  const { dispatch } = getStore();
  const frame = document.body.appendChild(document.createElement('div'));
  frame.style.cssText = 'position: fixed; inset: 0; display: flex';
  const root = createRoot(frame);
  const host = { idPersona: 1, idTypeChat: 2, setMessageToReply() {} };

  /** The time from a parsed answer to its rows. */
  async function open(screen: ReactNode, answer: Parameters<typeof dispatch>[0]) {
    flushSync(() => root.render(null));
    dispatch({ type: 'CHATS_RESET' });
    const ms = time(() => {
      dispatch(answer);
      root.render(<Providers>{screen}</Providers>);
    });
    await sleep(SETTLED);
    return ms;
  }
  // Made once: collecting the garbage of making them would be timed as the opening.
  const history = many(10_000, message);
  const openChat = (size: number) =>
    open(
      <ConversationList idChat={idChat} host={host} ref={null} />,
      actions.CHATS_GET_MESSAGES_CHAT_SUCCESS({ idChat, messages: history.slice(-size) }),
    );
  const openList = (size: number) => open(<ChatList />, actions.CHATS_GET_CHATS_SUCCESS({ chats: many(size, chat) }));

  let lastId = 20_000;
  const receive = () => dispatch(actions.CHATS_GET_MESSAGE({ idChat, message: message(++lastId), unread: 0 }));
  const receiving = (size: number) => openChat(size).then(() => median(many(5, () => time(receive))));
  async function nodes(size: number) {
    await openChat(size);
    await sleep(4 * SETTLED);
    return frame.querySelectorAll('*').length;
  }

  const opening = await ratio(openChat, 100, 10_000);
  const incoming = await ratio(receiving, 100, 10_000);
  const nodeRatio = (await nodes(10_000)) / (await nodes(100));
  const byMessage = redrawnBy(receive);
  const byReading = redrawnBy(() => dispatch(actions.CHATS_SET_READ_MESSAGES_CHAT_SUCCESS({ idChat })));
  const listing = await ratio(openList, 20, 500);
  await openList(500);
  await sleep(4 * SETTLED);
  const byPresence = redrawnBy(() => dispatch(actions.CHATS_USER_STATUS({ idUser: 2, status: 2, lastConnection: 0 })));

  return [
    { name: 'Chat: open 10,000 messages against 100', value: opening, unit: '×', goal: 1.5 },
    { name: 'Chat: nodes, 10,000 against 100', value: nodeRatio, unit: '×', goal: 1.1 },
    { name: 'Chat: incoming message, 10,000 against 100', value: incoming, unit: '×', goal: 1.5 },
    { name: 'Chat: rows redrawn by an incoming message', value: byMessage, unit: '', goal: 2 },
    { name: 'Chat: rows redrawn by reading a read chat', value: byReading, unit: '', goal: 0 },
    { name: 'Chat list: open 500 against 20', value: listing, unit: '×', goal: 1.5 },
    { name: 'Chat list: rows redrawn by one presence change', value: byPresence, unit: '', goal: 1 },
  ];
};
