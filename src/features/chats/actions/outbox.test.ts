/*
 * Drives the outbox through a sandbox server whose calls can be cut, held, refused or robbed of
 * their answer, and checks what the server and the store end up with. A typical test opens the
 * demo chat, sets a fault, sends, waits until the outbox is empty and compares the texts. Many
 * texts are the same on purpose, because a copy can then not be recognised by its words alone.
 * Muting the pushes takes away the echo, so that a lost answer has to be made good by reading the
 * chat.
 */
import { appOnSandbox } from '@test/sandbox';
import { expect, test } from 'vitest';
import { createAppStore } from '@/app/store/createStore';
import type { AppStore } from '@/core/store/store';
import { leaveSession } from '@/service/leaveSession';
import { demoChats } from '../../../../sandbox/features/chats/demoChats';
import { chatById } from '../../../../sandbox/features/chats/model';
import type { ChatMessageRecord } from '../records';
import { manageChatMessages } from '../socket';
import { getChatsFromPerson } from './chats';
import { getMessagesConversation } from './messages';
import { discardMessage, resumeOutbox, retryMessage, sendText } from './outbox';

const { sandbox, signIn } = await appOnSandbox();

const SEND = 'chats_nuevoMensajeDeConversacion';
const idChat = String(demoChats.pair);
/**
 * The helpers skip this many messages of the demo chat, so a change to its seed shifts their
 * results.
 */
const SEEDED = 3;

const onServer = () =>
  chatById(sandbox.world, demoChats.pair)
    .messages.slice(SEEDED)
    .map(({ texto }) => texto);
/**
 * Deleted messages stay in the sandbox with deletedAt set. onServer still counts them; this one
 * leaves them out.
 */
const stillThere = () =>
  chatById(sandbox.world, demoChats.pair)
    .messages.slice(SEEDED)
    .flatMap(({ texto, deletedAt }) => (deletedAt ? [] : texto));
/**
 * The store keeps the newest message first. Reversing the mapped copy leaves the state alone and
 * gives the server's order.
 */
const listed = ({ getState }: AppStore) =>
  getState()
    .chats.messages[idChat]?.map(({ texto }) => texto)
    .reverse()
    .slice(SEEDED);
const waiting = ({ getState }: AppStore) => getState().chats.outbox;
const send = ({ dispatch }: AppStore, text: string) => dispatch(sendText({ idChat, text }));

/**
 * With the messages loaded, a first try already knows where the chat ends and sends without
 * reading it again.
 */
async function open() {
  const store = await signIn('regular');
  await store.dispatch(getChatsFromPerson());
  await store.dispatch(getMessagesConversation({ idChat }));
  return store;
}

test.each([
  ['with', false],
  ['without', true],
])('100 sends with 30 answers lost give 100 messages in order, %s pushes', { timeout: 60_000 }, async (_, muted) => {
  const store = await open();
  if (muted) sandbox.mutePushes();
  let calls = 0;
  // Calls 1, 2 and 6 of each ten lose their answer, two of them in a row. By the text pattern
  // those places hold 'ok' (1, 2 and 6 modulo 5 are below 3), so each lost one has a twin beside
  // it.
  sandbox.loseAnswer(SEND, { when: () => [1, 2, 6].includes(calls++ % 10) });
  const texts = Array.from({ length: 100 }, (_, index) => (index % 5 < 3 ? 'ok' : `mensaje ${index}`));
  // Not awaited: all hundred are in the outbox before the first has its answer, so the order rests
  // on the outbox.
  for (const text of texts) void send(store, text);
  await expect.poll(() => waiting(store), { timeout: 50_000 }).toEqual([]);
  expect(onServer()).toEqual(texts);
  expect(listed(store)).toEqual(texts);
});

