/*
 * Fills, saves, signs, registers and pastes forms in the browser, then compares what the screens
 * show with what the sandbox has stored. The helpers open a form, scroll to fields that are not
 * drawn yet, and read the stored values by component name. Several tests hold back, cut or fail a
 * named server call to fix the order of events. Such a hold has to be in place before the step
 * that makes the call, and is released by calling the function it returned.
 */
import type { Locator, Page } from '@playwright/test';
import { demoActivities } from '../sandbox/features/activities/demoActivities';
import { activityById } from '../sandbox/features/activities/model';
import {
  allInstances,
  attachForm,
  type Instance,
  instanceOfActivity,
  valuesOf,
} from '../sandbox/features/forms/instances';
import { demoGroups } from '../sandbox/features/nets/demoNets';
import type { Sandbox } from '../sandbox/server';
import { card } from './support/activities';
import { expect, signIn, test } from './support/fixtures';
import { field } from './support/locators';
import { pickFromGallery } from './support/pictures';
import { choose, press, select } from './support/presses';
import { openRoute } from './support/walk';

const { idRed, idGrupo } = demoGroups.withForms;

/** Fields are drawn only when they come near. */
async function reach(target: Locator) {
  // The wheel turns only while the target is missing from the page; once it is there, further
  // scrolling could carry it out of the drawn range again. The short inner timeout lets the next
  // turn come quickly. The wheel acts where the pointer is, so callers place the mouse over the
  // form first.
  await expect(async () => {
    if ((await target.count()) === 0) await target.page().mouse.wheel(0, 400);
    await expect(target).toBeVisible({ timeout: 300 });
  }).toPass({ timeout: 20_000 });
  return target;
}

/**
 * Returns without waiting for the fields, which lets a test open a form while its answer is still
 * held back. Use openForm where the fields are needed at once.
 */
async function pushForm(page: Page, sandbox: Sandbox, idsActividades: number) {
  const [activity] = await sandbox.callAs<unknown[]>('manager', 'actividades_getActividadesDeIdsActividades', {
    idsActividades,
    cerradas: true,
  });
  await openRoute(page, 'form', { activity });
}

async function openForm(page: Page, sandbox: Sandbox, idActividad: number) {
  await pushForm(page, sandbox, idActividad);
  await expect(field(page, 'Responsable')).toBeVisible();
  // Puts the pointer over the form, since reach scrolls whatever lies under it.
  await page.mouse.move(200, 400);
}

async function register(page: Page) {
  await reach(page.getByRole('button', { name: 'Registrar' }));
  // The button is called "Seleccionar red" until a net is chosen and may carry the chosen name
  // afterwards, so both names are accepted. Waiting for the first name to go makes sure the choice
  // has arrived before "Registrar" is pressed.
  await choose(page, /^(Seleccionar red|Registro de entrada)/, 'Registro de entrada');
  await expect(page.getByRole('button', { name: 'Seleccionar red' })).toBeHidden();
  await choose(page, 'Registrar', 'Aceptar');
}

/**
 * Values are kept by component id; this turns them into an object by component name, so tests need
 * no ids. Without an instance the result is empty, a component without a value gives undefined,
 * and of two components with the same name the later one wins.
 */
function stored(instance?: Instance) {
  const values = instance ? valuesOf(instance) : {};
  return Object.fromEntries(instance?.template.components.map(({ id, name }) => [name, values[id]]) ?? []);
}

