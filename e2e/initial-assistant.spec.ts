/*
 * Runs a person through what is asked at the first start: the privacy policy, the personal fields
 * and the permission to upload the payroll, after which home shows. Each test prepares its
 * records, failures or replaced answers before it loads the app, because the first requests leave
 * during loading. It then works the screens and reads the outcome from the sandbox's record of the
 * person, the stored session or the list of calls. The last test shows that the payroll question
 * can also come up alone.
 */
import type { Page } from '@playwright/test';
import { accounts, expect, seedSession, test } from './support/fixtures';
import { button, field } from './support/locators';
import { storedSession, typeLogin } from './support/login';
import { pickFromGallery } from './support/pictures';
import { press } from './support/presses';

/**
 * One failed answer, after which the call works again. Calls that the app repeats by itself need a
 * higher count, so they spread this object and override times.
 */
const BUSY_ONCE = { http: 502, error: null, times: 1 };

const notSaved = (page: Page) => page.getByText('No se han podido guardar los cambios');
/**
 * The policy is drawn inside an iframe, so locators on the page itself do not reach its text or
 * links.
 */
const policy = (page: Page) => page.frameLocator('iframe[title="Política de privacidad"]');

async function start(page: Page, who: 'newcomer' | 'regular' = 'newcomer') {
  await seedSession(page, who);
  await page.goto('/');
}

/**
 * The box has to be ticked first: "Aceptar" stays disabled until then.
 */
async function acceptPolicy(page: Page) {
  await page.getByRole('checkbox').click();
  await press(page, 'Aceptar');
}

/** Puts another answer in the place of the sandbox's. */
const answerWith = (page: Page, method: string, data: unknown) =>
  page.route(`**/${method}`, (route) => route.fulfill({ json: { status: 'OK', data } }));

test('a newcomer accepts the policy, gives name and picture, allows the payroll and is home', async ({
  page,
  sandbox,
}) => {
  // Set up before the page loads, so that the request cannot slip through. The returned function
  // lets the held call go on.
  const listFields = sandbox.hang('personas_getListadoCamposARellenar');
  await page.goto('/');
  await typeLogin(page, accounts.newcomer.email);
  await expect(policy(page).getByText('Quién trata sus datos')).toBeVisible();
  await expect(button(page, 'Aceptar')).toBeDisabled();
  await acceptPolicy(page);

  // A slow list of fields does not let the form be skipped.
  await expect(page.getByRole('checkbox')).toBeHidden();
  listFields();
  await expect(page.getByRole('heading', { name: 'Bienvenido a Estudio Almendral' })).toBeVisible();
  await field(page, 'Nombre').fill('Noa');
  // A single blank must count as empty, which is why the button is expected to stay disabled.
  await field(page, 'Primer apellido').fill(' ');
  await expect(button(page, 'Aceptar')).toBeDisabled();
  await field(page, 'Primer apellido').fill('Vidal');

  // Holding the upload gives the test time to see the state in between: it can be cancelled, and
  // the form cannot be sent without its picture.
  const upload = sandbox.hang('ficheros_uploadFile');
  await pickFromGallery(button(page, 'Seleccionar'));
  await expect(button(page, 'Cancelar')).toBeVisible();
  await expect(button(page, 'Aceptar')).toBeDisabled();
  upload();
  await press(page, 'Aceptar');
  await press(page, 'Dar permiso');

  await expect(page.getByTestId('home')).toBeVisible();
  expect(sandbox.person('newcomer')).toMatchObject({
    aceptaPoliticaPrivacidad: true,
    nombre: 'Noa',
    apellido1: 'Vidal',
    nombreImagen: expect.not.stringContaining('imagen_00'),
    subirNomina: true,
  });
});

