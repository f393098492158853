/*
 * Runs the chat actions with a real store against a sandbox server. The tests sign in, disturb the
 * traffic by holding, failing, losing or cutting answers, and then check what the store holds.
 * Effects that arrive by push are awaited with `expect.poll`. Where pushes are muted, a change can
 * only come from the action itself.
 */
import { appOnSandbox } from '@test/sandbox';
import { expect, test } from 'vitest';
import { acceptNewChat } from '@/features/notifications/actions';
import { demoChats } from '../../../../sandbox/features/chats/demoChats';
import { findChat } from '../ChatUtils';
import {
  activeMuteNotifications,
  addChat,
  addChatByInvitation,
  getChat,
  getChatsFromPerson,
  leaveConversation,
  privateChatBetween,
} from './chats';
import { getMessagesConversation, loadMessagesChatFromMemory, reactionToMessage } from './messages';

const { sandbox, signIn } = await appOnSandbox();

const LIST = 'chats_getConversacionesDePersona';
const LOAD = 'chats_getMensajesDeConversacion';

/**
 * Gives functions instead of values, so that each reading in a test sees the store as it is at
 * that moment.
 */
async function open(id: number) {
  const { dispatch, getState } = await signIn('regular');
  const idChat = String(id);
  // The chat list has to be there before the messages are asked for, as the tests look up the chat
  // in it.
  await expect.poll(() => getState().chats.chats).not.toBeNull();
  await dispatch(getMessagesConversation({ idChat }));
  const chats = () => getState().chats;
  return {
    dispatch,
    idChat,
    chats,
    messages: () => chats().messages[idChat] ?? [],
    chat: () => findChat(chats().chats, id),
  };
}

test('250 messages come a hundred at a time and stay at a reload, and one deleted meanwhile comes deleted', async () => {
  const { dispatch, idChat, chats, messages } = await open(demoChats.studio);
  // Messages run from newest to oldest, so the last of those not yet shown is the oldest of the
  // conversation.
  const oldest = () => chats().olderMessages[idChat]?.at(-1);
  await sandbox.callAs(11, 'chats_deleteMensajeDeConversacion', { idChat, idMensajeChat: oldest()?.idMensajeChat });
  // The deletion was made by someone else, so it reaches this store by push, and it must also
  // reach messages that are not on show.
  await expect.poll(() => oldest()?.fechaEliminado).toBeTruthy();
  const counts = [1, 2, 3].map(() => {
    dispatch(loadMessagesChatFromMemory({ idChat }));
    return messages().length;
  });
  // A hundred are shown at first. The steps add 100, then the last 50, and the third finds nothing
  // more.
  expect(counts).toEqual([200, 250, 250]);
  expect(messages().at(-1)?.fechaEliminado).toBeTruthy();
  await dispatch(getMessagesConversation({ idChat }));
  // The reload keeps what was already shown and does not fall back to the first hundred.
  expect(messages()).toHaveLength(250);
});

test('late answers keep the message, the reaction and the count that were pushed meanwhile', async () => {
  const { dispatch, idChat, messages, chat } = await open(demoChats.pair);
  const unchanged = messages()[0];
  // Counted before the loads start, so that the poll below can tell when both requests have
  // reached the sandbox.
  const asked = sandbox.calls(LIST).length + sandbox.calls(LOAD).length;
  const releases = [sandbox.holdAnswer(LOAD), sandbox.holdAnswer(LIST)];
  const loads = [dispatch(getMessagesConversation({ idChat })), dispatch(getChatsFromPerson())];
  // Only now may the new message be written: it has to arrive while both answers are on their way.
  await expect.poll(() => sandbox.calls(LIST).length + sandbox.calls(LOAD).length).toBe(asked + 2);
  const idMensajeChat = await sandbox.callAs('manager', 'chats_nuevoMensajeDeConversacion', { idChat, texto: 'Ya' });
  await sandbox.callAs('manager', 'chats_reaccionar_a_mensaje', { idChat, idMensajeChat, reaccion: 'risa' });
  await expect.poll(() => messages()[0]?.recuentoReacciones).toEqual({ risa: 1 });
  // The answers are let go one after the other, messages first, and each load is awaited so that
  // its result is in the store.
  for (const [at, release] of releases.entries()) {
    release();
    await loads[at];
  }
  expect(messages()).toHaveLength(4);
  expect(messages()[0]).toMatchObject({ texto: 'Ya', recuentoReacciones: { risa: 1 } });
  // `toBe` asks for the same object: a message that did not change keeps its identity when the
  // late answer is merged in.
  expect(messages()[1]).toBe(unchanged);
  expect(chat()?.numMensajesNoLeidos).toBe(1);
});