test('a form with every kind of field is filled, totalled live, signed and registered', async ({ page, sandbox }) => {
  test.slow();
  await signIn(page, 'manager');
  await openForm(page, sandbox, demoActivities.withForm);
  // A function, because the instance has to be read again after each step that stores something.
  const saved = () => stored(instanceOfActivity(sandbox.world, demoActivities.withForm));

  await press(page, 'Guardar');
  await press(page, 'Aceptar');
  await expect(page.getByText('Campo requerido')).toHaveCount(1);
  await field(page, 'Responsable').fill('Marta Soler');
  await press(page, /^Hora de entrada/);
  await press(page, 'Aceptar');
  await select(page, 'Provincia', 'Zamora');
  await select(page, 'Municipio', 'Toro');
  // Toro belongs to the first choice, so a change of province has to put the municipality back to
  // its prompt.
  await select(page, 'Provincia', 'León');
  await expect(page.getByRole('button', { name: 'Municipio: Seleccione un valor' })).toBeVisible();
  await (await reach(page.getByRole('checkbox', { name: /^Sin incidencias/ }))).click();

  // A decimal comma brings up a dialog that has to be accepted; the same number with a point is
  // taken, and leaving the field brings the total to 80.
  await (await reach(field(page, 'Horas'))).fill('2,5');
  await press(page, 'Aceptar');
  await field(page, 'Horas').fill('2.5');
  await field(page, 'Horas').blur();
  await expect(await reach(field(page, 'Total'))).toHaveValue('80');

  await press(page, /Ver tabla/);
  await press(page, 'Añadir');
  await field(page, 'Material').fill('Teja');
  // Another form is opened above a table row that is half filled. Both have a "Responsable", so
  // last() takes the upper one, which must not show Marta Soler. Back in the row, the price goes
  // on from where it was left.
  await openRoute(page, 'formGroup', { net: { idRed }, group: { idGrupo } });
  await expect(field(page, 'Responsable').last()).toHaveValue('');
  await press(page, 'Volver');
  await field(page, 'Precio').fill('12');
  await field(page, 'Precio').blur();
  await expect(field(page, 'Importe')).toHaveValue('12');
  await press(page, 'Añadir');
  await expect(page.getByText('Importe: 12 €')).toBeVisible();
  await press(page, 'Volver');
  // The amount of the new row is added to the earlier total: 80 + 12 = 92.
  await expect(field(page, 'Total')).toHaveValue('92');

  // The upload stays open until upload() is called, so "Guardar" is certain to be pressed while
  // the picture is still on its way.
  const upload = sandbox.hang('ficheros_uploadFile');
  await pickFromGallery(await reach(page.getByRole('button', { name: 'Seleccionar', exact: true })));
  await press(page, 'Guardar');
  await expect(page.getByRole('alertdialog')).toContainText('Subiendo archivos', { ignoreCase: true });
  upload();
  await press(page, 'Aceptar');
  await expect(page.getByRole('button', { name: 'Seleccionar', exact: true })).toBeEnabled();
  await (await reach(page.getByRole('button', { name: /Ver archivos/ }))).click();
  await pickFromGallery(page.getByRole('button', { name: 'Adjuntar archivos' }));
  await expect(page.getByText('mi retrato')).toBeVisible();
  await press(page, 'Volver');
  await expect(page.getByText('Ver archivos (1 archivo)')).toBeVisible();

  await (await reach(page.getByRole('button', { name: 'Firma Grafométrica' }))).click();
  const asked = page.getByRole('dialog').getByRole('textbox');
  await expect(asked.first()).toHaveValue('Marta Soler');
  // Box 0 already holds the name, so the texts go into boxes 1 to 4: the address twice, then the
  // telephone twice. 600 and 601 differ on purpose, to see the message before the last box is
  // corrected.
  for (const [index, text] of ['a@example.org', 'a@example.org', '600', '601'].entries())
    await asked.nth(index + 1).fill(text);
  await press(page, 'Aceptar');
  await expect(page.getByText('Los números de teléfono no son iguales')).toBeVisible();
  await asked.last().fill('600');
  await press(page, 'Aceptar');
  await expect(page.getByText('Documento enviado para su firma')).toBeVisible();
  await press(page, 'Aceptar');
  // Values are stored as text: the total as "92", the ticked box as "1".
  expect(saved()).toMatchObject({ Provincia: 'León', Horas: '2.5', Total: '92', 'Sin incidencias de seguridad': '1' });
  // Joining the three values lets one pattern check the date, a time whose seconds are 00, and the
  // web address of the uploaded png.
  expect(`${saved().Fecha} ${saved()['Hora de entrada']} ${saved().Fotografía}`).toMatch(
    /^\d\d\/\d\d\/\d{4} \d\d:\d\d:00 http.*png$/,
  );
  // Follows the link from the mail as the signer would. The signature can be seen only in a form
  // opened after this, hence the second openForm.
  await page.request.get(`${sandbox.mails('a@example.org')[0]?.link}?firmar=1`);

  await expect(page.getByTestId('home')).toBeVisible();
  await openForm(page, sandbox, demoActivities.withForm);
  await field(page, 'Correo electrónico').fill('obra@example.org');
  await reach(page.getByRole('img', { name: 'Firma Grafométrica' }));
  await register(page);
  await expect(page.getByText('Formulario registrado correctamente')).toBeVisible();
  await press(page, 'Aceptar');
  await expect(page.getByRole('button', { name: 'Guardar' })).toBeHidden();
  expect(saved()).toMatchObject({
    'Correo electrónico': 'obra@example.org',
    Registro: expect.stringContaining('-148'),
  });
});

