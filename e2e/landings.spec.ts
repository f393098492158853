/*
 * Follows the links sent by e-mail into the app: a forgotten password, the activation of an
 * account and the invitation of a guest. A link is read from the sandbox's mails, then either
 * loaded as a page, which starts the app, or handed to the app while it runs. The tests fill in
 * names and password, tick the notices and press "Aceptar", which can send several calls in a row.
 * Failures and lost answers are planned before that press, and the sandbox's calls and records
 * then show which steps were repeated.
 */
import type { Page } from '@playwright/test';
import { demoInvitations } from '../sandbox/features/signIn/guestInvitations';
import { demoReminders } from '../sandbox/features/signIn/reminders';
import type { Sandbox } from '../sandbox/server';
import { accounts, expect, signIn, test } from './support/fixtures';
import { field, home } from './support/locators';
import { alertWith, storedSession } from './support/login';
import { press } from './support/presses';
import { openRoute } from './support/walk';

const NEW_PASSWORD = 'Otra.clave.2027';

/**
 * Takes the newest mail, so a person who was written to more than once gets the latest link.
 */
const linkFor = (sandbox: Sandbox, email: string) => sandbox.mails(email).at(-1)?.link ?? '';
/**
 * Delivers the link to the app that is already running. Going to the link with page.goto would
 * start the app anew and lose its screens.
 */
const receive = (page: Page, link: string) => page.evaluate((link) => window.quelva.linking.receive(link), link);
const tick = (page: Page, name: string) => page.getByRole('checkbox', { name }).click();

/**
 * The repetition defaults to whatever password was given, so one argument fills both fields alike
 * and a mismatch has to be asked for.
 */
async function typePassword(page: Page, password = NEW_PASSWORD, repetition = password) {
  await field(page, 'Nueva contraseña').fill(password);
  await field(page, 'Repetir contraseña').fill(repetition);
}

async function typeNames(page: Page) {
  await page.getByPlaceholder('Nombre').fill('Olivia');
  await page.getByPlaceholder('Introduzca su primer apellido').fill('Paz');
}

test('a forgotten password is replaced through the mailbox, and the person stays signed in', async ({ page }) => {
  await page.goto('/');
  await press(page, 'He olvidado mi contraseña');
  await expect(page.getByRole('heading', { name: 'He olvidado mi contraseña' })).toBeVisible();
  // The login screen has an Email field too, so last() takes the one of the screen opened after
  // it.
  await field(page, 'Email').last().fill(accounts.regular.email);
  await press(page, 'Aceptar');
  await expect(alertWith(page, 'Su solicitud ha sido tramitada')).toBeVisible();

  await page.goto('/mailbox');
  await page.getByRole('article').filter({ hasText: accounts.regular.email }).getByRole('link').click();
  await expect(page.getByPlaceholder('Nombre')).toHaveValue('Diego');
  await typePassword(page);
  await expect(page.getByRole('button', { name: 'Aceptar' })).toBeDisabled();
  await tick(page, 'Reconozco haber leído');

  // The first pair differs, and the second has 5 characters where at least 12 are needed. The
  // third differs as well, by its final space, yet the message about spaces is expected, so that
  // rule has to be reported before the one on equality.
  for (const [password, repetition, text] of [
    [NEW_PASSWORD, 'another', 'deben coincidir'],
    ['short', 'short', 'Requisitos: Entre 12 y 32'],
    [`${NEW_PASSWORD} `, NEW_PASSWORD, 'terminar con espacios'],
  ] as const) {
    await typePassword(page, password, repetition);
    await press(page, 'Aceptar');
    await alertWith(page, text).getByRole('button').click();
  }
  await typePassword(page);
  await press(page, 'Aceptar');
  await expect(home(page)).toBeVisible();
  // A reload drops what is only in memory, so home can show again only if the session was stored.
  await page.reload();
  await expect(home(page)).toBeVisible();
});

test('an activation that fails half way repeats only the step that failed', async ({ page, sandbox }) => {
  // The names are sent after the password. With this call failing once, the password is already
  // changed when the error shows.
  sandbox.fail('personas_cambiarDatosPersonales', { http: 502, error: null, times: 1 });
  await page.goto(linkFor(sandbox, accounts.invited.email));
  await expect(page.getByRole('heading', { name: 'Activación de cuenta' })).toBeVisible();
  await expect(page.getByPlaceholder('Nombre')).toHaveValue('');
  await typeNames(page);
  await typePassword(page);
  await tick(page, 'Reconozco haber leído');
  await press(page, 'Aceptar');
  await expect(page.getByRole('status')).toContainText('Se ha producido un error');
  await press(page, 'Aceptar');

  await expect.poll(() => sandbox.isOnline('invited')).toBe(true);
  // Two presses but one password change: the second press must resume at the names.
  expect(sandbox.calls('login_updatePassword')).toHaveLength(1);
  expect(sandbox.person('invited').nombre).toBe('Olivia');
});

