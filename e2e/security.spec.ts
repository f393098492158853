/*
 * Exercises the security pages: changing the password, the second factor, the biometric sensor and
 * the list of open sessions. openSecurity leads to a tab, and confirmWith fills in the password
 * dialog that the second factor and the closing of sessions share. Passwords are checked through
 * login_login, so counting those calls tells whether a check took place. Many steps make a call
 * fail or lose its answer and then demand that the screen shows what the server really holds.
 */
import type { Page } from '@playwright/test';
import { closeSession, sessionsOf } from '../sandbox/core/sessions';
import type { Who } from '../sandbox/directory/accounts';
import { answerPrompt, giveSensor, stayAway } from './support/biometrics';
import { accounts, DEMO_PASSWORD, expect, signIn, test } from './support/fixtures';
import { button, field } from './support/locators';
import { alertWith, storedSession, typeLogin } from './support/login';
import { openConfiguration } from './support/people';
import { press } from './support/presses';

const NEW_PASSWORD = 'Otra.clave.2027';
/**
 * Used as it is, this failure lasts until it is lifted; spread together with times, it ends after
 * that many calls.
 */
const BUSY_SERVER = { http: 502, error: null };

const dismiss = (page: Page, text: string) => alertWith(page, text).getByRole('button', { name: 'Aceptar' }).click();
const toast = (page: Page) => page.getByRole('status');
const confirmation = (page: Page) => page.getByRole('dialog', { name: 'Confirmar con contraseña' });

/**
 * The button is sought inside the dialog because alerts have an 'Aceptar' too. Nothing is awaited
 * afterwards, as a wrong password leaves the dialog open.
 */
async function confirmWith(page: Page, password = DEMO_PASSWORD) {
  await field(page, 'Su contraseña actual').fill(password);
  await confirmation(page).getByRole('button', { name: 'Aceptar' }).click();
}

async function openSecurity(page: Page, who: Who, tab = 'Contraseña') {
  await signIn(page, who);
  await openConfiguration(page, 'Seguridad');
  await page.getByRole('tab', { name: tab }).click();
}