test('an "ok" that never arrived is not taken for the one before it, also in a chat that was never opened', async () => {
  const store = await signIn('regular');
  sandbox.mutePushes();
  // This 'ok' is there before the first try. That try has to load the unopened chat to learn where
  // it ends, or the repetition would take this message for its own copy and send nothing.
  await sandbox.callAs('regular', SEND, { idChat, texto: 'ok' });
  sandbox.cut(SEND, { times: 1 });
  // The outcome is that of the first try, even though the message stays in the outbox and gets
  // through later.
  expect(await send(store, 'ok')).toMatchObject({ failure: { kind: 'noAnswer' } });
  await expect.poll(() => waiting(store)).toEqual([]);
  expect(onServer()).toEqual(['ok', 'ok']);
});

// With "cut" the message has not arrived and must be sent again; with "loseAnswer" it has, and
// must only be recognised.
test.each(['cut', 'loseAnswer'] as const)(
  'a message left by "%s" outlives a restart and arrives once',
  async (fault) => {
    const first = await open();
    sandbox.mutePushes();
    // A server may tell whole seconds.
    sandbox.alter('chats_getMensajesDeConversacion', (messages) =>
      (messages as ChatMessageRecord[]).map(({ fechaHoraMS = 0, ...message }) => ({
        ...message,
        fechaHoraMS: fechaHoraMS - (fechaHoraMS % 1000),
      })),
    );
    const lift = sandbox[fault](SEND);
    await send(first, 'Llego tarde');
    // The session ends before the fault is lifted, so the first store can't deliver the message
    // itself.
    leaveSession('expired');
    lift();

    // A new store starts without the entry, so resumeOutbox has to restore it from the device.
    const second = createAppStore();
    await second.dispatch(resumeOutbox());
    await expect.poll(() => [waiting(second), onServer()]).toEqual([[], ['Llego tarde']]);
    // A third start shows that the confirmed entry is gone from the device too.
    await createAppStore().dispatch(resumeOutbox());
    expect(onServer()).toHaveLength(1);
  },
);

test('a message that is found a hundred messages up is not listed again as the newest', async () => {
  const first = await open();
  sandbox.mutePushes();
  const lift = sandbox.loseAnswer(SEND);
  await send(first, 'Llego tarde');
  leaveSession('expired');
  lift();
  for (let count = 0; count < 100; count++) await sandbox.callAs('manager', SEND, { idChat, texto: 'Otro' });

  const second = createAppStore();
  await second.dispatch(resumeOutbox());
  expect(waiting(second)).toEqual([]);
  // Index 0 is the newest. The confirmed message is older than the hundred others and must not be
  // put on top of them.
  expect(second.getState().chats.messages[idChat]?.[0]?.texto).toBe('Otro');
});

test('a refused message outlasts loads, holds nothing up, and leaves again only by a press', async () => {
  const store = await open();
  // The two refusals hit 'uno' and 'dos', as each send is awaited before the next.
  sandbox.fail(SEND, { times: 2 });
  for (const text of ['uno', 'dos', 'tres']) await send(store, text);
  await store.dispatch(getMessagesConversation({ idChat }));
  await store.dispatch(resumeOutbox());
  expect(onServer()).toEqual(['tres']);

  const [one = '', two = ''] = waiting(store).map(({ message }) => message.idMensajeChat);
  // A refusal is a clear answer, so the entry no longer counts as attempted and is dropped without
  // asking the server.
  await store.dispatch(discardMessage(two));
  await store.dispatch(retryMessage(one));
  await store.dispatch(resumeOutbox());
  // 'uno' comes after 'tres' because it only left with the retry.
  expect([waiting(store), onServer()]).toEqual([[], ['tres', 'uno']]);
});

test('the same words from another device confirm nothing', async () => {
  const store = await open();
  const release = sandbox.hang(SEND, { times: 1 });
  const sent = send(store, 'ok');
  await expect.poll(() => sandbox.calls(SEND)).toHaveLength(1);
  await sandbox.callAs('regular', SEND, { idChat, texto: 'ok', transactionID: 'web-1' });
  // The laptop's message is listed, while the person's own still waits in the outbox, which is
  // kept apart from the list.
  await expect.poll(() => listed(store)).toEqual(['ok']);
  expect(waiting(store)).toHaveLength(1);
  release();
  expect(await sent).toMatchObject({ ok: true });
  await expect.poll(() => listed(store)).toEqual(['ok', 'ok']);
});