test('a changed reaction moves its count at once, and a refusal moves it back', async () => {
  const { dispatch, idChat, messages } = await open(demoChats.pair);
  sandbox.mutePushes();
  const react = (reaccion: string) =>
    dispatch(reactionToMessage({ idChat, idMensajeChat: messages()[0]?.idMensajeChat ?? '', reaccion }));
  await react('risa');
  sandbox.fail('chats_reaccionar_a_mensaje');
  // Not awaited yet, so the next check sees the counts before the server has refused.
  const refused = react('hecho');
  // The old reaction goes from 1 to 0 and the new one from 0 to 1, in the same step.
  expect(messages()[0]?.recuentoReacciones).toEqual({ risa: 0, hecho: 1 });
  await refused;
  expect(messages()[0]).toMatchObject({
    recuentoReacciones: { risa: 1, hecho: 0 },
    reacciones: { 2: { reaccion: 'risa' } },
  });
});

test('the badge follows muting, and an expulsion after a failed leave still removes the chat', async () => {
  const { dispatch, idChat, chats, chat } = await open(demoChats.lake);
  expect(chats().numChatNotifications).toBe(2);
  await dispatch(activeMuteNotifications({ type: 'active', idChat: String(demoChats.coffee) }));
  // The chat that is no longer muted brings 120 unread messages on top of the 2.
  expect(chats().numChatNotifications).toBe(122);

  sandbox.fail('chats_personaAbandonaConversacion');
  // The failed attempt must take its removal mark back. If the chat stayed marked, the push about
  // the expulsion would be taken for the echo of this person's own leaving.
  await dispatch(leaveConversation({ idChat, idEntornoChat: 1 }));
  await sandbox.callAs('manager', 'chats_expulsarPersonaDeConversacion', { idChat, idPersonaEliminada: 2 });
  await expect.poll(chat).toBeUndefined();
  // The 2 unread messages of the removed chat leave the badge with it: 122 becomes 120.
  expect(chats().numChatNotifications).toBe(120);
});

test('a lost answer to "new chat" opens the private chat that two persons have already', async () => {
  const { dispatch, idChat } = await open(demoChats.pair);
  sandbox.loseAnswer('chats_addConversacion', { times: 1 });
  // The chat is recognised by its two members, so the order in which they are given does not
  // matter.
  expect(await dispatch(addChat(privateChatBetween(2, 1)))).toEqual({ ok: true, data: idChat });
});

test('a chat that was left with a lost answer stays listed until its conversation has closed', async () => {
  const { dispatch, idChat, chat } = await open(demoChats.lake);
  sandbox.mutePushes();
  sandbox.loseAnswer('chats_personaAbandonaConversacion', { times: 1 });
  // The answer is lost, yet the outcome is good, because a look-up finds that the person is no
  // longer in the chat.
  expect(await dispatch(leaveConversation({ idChat, idEntornoChat: 1 }))).toMatchObject({ ok: true });
  expect(chat()).toBeDefined();
  // With pushes muted, the removal comes from the delayed step of the action itself.
  await expect.poll(chat).toBeUndefined();
});

test('a chat that needs validation is there only once a manager has accepted it', async () => {
  const idChat = demoChats.requested;
  // A chat that is not there yet is no failure: the outcome is ok and the data is undefined.
  expect(await (await signIn('guest')).dispatch(getChat({ idChat }))).toEqual({ ok: true, data: undefined });
  await (await signIn('manager')).dispatch(acceptNewChat({ idChat }));
  expect(await (await signIn('guest')).dispatch(getChat({ idChat }))).toMatchObject({
    data: { idChat: String(idChat) },
  });
});

test('an invitation is not sent before the earlier ones are known, as it could go out twice', async () => {
  const { dispatch } = await signIn('regular');
  // This cuts the reading of the earlier invitations, not the sending of the new one.
  sandbox.cut('chats_getConversacionExterna', { times: 2 });
  const invite = addChatByInvitation({ email: 'rosa@example.org' });
  expect(await dispatch(invite)).toMatchObject({ ok: false, failure: { kind: 'noAnswer' } });
  expect(sandbox.calls('chats_addConversacionExterna')).toEqual([]);
  // The same action goes through once the earlier invitations can be read.
  expect(await dispatch(invite)).toMatchObject({ ok: true });
});
