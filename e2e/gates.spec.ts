/*
 * Drives the lock screen of the app in a browser, with a simulated fingerprint sensor, and checks
 * when it appears, what it holds back and how it ends. A test first gives the page a sensor and a
 * session, then brings the gate by a reload or by a simulated absence, and answers the prompt. The
 * outcome is read from the page, from localStorage and from the simulated device under
 * window.quelva, which records whether a prompt is open and whether the app was closed. The iOS
 * group covers the PIN keypad that takes over when the sensor gives no answer.
 */
import type { Page } from '@playwright/test';
import type { OS } from '../src/platform/os';
import { answerPrompt, giveSensor, stayAway } from './support/biometrics';
import { accounts, DEMO_PASSWORD, expect, signIn, test } from './support/fixtures';
import { field, home } from './support/locators';
import { alertWith, storedSession, typeLogin } from './support/login';
import { openConfiguration } from './support/people';
import { press } from './support/presses';

const gate = (page: Page) => page.getByTestId('gate');
const isClosed = (page: Page) => page.evaluate(() => window.quelva.closeApp.closed);

/**
 * Signs in first and then writes the protection straight into localStorage, so the choice at
 * sign-in is skipped. No gate is up when this returns; the caller has to reload or stay away to
 * bring it.
 */
async function startProtected(page: Page, os?: OS) {
  await giveSensor(page, os);
  await signIn(page, 'regular');
  await page.evaluate(() =>
    Object.assign(localStorage, { 'quelva:isActiveFingerprint': 'true', 'quelva-secure:pinCode': '1234' }),
  );
}

async function typePin(page: Page, pin: string) {
  for (const digit of pin) await press(page, digit);
}

test('protection accepted at sign-in guards the next long absence, without a restart', async ({ page }) => {
  await giveSensor(page);
  await page.goto('/');
  await typeLogin(page, accounts.regular.email);
  await press(page, 'Usar datos biométricos');
  await expect(home(page)).toBeVisible();

  // An absence of 2 passes without a gate and one of 4 raises it, so the limit lies between the
  // two.
  await stayAway(page, 2);
  await expect(gate(page)).toBeHidden();
  await stayAway(page, 4);
  await expect(gate(page)).toBeVisible();
  await page.keyboard.press('Escape');

  // The system may bring a closed app back as it was.
  await answerPrompt(page, 'cancelled');
  await expect.poll(() => isClosed(page)).toBe(true);
  // Once the app has closed itself, even an absence of 0 must meet the gate again.
  await stayAway(page, 0);
  await expect(gate(page)).toBeVisible();
  await answerPrompt(page, 'recognised');
  await expect(gate(page)).toBeHidden();
});

test('the start shows nothing before the gate, not even the initial assistant', async ({ page, sandbox }) => {
  await startProtected(page);
  // Changed after the sign-in, so the refusal reaches the page with the reload.
  sandbox.person('regular').aceptaPoliticaPrivacidad = false;
  await page.reload();
  // Waits until the refusal is stored, because from then on the assistant has a reason to show.
  // Without this wait the splash could be seen merely because the data had not arrived. The \W+
  // spans the quotes and colon between key and value.
  await page.waitForFunction(() => /aceptaPoliticaPrivacidad\W+false/.test(localStorage['quelva:user']));
  await expect(page.getByTestId('splash')).toBeVisible();

  await answerPrompt(page, 'lockedBriefly');
  await alertWith(page, '30 segundos').getByRole('button').click();
  await expect.poll(() => isClosed(page)).toBe(true);
  await stayAway(page, 1);
  await answerPrompt(page, 'recognised');
  await expect(page.getByRole('heading', { name: 'Asistente inicial' })).toBeVisible();
});

test('alerts and toasts wait behind the gate', async ({ page, sandbox }) => {
  await startProtected(page);
  await openConfiguration(page, 'Cuentas vinculadas', 'Vincular nueva cuenta');
  await field(page, 'Email').fill(accounts.linked.email);
  await field(page, 'Contraseña').fill(DEMO_PASSWORD);
  // The answer to the linking is held until the gate is up, so that its message falls due behind
  // it.
  const release = sandbox.hang('personas_asociarOtraPersona');
  await press(page, 'Aceptar');
  sandbox.fail('apps_checkVersion');
  await stayAway(page, 4);
  release();

  await page.waitForFunction(() => localStorage['quelva:user'].includes('marta@marea'));
  await page.waitForFunction(() => window.quelva.biometrics.prompting);
  // The count is read once, without retrying, after the stored user proves that the answer was
  // handled and the prompt is open.
  expect(await page.getByRole('alertdialog').or(page.getByRole('status')).count()).toBe(0);
  await answerPrompt(page, 'recognised');
  await expect(alertWith(page, 'Cuenta asociada correctamente')).toBeVisible();
});