test('typed markup goes out as text, with its lines and links, and without a type', async () => {
  const store = await open();
  await send(store, '<!-- a<b>c & -->\nwww.x.es');
  // Escaping comes first, then line breaks and links; the other way round, the added tags would be
  // escaped as well.
  expect(onServer()).toEqual(['&lt;!-- a&lt;b&gt;c &amp; --&gt;<br><a href="http://www.x.es">www.x.es</a>']);
  expect(sandbox.calls(SEND)[0]?.params).not.toHaveProperty('tipo');
});

test.each([
  ['that the chat has already', {}],
  ['of an earlier day', { idMensajeChat: '1', fechaHoraMS: 0 }],
])('a pushed message with the same words %s confirms nothing', async (_, fields) => {
  const store = await open();
  await send(store, 'ok');
  // The newest message, which is the 'ok' just sent. The first case pushes it again unchanged, the
  // second gives it another id and a time of 0.
  const [last] = store.getState().chats.messages[idChat] ?? [];
  const release = sandbox.hang(SEND);
  void send(store, 'ok');
  // The push must come while the second send is out, as only then is there an attempted entry it
  // could wrongly confirm.
  await expect.poll(() => sandbox.calls(SEND)).toHaveLength(2);
  const push = { tipo: 'chat', subtipo: 'mensaje', mensajeChat: { ...last, ...fields }, data: undefined };
  manageChatMessages(push, store.getState(), store.dispatch);
  expect(waiting(store)).toHaveLength(1);
  release();
  await expect.poll(onServer).toEqual(['ok', 'ok']);
});

test('the echo confirms a message whose answer is held', async () => {
  const store = await open();
  const release = sandbox.holdAnswer(SEND);
  // Resolves although the answer is held: the try also ends as soon as its entry has left the
  // outbox.
  expect(await send(store, 'ok')).toMatchObject({ ok: true });
  expect([waiting(store), listed(store)]).toEqual([[], ['ok']]);
  release();
});

test.each([
  ['a gateway', false],
  ['the connection', true],
])('a message arrives once when %s gives up before the server', { timeout: 30_000 }, async (_, breaks) => {
  const store = await open();
  sandbox.mutePushes();
  // The server stores the message 3000 ms on, after the call has failed. A repetition sent before
  // that would make a second copy, so the outbox waits, for up to 10 seconds, which the poll below
  // allows for.
  sandbox.giveUp(SEND, { times: 1, breaks, work: 3000 });
  for (const text of ['ok', 'ok', 'fin']) void send(store, text);
  await expect.poll(() => waiting(store), { timeout: 25_000 }).toEqual([]);
  expect(onServer()).toEqual(['ok', 'ok', 'fin']);
});

test('15 messages arrive once, in order and soon while three in ten chat requests fail', {
  timeout: 60_000,
}, async () => {
  const store = await open();
  sandbox.mutePushes();
  const methods = [SEND, 'chats_getMensajesDeConversacion'];
  const calls = () => methods.flatMap((method) => sandbox.calls(method)).length;
  // Opening the chat has already made calls, which must not shift the pattern.
  const start = calls();
  // Counts both methods together: places 1, 4 and 8 of each ten calls fail, whichever method is
  // called there.
  const each = (place: number) => ({ when: () => (calls() - start) % 10 === place });
  for (const method of methods) {
    sandbox.cut(method, each(1));
    sandbox.loseAnswer(method, each(4));
    sandbox.cut(method, each(8));
  }
  const texts = Array.from({ length: 15 }, (_, index) => (index % 3 ? 'ok' : `mensaje ${index}`));
  for (const text of texts) void send(store, text);
  await expect.poll(() => waiting(store), { timeout: 30_000 }).toEqual([]);
  expect(onServer()).toEqual(texts);
});

