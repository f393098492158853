/*
 * Tests how a person links, unlinks and switches between accounts, from the configuration screen
 * and from the strip that a long press in the dock opens. The sandbox plays the server: a test
 * makes a method fail or hang to stop a switch halfway, then looks at the page, the stored session
 * and what the sandbox received. The tests guard against two things above all: data of the former
 * person that stays behind, and a failed switch that leaves the session half changed.
 */
import type { Page } from '@playwright/test';
import { accounts, DEMO_PASSWORD, expect, signIn, test } from './support/fixtures';
import { button, field } from './support/locators';
import { alertWith, storedSession } from './support/login';
import { openConfiguration } from './support/people';
import { press } from './support/presses';

const PERSON = 'personas_getDatosPersonaDeIdPersona';
const SWITCHED = 'Cambio de cuenta realizado correctamente';
const NOT_SWITCHED = 'Error al cambiar de cuenta';
const { manager, linked, refusing } = accounts;

const accept = (page: Page, text: string) => alertWith(page, text).getByRole('button', { name: 'Aceptar' }).click();
/**
 * A name given as a string matches any part of the accessible name, so the text before the comma
 * does not matter.
 */
const cell = (page: Page, email: string) => page.getByRole('button', { name: `, ${email}` });
const strip = (page: Page) => page.getByRole('dialog', { name: 'Cuentas vinculadas' });
const storedPerson = async (page: Page) => JSON.parse((await storedSession(page)) ?? '{}').idPersona;

async function switchFromScreen(page: Page, email: string) {
  await cell(page, email).click();
  await accept(page, '¿Quiere cambiar de cuenta?');
}

async function openStrip(page: Page) {
  // Hovering waits until the button is in view and at rest, so the box read next is where the
  // finger will land.
  await button(page, 'Perfil').hover();
  const { x = 0, y = 0 } = (await button(page, 'Perfil').boundingBox()) ?? {};
  const device = await page.context().newCDPSession(page);
  // The touch is not ended until the strip shows, which makes it a long press of whatever length
  // the app asks for.
  await device.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: x + 20, y: y + 20 }] });
  await strip(page).waitFor();
  await device.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

test('an account is linked and unlinked, and each refusal is told once', async ({ page, sandbox }) => {
  await signIn(page, 'regular');
  await openConfiguration(page, 'Cuentas vinculadas');
  await expect(page.getByText('No hay cuentas asociadas')).toBeVisible();
  await press(page, 'Vincular nueva cuenta');
  // Fills in the same form each time. A refused attempt leaves it open, so the next call needs no
  // new press on the link button.
  const link = async (email: string, password: string) => {
    await field(page, 'Email').fill(email);
    await field(page, 'Contraseña').fill(password);
    await press(page, 'Aceptar');
  };
  await link('marta', DEMO_PASSWORD);
  await expect(page.getByText('Introduce un email valido')).toBeVisible();
  await link(accounts.secondFactor.email, DEMO_PASSWORD);
  await expect(alertWith(page, 'usa doble factor')).toBeVisible();
  // Counts the text on the whole page, so the same refusal told in a second place would fail here.
  await expect(page.getByText('usa doble factor')).toHaveCount(1);
  await accept(page, 'usa doble factor');
  await link(linked.email, DEMO_PASSWORD);
  await accept(page, 'Cuenta asociada correctamente');
  await expect(cell(page, linked.email)).toBeVisible();

  const unlink = async () => {
    await press(page, `Desvincular ${linked.email}`);
    await accept(page, '¿Seguro que desea desvincular esta cuenta?');
  };
  // Only the first attempt fails; the second, further down, reaches the sandbox and removes the
  // link.
  sandbox.fail('personas_desasociarOtraPersona', { times: 1 });
  await unlink();
  await expect(page.getByRole('status')).toHaveText('Fallo de prueba');
  // The cell must go without waiting for the record.
  sandbox.hang(PERSON);
  await unlink();
  await expect(page.getByText('No hay cuentas asociadas')).toBeVisible();
  expect(sandbox.person('regular').linkedTo.size).toBe(0);
});

test('a switch from the screen leaves nothing of the former person', async ({ page, sandbox }) => {
  // The manager has the second factor on, so that a switch still shown as on after the change of
  // account would betray the former person's data.
  await sandbox.callAs('manager', 'login_activarDobleFactor');
  const { TOKEN } = await signIn(page, 'manager');
  await openConfiguration(page, 'Seguridad');
  await page.getByRole('tab', { name: '2FA' }).click();
  await expect(page.getByRole('switch')).toBeChecked();
  await press(page, 'Volver');
  await press(page, 'Cuentas vinculadas');

  // With the person's answer held back, the poll below shows that the session already names the
  // new person before the record is there.
  const release = sandbox.hang(PERSON);
  await switchFromScreen(page, linked.email);
  await expect.poll(() => storedPerson(page)).toBe(linked.idPersona);
  release();
  await expect(cell(page, manager.email)).toBeVisible();
  await accept(page, SWITCHED);
  await expect(page.getByText(linked.email, { exact: true })).toBeVisible();
  await expect
    .poll(() => sandbox.emitted('iniSocket').at(-1))
    .toMatchObject({ idPersona: linked.idPersona, idEntornoPersona: 2 });
  expect(sandbox.isOnline('manager')).toBe(false);
  // The token is still the one from the manager's sign-in: the switch changes the person and keeps
  // the token.
  expect(sandbox.calls('userDefaults_get').at(-1)?.params).toMatchObject({ idPersona: '101', TOKEN });

  // Without an answer for the new person there must be a progress bar, not the manager's setting.
  sandbox.hang('login_getDobleFactor');
  await press(page, 'Seguridad');
  await page.getByRole('tab', { name: '2FA' }).click();
  await expect(page.getByRole('progressbar')).toBeVisible();
  await expect(page.getByRole('switch')).toBeHidden();
});

