/*
 * Drives the login screen and the app's start in a browser, against a sandbox whose calls can be
 * counted, failed, cut or held. The first two groups open the app and type their credentials. The
 * third signs in through a fixture, changes the sandbox or the browser's storage, and starts the
 * app again to see how it treats what was kept. A fault or a held answer has to be in place before
 * the action that makes the call, and a count of earlier calls is taken before the new start.
 */
import type { Page } from '@playwright/test';
import { releases } from '../sandbox/features/app';
import { challenge } from '../sandbox/features/signIn/secondFactor';
import { accounts, DEMO_PASSWORD, expect, seedSession, signIn, test } from './support/fixtures';
import { field, home } from './support/locators';
import { alertWith, storedSession, typeLogin } from './support/login';
import { press } from './support/presses';

const RECORD = 'personas_getDatosPersonaDeIdPersona';
const TOKEN_FIELD = 'TOKEN para el login';

const assistant = (page: Page) => page.getByRole('heading', { name: 'Asistente inicial' });

test.describe('a first sign-in', () => {
  test.beforeEach(({ page }) => page.goto('/'));

  for (const account of ['manager', 'regular', 'readOnly', 'guest'] as const) {
    test(`takes the ${account} home`, async ({ page, sandbox }) => {
      // The address goes in with a leading space and in capitals, the password with a trailing
      // space. The login must succeed all the same, and the call must carry the address just as
      // the account holds it.
      await typeLogin(page, ` ${accounts[account].email.toUpperCase()}`, `${DEMO_PASSWORD} `);
      await expect(home(page)).toBeVisible();
      expect(sandbox.calls('login_login')[0]?.params.login).toBe(accounts[account].email);
      // Polled, because the home can be on show before the sandbox counts the person as online.
      await expect.poll(() => sandbox.isOnline(account)).toBe(true);
    });
  }

  test('takes a newcomer to the initial assistant', async ({ page }) => {
    await typeLogin(page, accounts.newcomer.email);
    await expect(assistant(page)).toBeVisible();
  });

  test('tells each refusal once and keeps what was typed', async ({ page, sandbox }) => {
    await field(page, 'Email').fill('diego');
    await press(page, 'Acceder');
    // Given a list, toHaveText also checks number and order: one alert for the malformed address,
    // one for the empty password. The form stops there, so no login call may have gone out.
    await expect(page.getByRole('alert')).toHaveText(['Debe introducir un email válido', 'Campo requerido']);
    expect(sandbox.calls('login_login')).toEqual([]);

    for (const [email, password, text] of [
      [accounts.regular.email, 'wrong', 'Login incorrecto'],
      [accounts.blocked.email, DEMO_PASSWORD, 'Su cuenta está bloqueada'],
      [accounts.deregistered.email, DEMO_PASSWORD, 'No puede acceder a la aplicación'],
    ] as const) {
      await typeLogin(page, email, password);
      await expect(alertWith(page, text)).toBeVisible();
      // A visible alert does not rule out the same text elsewhere on the screen, so the matches
      // are counted too. count() does not wait, which is why it follows the expectation that does.
      expect(await page.getByText(text).count()).toBe(1);
      await press(page, 'Aceptar');
      await expect(field(page, 'Contraseña')).toHaveValue(password);
    }
    expect(await storedSession(page)).toBeNull();
  });

  test('survives a server that is down, and repeats only the step that failed', async ({ page, sandbox }) => {
    // Three attempts meet three outcomes: the first loses the login call, the second logs in but
    // fails on the record, the third needs only the record. That makes two login calls; a third
    // would mean that the finished step was repeated.
    sandbox.cut('login_login', { times: 1 });
    sandbox.fail(RECORD, { http: 502, error: null, times: 1 });
    await typeLogin(page, accounts.regular.email);
    await alertWith(page, 'Error de red').getByRole('button').click();
    await press(page, 'Acceder');
    await alertWith(page, 'Se ha producido un error').getByRole('button').click();
    await press(page, 'Acceder');
    await expect(home(page)).toBeVisible();
    expect(sandbox.calls('login_login')).toHaveLength(2);
  });

  test('asks for a reminder, and never tells whether the address has an account', async ({ page, sandbox }) => {
    const askFor = async (email: string) => {
      // last() takes the reminder's own field if the login's Email is still in the page as well.
      await field(page, 'Email').last().fill(email);
      await press(page, 'Aceptar');
    };
    await press(page, 'He olvidado mi contraseña');
    await expect(page.getByRole('heading', { name: 'He olvidado mi contraseña' })).toBeVisible();
    for (const fault of [
      { http: 502, error: null },
      { http: 500, error: 'Error ejecutando el SQL' },
    ]) {
      sandbox.fail('login_recordarPassword_Email', { ...fault, times: 1 });
      await askFor(accounts.regular.email);
      await alertWith(page, 'Se ha producido un error').getByRole('button').click();
      // The next round expects the same text, so this alert must be gone first, or the old one
      // could be taken for the new.
      await expect(page.getByRole('alertdialog')).toBeHidden();
    }

    // Without a limit of times the refusal holds for the rest of the test. The person must read
    // the same confirmation as for a known address, and the absence of the real reason is checked
    // only once that confirmation is up.
    sandbox.fail('login_recordarPassword_Email', { error: 'No existe la persona' });
    await askFor('nadie@almendral.example');
    await expect(alertWith(page, 'Su solicitud ha sido tramitada')).toBeVisible();
    expect(await page.getByText('No existe la persona').count()).toBe(0);
    await press(page, 'Aceptar');
    await expect(page.getByRole('button', { name: 'Acceder' })).toBeVisible();
  });
});

