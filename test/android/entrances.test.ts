/*
 * Enters the app by its various doors: a push, a notice, a link, a shared file and a double press.
 * One sandbox and one disk serve the whole run, while `restart` replaces the phone, so what must
 * survive a closed app has to lie on the disk or the server. The order of the tests matters: the
 * notice that the pushes build is the one that a later test presses, and the screens opened after
 * that start from the home it leaves.
 */
import { afterAll, afterEach, expect, test } from 'vitest';
import { demoChats } from '../../sandbox/features/chats/demoChats';
import { shortAddress } from '../../sandbox/features/links/model';
import { pushDevices, sentPushes } from '../../sandbox/features/notifications/pushService';
import { startSandbox } from '../../sandbox/server';
import { startPhone } from './phone';
import { diskOf } from './signedIn';
import { until } from './steps';

const [PRESS, ACTION_PRESS] = [1, 2];
const SEND = 'chats_nuevoMensajeDeConversacion';

const sandbox = await startSandbox();
const disk = diskOf(sandbox, 'regular');
/**
 * The helpers below read this variable at each call, so after a restart they look at the new
 * phone.
 */
let phone = await startPhone(sandbox, disk);

afterEach(() => expect([...phone.takeFaults(), ...sandbox.crashes()]).toEqual([]));
afterAll(async () => {
  phone.stop();
  await sandbox.close();
});

/** A new process, without a screen. */
async function restart() {
  // The old process ends first, so that two never work on the same disk.
  phone.stop();
  phone = await startPhone(sandbox, disk);
}

const routes = () => phone.navigation.getStackRoutes().map(({ name }) => name);
const chatNotice = () => disk.tray.get(`private-quelva-chat-${demoChats.pair}`);
const shownLines = () => chatNotice()?.android.style?.messages.map(({ text }: { text: string }) => text);
const shows = (text: string) => phone.views().some((view) => phone.labelOf(view) === text);

test('registers for pushes', async () => {
  phone.open('main');
  await until(() => pushDevices(sandbox.world).has('token-of-the-phone'));
});

test('with the app closed, pushes gather in one notice, and a reply typed into it is sent', async () => {
  await restart();
  for (const texto of ['¿Vienes?', 'Te espero']) {
    await sandbox.callAs('manager', SEND, { idChat: demoChats.pair, texto });
    // The sandbox only records its pushes; the test carries the latest one to the phone by hand.
    phone.receivePush(sentPushes(sandbox.world).at(-1) ?? {});
  }
  await until(() => shownLines()?.length === 2);

  // The new process has nothing in memory, so the two earlier lines can only come from what was
  // kept.
  await restart();
  const detail = { notification: chatNotice(), pressAction: { id: 'reply' }, input: 'Voy' };
  phone.noticeEvent({ type: ACTION_PRESS, detail });
  await until(() => shownLines()?.length === 3);
  expect(shownLines()).toEqual(['¿Vienes?', 'Te espero', 'Voy']);
  // The manager's two messages went through the same call, hence the filter by text.
  expect(sandbox.calls(SEND).filter(({ params }) => params.texto === 'Voy')).toHaveLength(1);
});

test('a press that starts the app opens its conversation once', async () => {
  await restart();
  const notification = chatNotice();
  // The same press arrives twice, as the notice that started the app and as an event, and must
  // open one conversation.
  disk.intents.notice = notification;
  phone.noticeEvent({ type: PRESS, detail: { notification, pressAction: { id: 'default' } } });
  phone.open('main');
  await until(() => routes().includes('conversation') && !disk.intents.notice && disk.tray.size === 0);
  // Gives a second opening the time to show itself before the routes are compared.
  await phone.settle();
  expect(routes()).toEqual(['home', 'conversation']);
  phone.navigation.goBack();
});

test('a double press on a row opens its screen once', async () => {
  phone.navigation.push('configuration');
  await until(() => shows('Seguridad'));
  phone.press('Seguridad');
  phone.press('Seguridad');
  await phone.settle();
  expect(routes()).toEqual(['home', 'configuration', 'security']);
  phone.navigation.closeAllBut(['home']);
});

test('a public link goes to a browser by its package, so that it cannot come back', async () => {
  const url = shortAddress(sandbox.world, 'Publico');
  phone.getStore().dispatch(phone.decodeLink({ url }));
  await until(() => disk.intents.browsed.length);
  expect(disk.intents.browsed).toEqual([`org.example.browser ${url}`]);
});

test.each([
  ['content://org.example.gallery/7', true],
  ['content://com.quelva.app.SharingFileProvider/files/mmkv', false],
  ['file:///data/data/com.quelva.app/files/mmkv', false],
])('the shared file %s is offered: %s', async (value, offered) => {
  disk.files.set('file:///cache/share/plano.pdf', Buffer.from('%PDF'));
  const file = { contentUri: 'file:/cache/share/plano.pdf', originalName: 'plano.pdf' };
  // Only `value` differs between the rows; the copy in the cache is the same. So the refusal of
  // the app's own provider and data folder must rest on the original address.
  disk.intents.shares = [{ value, shareType: 'file', mimeType: 'application/pdf', ...file }];
  phone.emit('appStateDidChange', { app_state: 'background' });
  await phone.settle();
  phone.emit('appStateDidChange', { app_state: 'active' });
  // A refusal gives nothing to wait for, so the phone is left to settle before the absence is
  // checked.
  await (offered ? until(() => shows('plano.pdf')) : phone.settle());
  expect(shows('plano.pdf')).toBe(offered);
  if (!offered) return;
  phone.press('Nueva actividad');
  await until(() => routes().includes('newActivityConfiguration'));
  phone.navigation.goBack();
  await until(() => !shows('plano.pdf'));
});