test("a switch from the dock ignores what the former account's socket still says", async ({ page, sandbox }) => {
  for (const who of ['manager', 'linked'] as const) sandbox.person(who).sipUser = 'sip';
  const missedCalls = (total: number) => ({ tipo: 'telefono', subtipo: 'nuevaLlamadaPerdida', data: { total } });
  const phone = page.getByTestId('dock-telefono');
  await signIn(page, 'manager');
  await openStrip(page);
  await page.mouse.click(250, 500);
  await expect(strip(page)).toBeHidden();
  // Shows that a push reaches the dock at all; otherwise the absence of 42 later on would prove
  // nothing.
  sandbox.push('manager', missedCalls(41));
  await expect(phone).toHaveAccessibleName(/41/);

  const release = sandbox.hang(PERSON);
  await openStrip(page);
  await strip(page).getByRole('button').first().click();
  await expect.poll(() => storedPerson(page)).toBe(linked.idPersona);
  await expect(page.getByRole('progressbar')).toBeVisible();
  await expect(phone).not.toHaveAccessibleName(/41/);
  // The moment under test: the session already names the new person while the manager's socket is
  // still open, so 42 is pushed to a live connection.
  await expect.poll(() => sandbox.isOnline('manager')).toBe(true);
  sandbox.push('manager', missedCalls(42));
  release();
  await accept(page, SWITCHED);
  await expect.poll(() => sandbox.isOnline('linked')).toBe(true);
  await expect(phone).not.toHaveAccessibleName(/42/);
  // A push to the new account must still get through, so the dock has not simply stopped
  // listening.
  sandbox.push('linked', missedCalls(43));
  await expect(phone).toHaveAccessibleName(/43/);
});

test('a switch from the dock first leaves the open screen', async ({ page }) => {
  await signIn(page, 'manager');
  await button(page, 'Organización').click();
  // The search box stands for the open screen. Seeing it first gives its absence after the switch
  // a meaning.
  await page.getByRole('searchbox').waitFor();
  await press(page, 'Menú principal');
  await openStrip(page);
  await strip(page).getByRole('button').first().click();
  await accept(page, SWITCHED);
  await expect(page.getByTestId('home')).toBeVisible();
  await expect(page.getByRole('searchbox')).toBeHidden();
});

test('a switch is no way round the privacy policy of the other account', async ({ page, sandbox }) => {
  // Set before the sign-in, so that the linked account's record arrives without the acceptance
  // whenever it is read.
  sandbox.person('linked').aceptaPoliticaPrivacidad = false;
  await signIn(page, 'manager');
  await openConfiguration(page, 'Cuentas vinculadas');
  await switchFromScreen(page, linked.email);
  await accept(page, SWITCHED);
  await expect(page.getByRole('heading', { name: 'Asistente inicial' })).toBeVisible();
  await expect(page.getByTestId('home')).toHaveCount(0);

  // The cached record must learn of the acceptance even if no push tells it.
  sandbox.blockSockets();
  sandbox.dropSockets('network');
  await page.getByRole('checkbox').click();
  await press(page, 'Aceptar');
  await expect(page.getByTestId('home')).toBeVisible();
  // The \W+ spans the quotes and colon between key and value, with or without backslashes, as in a
  // record stored as text within JSON. While the key is missing, the pattern fails and the wait
  // goes on.
  await page.waitForFunction(() => /aceptaPoliticaPrivacidad\W+true/.test(localStorage['quelva:user']));
});

test('a refused switch changes nothing', async ({ page, sandbox }) => {
  await signIn(page, 'manager');
  await openConfiguration(page, 'Cuentas vinculadas');
  await switchFromScreen(page, refusing.email);
  await accept(page, NOT_SWITCHED);
  await expect(page.getByRole('progressbar')).toBeHidden();
  expect(await storedPerson(page)).toBe(manager.idPersona);
  // The one entry is from the manager's own sign-in; a refused switch must not announce anyone
  // again.
  expect(sandbox.emitted('iniSocket')).toHaveLength(1);
});

test('a switch whose person cannot be loaded is told and undone', async ({ page, sandbox }) => {
  await signIn(page, 'manager');
  await openConfiguration(page, 'Cuentas vinculadas');
  // Kept as raw text, so the comparison after the failure covers every field of the session and
  // not just the person.
  const session = await storedSession(page);
  // Fails for the linked person only, so the manager's record can still be read when the switch is
  // undone. The id is converted because it may come as a string.
  const mend = sandbox.fail(PERSON, { when: ({ idPersona }) => Number(idPersona) === linked.idPersona });
  await switchFromScreen(page, linked.email);
  await accept(page, NOT_SWITCHED);
  expect(await storedSession(page)).toBe(session);
  // Two entries, both for the manager: one from the sign-in and one after the undoing. The array
  // must match in length, so an entry for the linked person would fail the test.
  await expect.poll(() => sandbox.emitted('iniSocket')).toMatchObject([{ idPersona: 1 }, { idPersona: 1 }]);

  // With the failure lifted, the same switch must succeed, which shows that the undone attempt
  // left nothing in its way.
  mend();
  await switchFromScreen(page, linked.email);
  await accept(page, SWITCHED);
  expect(await storedPerson(page)).toBe(linked.idPersona);
});