test.describe('the password', () => {
  // The repetition equals the new password unless a test wants them to differ.
  async function change(page: Page, current: string, next: string, repeated = next) {
    await field(page, 'Contraseña actual').fill(current);
    await field(page, 'Nueva contraseña').fill(next);
    await field(page, 'Repetir contraseña').fill(repeated);
    await press(page, 'Cambiar contraseña');
  }

  test('is changed without touching the session, and then signs in', async ({ page, sandbox, newPhone }) => {
    await openSecurity(page, 'regular');
    // The list must match in number and order, so there is no 'Sensor' tab on a device that was
    // given no sensor.
    await expect(page.getByRole('tab')).toHaveText(['Contraseña', '2FA']);
    const session = await storedSession(page);
    await change(page, DEMO_PASSWORD, NEW_PASSWORD);
    await dismiss(page, 'Contraseña modificada correctamente');
    await expect(field(page, 'Contraseña actual')).toBeEmpty();
    await expect(button(page, 'Cambiar contraseña')).toBeDisabled();
    // The stored session is the same as before the change, so the phone stays signed in with it.
    expect(await storedSession(page)).toBe(session);
    // The one recorded login is the check of the current password, which asks neither to be
    // remembered nor to update the session.
    expect(sandbox.calls('login_login')).toMatchObject([{ params: { recordar: 'NUNCA', actualizarSession: 0 } }]);

    const other = await newPhone();
    await other.goto('/');
    await typeLogin(other, accounts.regular.email, NEW_PASSWORD);
    await expect(other.getByTestId('home')).toBeVisible();
  });

  test('stays as it is, and says why, after every kind of refusal', async ({ page, sandbox }) => {
    await openSecurity(page, 'regular');
    // In the third row the new password ends in a space and the repetition does not. They differ,
    // yet the space is what is told, so that rule comes before the comparison.
    for (const [current, next, repeated, told] of [
      [DEMO_PASSWORD, NEW_PASSWORD, 'Otra.clave.2028', 'deben coincidir'],
      [DEMO_PASSWORD, 'corta', 'corta', 'Requisitos: Entre 12 y 32'],
      [DEMO_PASSWORD, `${NEW_PASSWORD} `, NEW_PASSWORD, 'espacio'],
      ['equivocada', NEW_PASSWORD, NEW_PASSWORD, 'Contraseña actual incorrecta'],
    ] as const) {
      await change(page, current, next, repeated);
      await dismiss(page, told);
    }
    // Only the row with the wrong current password got as far as the server; the other three were
    // stopped in the form.
    expect(sandbox.calls('login_login')).toHaveLength(1);
    expect(sandbox.calls('login_updatePassword')).toEqual([]);

    sandbox.fail('login_updatePassword', BUSY_SERVER);
    await change(page, DEMO_PASSWORD, NEW_PASSWORD);
    await expect(toast(page)).toContainText('Se ha producido un error');
    // What was typed is kept, so the change can be tried again without filling in the form anew.
    await expect(field(page, 'Nueva contraseña')).toHaveValue(NEW_PASSWORD);
    await expect(button(page, 'Cambiar contraseña')).toBeEnabled();
  });

  test('that was changed without an answer is found so by the next press', async ({ page, sandbox }) => {
    await openSecurity(page, 'regular');
    // The server changes the password, but the app sees only a failed call.
    sandbox.loseAnswer('login_updatePassword');
    await change(page, DEMO_PASSWORD, NEW_PASSWORD);
    await expect(toast(page)).toBeVisible();
    // Asks for yet another password, so the old one is now simply wrong.
    await change(page, DEMO_PASSWORD, `${NEW_PASSWORD}b`);
    await dismiss(page, 'Contraseña actual incorrecta');
    await press(page, 'Volver');
    await button(page, 'Seguridad').click();
    // Asks for the password that is already in force and is told of success, even after the page
    // was left and opened again.
    await change(page, DEMO_PASSWORD, NEW_PASSWORD);
    await dismiss(page, 'Contraseña modificada correctamente');
  });
});

