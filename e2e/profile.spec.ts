/*
 * Exercises the profile editor and the payroll permission, and checks both what reaches the server
 * and what the screen keeps when only part of it does. Most tests enter edit mode through
 * editProfile, fill some fields, save, and compare the sandbox's record and calls with the form.
 * One press of 'Guardar' is spread over several server methods, so a test can fail or hold one of
 * them and see that the others are neither lost nor sent again.
 */
import type { Page } from '@playwright/test';
import type { Who } from '../sandbox/directory/accounts';
import { VIRUS_MARK } from '../sandbox/features/files/fileHost';
import { expect, signIn, test } from './support/fixtures';
import { button, field } from './support/locators';
import { alertWith } from './support/login';
import { openConfiguration } from './support/people';
import { PORTRAIT, pickFromGallery } from './support/pictures';
import { press } from './support/presses';

/** The dock, which may still be closing, has a button of the same name. */
const openProfile = (page: Page) => button(page, 'Perfil').filter({ hasText: 'Perfil' }).first().click();

/**
 * Returns once 'Editar' has been pressed, without checking that the fields have been filled. The
 * test about late loading depends on this, since it holds one of the reads meanwhile.
 */
async function editProfile(page: Page, who: Who = 'regular') {
  await signIn(page, who);
  await openConfiguration(page);
  await openProfile(page);
  await press(page, 'Editar');
}

const pencil = (page: Page) => button(page, 'Cambiar foto de perfil');
/**
 * Anchored only at the start, because the row also shows the current zone after its title.
 */
const zoneRow = (page: Page) => page.getByRole('button', { name: /^Zona horaria/ });
/**
 * A blob: address belongs to a picture chosen on this device, which tells it from one served under
 * its stored name.
 */
const newPicture = (page: Page) => page.getByTestId('profile-picture').locator('img[src^="blob:"]');

/**
 * The search must leave a single zone. Waiting for that count keeps the click from landing on a
 * list that is still being filtered.
 */
async function chooseZone(page: Page, search: string, zone: string) {
  await zoneRow(page).click();
  await page.getByRole('searchbox').fill(search);
  await expect(page.getByRole('radio')).toHaveCount(1);
  await page.getByRole('radio', { name: zone }).click();
}

test('names, personal data, picture, occupation and time zone are saved', async ({ page, sandbox }) => {
  await editProfile(page);
  // Read before saving, to prove below that changing 'Cargo' alone leaves the other two parts of
  // the occupation as they were.
  const { departamento, centroTrabajo } = sandbox.person('regular').ocupacion;
  await expect(field(page, 'Email')).not.toBeEditable();
  await pickFromGallery(pencil(page));
  await field(page, 'Segundo apellido').fill('Núñez');
  // The quotation marks have to survive the way to the server and back; the value is compared
  // again after reopening.
  await field(page, 'Domicilio').fill('Calle "Nueva" 3');
  await field(page, 'Cargo').fill('Jefe de obra');
  await chooseZone(page, 'LISB', 'Europe/Lisbon');
  await expect(newPicture(page)).toBeVisible();
  await press(page, 'Guardar');

  // The return of 'Editar' marks the end of the save, so the record is read only after it.
  await expect(button(page, 'Editar')).toBeVisible();
  const person = sandbox.person('regular');
  expect(person).toMatchObject({
    apellido2: 'Núñez',
    timeZone: 'Europe/Lisbon',
    ocupacion: { departamento, centroTrabajo, cargo: 'Jefe de obra' },
  });
  expect(sandbox.calls('ficheros_uploadFile')[0]?.params).toMatchObject({ tipoFichero: '4', idEntornoDestino: '1' });

  // The profile is left and opened again, so the values below are not simply what remained in the
  // edited fields.
  await press(page, 'Volver');
  await openProfile(page);
  await expect(field(page, 'Segundo apellido')).toHaveValue('Núñez');
  await expect(field(page, 'Domicilio')).toHaveValue('Calle "Nueva" 3');
  await expect(field(page, 'Cargo')).not.toBeEditable();
  // An image that could not be loaded has a natural width of 0, so this proves the stored picture
  // can really be displayed.
  await expect(page.locator(`img[src*="${person.nombreImagen}"]`).last()).not.toHaveJSProperty('naturalWidth', 0);
});

