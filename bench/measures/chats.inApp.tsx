/*
 * Measures the chat screens inside the page, against the app's own store. Records are made with
 * getters that note in `drawn` whenever a row reads them, so a redraw can be counted without
 * touching the components. `open` and `time` give durations, and `redrawnBy` gives the number of
 * rows that a change drew. The steps of `measure` share one store and one stage, so several of
 * them depend on the screen left by the step before.
 */
import type { ReactNode } from 'react';
import { getStore } from '@/core/store/store';
import { audioPlayerSlice } from '@/features/chats/audioPlayerSlice';
import { chatsSlice } from '@/features/chats/chatsSlice';
import { messageType } from '@/features/chats/codes';
import { ChatList } from '@/features/chats/components/ChatList';
import { ConversationList } from '@/features/chats/conversation/ConversationList';
import type { ChatMessageRecord, ChatRecord } from '@/features/chats/records';
import { getFileLocalPath } from '@/features/files/localFiles';
import { files } from '@/platform/files';
import { type Both, count, type InAppMeasure, median, pick, ratio, upTo } from '../measure';
import { draw, nodes, open, time, timesOf } from '../stage';

const idChat = 'bench';
const { actions } = chatsSlice;
const { dispatch } = getStore();

/** What has been drawn: a bubble reads its sender's name each time, and a presence line whether its person is active. */
const drawn = new Set<string>();

/**
 * Senders rotate through three people: ids 1, 2 and 3 give persons 2, 3 and 1.
 */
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
    // Spreading a message copies `persona` by reference, so the getter survives. Spreading
    // `persona` itself would run the getter once and leave a plain value that no longer reports
    // redraws.
    get nombre() {
      drawn.add(`message ${id}`);
      return 'Ana';
    },
  },
});