test('a form asks before it is left while its only change, a picture, is on its way', async ({ page, sandbox }) => {
  await signIn(page, 'manager');
  await openForm(page, sandbox, demoActivities.withForm);
  // With the upload held, no other field has been touched, so the question on leaving can come
  // from the pending picture alone.
  const upload = sandbox.hang('ficheros_uploadFile');
  await pickFromGallery(await reach(page.getByRole('button', { name: 'Seleccionar', exact: true })));
  await choose(page, 'Volver', 'Seguir editando');
  upload();
  await expect(page.getByRole('button', { name: 'Seleccionar', exact: true })).toBeEnabled();
});

test('a form that is read late keeps out of the one that was opened above it, and is there after it', async ({
  page,
  sandbox,
}) => {
  await signIn(page, 'manager');
  // Held before the form is pushed, so its answer cannot arrive until the group's form lies on
  // top.
  const answer = sandbox.hang('formularios_getFormulariosDeIdsActividadesFormularios');
  await pushForm(page, sandbox, demoActivities.withForm);
  await openRoute(page, 'formGroup', { net: { idRed }, group: { idGrupo } });
  await expect(field(page, 'Responsable')).toBeVisible();
  // The wait starts before the answer is let go; started afterwards, it could miss a response that
  // had already come.
  const late = page.waitForResponse(/formularios_getFormulariosDeIdsActividadesFormularios/);
  answer();
  await late;
  await field(page, 'Responsable').fill('Marta');
  await choose(page, 'Guardar', 'Aceptar');
  // Saving closes the upper form. The empty field belongs to the activity's form below, which was
  // read late and has not taken over "Marta".
  await expect(field(page, 'Responsable')).toHaveValue('');
  // The saved form is looked up as the last instance, so nothing else may add one between the save
  // and this line.
  expect(stored([...allInstances(sandbox.world).values()].at(-1))._persona_nombre).toBe('Marta');
});