test('each step says that it failed, keeps what was entered, and can be tried again', async ({ page, sandbox }) => {
  sandbox.fail('personas_getTextosPoliticaPrivacidad', BUSY_ONCE);
  // What sets a value is sent once more by itself.
  for (const step of ['aceptarPoliticaPrivacidad', 'guardarCamposPersonales', 'setSubirNomina'])
    sandbox.fail(`personas_${step}`, { ...BUSY_ONCE, times: 2 });
  // The policy text fails once and is asked for again by hand. Each setting call fails twice: the
  // press and its automatic repeat use up both failures and the error shows, so the next press is
  // the third request and succeeds.
  await start(page);
  await press(page, 'Volver a intentar');
  await acceptPolicy(page);
  await expect(page.getByText('Se ha producido un error')).toBeVisible();
  await press(page, 'Aceptar');

  await field(page, 'Nombre').fill('Noa');
  await field(page, 'Primer apellido').fill('Vidal');
  await press(page, 'Aceptar');
  await expect(notSaved(page)).toBeVisible();
  await expect(field(page, 'Nombre')).toHaveValue('Noa');
  await press(page, 'Aceptar');

  await press(page, 'Dar permiso');
  await expect(page.getByText('Se ha producido un error')).toBeVisible();
  await press(page, 'No volver a preguntar');
  await expect(page.getByTestId('home')).toBeVisible();
  // Polled, because home can be on screen before the refusal has reached the sandbox.
  await expect
    .poll(() => sandbox.person('newcomer'))
    .toMatchObject({ subirNomina: false, preguntarSubirNomina: false });
});

test('names that the form does not show keep their value, and hidden fields are not required', async ({
  page,
  sandbox,
}) => {
  Object.assign(sandbox.person('newcomer'), { nombre: 'Noa', apellido2: 'Soler' });
  // Both fields are required, but only the first has a type that the form draws. If the undrawn
  // date counted as missing, "Aceptar" could not be used.
  const campos = [
    { campo: 'apellido1', etiqueta: 'Primer apellido', tipo: 'string', obligatorio: true },
    { campo: 'nacimiento', etiqueta: 'Nacimiento', tipo: 'fecha', obligatorio: true },
  ];
  await answerWith(page, 'personas_getListadoCamposARellenar', {
    mostrarAsistente: true,
    infoRellenar: { secciones: [{ nombre: 'basico', campos }] },
  });
  await start(page);
  await acceptPolicy(page);
  await field(page, 'Primer apellido').fill('Vidal');
  await expect(page.getByRole('textbox')).toHaveCount(1);
  await press(page, 'Aceptar');
  await expect(button(page, 'Dar permiso')).toBeVisible();
  // Neither nombre nor apellido2 was in the form, so sending it must not blank them.
  expect(sandbox.person('newcomer')).toMatchObject({ nombre: 'Noa', apellido1: 'Vidal', apellido2: 'Soler' });
});

test('the policy runs no script, opens only web and mail links, and refusing it signs out', async ({ page }) => {
  // The order matters: the last two are the ones that may open, and the check below takes them
  // with slice(-2).
  const addresses = [
    'tel:600',
    'file:///etc/hosts',
    'javascript:document.write(1)',
    'https://a.example/',
    'mailto:a@a.example',
  ];
  const links = addresses.map((address) => `<p><a href="${address}">enlace</a></p>`).join('');
  // The script and the broken image would both remove the heading with id "t". Finding "Intacta"
  // still visible after the clicks shows that neither ran.
  await answerWith(page, 'personas_getTextosPoliticaPrivacidad', {
    titulo: 'Política de privacidad',
    check: 'Acepto',
    texto: `<h3 id="t">Intacta</h3>${links}<script>t.remove()</script><img src="x" onerror="t.remove()">`,
  });
  await start(page);
  for (const index of addresses.keys()) await policy(page).getByRole('link').nth(index).click();
  // The whole list is compared, so a refused address that was opened as well would fail the test.
  await expect.poll(() => page.evaluate(() => window.quelva.linking.opened)).toEqual(addresses.slice(-2));
  await expect(policy(page).getByText('Intacta')).toBeVisible();

  await press(page, 'Salir');
  await expect(field(page, 'Email')).toBeVisible();
  await expect.poll(() => storedSession(page)).toBeNull();
});

test('a payroll question that is put off comes back at the next start', async ({ page, sandbox }) => {
  Object.assign(sandbox.person('regular'), { subirNomina: false, preguntarSubirNomina: true });
  await start(page, 'regular');
  await press(page, 'Ahora no');
  await expect(page.getByTestId('home')).toBeVisible();
  await page.reload();
  await expect(button(page, 'Ahora no')).toBeVisible();
  // Counts both starts: someone who is asked only about the payroll causes no request for the
  // policy.
  expect(sandbox.calls('personas_getTextosPoliticaPrivacidad')).toEqual([]);
});