test.describe('the second factor', () => {
  const { email, idPersona } = accounts.secondFactor;

  test.beforeEach(async ({ page }) => {
    await page.goto('/');
    await typeLogin(page, email);
    await expect(field(page, TOKEN_FIELD)).toBeVisible();
  });

  test('is typed; a wrong one starts over', async ({ page, sandbox }) => {
    // The password alone must not leave a session behind; the token is still owed.
    expect(await storedSession(page)).toBeNull();
    await field(page, TOKEN_FIELD).fill('0');
    await press(page, 'Acceder');
    await alertWith(page, 'Login incorrecto').getByRole('button').click();
    // Unlike a refused password, which stays in its field, a refused token brings back the login
    // with the password emptied.
    await expect(field(page, 'Contraseña')).toHaveValue('');

    await typeLogin(page, email);
    // Looked up after the second login, so that a challenge made by that login is the one
    // answered.
    await field(page, TOKEN_FIELD).fill(challenge(sandbox.world, idPersona).code);
    await field(page, TOKEN_FIELD).press('Enter');
    await expect(home(page)).toBeVisible();
  });

  test('comes by mail', async ({ page, sandbox }) => {
    await press(page, 'Solicitar TOKEN por email');
    await alertWith(page, 'Se le ha enviado el TOKEN').getByRole('button').click();
    await field(page, TOKEN_FIELD).fill(sandbox.mails(email).at(-1)?.code ?? '');
    await press(page, 'Acceder');
    await expect(home(page)).toBeVisible();
  });

  test('is scanned, once the camera is allowed', async ({ page, sandbox }) => {
    // The permission is changed inside the running page, so the next press meets it without a
    // reload. A blocked camera leads to the settings, and granting it afterwards must be enough to
    // scan.
    await page.evaluate(() => Object.assign(window.quelva.permissions.results, { camera: 'blocked' }));
    await press(page, 'Escanear QR');
    await press(page, 'Abrir ajustes');
    await expect.poll(() => page.evaluate(() => window.quelva.linking.opened)).toEqual(['app-settings:']);

    await page.evaluate(() => Object.assign(window.quelva.permissions.results, { camera: 'granted' }));
    await press(page, 'Escanear QR');
    // The codes are shown only once the video plays; earlier there might be no scanner listening.
    await expect(page.locator('video')).toHaveJSProperty('paused', false);
    const { code } = challenge(sandbox.world, idPersona);
    // Three readings arrive in a row. The empty one must be passed over and the one after the code
    // ignored, so the field ends with the code.
    await page.evaluate((code) => ['', code, 'another'].forEach(window.quelva.qrCamera.show), code);
    await expect(field(page, TOKEN_FIELD)).toHaveValue(code);
    await press(page, 'Acceder');
    await expect(home(page)).toBeVisible();
  });
});

