/*
 * Opens the app's screens on one phone against one sandbox server, presses some of their controls
 * if asked to, and fails on reported faults and crashes. While the file loads, it fetches the
 * records that some screens need as parameters. The tests share the phone and depend on their
 * order: signed-out screens, sign-in, the screens behind it, then upload, push, restart and
 * newcomer. The gallery sections come last, on the phone that those tests leave.
 */
import { randomBytes } from 'node:crypto';
import { readdirSync } from 'node:fs';
import { afterAll, afterEach, describe, expect, test, vi } from 'vitest';
import type { RouteName, RouteParams } from '@/core/navigation/params';
import type { PersonRecord } from '@/core/records';
import type { ChartData, TeamRecord } from '@/features/people/records';
import { type Account, accounts, DEMO_PASSWORD } from '../../sandbox/directory/accounts';
import { demoInvitations } from '../../sandbox/features/signIn/guestInvitations';
import { demoReminders } from '../../sandbox/features/signIn/reminders';
import { startSandbox } from '../../sandbox/server';
import { PICKED } from './files';
import { type Phone, startPhone } from './phone';
import { type View, within } from './views';

const sandbox = await startSandbox();
let phone = await startPhone(sandbox);

afterEach(() => expect([...phone.takeFaults(), ...sandbox.crashes()]).toEqual([]));
afterAll(async () => {
  phone.stop();
  await sandbox.close();
});

/**
 * Any truthy result ends the wait, so a bare length can serve as the condition. After 15 seconds
 * it throws, which fails the test.
 */
const until = (holds: () => unknown) => vi.waitUntil(holds, { timeout: 15_000, interval: 20 });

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

const ask = <Answer>(method: string, params = {}) => sandbox.callAs<Answer>('manager', method, params);
/**
 * The cast only satisfies the type check and verifies nothing: the manager must have at least one
 * team in the sandbox.
 */
const [team] = (await ask<TeamRecord[]>('equipos_getEquiposDePersona')) as [TeamRecord];
const person = await ask<PersonRecord>('personas_getDatosPersonaDeIdPersona', {
  idOtraPersona: accounts.regular.idPersona,
});
/**
 * Reads the first mail listed for the address, so the sandbox must already hold one when params is
 * built.
 */
const linkTo = (email: string) => new URL(sandbox.mails(email)[0]?.link ?? '');
const keyFor = (who: number) => linkTo(sandbox.person(who).email).searchParams.get('x') ?? '';
const landing = { handleDoLoginAfterActiveAccount() {} };
const html = '<p>Hola, <b>equipo</b>: <a href="https://example.org">el plan</a></p>';

/**
 * Keeps only the screens whose parameters may not be undefined. For the others the key becomes
 * never, which drops them from the type.
 */
type NeedsParams = { [Name in RouteName as undefined extends RouteParams[Name] ? never : Name]: RouteParams[Name] };

/** The type check asks for a row here as soon as a screen declares parameters that it cannot do without. */
const params: Partial<NeedsParams> = {
  activeUserAccount: { ...landing, x: keyFor(demoReminders.activation), y: '1' },
  recoverPassword: { ...landing, x: keyFor(demoReminders.valid) },
  quelvaInvitation: { ...landing, idB64: linkTo(demoInvitations.open).pathname.split('/').at(-1) ?? '' },
  scanner: { setQRCode() {} },
  team: { team },
  deleteTeam: { team },
  userInfo: { currentUser: person },
  organizationChart: { dataOrganigrama: await ask<ChartData>('organigramas_getOrganigramaDePersona') },
  imagePreview: { file: { idFichero: '1', nombre: 'obra.jpg' }, urlImage: `${sandbox.url}/todayLowPhoto` },
  textEditor: { initHTML: html, canMention: true, canAddImages: true, onClose() {} },
  webViewContent: { text: html },
};

const SIGNED_OUT = ['login', 'passwordReset', 'activeUserAccount', 'recoverPassword', 'quelvaInvitation'];
/**
 * Screens that the visits from home leave out: the signed-out ones are opened from the login, and
 * the newcomer's test reaches the assistant.
 */
const ELSEWHERE = [...SIGNED_OUT, 'initialAssistant'];
/**
 * The names come from the phone itself, so a newly added screen is visited without being listed
 * here.
 */
const built = Object.keys(phone.screens) as RouteName[];

const isControl = ({ props }: View) => props.accessible && props.focusable && !props.accessibilityState?.disabled;

/**
 * When the variable is unset this is 0: each screen is still opened and checked once, but nothing
 * is pressed.
 */
const PRESSES = Number(process.env.QUELVA_WALK_PRESSES ?? 0);

