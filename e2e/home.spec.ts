/*
 * Checks the home screen as a whole: the dock and its counters, the mood, the daily picture, and
 * what the app does on arrival. The page runs against a sandbox server whose data and failures the
 * tests control, and whose recorded calls show what was asked and how often. Several tests reload
 * the page to tell what is kept on the device from what has to be fetched again. The small
 * locators at the top are shared by the tests and look the element up anew at each use.
 */
import type { Page } from '@playwright/test';
import { NO_MOOD } from '../sandbox/directory/moods';
import { missCall } from '../sandbox/features/contacts/phone';
import { notify } from '../sandbox/features/notifications/ledger';
import { accounts, expect, seedSession, signIn, test } from './support/fixtures';

/**
 * Serves both as the account to sign in with and as the person who receives the calls and notices.
 */
const WITH_PHONE = 18;

const dock = (page: Page) => page.getByRole('navigation', { name: 'Menú principal' });
const element = (page: Page, id: string) => page.getByTestId(`dock-${id}`);
const tab = (page: Page, name: string) => page.getByRole('tab', { name });
const heading = (page: Page, name: string) => page.getByRole('heading', { name });
const picture = (page: Page) => page.getByTestId('home').getByTestId('daily-picture').locator('img');

/**
 * Passes once the picture comes from a stored file. The last image is examined first because the
 * old and the new one may both be present during the change; after that a single one must remain.
 * A naturalWidth other than 0 means that the image really could be read.
 */
async function expectPictureFromFile(page: Page) {
  await expect(picture(page).last()).toHaveAttribute('src', /^blob:/, { timeout: 20_000 });
  await expect(picture(page)).toHaveCount(1);
  await expect(picture(page)).not.toHaveJSProperty('naturalWidth', 0);
}

test('screens opened from the dock replace each other, and the way back leads home', async ({ page }) => {
  await signIn(page);
  // The second click of the pair must not open the screen again or disturb it.
  await element(page, 'tareas').dblclick();
  await expect(heading(page, 'Panel de tareas')).toBeVisible();
  await expect(dock(page)).toBeHidden();

  const menu = page.getByRole('button', { name: 'Menú principal' });
  await menu.click();
  await element(page, 'tareas').click();
  await expect(dock(page)).toBeHidden();
  await menu.click();
  await element(page, 'calendario').click();
  await expect(heading(page, 'Calendario')).toBeVisible();
  await menu.click();
  await page.getByRole('button', { name: 'Cerrar el panel' }).click();
  await expect(dock(page)).toBeHidden();

  // One Escape leads from the calendar to the home although the task panel was opened before it,
  // which shows that the screens did not pile up.
  await page.keyboard.press('Escape');
  await expect(tab(page, 'Inicio')).toHaveAttribute('aria-selected', 'true');
  await expect(page.getByRole('button', { name: 'Asistente Quirbo' })).toBeInViewport();
  await expect(dock(page)).toBeInViewport();
});

test('the dock leaves with the home tab, by press or by swipe, and comes back with it', async ({ page }) => {
  await signIn(page);
  await tab(page, 'Escritorio').click();
  await expect(heading(page, 'Iconos del escritorio')).toBeInViewport();
  await expect(dock(page)).toBeHidden();
  await page.keyboard.press('Escape');
  await expect(dock(page)).toBeInViewport();

  // The wheel acts where the pointer is, so the pointer is first placed over the page.
  await page.mouse.move(200, 400);
  await page.mouse.wheel(-400, 0);
  await expect(tab(page, 'Últimas acciones')).toHaveAttribute('aria-selected', 'true');
  await expect(dock(page)).toBeHidden();
});

