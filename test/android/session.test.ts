/*
 * Drives one phone against one sandbox server through sign-in, server pushes, a restart and a
 * newcomer's sign-in. The tests share the phone and depend on their order: the second types into
 * the login that the first opened, and those after it need the manager signed in, until the last
 * starts again without that disk.
 */
import { afterAll, afterEach, describe, expect, test } from 'vitest';
import { type Account, accounts, DEMO_PASSWORD } from '../../sandbox/directory/accounts';
import { startSandbox } from '../../sandbox/server';
import { type Phone, startPhone } from './phone';
import { until } from './steps';

const sandbox = await startSandbox();
let phone = await startPhone(sandbox);

// Runs after each test, so a fault that no expectation there looks for still fails the test.
afterEach(() => expect([...phone.takeFaults(), ...sandbox.crashes()]).toEqual([]));
afterAll(async () => {
  phone.stop();
  await sandbox.close();
});

/**
 * Replaces the shared phone, which the hooks and signIn read anew whenever they run.
 */
async function start(disk?: Phone['disk']) {
  phone.stop();
  phone = await startPhone(sandbox, disk);
  phone.open('main');
}

/**
 * Returns once the biometrics question is answered, not once a screen has opened, so callers wait
 * for the screen they expect.
 */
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
