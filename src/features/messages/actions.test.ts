/*
 * Runs the message actions against a sandbox server and checks what the store and the pager hold
 * afterwards. `open` signs in and loads a mailbox's first page, so a test starts with ids in the
 * pager and records in the store. Refusals are set with `sandbox.fail` just before the call that
 * is to meet them.
 */
import { appOnSandbox } from '@test/sandbox';
import { expect, test } from 'vitest';
import { deleteFile } from '@/features/files/actions/files';
import { filesSlice } from '@/features/files/filesSlice';
import { getNotifications } from '@/features/notifications/actions';
import { createPager } from '@/service/paging';
import { getMailbox, type Mailbox, newMessage, setRead } from './actions';

const { sandbox, signIn } = await appOnSandbox();

async function open(mailbox: Mailbox) {
  const store = await signIn('manager');
  const pager = createPager<number | string, number | string>((page) => store.dispatch(getMailbox(page, mailbox)));
  await pager.reload();
  return { ...store, pager };
}

test('a mailbox ends with an empty page, not with a short one', async () => {
  const { pager } = await open({});
  while (pager.getState().hasMore) await pager.more();
  expect(pager.getState().ids).toHaveLength(70);
  // At 20 a page, 70 messages take four reads; the fifth comes back empty and ends the mailbox.
  expect(sandbox.calls('mensajes_getMensajesDePersona')).toHaveLength(5);
});

test('a read mark that is refused goes back, and so does the counter', async () => {
  const { dispatch, getState, pager } = await open({ filtroTipo: 'nuevos' });
  await dispatch(getNotifications());
  const [idThread = 0] = pager.getState().ids ?? [];
  const state = () => [
    getState().messages.messages[idThread]?.isReaded,
    getState().notifications.numNotificationsByNotifications?.messages,
  ];
  // Taken before the marking, because both expectations below are relative to it.
  const unread = Number(state()[1]);
  sandbox.fail('mensajes_setMensajesLeidos');
  // Not awaited yet: the next line has to see the store between the early change and the server's
  // refusal.
  const marking = dispatch(setRead({ idThread, idMensaje: idThread, idNotificacion: '1', markAsReaded: true }));
  expect(state()).toEqual([true, unread - 1]);
  await marking;
  expect(state()).toEqual([false, unread]);
});

test('a message that never left is not taken for one with the same words to somebody else', async () => {
  const { dispatch } = await signIn('manager');
  const message = { asunto: 'Obra', texto: '<p>Recibido, gracias</p>', ficheros: '[]' };
  const earlier = { ...message, idsPersonasEntornosPara: '2:1', marcarReciente: true };
  await sandbox.callAs('manager', 'mensajes_addMensaje', earlier);
  sandbox.fail('mensajes_addMensaje', { http: 502, error: null });
  // A 502 doesn't tell whether the message arrived, so the send has to look for it. The earlier
  // message has the same words but went to person 2, not 3, and must not count as this one.
  const outcome = await dispatch(newMessage({ ...message, idsPersonasEntornosPara: '3:1' }));
  expect(outcome).toMatchObject({ ok: false });
});

test('a file’s tags and its deletion reach the message that it hangs on', async () => {
  const { dispatch, getState, pager } = await open({});
  // Looked up afresh on each call, since a record held from before would still show its old files.
  const messages = () => (pager.getState().ids ?? []).flatMap((id) => getState().messages.messages[id] ?? []);
  const own = () => messages().find(({ personaDe, asunto }) => personaDe?.idPersona === 1 && asunto?.includes('I&'));
  const [file] = own()?.ficheros ?? [];
  // Stops with a clear error if the sandbox has no such file, instead of failing later for another
  // reason.
  if (!file) throw new Error('The manager has sent no file');
  // The action belongs to the files slice; the point is that the message's own copy of the file
  // changes with it.
  dispatch(filesSlice.actions.FILES_SET_TAGS({ ...file, tagsObj: [{ tag: 'obra' }] }));
  expect(own()?.ficheros).toMatchObject([{ tagsObj: [{ tag: 'obra' }] }]);
  await dispatch(deleteFile(file));
  expect(own()?.ficheros).toEqual([]);
});