test.describe('a return with a cached record', () => {
  test.beforeEach(({ page }) => signIn(page, 'regular'));

  test('shows the home before any answer, and the assistant if the fresh record asks', async ({ page, sandbox }) => {
    sandbox.person('regular').aceptaPoliticaPrivacidad = false;
    // With every call held, the home can only come from what is stored. Releasing them brings the
    // changed record, which sends the person to the assistant.
    const answer = sandbox.hang('*');
    await page.reload();
    await expect(home(page)).toBeVisible();
    answer();
    await expect(assistant(page)).toBeVisible();
  });

  test('stays in while the server is down', async ({ page, sandbox }) => {
    sandbox.fail('*', { http: 502, error: null });
    const before = sandbox.calls('formatParams').length;
    await page.reload();
    // A missing dialog proves nothing until calls have failed. With 10 calls before, this waits
    // for at least 14.
    await expect.poll(() => sandbox.calls('formatParams').length).toBeGreaterThan(before + 3);
    await expect(home(page)).toBeVisible();
    await expect(page.getByRole('alertdialog')).toBeHidden();
  });

  test('ends an expired session but keeps its drafts', async ({ page, sandbox }) => {
    // Written straight into the storage, as a JSON string with its quotes. Ending the session must
    // remove the session alone and leave this value untouched through the next login.
    await page.evaluate(() => localStorage.setItem('quelva:unsent.draft.2.1', '"half a letter"'));
    sandbox.expireSessions('regular');
    await page.reload();
    await alertWith(page, 'Sesión caducada').getByRole('button').click();
    await expect.poll(() => storedSession(page)).toBeNull();
    await typeLogin(page, accounts.regular.email);
    await expect(home(page)).toBeVisible();
    await expect(page.getByRole('alertdialog')).toBeHidden();
    expect(await page.evaluate(() => localStorage.getItem('quelva:unsent.draft.2.1'))).toBe('"half a letter"');
  });

  test('still obeys a deprecated version', async ({ page, sandbox }) => {
    Object.assign(releases(sandbox.world), { latest: '99.0.0', oldestAllowed: '99.0.0' });
    await page.reload();
    await alertWith(page, 'hasta que actualice').getByRole('button').click();
    await expect.poll(() => page.evaluate(() => window.quelva.closeApp.closed)).toBe(true);
    // Closing only sets a flag here, so the page lives on. Coming back to the foreground must
    // raise the alert again.
    await page.evaluate(() => (['background', 'active'] as const).forEach(window.quelva.appState.set));
    await expect(alertWith(page, 'hasta que actualice')).toBeVisible();
  });

  test("does not use another person's record", async ({ page, sandbox }) => {
    // The session is now the manager's while the cached record is still the regular's. The start
    // has to wait for the server instead of showing that record.
    await seedSession(page, 'manager');
    const answer = sandbox.hang('login_isValidTOKEN');
    const checks = sandbox.calls('login_isValidTOKEN').length;
    await page.goto('/');
    // The splash counts as proof only when the token check is under way and held; before that, it
    // could be just the first moment of any start.
    await expect.poll(() => sandbox.calls('login_isValidTOKEN').length).toBeGreaterThan(checks);
    await expect(page.getByTestId('splash')).toBeVisible();
    answer();
    await expect(home(page)).toBeVisible();
  });

  test('finishes a sign-out that a restart interrupted', async ({ page }) => {
    // The mark left by a sign-out that did not get to its end. The next start must erase the
    // session and show the login.
    await page.evaluate(() => localStorage.setItem('quelva:needDestroy', '1'));
    await page.reload();
    await expect(page.getByTestId('login')).toBeVisible();
    expect(await storedSession(page)).toBeNull();
  });
});

test('a return without a cached record offers to try each failed step again', async ({ page, sandbox }) => {
  await seedSession(page);
  // The cut lasts until reconnect() is called, while the record fails once. The first retry
  // therefore passes the token check and stops at the record, and the second reaches the home.
  const reconnect = sandbox.cut('login_isValidTOKEN');
  sandbox.fail(RECORD, { http: 502, error: null, times: 1 });
  await page.goto('/');
  await expect(alertWith(page, 'Error de red')).toBeVisible();
  reconnect();
  await press(page, 'Volver a intentar');
  await alertWith(page, 'Se ha producido un error').getByRole('button', { name: 'Volver a intentar' }).click();
  await expect(home(page)).toBeVisible();
});