test.describe('the second factor', () => {
  const factor = (page: Page) => page.getByRole('switch', { name: 'Activar Doble Factor' });

  test('goes on and off, each time only with the password', async ({ page, sandbox }) => {
    await openSecurity(page, 'regular', '2FA');
    await factor(page).click();
    await confirmWith(page, 'equivocada');
    await dismiss(page, 'Login incorrecto');
    await expect(field(page, 'Su contraseña actual')).toHaveValue('equivocada');

    // An acceptance that arrives after the modal was closed starts nothing.
    const release = sandbox.hang('login_login');
    // The right password this time, with its answer held back.
    await confirmWith(page);
    // The refused check and the held one. Waiting for it makes sure that the cancellation comes
    // after the call has left.
    await expect.poll(() => sandbox.calls('login_login')).toHaveLength(2);
    await press(page, 'Cancelar');
    // Listening starts before the release, so the answer cannot slip by unnoticed.
    const answered = page.waitForResponse(/login_login/);
    release();
    await answered;
    await factor(page).click();
    // A fresh dialog: neither the earlier password nor its late acceptance carries over.
    await expect(field(page, 'Su contraseña actual')).toBeEmpty();
    expect(sandbox.calls('login_activarDobleFactor')).toEqual([]);

    await confirmWith(page);
    await expect(page.getByText('Aun no ha vinculado ningun dispositivo')).toBeVisible();
    await factor(page).click();
    await expect(confirmation(page)).toContainText('Para desactivar');
    await confirmWith(page);
    await expect(factor(page)).not.toBeChecked();
    // The switch alone could be ahead of the server, so the server is asked as well.
    await expect.poll(() => sandbox.callAs('regular', 'login_getDobleFactor')).toEqual({ dobleFactor: false });
    // Switched on once in the whole test, by the confirmation that was not cancelled.
    expect(sandbox.calls('login_activarDobleFactor')).toHaveLength(1);
  });

  test('shows what the server holds when calls fail', async ({ page, sandbox }) => {
    const mend = sandbox.fail('login_getDobleFactor', BUSY_SERVER);
    await openSecurity(page, 'secondFactor', '2FA');
    await expect(button(page, 'Volver a intentar')).toBeVisible();
    mend();
    await press(page, 'Volver a intentar');

    // Both failures are used up although the button is pressed only twice and the second press
    // succeeds, so the app repeats the call by itself.
    sandbox.fail('login_dobleFactorDesvincularDispositivo', { ...BUSY_SERVER, times: 2 });
    // The same text names the button and appears in the question that follows, so it serves for
    // both.
    const tablet = 'Desvincular "Tableta de la oficina"';
    await press(page, tablet);
    await dismiss(page, tablet);
    await expect(toast(page)).toContainText('Se ha producido un error');
    await press(page, tablet);
    await dismiss(page, tablet);
    await expect(page.getByText('Tableta de la oficina')).toBeHidden();

    sandbox.fail('login_desactivarDobleFactor', { error: 'Su organización lo exige', times: 1 });
    await factor(page).click();
    await confirmWith(page);
    // A reason given by the server is shown word for word, unlike the general message for a 502.
    await expect(toast(page)).toHaveText('Su organización lo exige');
    // The refused change puts the switch back on and keeps the linked device listed.
    await expect(factor(page)).toBeChecked();
    await expect(page.getByText('Móvil de Andrés')).toBeVisible();

    sandbox.loseAnswer('login_desactivarDobleFactor');
    // Counted beforehand, because the earlier steps have already read the state a number of times.
    const reads = sandbox.calls('login_getDobleFactor').length;
    await factor(page).click();
    await confirmWith(page);
    // After the lost answer the app has to read the state again. That read reveals that the factor
    // is off, although the call looked failed.
    await expect.poll(() => sandbox.calls('login_getDobleFactor')).toHaveLength(reads + 1);
    await expect(factor(page)).not.toBeChecked();
  });
});

test.describe('the sensor', () => {
  const sensor = (page: Page) => page.getByRole('switch', { name: 'Usar sensor biométrico' });
  // Gives null when the key is absent, so switching off must remove the setting and not store
  // 'false'.
  const storedSetting = (page: Page) => page.evaluate(() => localStorage.getItem('quelva:isActiveFingerprint'));

  test('guards the app as soon as it is switched on', async ({ page }) => {
    // The sensor is provided before signing in, so that it is there when the app looks for it.
    await giveSensor(page);
    await openSecurity(page, 'regular', 'Sensor');
    await sensor(page).click();
    await expect.poll(() => storedSetting(page)).toBe('true');
    await stayAway(page, 4);
    await expect(page.getByTestId('gate')).toBeVisible();
    // The gate covers the app, so the prompt has to be answered before the switch can be used
    // again.
    await answerPrompt(page, 'recognised');
    await sensor(page).click();
    await expect(sensor(page)).not.toBeChecked();
    await expect.poll(() => storedSetting(page)).toBeNull();
  });

  test('stays off on iOS until a PIN is chosen', async ({ page }) => {
    await giveSensor(page, 'ios');
    await openSecurity(page, 'regular', 'Sensor');
    await sensor(page).click();
    // Closing the dialog without choosing a PIN must leave neither the switch on nor a setting
    // stored.
    await page.getByRole('dialog').getByRole('button', { name: 'Cerrar' }).click();
    await expect(sensor(page)).not.toBeChecked();
    await expect.poll(() => storedSetting(page)).toBeNull();
  });
});

