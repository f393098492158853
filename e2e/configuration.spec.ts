import type { Page } from '@playwright/test';
import { leaveFiles, storedFiles, storedKeys } from './support/disk';
import { accounts, expect, signIn, test } from './support/fixtures';
import { button } from './support/locators';
import { openConfiguration } from './support/people';
import { pressInAlert } from './support/presses';

const CARD = 'tarjetasContacto_getTarjetaContactoActiva';
const DELETE_FILES = 'Eliminar archivos de Quelva del dispositivo';

const openedOutside = (page: Page) => page.evaluate(() => window.quelva.linking.opened);

async function waitForTodaysPicture(page: Page) {
  await expect.poll(() => storedFiles(page)).toEqual([expect.stringMatching(/^FONDO_QUELVA_[\d-]{10}\.jpeg$/)]);
  return (await storedFiles(page))[0];
}

const BY_RIGHT = ['Estado personal', 'Tarjeta de contacto', 'Configurar tarjetas de contacto', 'Mi nómina'];

for (const [who, offered] of [
  ['manager', BY_RIGHT],
  ['readOnly', ['Tarjeta de contacto', 'Mi nómina']],
  ['guest', ['Estado personal', 'Mi nómina']],
  ['linked', ['Estado personal', 'Tarjeta de contacto']],
] as [keyof typeof accounts, string[]][]) {
  test(`the hub offers the ${who} account what it may use`, async ({ page }) => {
    await signIn(page, who);
    await openConfiguration(page);
    await expect(page.getByText(accounts[who].email)).toBeVisible();
    for (const name of BY_RIGHT) await expect(button(page, name)).toHaveCount(Number(offered.includes(name)));
  });
}

test('the hub follows a change of the own record that is made elsewhere', async ({ page, sandbox }) => {
  await signIn(page);
  await openConfiguration(page);
  sandbox.person('regular').email = 'o&#39;navarro@almendral.example';
  await sandbox.callAs('regular', 'personas_cambiarDatosPersonales', { nombre: 'Santiago', apellido1: 'Navarro' });
  await expect(page.getByRole('heading', { name: 'Santiago Navarro' })).toBeVisible();
  await expect(page.getByText("o'navarro@almendral.example")).toBeVisible();
});

test('signing out asks first, and leaves nothing on the device or the server', async ({ page, sandbox }) => {
  const { TOKEN, idPersona } = await signIn(page);
  await waitForTodaysPicture(page);
  for (const folder of ['ImagePicker', 'ImageManipulator']) await leaveFiles(page, ['foto.jpeg'], `cache/${folder}`);
  await openConfiguration(page, 'Cerrar sesión');
  await pressInAlert(page, 'Cancelar');
  expect(await page.evaluate(() => localStorage.getItem('quelva:needDestroy'))).toBeNull();

  await button(page, 'Cerrar sesión').click();
  await pressInAlert(page, 'Aceptar');
  await expect.poll(() => sandbox.calls('salir')).toHaveLength(1);
  await expect.poll(() => sandbox.isOnline('regular')).toBe(false);
  await expect.poll(() => storedKeys(page)).toEqual([]);
  await expect.poll(() => storedFiles(page)).toEqual([]);
  await expect(sandbox.callAs('regular', 'userDefaults_get', { TOKEN, idPersona })).rejects.toThrow('TOKEN inválido');
});

test('the next start wipes the files of a sign-out that was cut short', async ({ page }) => {
  await signIn(page);
  await waitForTodaysPicture(page);
  await leaveFiles(page, ['foto.jpeg'], 'cache/ImagePicker');
  await page.evaluate(() => localStorage.setItem('quelva:needDestroy', String(Date.now())));
  await page.reload();
  await expect(page.getByRole('textbox', { name: 'Email' })).toBeVisible();
  expect(await storedFiles(page)).toEqual([]);
});

test('with a failing server the hub stays usable, and signing out still wipes', async ({ page, sandbox }) => {
  await signIn(page);
  sandbox.fail('*', { http: 502, error: null });
  await openConfiguration(page, 'Tarjeta de contacto');
  await pressInAlert(page, 'Aceptar');
  await button(page, 'Cerrar sesión').click();
  await pressInAlert(page, 'Aceptar');
  await expect.poll(() => sandbox.calls('salir')).toHaveLength(1);
  await expect.poll(() => storedKeys(page)).toEqual([]);
});

test('the contact card opens when there is one, and its absence is told once', async ({ page, sandbox }) => {
  await signIn(page);
  sandbox.fail(CARD, { error: 'Error al procesar los datos', times: 1 });
  await openConfiguration(page, 'Tarjeta de contacto');
  await expect(page.getByRole('alertdialog')).toContainText('Todavía no se ha creado tarjeta de contacto');
  expect(await page.getByText('Error al procesar los datos').count()).toBe(0);
  await pressInAlert(page, 'Aceptar');
  await button(page, 'Tarjeta de contacto').click();
  await expect(page.getByRole('heading', { name: 'Tarjeta de contacto' })).toBeVisible();
});

test('the cancellation request and the help pages open outside', async ({ page, sandbox }) => {
  await signIn(page);
  await openConfiguration(page, 'Solicitar baja de usuario');
  await pressInAlert(page, 'Cancelar');
  await button(page, 'Solicitar baja de usuario').click();
  await pressInAlert(page, 'Aceptar');
  for (const name of ['Ayuda', 'Preguntas frecuentes', 'Aviso legal & Privacidad']) await button(page, name).click();
  const paths = ['/solicitarBaja?appRef=Quelva', '/faq', '/politicas/aviso-legal'];
  await expect.poll(() => openedOutside(page)).toEqual(paths.map((path) => sandbox.url + path));

  await button(page, 'Información de la aplicación').click();
  await expect(page.getByText(/^Versión \d+\.\d+/)).toBeVisible();
  await expect(page.getByText(sandbox.settings.appRegister).last()).toBeVisible();
});

test("freeing space deletes only the app's leftovers, after two confirmations", async ({ page }) => {
  await signIn(page);
  const kept = [await waitForTodaysPicture(page), 'PersistedInstallation.W0RF.json', 'quelva_sin_extension'];
  await leaveFiles(page, [
    ...kept.slice(1),
    'FONDO_QUELVA_01-02-2020.jpeg',
    'FONDO_QUELVA_02-02-2020.jpeg',
  ] as string[]);
  await openConfiguration(page, 'Configuración avanzada');

  for (const [lastWord, filesLeft] of [
    ['Cancelar', 5],
    ['Eliminar', 3],
  ] as const) {
    await button(page, DELETE_FILES).click();
    await pressInAlert(page, 'Eliminar');
    const warning = page.getByRole('alertdialog', { name: 'Atención' });
    await expect(warning).toContainText('Se van a eliminar 2 archivos');
    await warning.getByRole('button', { name: lastWord }).click();
    await expect.poll(() => storedFiles(page)).toHaveLength(filesLeft);
  }
  await expect(page.getByRole('alertdialog', { name: 'Archivos eliminados' })).toBeVisible();
  expect(await storedFiles(page)).toEqual(kept);

  await pressInAlert(page, 'Aceptar');
  await button(page, DELETE_FILES).click();
  await pressInAlert(page, 'Eliminar');
  await expect(page.getByRole('alertdialog', { name: 'No se han encontrado archivos para eliminar' })).toBeVisible();
});