test('a prompt that the system cancels on leaving is asked again at the return', async ({ page }) => {
  await startProtected(page);
  await page.reload();
  // The optional chaining covers the moment after the reload when window.quelva does not exist
  // yet.
  await page.waitForFunction(() => window.quelva?.biometrics.prompting);
  // All three steps run in one call, so the cancellation surely falls between leaving and
  // returning. Such a cancellation must not close the app, unlike one given by the person.
  await page.evaluate(() => {
    window.quelva.appState.set('background');
    window.quelva.biometrics.answer('cancelled');
    window.quelva.appState.set('active');
  });
  await answerPrompt(page, 'recognised');
  await expect(home(page)).toBeVisible();
  expect(await isClosed(page)).toBe(false);
});

for (const [moment, bringGate] of [
  ['the start', (page: Page) => page.reload()],
  ['a return', (page: Page) => stayAway(page, 4)],
] as const) {
  test(`a broken sensor at ${moment} signs out`, async ({ page }) => {
    await startProtected(page);
    await bringGate(page);
    await answerPrompt(page, 'unavailable');
    await expect(page.getByTestId('login')).toBeVisible();
    await expect(gate(page)).toBeHidden();
    await expect.poll(() => storedSession(page)).toBeNull();
  });
}

test('a session that has expired withdraws the open prompt', async ({ page, sandbox }) => {
  await startProtected(page);
  sandbox.expireSessions('regular');
  await page.reload();
  await alertWith(page, 'Sesión caducada').getByRole('button').click();
  await expect.poll(() => storedSession(page)).toBeNull();
  // The prompt has to go without an answer, and its going must not count as a cancellation, which
  // would close the app.
  expect(await page.evaluate(() => window.quelva.biometrics.prompting)).toBeNull();
  expect(await isClosed(page)).toBe(false);
});

test.describe('on iOS', () => {
  test('a PIN is chosen with the protection, and stands in for a broken sensor', async ({ page }) => {
    await giveSensor(page, 'ios');
    await page.goto('/');
    await typeLogin(page, accounts.regular.email);
    await press(page, 'Usar datos biométricos');
    // Eight digits are a choice and its repetition: 1111 against 2222 fails, while 2580 typed
    // twice is accepted.
    await typePin(page, '11112222');
    await expect(page.getByText('Tus entradas no coincidieron')).toBeVisible();
    await typePin(page, '25802580');
    await expect(home(page)).toBeVisible();

    await stayAway(page, 4);
    await answerPrompt(page, 'unavailable');
    await typePin(page, '2580');
    await expect(gate(page)).toBeHidden();
  });

  test('five wrong PINs lock the keypad, also across restarts', async ({ page }) => {
    // Cancelling the sensor prompt after the reload leaves the keypad ready for typing.
    const restart = async () => {
      await page.reload();
      await answerPrompt(page, 'cancelled');
    };
    await startProtected(page, 'ios');
    await restart();
    // Three wrong PINs here and two after the restart make the five, so the count has to survive a
    // reload.
    await typePin(page, '0000'.repeat(3));
    await expect(page.getByText('Código PIN incorrecto')).toBeVisible();
    await restart();
    await typePin(page, '0000'.repeat(2));
    await expect(page.getByText('PIN incorrecto 5 veces.')).toBeVisible();
    await restart();
    await expect(page.getByRole('heading', { name: 'Bloqueado' })).toBeVisible();

    await stayAway(page, 1);
    await typePin(page, '1234');
    await expect(home(page)).toBeVisible();
  });

  test('a forgotten PIN is removed with the session', async ({ page }) => {
    await startProtected(page, 'ios');
    await stayAway(page, 4);
    await answerPrompt(page, 'cancelled');
    for (const button of ['¿Olvidó PIN?', 'Eliminar', 'Confirmar']) await press(page, button);
    await expect(page.getByTestId('login')).toBeVisible();
    await expect.poll(() => storedSession(page)).toBeNull();
    expect(await page.evaluate(() => localStorage.getItem('quelva-secure:pinCode'))).toBeNull();
  });
});