test.describe('open sessions', () => {
  const rows = (page: Page) => page.getByRole('group', { name: 'con ip' });

  test('closing one signs that phone out', async ({ page, newPhone }) => {
    const other = await newPhone();
    // Both phones use the same account, which gives the list its two sessions.
    await signIn(other, 'regular');
    await signIn(page, 'regular');
    await openConfiguration(page, 'Sesiones abiertas');
    await expect(page.getByText('Quelva App: 2')).toBeVisible();
    // A click needs exactly one match, so the current session's row must offer no 'Cerrar' of its
    // own.
    await rows(page).getByRole('button', { name: 'Cerrar' }).click();
    await expect(confirmation(page)).toContainText('¿Desea desconectar la sesión Quelva App con dirección IP');
    await confirmWith(page);
    await expect(rows(page)).toHaveText([/Sesión actual/]);
    await expect(page.getByText('Resumen')).toBeHidden();

    // The closed phone learns of it on coming back to the app, where it is told and sent to the
    // login.
    await stayAway(other, 0);
    await dismiss(other, 'Sesión caducada');
    await expect(other.getByTestId('login')).toBeVisible();

    // The password check has opened no session of its own.
    await page.reload();
    await openConfiguration(page, 'Sesiones abiertas');
    await expect(rows(page)).toHaveCount(1);
  });

  test('the checked ones are closed together, and one that fails stays listed', async ({ page, sandbox }) => {
    // Spoils the first reading of the list, so the way into the page goes through 'Volver a
    // intentar'.
    sandbox.fail('sessionsPersona_getSesionesDeIdPersona', { ...BUSY_SERVER, times: 1 });
    await signIn(page, 'manager');
    await openConfiguration(page, 'Sesiones abiertas', 'Volver a intentar');
    await expect(rows(page)).toHaveText([/Sesión actual/, /Web/, /Quelva App/, /Escritorio/, /Web/]);

    // A row's question that was cancelled is forgotten.
    await rows(page).nth(2).getByRole('button', { name: 'Cerrar' }).click();
    await press(page, 'Cancelar');
    const boxes = page.getByRole('checkbox', { name: 'Quelva Web' });
    // Collecting all boxes does not wait for them, so both must be present before the loop.
    await expect(boxes).toHaveCount(2);
    for (const box of await boxes.all()) await box.click();
    await press(page, 'Panel lateral');
    await press(page, 'Desconectar sesiones seleccionadas');
    // The question lists the checked sessions, not the row whose closing was cancelled above.
    await expect(confirmation(page)).toContainText('- Quelva Web con ip: 203.0.113.90');
    // Of the two closings one fails, so five rows become four and one 'Quelva Web' remains.
    sandbox.fail('sessionsPersona_cerrarSesionDePersona', { times: 1 });
    await confirmWith(page);
    await expect(toast(page)).toHaveText('Fallo de prueba');
    await expect(rows(page)).toHaveCount(4);
    await expect(rows(page).filter({ hasText: 'Quelva Web' })).toHaveCount(1);
    // The session that could not be closed stays listed but is no longer ticked.
    await expect(page.getByRole('checkbox', { checked: true })).toHaveCount(0);

    // Its closing gets through, but not the answer.
    sandbox.loseAnswer('sessionsPersona_cerrarSesionDePersona', { times: 1 });
    await rows(page).last().getByRole('button', { name: 'Cerrar' }).click();
    await confirmWith(page);
    // The row disappears although its call looked failed, because the session is gone on the
    // server.
    await expect(rows(page)).toHaveCount(3);

    // That device has signed out by itself since the list was read.
    const last = sessionsOf(sandbox.world, accounts.manager.idPersona).find(({ client }) => client !== 'App de Quelva');
    // Besides narrowing the type, this stops with a clear message if the earlier steps left
    // nothing to close.
    if (!last) throw new Error('No session is left to end');
    // Ended directly in the sandbox, so the page goes on listing a session that no longer exists.
    closeSession(sandbox.world, last);
    await rows(page).filter({ hasText: last.client }).getByRole('button', { name: 'Cerrar' }).click();
    await confirmWith(page);
    await expect(toast(page)).toHaveText('No existe la sesión');
    // The refusal is told, and yet the row goes: three rows become two.
    await expect(rows(page)).toHaveCount(2);
  });
});