test('no dock shows before the home, nor once the session is over', async ({ page, sandbox }) => {
  await seedSession(page, 'newcomer');
  await page.goto('/');
  // Waits until the app has announced itself on the socket. Checked earlier, a hidden dock might
  // just mean that the app had not started.
  await expect.poll(() => sandbox.emitted('iniSocket')).not.toEqual([]);
  await expect(dock(page)).toBeHidden();

  await signIn(page, 'regular');
  await expect(dock(page)).toBeVisible();
  sandbox.expireSessions('regular');
  await page.reload();
  await expect(page.getByRole('textbox').first()).toBeVisible();
  await expect(dock(page)).toBeHidden();
});

test('counters follow the platform, and the app icon leaves missed calls out', async ({ page, sandbox }) => {
  await signIn(page, WITH_PHONE);
  await expect(element(page, 'telefono')).toHaveAccessibleName('Teléfono (2)');
  missCall(sandbox.world, WITH_PHONE);
  // Five notices of different types spread over the counters below: two for the timeline, one for
  // the notifications and one for the messages.
  for (const idTipoNotificaciones of [3, 4, 5, 8, 14]) {
    notify(sandbox.world, [WITH_PHONE], { idTipoNotificaciones, id: '1' });
  }
  await expect(element(page, 'telefono')).toHaveAccessibleName('Teléfono (3)');
  await expect(element(page, 'timeline')).toHaveAccessibleName('Timeline (2)', { timeout: 15_000 });
  await expect(element(page, 'avisos')).toHaveAccessibleName('Notificaciones (1)');
  await expect(element(page, 'mensajes')).toHaveAccessibleName('Mensajes (1)');
  // The badge is 2 + 1 + 1 = 4; the 3 missed calls on the phone are not added.
  await expect.poll(() => page.evaluate('quelva.notices.badge')).toBe(4);

  // The simulated device must know the scheme before the press for the phone app to be opened
  // through it.
  await page.evaluate("quelva.linking.installedSchemes.push('quelvaphone')");
  await element(page, 'telefono').click();
  await expect.poll(() => page.evaluate('quelva.linking.opened')).toEqual(['quelvaphone://app']);
});

test('a low window marks that the dock goes on, until its end is reached', async ({ page }) => {
  await page.setViewportSize({ width: 400, height: 500 });
  await signIn(page);
  await expect(page.getByTestId('dock-more')).toBeVisible();
  await element(page, 'organizacion').scrollIntoViewIfNeeded();
  await expect(page.getByTestId('dock-more')).toHaveCount(0);
});

test('a long press with the mouse on the picture opens the linked accounts, not the profile', async ({ page }) => {
  await signIn(page, 'manager');
  const strip = page.getByRole('dialog').filter({ hasText: /marea/i });
  await element(page, 'perfil').hover();
  await page.mouse.down();
  // The button stays down until the strip appears, which makes the press a long one whatever the
  // time needed. The release that follows must neither close the strip nor open the profile.
  await strip.waitFor();
  await page.mouse.up();
  await expect(strip).toBeVisible();
  await expect(tab(page, 'Inicio')).toBeAttached();
});

test('a mood that the server refuses is taken back, and its second try stays', async ({ page, sandbox }) => {
  sandbox.person('regular').estadoAnimo = NO_MOOD;
  // Both failures happen once: the list of moods loads at the second request, and the mood is
  // saved at the second attempt.
  sandbox.fail('entidades_frasesEstadosAnimo_get', { error: 'Ocupado', times: 1 });
  sandbox.fail('personas_setEstadoAnimo', { error: 'Ahora no se puede', times: 1 });
  await signIn(page);
  const invitation = page.getByRole('button', { name: 'Elige la frase' });
  const accept = page.getByRole('button', { name: 'Aceptar' });
  await invitation.click();
  await page.getByRole('button', { name: 'Volver a intentar' }).click();
  // Nothing is chosen yet, so there is nothing to accept.
  await expect(accept).toBeDisabled();
  await page.getByRole('radio', { name: 'Con energía' }).click();
  await accept.click();
  await expect(page.getByText('Ahora no se puede')).toBeVisible();

  // No mood is picked this time: the refused choice is still selected and can be sent again at
  // once.
  await invitation.click();
  await accept.click();
  await expect.poll(() => sandbox.person('regular').estadoAnimo.frase).toBe('Con energía');
  await expect(page.getByTestId('home').getByText('Con energía')).toBeVisible();

  // Hiding the question has to survive the reload, after which the mood is reached through the
  // smaller button.
  await page.getByRole('button', { name: 'Ocultar la pregunta' }).click();
  await page.reload();
  await page.getByRole('button', { name: '¿Cómo te encuentras hoy?', exact: true }).click();
  await expect(page.getByText('Con energía')).toBeVisible();
});

