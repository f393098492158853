import { randomBytes } from 'node:crypto';
import { afterAll, afterEach, describe, expect, test } from 'vitest';
import { type Account, accounts, DEMO_PASSWORD } from '../../sandbox/directory/accounts';
import { demoFileNamed } from '../../sandbox/features/files/demoFiles';
import { startSandbox } from '../../sandbox/server';
import { PICKED } from './files';
import { type Phone, startPhone } from './phone';
import { until } from './steps';

const sandbox = await startSandbox();
let phone = await startPhone(sandbox);

afterEach(() => expect([...phone.takeFaults(), ...sandbox.crashes()]).toEqual([]));
afterAll(async () => {
  phone.stop();
  await sandbox.close();
});

async function start(disk?: Phone['disk']) {
  phone.stop();
  phone = await startPhone(sandbox, disk);
  phone.open('main');
}

async function signIn(who: Account) {
  await until(() => phone.has('login'));
  await phone.settle();
  phone.type('Email', accounts[who].email);
  phone.type('Contraseña', DEMO_PASSWORD);
  await phone.settle();
  phone.press('Acceder');
  await until(() => phone.dialogs.length);
  phone.answer('Usar datos biométricos');
}

describe('the app', () => {
  test('starts at the login', async () => {
    phone.open('main');
    await until(() => phone.has('login'));
  });

  test('signs in and announces its socket', async () => {
    await signIn('manager');
    await until(() => phone.has('home') && sandbox.isOnline('manager'));
  });

  test('hears what the server pushes', async () => {
    sandbox.person('manager').nombre = 'Martina';
    sandbox.push('manager', { tipo: 'persona', subtipo: 'recargarUsuario', data: accounts.manager });
    await until(() => phone.getStore().getState().user.user?.nombre === 'Martina');
  });

  test.each([false, true])('uploads a picked picture and downloads it again (big: %s)', async (isBigFile) => {
    const bytes = randomBytes(3000);
    phone.disk.files.set(PICKED, bytes);
    const [picked] = await phone.imagePicker.pickFromLibrary({ maxSize: 600 });
    if (!picked) throw new Error('Nothing was picked');
    const upload = phone.uploadFile({ file: picked, isBigFile, tipoFichero: 1, idLlamada: 1, transactionID: 'a1' });
    const outcome = await phone.getStore().dispatch(upload);
    expect(outcome).toMatchObject({ ok: true, data: { originalFileName: 'año 1.jpg' } });
    const to = `${phone.files.documents}/copia de año 1.jpg`;
    await phone.files.download({ url: String(outcome.ok && outcome.data.urlFileTMP), to });
    expect(await phone.files.read(to, 'base64')).toBe(bytes.toString('base64'));
    if (isBigFile) {
      expect(phone.notices[0]).toMatchObject({ android: { asForegroundService: true } });
      expect(phone.notices.at(-1)).toMatchObject({ id: 'a1' });
    }
  });

  test('downloads a stored file, leaves a copy among the downloads and hands it to another app', async () => {
    const { idFichero, name, bytes } = demoFileNamed(sandbox.world, 'Capítulos.json');
    const outcome = await phone
      .getStore()
      .dispatch(phone.handeDownloadFile({ idFichero, nombre: name, idActividad: 1 }));
    expect(phone.disk.files.get('content://media/Download/Quelva/Actividades/Capitulos.json')).toEqual(bytes);
    expect(outcome.ok && (await phone.handleFileViewer({ path: outcome.data, displayName: name }))).toBe(true);
  });

  test('picks a document and takes a still of it', async () => {
    const [picked] = await phone.pickDocuments();
    expect(picked).toMatchObject({ fileName: 'año 1.png', fileSize: 3000 });
    const still = await phone.createVideoThumbnailWhenPauseVideo({ path: picked?.uri ?? '', timeStamp: 100 });
    expect(await phone.files.check(still ?? '')).toMatchObject({ size: 3000 });
  });

  // The app swallows every failure of Firebase and of its notices, so only what arrives tells that they work.
  test('tells analytics of its screens and shows a push', async () => {
    expect(phone.events).toContain('screen_view');
    phone.receivePush({ data: { payload: JSON.stringify({ category: 1, title: 'Marta', body: 'Hola' }) } });
    await until(() => phone.notices.some(({ body }) => body === 'Hola'));
  });

  test('keeps the session over a restart', async () => {
    await start(phone.disk);
    await until(() => phone.has('home') && sandbox.isOnline('manager'));
  });

  test('leads a newcomer to the assistant', async () => {
    await start();
    await signIn('newcomer');
    await until(() => phone.navigation.getStackRoutes()[0]?.name === 'initialAssistant');
    await phone.settle();
  });
});