test('an activation whose answers are lost goes on, and keeps the typed name', async ({ page, sandbox }) => {
  await page.goto(linkFor(sandbox, accounts.invited.email));
  await typeNames(page);
  await typePassword(page);
  await tick(page, 'Reconozco haber leído');

  // The change itself is carried out and only its answer is lost, so the app cannot tell success
  // from failure.
  sandbox.loseAnswer('login_updatePassword');
  // While this call is cut too, the app has no way to look up what became of the change, and can
  // only say that it may be done already.
  const reconnect = sandbox.cut('login_getDatosRecordatorioPassword');
  await press(page, 'Aceptar');
  await expect(page.getByRole('status')).toContainText('puede que ya esté hecho');
  // Nothing else could be sent any more.
  await expect(field(page, 'Nueva contraseña')).not.toBeEditable();
  reconnect();
  // The second step loses its answer as well. The app must still reach home, with one password
  // change and the typed names on record.
  sandbox.loseAnswer('personas_cambiarDatosPersonales');
  await press(page, 'Aceptar');

  await expect(home(page)).toBeVisible();
  expect(sandbox.calls('login_updatePassword')).toHaveLength(1);
  expect(sandbox.person('invited')).toMatchObject({ nombre: 'Olivia', apellido1: 'Paz' });
});

test('links that lead nowhere say why and return to the login screen', async ({ page, sandbox }) => {
  await page.goto('/');
  for (const [link, text] of [
    [linkFor(sandbox, sandbox.person(demoReminders.used).email), 'La solicitud ya ha sido usada'],
    [linkFor(sandbox, sandbox.person(demoReminders.expired).email), 'La solicitud se ha caducado'],
    ['quelvaapp://quelva?x=unknown', 'Error obteniendo los datos'],
    [linkFor(sandbox, demoInvitations.accepted), 'no existe o ya ha sido aceptada'],
    ['quelvaapp://quelva?idB64=unknown', 'no existe o ya ha sido aceptada'],
  ] as const) {
    // From the second round on, this also proves that the link before it led back to the login
    // screen. The check after the loop does the same for the last one.
    await expect(page.getByRole('button', { name: 'Acceder' })).toBeVisible();
    await receive(page, link);
    await alertWith(page, text).getByRole('button').click();
  }
  await expect(page.getByRole('button', { name: 'Acceder' })).toBeVisible();
});

test('a guest reads the notices, registers and is signed in', async ({ page, sandbox }) => {
  await page.goto(linkFor(sandbox, demoInvitations.open));
  await expect(page.getByText('te ha invitado al entorno Estudio Almendral en Quelva hace 2 días')).toBeVisible();
  await typeNames(page);
  await typePassword(page);
  await tick(page, 'Aviso legal');
  await expect(page.frameLocator('iframe').getByText('gestión de usuarios invitados')).toBeVisible();
  // This "Aceptar" belongs to the notice that ticking "Aviso legal" has opened, not to the
  // registration form.
  await press(page, 'Aceptar');
  await tick(page, 'Autorizo al tratamiento');
  // Two of the three boxes are ticked, which is not enough.
  await expect(page.getByRole('button', { name: 'Aceptar' })).toBeDisabled();
  await tick(page, 'Ver política de privacidad');

  // The first attempt is refused and may be repeated. The second is carried out but its answer is
  // lost, and the guest must get in all the same.
  sandbox.fail('chats_aceptarConversacionExterna', { http: 502, error: null, times: 1 });
  await press(page, 'Aceptar');
  await alertWith(page, 'error aceptando la invitación').getByRole('button').click();
  sandbox.loseAnswer('chats_aceptarConversacionExterna');
  await press(page, 'Aceptar');
  await expect(home(page)).toBeVisible();
  // Index 1 is the second attempt, which must carry the typed surname again after the failure.
  expect(sandbox.calls('chats_aceptarConversacionExterna')[1]?.params.apellidos).toBe('Paz');
});

test('a link asks a signed-in person before it ends the session, also at a cold start', async ({ page, sandbox }) => {
  const link = linkFor(sandbox, sandbox.person(demoReminders.valid).email);
  const question = alertWith(page, 'Ya se encuentra logueado');
  const { TOKEN } = await signIn(page, 'manager');

  // Without the stored record of the person, the session alone has to tell the starting app that
  // someone is signed in.
  await page.evaluate(() => localStorage.removeItem('quelva:user'));
  await page.goto(link);
  await question.getByRole('button', { name: 'Cancelar' }).click();
  await expect(home(page)).toBeVisible();
  expect(await storedSession(page)).toContain(TOKEN);

  await openRoute(page, 'newMessage');
  // An unsent message makes the question mention unsaved changes, which it must do before anything
  // is thrown away.
  await page.getByRole('textbox', { name: 'Asunto' }).fill('El plazo');
  await receive(page, link);
  await expect(question).toContainText('Hay cambios sin guardar');
  await question.getByRole('button', { name: 'Cerrar sesión' }).click();
  await typePassword(page);
  // The old session ends when the person agrees, before the new password is sent.
  expect(await storedSession(page)).toBeNull();
  await tick(page, 'Reconozco haber leído');
  // Pressed once more in the e-mail, the link leaves what was typed.
  await receive(page, link);
  // Nothing is typed again after the second link, so this succeeds only if passwords and tick are
  // still there.
  await press(page, 'Aceptar');
  await expect.poll(() => sandbox.isOnline(demoReminders.valid)).toBe(true);
  await page.reload();
  await expect(home(page)).toBeVisible();
});