function chat(id: number): ChatRecord {
  // The same object is both the member and the private partner, so reading either one notes the
  // same row.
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

/**
 * `drawn` is a set, so a row drawn twice by one change counts once. The count is right only if the
 * drawing is over when `time` returns.
 */
function redrawnBy(change: () => unknown) {
  drawn.clear();
  time(change);
  return drawn.size;
}

const host = { idPersona: 1, idTypeChat: 2, setMessageToReply() {} };
// Made once: collecting the garbage of making them would be timed as the opening.
const history = upTo(10_000).map(message);

/**
 * Returns a function, so the reset is dispatched when the screen is asked for and not when the
 * call is written.
 */
const showing = (screen: ReactNode) => () => {
  dispatch({ type: 'CHATS_RESET' });
  return screen;
};

/** The time from a parsed answer to its rows. */
const openChat = (messages: ChatMessageRecord[]) =>
  open(showing(<ConversationList load={{ retry() {} }} idChat={idChat} host={host} ref={null} />), () =>
    dispatch(actions.CHATS_GET_MESSAGES_CHAT_SUCCESS({ idChat, messages })),
  );
const openList = (chats: ChatRecord[]) =>
  open(showing(<ChatList />), () => dispatch(actions.CHATS_GET_CHATS_SUCCESS({ chats })));

/**
 * Above the ids of `history`, which end at 10,000, so a new message never replaces an old one.
 * Since the time is computed from the id, it is also the latest.
 */
let lastId = 20_000;
const incoming = () => ({ ...message(++lastId), leido: false });
const receive = () => dispatch(actions.CHATS_GET_MESSAGE({ idChat, message: incoming(), unread: 0 }));
const markRead = () => dispatch(actions.CHATS_SET_READ_MESSAGES_CHAT_SUCCESS({ idChat }));

/** The store's work for a message that arrives and is read, beside one map of all messages in which reading stamps each. */
async function againstFlatMap() {
  await openChat(history);
  // The conversation is taken off the screen, but its messages stay in the store, so what follows
  // times the store without any bubbles.
  draw(null);
  // Each record is copied, so that the map holds objects of its own.
  let flat: Record<string, ChatMessageRecord> = Object.fromEntries(
    history.map((held) => [held.idMensajeChat, { ...held }]),
  );
  function inFlatMap() {
    const arrived = incoming();
    flat = { ...flat, [arrived.idMensajeChat]: arrived };
    flat = Object.fromEntries(Object.entries(flat).map(([id, held]) => [id, { ...held, leido: true }]));
  }
  // The flat map stands in the place of the few and the store in that of the many, so the ratio is
  // store time over map time: 0.1 means a tenth. The five runs are timed together and divided by
  // five.
  const inStore = () => [receive(), markRead()];
  // Five at a time, since the clock is too coarse for one.
  return timesOf<() => unknown, number>([inFlatMap, inStore], async (work) => time(() => upTo(5).forEach(work)) / 5);
}

async function redrawnByPlaying() {
  const notes = upTo(8).map((id) => ({
    ...message(id),
    tipo: messageType.audio,
    fichero: { idFichero: id, nombre: 'Nota.wav', extension: 'wav', nombreServer: `${id}.wav` },
  }));
  // Written before the chat opens, so that the bubbles find their sound on the device.
  for (const { fichero } of notes) await files.write(getFileLocalPath({ file: fichero }), 'RIFF');
  await openChat(notes);
  await probe.calm();
  const player = audioPlayerSlice.actions;
  // Playback starts before the watch, so only the change of position is counted.
  time(() => dispatch(player.AUDIO_PLAYER_STATE({ playing: '8' })));
  probe.watchRedraws();
  time(() => dispatch(player.AUDIO_PLAYER_POSITION({ idFichero: '8', position: 1 })));
  return probe.redraws('[role=group]')[0] ?? NaN;
}

export const measure: InAppMeasure = async () => {
  // The short history is the end of the long one, so both open on the same latest messages.
  const histories: Both<ChatMessageRecord[]> = [history.slice(-100), history];
  const opening = await timesOf(histories, openChat);
  const whole = await timesOf(
    histories,
    async (messages) => {
      await openChat(messages);
      await probe.calm();
      // Each call of `receive` adds another message, so the five times come from a chat that grows
      // from one to the next.
      return { nodes: nodes(), incoming: median(upTo(5).map(() => time(receive))) };
    },
    5,
  );
  const byMessage = redrawnBy(receive);
  // Reads what has just arrived, without counting it. The second call then finds nothing unread
  // and should redraw no row.
  time(markRead);
  const byReading = redrawnBy(markRead);
  const flatMap = await againstFlatMap();
  const byPlaying = await redrawnByPlaying();

  const chats = upTo(500).map(chat);
  const listing = await timesOf([chats.slice(0, 20), chats], openList);
  // Opened again, because the timing above may have ended with the short list.
  await openList(chats);
  await probe.calm();
  // Person 2 is the partner in one of the 500 chats, so a single row should notice.
  const byPresence = redrawnBy(() => dispatch(actions.CHATS_USER_STATUS({ idUser: 2, status: 2, lastConnection: 0 })));

  return [
    ratio('Chat: open 10,000 messages against 100', opening, 1.5),
    ratio(
      'Chat: nodes, 10,000 against 100',
      pick(whole, ({ nodes }) => nodes),
      1.1,
      'nodes',
    ),
    ratio(
      'Chat: incoming message, 10,000 against 100',
      pick(whole, ({ incoming }) => incoming),
      1.5,
    ),
    ratio('Chat: incoming message, 10,000 held, against a flat map', flatMap, 0.1),
    count('Chat: rows redrawn by an incoming message', byMessage, 2),
    count('Chat: rows redrawn by reading a read chat', byReading, 0),
    count("Chat: rows redrawn by a voice note's progress", byPlaying, 1),
    ratio('Chat list: open 500 against 20', listing, 1.5),
    count('Chat list: rows redrawn by one presence change', byPresence, 1),
  ];
};
