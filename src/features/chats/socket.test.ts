/*
 * Checks how pushes from the socket change the chats in a real store, with a fake server and a
 * mocked local notification. Messages go straight into the two handlers, without a connection. The
 * clock is faked and starts at 0, so the times in the tables are milliseconds since the start of
 * the test. Each table row is a case of its own, with a store set up anew.
 */
import { fakeServer } from '@test/fakeServer';
import { signedInStore } from '@test/store';
import { beforeEach, expect, test, vi } from 'vitest';
import { setRoute } from '@/core/navigation/routerSlice';
import type { AppStore } from '@/core/store/store';
import { showLocalPushNotification } from '@/features/notifications/localNotification';
import type { SocketMessage } from '@/service/socket/records';
import { clearStates, setCurrentChat } from './actions/messages';
import { chatsSlice } from './chatsSlice';
import { manageChatMessages, manageCommandMessages } from './socket';

// Vitest lifts this call above the imports, so the handlers under test already import the mock.
vi.mock('@/features/notifications/localNotification', () => ({ showLocalPushNotification: vi.fn() }));

let store: AppStore;
const state = () => store.getState().chats;
/**
 * Chat pushes are told apart by `subtipo` and commands by `mensaje`, so a command needs the second
 * handler passed along.
 */
const push = (message: Partial<SocketMessage>, handler = manageChatMessages) =>
  handler({ tipo: 'chat', data: {}, ...message }, store.getState(), store.dispatch);
/**
 * `every(100, 12)` gives 0, 100, 200 and so on up to 1100.
 */
const every = (ms: number, count: number, from = 0) => Array.from({ length: count }, (_, at) => from + at * ms);

beforeEach(async () => {
  store = await signedInStore();
  vi.useFakeTimers({ now: 0 });
  vi.mocked(showLocalPushNotification).mockReset();
  const integrantes = [{ persona: { idPersona: 8 }, estado: 0 }];
  const chats = [
    { idChat: 'a', idTipoChat: 1, integrantes },
    { idChat: 'muted', estaSilenciada: true },
  ];
  store.dispatch(chatsSlice.actions.CHATS_GET_CHATS_SUCCESS({ chats }));
});

test.each([
  [
    [0, 200],
    [0, 1700],
  ],
  [every(100, 12), [0, 1100, 2500]],
])('requests for the list at %j reload it at %j', async (askedAt, reloadedAt) => {
  // In the first row, the request at 0 is served at once and the one at 200 waits 1500, hence
  // 1700. In the second, those from 100 to 1000 are the ten that may be deferred, so the one at
  // 1100 reloads at once, while the timer set at 1000 still fires at 2500.
  const times: number[] = [];
  fakeServer({ chats_getConversacionesDePersona: () => void times.push(Date.now()) });
  for (const at of askedAt) setTimeout(() => push({ subtipo: 'getConversacionesChat' }), at);
  await vi.advanceTimersByTimeAsync(10_000);
  expect(times).toEqual(reloadedAt);
});

test.each([
  [[0], 8000],
  [every(1000, 10), 9000],
])('presence changes on the list at %j show at %i', (changedAt, shownAt) => {
  // Only on the list, whose route is `chat`, are presence changes collected. A single change shows
  // after 8000. With one every second, the timer keeps restarting until the change at 9000 finds
  // that the batch has waited more than 8000.
  store.dispatch(setRoute({ route: 'chat' }));
  const change = { mensaje: 'cambioEstado', idPersona: 8, estado: 2 };
  for (const at of changedAt) setTimeout(() => push(change, manageCommandMessages), at);
  // One millisecond short of the time the old status must still stand, which proves that nothing
  // was shown early.
  vi.advanceTimersByTime(shownAt - 1);
  expect(state().users[8]?.status).toBe(0);
  vi.advanceTimersByTime(1);
  expect(state().users[8]?.status).toBe(2);
});

const message = { idChat: 'a', idMensajeChat: '1', persona: { idPersona: 8 } };

test.each([
  ['message', () => push({ subtipo: 'mensaje', mensajeChat: message })],
  ['disconnection', () => push({ mensaje: 'cambioEstado', idPersona: 8, estado: 0 }, manageCommandMessages)],
])("a person's %s ends their writing", (_, happen) => {
  store.dispatch(setRoute({ route: 'conversation' }));
  push({ subtipo: 'cambioEstado', data: { idChat: 'a', idPersona: 8, estado: 'Escribiendo' } });
  expect(state().users[8]?.writingInChat).toBe('a');
  happen();
  expect(state().users[8]?.writingInChat).toBeNull();
});

test.each([
  ['in a closed chat', 'home', {}, 1, 1],
  ['in a muted chat', 'home', { idChat: 'muted' }, 0, 0],
  ['of an own device', 'home', { persona: { idPersona: 7 } }, 0, 0],
  ['that tells an event', 'home', { control: 'inclusion' }, 1, 0],
  ['in the open conversation', 'conversation', {}, 0, 0],
  ['in a covered conversation', 'membersChat', {}, 0, 1],
])('a message %s, pushed twice', (_, route, fields, counted, notices) => {
  store.dispatch(setRoute({ route }));
  // On `home` no chat is current. In the last row the chat stays current while another screen
  // covers it: the message isn't counted, but it does give a notice.
  if (route !== 'home') store.dispatch(setCurrentChat({ idChat: 'a' }));
  // The conversation that was open before closes late.
  store.dispatch(clearStates({ idChat: 'muted' }));
  const mensajeChat = { ...message, ...fields };
  // The second push has the same id, so it must neither count nor notify again.
  for (const _ of [1, 2]) push({ subtipo: 'mensaje', mensajeChat });
  expect(state().numChatNotifications).toBe(counted);
  expect(showLocalPushNotification).toHaveBeenCalledTimes(notices);
});

test.each([
  ['by its author', { fechaEliminado: '2026-03-02', tipo: 1, texto: 'Eliminado' }, 'Eliminado'],
  ['on this phone', undefined, 'Borrado'],
])('a message deleted %s is unreadable in its answers too, also far up', (_, deletion, told) => {
  const quoted = { idMensajeChat: '1', tipo: 3, mensaje: 'Secreto', fichero: { idFichero: 5 } };
  // These 120 messages lie between the two answers, so that message 2 ends up in `olderMessages`
  // while 999 stays in `messages`.
  const rest = Array.from({ length: 120 }, (_, at) => ({ idMensajeChat: String(at + 3) }));
  const messages = [{ ...message, texto: 'Secreto' }, { idMensajeChat: '2', mensajeCitado: quoted }, ...rest];
  const answer = { idMensajeChat: '999', mensajeCitado: quoted };
  store.dispatch(chatsSlice.actions.CHATS_GET_MESSAGES_CHAT_SUCCESS({ idChat: 'a', messages: [...messages, answer] }));
  if (deletion) push({ subtipo: 'mensajeEditado', mensajeChat: { ...message, ...deletion } });
  else store.dispatch(chatsSlice.actions.CHATS_DELETE_MESSAGE({ idChat: 'a', idMensajeChat: '1', texto: 'Borrado' }));
  // The lists run from newest to oldest: 999 comes first, and 2 is the last but one, just before
  // the deleted message 1.
  const answers = [state().messages.a?.[0], state().olderMessages.a?.at(-2)];
  expect(answers.map((one) => one?.mensajeCitado)).toEqual(
    [1, 2].map(() => ({ idMensajeChat: '1', tipo: 1, mensaje: told, fichero: undefined })),
  );
});