test('edit mode lasts until the answers are in, and a retry sends only what failed', async ({ page, sandbox }) => {
  await editProfile(page);
  await field(page, 'Nombre').fill('Santiago');
  await field(page, 'Alias').fill('Santi');
  await field(page, 'Cargo').fill('Aparejador');
  // Two failures, yet the second press of 'Guardar' succeeds, so the app itself must repeat the
  // call at least once.
  sandbox.fail('personas_cambiarOcupacion', { http: 502, error: null, times: 2 });
  // Holding the names keeps the save unfinished while its other parts are answered, so the
  // progress bar must stay.
  const answerNames = sandbox.hang('personas_cambiarDatosPersonales');
  await press(page, 'Guardar');
  await expect(page.getByRole('progressbar', { name: 'Guardando cambios...' })).toBeVisible();

  // The personal data are sent although the names have no answer yet.
  await expect.poll(() => sandbox.calls('redes_updateKVRed')).toHaveLength(1);

  // What was saved stays on the screen also when it cannot be read back.
  sandbox.cut('personas_getDatosPersonaDeIdPersona');
  sandbox.cut('redes_getKeyValuesDeIdRed');
  // Released only after the two reads are cut, so that whatever is read once the names are saved
  // fails.
  answerNames();
  await expect(page.getByText('No se han podido guardar todos los cambios')).toBeVisible();
  await expect(field(page, 'Cargo')).toBeEditable();
  // The rejected value stays in its field, ready for the next press.
  await expect(field(page, 'Cargo')).toHaveValue('Aparejador');

  await press(page, 'Guardar');
  await expect(button(page, 'Editar')).toBeVisible();
  await expect(page.getByText('No se han podido guardar')).toBeHidden();
  await expect(field(page, 'Nombre')).toHaveValue('Santiago');
  await expect(field(page, 'Alias')).toHaveValue('Santi');
  expect(sandbox.person('regular').ocupacion.cargo).toBe('Aparejador');
  // Still one call each after two presses: the second sent neither the names nor the personal
  // data.
  expect(sandbox.calls('personas_cambiarDatosPersonales')).toHaveLength(1);
  expect(sandbox.calls('redes_updateKVRed')).toHaveLength(1);
});

test('what loads late fills only the untouched fields', async ({ page, sandbox }) => {
  // Held before the profile opens, so the editor starts without the personal data while 'Cargo'
  // can already be filled.
  const answer = sandbox.hang('redes_getKeyValuesDeIdRed');
  await editProfile(page);
  await field(page, 'Cargo').fill('Aparejador');
  await expect(field(page, 'Domicilio')).toBeHidden();

  answer();
  // Changes both parts of the occupation behind the editor's back. 'Departamento' was not touched
  // and takes the new value, while 'Cargo' keeps what was typed.
  await sandbox.callAs('regular', 'personas_cambiarOcupacion', { departamento: 'Compras', cargo: 'Otro' });
  await expect(field(page, 'Domicilio')).toHaveValue(/Valencia/);
  await expect(field(page, 'Departamento')).toHaveValue('Compras');
  await expect(field(page, 'Cargo')).toHaveValue('Aparejador');
});

test('personal data that another phone has changed meanwhile stay changed', async ({ page, newPhone }) => {
  const other = await newPhone();
  // Both phones enter edit mode before either saves, so the second one saves from a form opened
  // before 'Alias' changed.
  for (const phone of [page, other]) await editProfile(phone);
  for (const [phone, name] of [
    [other, 'Alias'],
    [page, 'Domicilio'],
  ] as const) {
    await field(phone, name).fill('Cambiado');
    await press(phone, 'Guardar');
    await expect(button(phone, 'Editar')).toBeVisible();
  }
  // The later save must carry only its own change and not put the old 'Alias' back.
  await expect(field(page, 'Alias')).toHaveValue('Cambiado');
  await expect(field(page, 'Domicilio')).toHaveValue('Cambiado');
});

test('a missing surname holds back the names alone', async ({ page, sandbox }) => {
  await editProfile(page);
  // Spaces alone count as a missing surname.
  await field(page, 'Primer apellido').fill('  ');
  await chooseZone(page, 'buenos aires', 'Buenos_Aires');
  await press(page, 'Guardar');
  await alertWith(page, 'Campo requerido: Primer apellido').getByRole('button').click();
  await expect(button(page, 'Guardar')).toBeVisible();
  // The time zone was saved although the names were held back and the editor stayed open.
  expect(sandbox.person('regular').timeZone).toContain('Buenos_Aires');
  expect(sandbox.calls('personas_cambiarDatosPersonales')).toEqual([]);
});

test('unsaved changes are dropped only after asking', async ({ page, sandbox }) => {
  await editProfile(page);
  await field(page, 'Nombre').fill('Santiago');
  await chooseZone(page, 'lisb', 'Europe/Lisbon');
  await press(page, 'Cerrar');
  await press(page, 'Seguir editando');
  await expect(field(page, 'Nombre')).toHaveValue('Santiago');
  await press(page, 'Cerrar');
  await press(page, 'Descartar');
  await expect(field(page, 'Nombre')).toHaveValue('Diego');
  await expect(zoneRow(page)).toContainText('Europe/Madrid');

  await press(page, 'Editar');
  await field(page, 'Cargo').fill('Aparejador');
  // Never released, so the save is still running when the page is left, and leaving has to ask as
  // well.
  sandbox.hang('personas_cambiarOcupacion');
  await press(page, 'Guardar');
  await press(page, 'Volver');
  await press(page, 'Descartar');
  await expect(field(page, 'Cargo')).toBeHidden();
  // The dropped zone was not sent by the later save either.
  expect(sandbox.calls('personas_cambiarTimeZone')).toEqual([]);
});