test('a discarded message that arrives all the same is deleted, and no other with its words', async () => {
  const store = await open();
  sandbox.mutePushes();
  sandbox.giveUp(SEND, { times: 1 });
  // The first deletion fails as well, so the discarded entry has to stay until a later one
  // succeeds.
  sandbox.cut('chats_deleteMensajeDeConversacion', { times: 1 });
  await send(store, 'ok');
  await store.dispatch(discardMessage(waiting(store)[0]?.message.idMensajeChat ?? ''));
  await send(store, 'ok');
  await expect.poll(() => waiting(store), { timeout: 10_000 }).toEqual([]);
  expect(stillThere()).toEqual(['ok']);
});

test('a discarded message is deleted although another one has followed it', async () => {
  const store = await open();
  sandbox.mutePushes();
  // Lifted one by one: 'uno' has arrived, but while the chat can't be read its copy stays unknown,
  // and 'dos' is sent in between.
  const lift = [sandbox.loseAnswer(SEND), sandbox.cut('chats_getMensajesDeConversacion')];
  await send(store, 'uno');
  await store.dispatch(discardMessage(waiting(store)[0]?.message.idMensajeChat ?? ''));
  lift[0]?.();
  await send(store, 'dos');
  lift[1]?.();
  await expect.poll(() => waiting(store), { timeout: 20_000 }).toEqual([]);
  const { messages } = chatById(sandbox.world, demoChats.pair);
  expect(messages.slice(SEEDED).flatMap(({ deletedAt, texto }) => (deletedAt ? [] : [texto]))).toEqual(['dos']);
});

test('a message that arrives while the person is asked about it is deleted by the answer', async () => {
  const store = await open();
  sandbox.holdAnswer(SEND, { times: 1 });
  const sent = send(store, 'ok');
  // Taken before the send is awaited, since the entry is gone once the message is confirmed.
  const localId = waiting(store)[0]?.message.idMensajeChat ?? '';
  await sent;
  // No entry is left, so the message is looked up in the loaded chats by its localId.
  await store.dispatch(discardMessage(localId));
  expect(chatById(sandbox.world, demoChats.pair).messages.at(-1)).toMatchObject({
    texto: 'ok',
    deletedAt: expect.anything(),
  });
});

/** The person's phone and laptop send the same words. */
const fromLaptop = () => sandbox.callAs('regular', SEND, { idChat, texto: 'Llego tarde', transactionID: 'web-1' });

test.each([
  ['earlier', async () => {}],
  ['later', fromLaptop],
])('what is deleted as unsent leaves the same words alone that another device sent %s', async (when, thenSend) => {
  const store = await open();
  if (when === 'earlier') await fromLaptop();
  // Spares the laptop's call by its transactionID; the phone's message never arrives, so the only
  // copy on the server is not the phone's to delete.
  const lift = sandbox.cut(SEND, { when: ({ transactionID }) => transactionID !== 'web-1' });
  await send(store, 'Llego tarde');
  await thenSend();
  const [unsent] = waiting(store);
  await store.dispatch(discardMessage(unsent?.message.idMensajeChat ?? ''));
  lift();
  await store.dispatch(resumeOutbox());
  await expect.poll(() => waiting(store), { timeout: 20_000 }).toEqual([]);
  expect(stillThere()).toEqual(['Llego tarde']);
});

test('of two with the same words, the one that is still wanted takes the copy that arrived', async () => {
  const store = await open();
  sandbox.mutePushes();
  const lift = sandbox.cut(SEND);
  await send(store, 'ok');
  // Not awaited, so that the discarded entry and the new one wait for a copy at the same time.
  const discarding = store.dispatch(discardMessage(waiting(store)[0]?.message.idMensajeChat ?? ''));
  lift();
  sandbox.loseAnswer(SEND, { times: 1 });
  await Promise.all([discarding, send(store, 'ok')]);
  await expect.poll(() => waiting(store), { timeout: 20_000 }).toEqual([]);
  // Had the discarded entry claimed the copy, it would have been deleted.
  expect(stillThere()).toEqual(['ok']);
});