test("a group's form is checked before it is registered, and a save that fails then is all that is repeated", async ({
  page,
  sandbox,
}) => {
  sandbox.mutePushes();
  await signIn(page, 'manager');
  await openRoute(page, 'formGroup', { net: { idRed }, group: { idGrupo } });
  await expect(field(page, 'Responsable')).toBeVisible();
  await page.mouse.move(200, 400);
  await register(page);
  await expect(page.getByText('Existen campos requeridos vacíos')).toBeVisible();
  await press(page, 'Aceptar');
  // The check of required fields comes before the registration: while one is empty, no
  // registration has been asked for.
  expect(sandbox.calls('registros_registrar')).toEqual([]);

  await field(page, 'Responsable').fill('Marta');
  // Two saves are cut, enough for the network error to reach the screen.
  sandbox.cut('gruposFormularios_guardarDatosFormularioDeRedGrupo', { times: 2 });
  await register(page);
  await expect(page.getByText(/Error de red/)).toBeVisible();
  const saves = () => sandbox.calls('gruposFormularios_guardarDatosFormularioDeRedGrupo').length;
  // Reading the form fails once more than two saves have been counted, that is, after the save
  // that gets through. This parts a registration that succeeded from a reload that did not.
  const unreadable = sandbox.fail('gruposFormularios_getFormularioDeRedGrupo', {
    http: 502,
    error: null,
    when: () => saves() > 2,
  });
  await press(page, 'Registrar');
  await press(page, 'Aceptar');
  await expect(page.getByText('Formulario registrado correctamente')).toBeVisible();
  await press(page, 'Aceptar');
  await expect(page.getByText('No se ha podido cargar el formulario')).toBeVisible();
  unreadable();
  // Loads the form again and nothing more; the count below would be 2 if the retry registered a
  // second time.
  await press(page, 'Volver a intentar');
  await expect(await reach(page.getByText(/^Registro de entrada: /))).toBeAttached();
  expect(sandbox.calls('registros_registrar')).toHaveLength(1);
  expect(stored([...allInstances(sandbox.world).values()].at(-1))._persona_nombre).toBe('Marta');
});

test('a new form shows its notice, asks before it is dropped, and is saved once when its publishing has to be repeated', async ({
  page,
  sandbox,
}) => {
  await signIn(page, 'manager');
  // The form starts with -1 as its activity. Publishing gives the instance a real one, which is
  // why idActividad is read from it again at the end of the test.
  const instance = attachForm(sandbox.world, { idActividad: -1, idPersona: 1, idRed, idGrupo }, 2, {
    Firma: `${sandbox.url}/spacer.gif`,
  });
  await openRoute(page, 'form', { idsFormActivities: instance.id });
  // The notice can be accepted only after its box is ticked.
  await expect(page.getByRole('button', { name: 'Aceptar' })).toBeDisabled();
  await page.getByRole('checkbox', { name: /^He leído/ }).click();
  await press(page, 'Aceptar');
  await field(page, 'Responsable').fill('Marta');
  await page.getByRole('checkbox', { name: /^Autorizo/ }).click();
  await choose(page, 'Volver', 'Seguir editando');

  // Publishing fails once, after the values were saved. The second "Guardar" must repeat the
  // publishing alone, so the values are sent once in total.
  sandbox.fail('actividades_addActividad', { error: 'Sin cuota', times: 1 });
  await press(page, 'Guardar');
  await expect(page.getByText('Sin cuota')).toBeVisible();
  await choose(page, 'Guardar', 'Aceptar');
  await expect(page.getByTestId('home')).toBeVisible();
  expect(sandbox.calls('formularios_guardarDatosFormularioActividad')).toHaveLength(1);
  expect(activityById(sandbox.world, instance.idActividad).texto).toContain('Se ha cumplimentado un formulario');
});

test('the values that are kept of one form are pasted into another', async ({ page, sandbox }) => {
  const { world } = sandbox;
  const { none, two } = demoActivities;
  // Both forms are made from template 4, so their components match when pasting.
  attachForm(world, activityById(world, none), 4, { Responsable: 'Diego', Importe: '120' });
  const target = attachForm(world, activityById(world, two), 4, { Importe: '5' });
  await signIn(page, 'regular');
  await openRoute(page, 'activities', { idActivity: none });
  await choose(page, 'Formulario', 'Copiar valores del formulario');
  await press(page, 'Aceptar');
  await openRoute(page, 'activities', { idActivity: two });
  await expect(card(page, two)).toBeVisible();
  await choose(page, 'Formulario', 'Pegar valores del fomulario');
  // The click takes "Importe" out of the paste: the target keeps its own 5 instead of getting 120,
  // while "Responsable" becomes Diego.
  await page.getByRole('checkbox', { name: /Importe/ }).click();
  await press(page, 'Aceptar');
  await expect(page.getByText('Valores pegados correctamente')).toBeVisible();
  expect(stored(target)).toMatchObject({ Responsable: 'Diego', Importe: '5' });
});