test('without the right to edit, only occupation and time zone can change', async ({ page, sandbox }) => {
  await editProfile(page, 'readOnly');
  // Filling waits for an editable field, so the checks that others are not editable run on a form
  // already in edit mode.
  await field(page, 'Departamento').fill('Archivo');
  await expect(field(page, 'Nombre')).not.toBeEditable();
  await expect(field(page, 'Domicilio')).not.toBeEditable();
  await expect(pencil(page)).toBeHidden();
  await press(page, 'Guardar');
  await expect(button(page, 'Editar')).toBeVisible();
  expect(sandbox.person('readOnly').ocupacion.departamento).toBe('Archivo');
});

test('a picture that is cancelled or refused is neither shown nor saved', async ({ page, sandbox }) => {
  await editProfile(page);
  // First case: the cancellation comes while the server is still being asked whether the file may
  // be uploaded. The late answer must not bring the picture back.
  const check = sandbox.hang('ficheros_canUploadFile');
  await pickFromGallery(pencil(page));
  await expect(newPicture(page)).toBeAttached();
  await press(page, 'Cancelar');
  check();
  await expect(newPicture(page)).toBeHidden();

  const upload = sandbox.hang('ficheros_uploadFile');
  await pickFromGallery(pencil(page));
  // A single upload so far, which also shows that the first picture never got beyond the check.
  await expect.poll(() => sandbox.calls('ficheros_uploadFile')).toHaveLength(1);
  // The push has to name the call of this very upload to be matched with it.
  const idLlamada = sandbox.calls('ficheros_uploadFile')[0]?.params.idLlamada;
  sandbox.push('regular', { tipo: 'uploadFile', subtipo: 'encrypt', data: { idLlamada } });
  await expect(page.getByText('Encriptando fichero')).toBeVisible();
  await press(page, 'Cancelar');
  await expect(page.getByText('Subida cancelada')).toBeVisible();
  upload();

  sandbox.fail('ficheros_canUploadFile', { error: 'No queda espacio', http: 200, times: 1 });
  // The mark is appended to a real portrait. In the loop the first attempt is refused by the check
  // and the second, as that failure is used up, by the upload.
  const infected = Buffer.concat([PORTRAIT, Buffer.from(VIRUS_MARK)]);
  for (const reason of ['No queda espacio', 'El fichero está infectado']) {
    await pickFromGallery(pencil(page), infected);
    await expect(alertWith(page, reason)).toBeVisible();
    // The reason is told once, not in the alert and somewhere else too.
    await expect(page.getByText(reason)).toHaveCount(1);
    await alertWith(page, reason).getByRole('button').click();
    await expect(newPicture(page)).toBeHidden();
  }

  await press(page, 'Guardar');
  await expect(button(page, 'Editar')).toBeVisible();
  // The cancelled upload and the infected one; the refused check led to none.
  expect(sandbox.calls('ficheros_uploadFile')).toHaveLength(2);
  expect(sandbox.calls('personas_cambiarFotoPerfil')).toEqual([]);
});

test('the payroll permission is given, also after a failure, and withdrawn', async ({ page, sandbox }) => {
  sandbox.person('regular').subirNomina = false;
  await signIn(page);
  await openConfiguration(page, 'Mi nómina');
  const box = page.getByRole('checkbox', { name: /Permitir que se suba/ });
  // Saving with the box untouched leaves the form open, and the last assertion of this part shows
  // that it sends no withdrawal.
  await press(page, 'Guardar');
  await box.click();
  sandbox.fail('personas_setSubirNomina', { http: 502, error: null, times: 2 });
  await press(page, 'Guardar');
  await expect(page.getByText('Se ha producido un error')).toBeVisible();
  // The wait is set up before the press, or a quick answer could be missed.
  const recordRead = page.waitForResponse(/personas_getDatosPersonaDeIdPersona/);
  await press(page, 'Guardar');
  await recordRead;
  await expect(box).toBeHidden();
  expect(sandbox.calls('personas_unsetSubirNomina')).toEqual([]);

  await press(page, 'Mi nómina');
  await expect(box).toBeChecked();
  await box.click();
  await press(page, 'Guardar');
  await expect(box).toBeHidden();
  // Polled, since the form may close before the record has changed.
  await expect.poll(() => sandbox.person('regular').subirNomina).toBe(false);
});