/** Opens a screen, and anew before the press of each of its first controls. Alerts are left unanswered. */
async function pressEach(open: () => Promise<View[]>) {
  // Each call opens the screen again, so a press never uses a view from an earlier opening. With
  // PRESSES at 2 and three labels, the screen opens three times: once to collect the labels and
  // once before each press.
  const controls = async () => (await open()).filter(isControl);
  // Controls that share a label count once, and the first of them is the one pressed.
  const labels = new Set((await controls()).map(phone.labelOf));
  for (const label of [...labels].slice(0, PRESSES)) {
    const control = (await controls()).find((view) => phone.labelOf(view) === label);
    // An earlier press may have removed the control, in which case this label is passed over.
    if (control) phone.press(control);
    await phone.settle();
  }
}

/**
 * Takes the base first and returns the function that test.each calls with each screen name.
 */
const visit = (base: 'login' | 'home') => (name: RouteName) =>
  pressEach(async () => {
    // A screen that fails to load only offers to try again, so its code is loaded here, where the error shows.
    if (name !== 'home' && name !== 'splash') await phone.screens[name]?.();
    // Resetting first clears what an earlier opening or press left on the stack. The base is then
    // already in place, so only other screens are pushed.
    phone.navigation.resetTo(base);
    if (name !== base) phone.navigation.push(name as never, params[name as keyof NeedsParams] as never);
    await phone.settle();
    const route = phone.navigation.getStackRoutes().at(-1);
    expect(route?.name).toBe(name);
    // Counts only the views of the top route, so the base beneath cannot make an empty screen
    // pass.
    const shown = within(phone.views().filter((view) => view.props.screenId === route?.key));
    expect(shown.length).toBeGreaterThan(0);
    return shown;
  });

describe('the app', () => {
  test('starts at the login', async () => {
    phone.open('main');
    await until(() => phone.has('login'));
  });

  test.each(SIGNED_OUT as RouteName[])('opens %s', visit('login'));

  test('signs in and announces its socket', async () => {
    // The visits before this one leave another screen on top, while signIn waits for the login.
    phone.navigation.resetTo('login');
    await signIn('manager');
    await until(() => phone.has('home') && sandbox.isOnline('manager'));
  });

  test('hears what the server pushes', async () => {
    sandbox.person('manager').nombre = 'Martina';
    sandbox.push('manager', { tipo: 'persona', subtipo: 'recargarUsuario', data: accounts.manager });
    await until(() => phone.getStore().getState().user.user?.nombre === 'Martina');
  });

  test.each(['home' as const, ...built.filter((name) => !ELSEWHERE.includes(name))])('opens %s', visit('home'));

  // Both ways of uploading must return the same content: 3000 random bytes go through the picker
  // to the server, come back into a new file, and are compared as 4000 base64 characters.
  test.each([false, true])('uploads a picked picture and downloads it again (big: %s)', async (isBigFile) => {
    const bytes = randomBytes(3000);
    phone.disk.files.set(PICKED, bytes);
    const [picked] = await phone.imagePicker.pickFromLibrary({ maxSize: 600 });
    if (!picked) throw new Error('Nothing was picked');
    const upload = phone.uploadFile({ file: picked, isBigFile, tipoFichero: 1, idLlamada: 1, transactionID: 'a1' });
    const outcome = await phone.getStore().dispatch(upload);
    expect(outcome).toMatchObject({ ok: true, data: { originalFileName: 'año 1.jpg' } });
    const to = `${phone.files.documents}/copia de año 1.jpg`;
    // The check of outcome.ok is there for the type, since the expectation above has already
    // failed if the upload did not succeed.
    await phone.files.download({ url: String(outcome.ok && outcome.data.urlFileTMP), to });
    expect(await phone.files.read(to, 'base64')).toBe(bytes.toString('base64'));
    if (isBigFile) {
      // For the big upload the first notice must belong to a foreground service and the last must
      // carry the transactionID given above.
      expect(phone.notices[0]).toMatchObject({ android: { asForegroundService: true } });
      expect(phone.notices.at(-1)).toMatchObject({ id: 'a1' });
    }
  });

  // The app swallows every failure of Firebase and of its notices, so only what arrives tells that they work.
  test('tells analytics of its screens and shows a push', async () => {
    expect(phone.events).toContain('screen_view');
    phone.receivePush({ data: { payload: JSON.stringify({ category: 1, title: 'Marta', body: 'Hola' }) } });
    await until(() => phone.notices.some(({ body }) => body === 'Hola'));
  });

  test('keeps the session over a restart', async () => {
    // The disk is all that the new phone takes over from the old one, so the session must be read
    // back from it.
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

// The folder is read relative to the working directory while the tests are declared, so each entry
// in it gets its own test.
test.each(readdirSync('gallery/sections'))('the gallery shows %s', (section) =>
  pressEach(async () => {
    // The random number makes the parameters differ between openings of the same section.
    phone.open('gallery', { section, opening: Math.random() });
    await phone.settle();
    return phone.views();
  }),
);
