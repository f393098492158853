import type { Page } from '@playwright/test';
import { accounts, expect, signIn, test } from './support/fixtures';
import { leaveAndReturn } from './support/session';

const PRESENCE = 'personas_cambiarEstadoPersona_Conectado';
const IDLE = 'personas_cambiarEstadoPersona_Inactivo';
const REPORT = 'error_enviarInformeDeError';

const setOnline = (page: Page, online: boolean) =>
  page.evaluate((is) => window.quelva.network.set({ isConnected: is, isInternetReachable: is }), online);

test('a call travels wrapped, with the credentials and a transaction id inside', async ({ page, sandbox }) => {
  const { TOKEN, SESSION_ID } = await signIn(page);
  await expect.poll(() => sandbox.calls(PRESENCE)).toHaveLength(1);
  const [call] = sandbox.calls(PRESENCE);
  const idPersona = String(accounts.regular.idPersona);
  expect(call?.body).toEqual({ idPersona, TOKEN, _formatParams: expect.anything() });
  expect(call?.params).toMatchObject({
    SESSION_ID,
    interno: '1',
    transactionID: expect.stringMatching(/^movil-.+_\d+$/),
  });
  expect(sandbox.calls('apps_checkVersion')[0]?.params.appId).toBe('QuelvaApp.android');
  expect(new URL(page.url()).pathname).toBe('/');
});

test('a refused call shows its text and is reported once, without secrets', async ({ page, sandbox }) => {
  const { TOKEN, SESSION_ID } = await signIn(page);
  sandbox.fail(IDLE, { error: 'Hoy <no> se puede' });
  await leaveAndReturn(page);
  await expect(page.getByText('Hoy <no> se puede')).toBeVisible();
  await expect(page.getByText('Hoy <no> se puede')).toBeHidden();

  const reports = sandbox.calls(REPORT).map(({ params: { TOKEN: _, SESSION_ID: __, ...report } }) => report);
  expect(reports).toMatchObject([{ paramsWS: IDLE, errorStr: 'Hoy <no> se puede', email: accounts.regular.email }]);
  for (const secret of [TOKEN, SESSION_ID, '_formatParams']) expect(JSON.stringify(reports)).not.toContain(secret);
});

test('an expired session is told once and ends at the login screen, keeping the drafts', async ({ page, sandbox }) => {
  await signIn(page);
  const draft = `quelva:unsent.draft.${accounts.regular.idPersona}.a`;
  await page.evaluate((key) => localStorage.setItem(key, '{}'), draft);
  sandbox.expireSessions('regular');
  await leaveAndReturn(page);
  await expect(page.getByRole('alertdialog')).toHaveText(/Sesión caducada/);
  await page.getByRole('button', { name: 'Aceptar' }).click();
  await expect(page.getByTestId('login')).toBeVisible();
  await expect.poll(() => sandbox.calls('salir')).toHaveLength(1);
  await expect(page.getByRole('alertdialog')).toBeHidden();
  await expect.poll(() => page.evaluate(() => Object.keys(localStorage))).toEqual([draft]);
});

test('a session check without an answer signs nobody out', async ({ page, sandbox }) => {
  await signIn(page);
  await expect.poll(() => sandbox.calls(PRESENCE)).toHaveLength(1);
  const before = sandbox.calls('login_isValidTOKEN').length;
  sandbox.fail(IDLE, { error: 'TOKEN inválido' });
  sandbox.cut('login_isValidTOKEN');
  // A second check can start only after the first has ended without signing out.
  await expect(async () => {
    await leaveAndReturn(page);
    expect(sandbox.calls('login_isValidTOKEN').length).toBeGreaterThan(before + 1);
  }).toPass({ intervals: [700] });
  await expect(page.getByTestId('home')).toBeVisible();
  await expect(page.getByRole('alertdialog')).toBeHidden();
});

for (const side of ['network', 'server'] as const) {
  test(`a socket dropped by the ${side} comes back and resumes`, async ({ page, sandbox }) => {
    await signIn(page);
    sandbox.dropSockets(side);
    await expect.poll(() => sandbox.emitted('iniSocket').length).toBeGreaterThan(1);
    const [first, ...later] = sandbox.emitted('iniSocket');
    expect(first).toMatchObject({ reanudarSesion: 0 });
    // A slow phone may need a second try.
    expect(later.every((one) => one.reanudarSesion === 1 && !('TOKEN' in one))).toBe(true);

    const reads = () => sandbox.calls('personas_getDatosPersonaDeIdPersona').length;
    const before = reads();
    sandbox.push('regular', {
      tipo: 'persona',
      subtipo: 'recargarUsuario',
      data: { idPersona: accounts.regular.idPersona },
    });
    await expect.poll(reads).toBeGreaterThan(before);
  });
}

test('the offline banner waits four seconds, ignores a short gap and goes at once', async ({ page }) => {
  await page.clock.install();
  await signIn(page);
  await page.clock.pauseAt((await page.evaluate(() => Date.now())) + 10_000);
  const banner = page.getByTestId('network-banner');
  // Each step ends with a round trip to the page, in which React runs the effects that start the next timer.
  const pass = async (...steps: number[]) => {
    for (const ms of steps) await page.clock.runFor(ms);
  };

  await setOnline(page, false);
  await pass(2900);
  await setOnline(page, true);
  await pass(3000, 3000);
  await expect(banner).toBeHidden();

  await setOnline(page, false);
  await pass(3000, 900);
  await expect(banner).toBeHidden();
  await pass(200);
  await expect(banner).toHaveText(/Compruebe si tiene conexión a Internet/);
  await setOnline(page, true);
  await expect(banner).toBeHidden();
});

test('a call that fails while the phone is offline brings the network alert, not a toast', async ({
  page,
  sandbox,
}) => {
  await signIn(page);
  await page.context().setOffline(true);
  await leaveAndReturn(page);
  await expect(page.getByText('Error de red')).toBeVisible();
  await expect(page.getByText('Network Error')).toBeHidden();
  await page.getByText('Error de red').click();
  await expect(page.getByText('Error de red')).toBeHidden();
  expect(sandbox.calls(REPORT)).toEqual([]);
});