test('the picture is kept for the day, and a damaged one gives way to the service', async ({ page, sandbox }) => {
  await signIn(page);
  await expectPictureFromFile(page);
  // With all calls held, a picture that appears after the reload can come only from the file kept
  // on the device. The number of requests, noted before the reload, must stay the same.
  const lift = sandbox.hang('*');
  const asked = sandbox.calls('todayLowPhoto').length;
  await page.reload();
  await expectPictureFromFile(page);
  await expect(element(page, 'organizacion')).toBeVisible();
  expect(sandbox.calls('todayLowPhoto')).toHaveLength(asked);
  lift();

  // Empties the stored files but leaves them in place: createWritable starts from an empty file
  // unless told to keep the data, and close commits that. The app thus finds a picture that cannot
  // be read and has to fall back on the service's address.
  await page.evaluate(`(async () => {
    const folder = await (await navigator.storage.getDirectory()).getDirectoryHandle('documents');
    for await (const file of folder.values()) await (await file.createWritable()).close();
  })()`);
  await page.reload();
  await expect(picture(page)).toHaveAttribute(
    'src',
    new RegExp(`todayLowPhoto\\?idPersona=${accounts.regular.idPersona}&`),
  );
});

test('a picture of the service that is read late does not come back once the file is shown', async ({ page }) => {
  // Runs before the page's own scripts. Decoding a picture of the service waits until readLate is
  // called, while other images go through the real decode, so the file is sure to be shown first.
  await page.addInitScript(`
    const read = HTMLImageElement.prototype.decode;
    const late = new Promise((resolve) => (window.readLate = resolve));
    HTMLImageElement.prototype.decode = function () {
      return this.src.includes('todayLowPhoto') ? late : read.call(this);
    };
  `);
  await signIn(page);
  await expectPictureFromFile(page);
  // Lets the late picture finish, then waits 200 ms to give a wrong replacement time to appear
  // before the check is repeated.
  await page.evaluate('readLate(), new Promise((drawn) => setTimeout(drawn, 200))');
  await expectPictureFromFile(page);
});

test('the arrival reports a left-over error, and loads calendars and running chronometers', async ({
  page,
  sandbox,
}) => {
  await seedSession(page, 'manager');
  // The error is stored before the app starts, as if an earlier run had left it, and must be
  // reported exactly once.
  await page.evaluate(() => localStorage.setItem('quelva:error', '{"message":{"message":"De la vez anterior"}}'));
  await page.goto('/');
  await expect(tab(page, 'cronómetro en marcha')).toBeVisible({ timeout: 15_000 });
  expect(JSON.stringify(sandbox.calls('error_enviarInformeDeError'))).toContain('De la vez anterior');
  expect(sandbox.calls('error_enviarInformeDeError')).toHaveLength(1);
  expect(sandbox.calls('calendar_listEvents')).toHaveLength(1);
});

test('a malformed record takes down only the part that draws it, and is reported', async ({ page, sandbox }) => {
  // Here frase is an object, where the other tests compare it with plain text. The dock must still
  // be drawn, and the failure must lead to a single report.
  Object.assign(sandbox.person('regular'), { estadoAnimo: { idFraseEstadoAnimo: 1, frase: { es: 'Bien' } } });
  await signIn(page);
  await expect(element(page, 'tareas')).toBeVisible();
  await expect.poll(() => sandbox.calls('error_enviarInformeDeError')).toHaveLength(1);
});
