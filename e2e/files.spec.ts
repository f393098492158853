/*
 * Follows files through the app: uploading, renaming, hiding, tagging, sharing, downloading and
 * deleting them, in lists, folders, the carousel and chats. Tests act through the page and use the
 * sandbox for what a person can't do there, such as holding an answer back, cutting a method off
 * or acting as somebody else. Results are checked on the screen, in the sandbox's stored files, or
 * in what the page has recorded about opened files. Several tests hold a request, look at the
 * state in between and then release it, so the release must come after that look.
 */
import type { Page } from '@playwright/test';
import type { FileRecord } from '@/features/files/records';
import type { GroupRecord, NetRecord } from '@/features/nets/records';
import { demoActivities } from '../sandbox/features/activities/demoActivities';
import { demoFileNamed } from '../sandbox/features/files/demoFiles';
import { allFiles, mayRead } from '../sandbox/features/files/storedFiles';
import { demoGroups, demoNets } from '../sandbox/features/nets/demoNets';
import type { Sandbox } from '../sandbox/server';
import { acceptEditor, editorSurface } from './support/editor';
import { openFile, pickDocuments, topRoute } from './support/files';
import { accounts, expect, signIn, test } from './support/fixtures';
import { openTab } from './support/home';
import { field, topButton } from './support/locators';
import { choose, press } from './support/presses';
import { openRoute } from './support/walk';

/**
 * What the page has recorded as opened. The record begins again with each load of the page, so
 * after a reload earlier openings are gone.
 */
const opened = (page: Page) => page.evaluate(() => window.quelva.openFile?.opened);

/**
 * Fetches the net as the manager gets it from the server, with one of its groups. The result has
 * the shape that the `folders` route takes, so it can be handed over as it is. An unknown group
 * comes back undefined, as the casts check nothing.
 */
async function lake(sandbox: Sandbox, idGrupo: number) {
  const nets = await sandbox.callAs<NetRecord[]>('manager', 'redes_getRedesDePersona', { orden: 1, simplificado: 0 });
  const net = nets.find(({ idRed }) => idRed === demoNets.lake) as NetRecord;
  return { net, group: net.grupos?.find((group) => group.idGrupo === idGrupo) as GroupRecord };
}

test('files are put in a new folder, renamed, kept from one person and published, also without pushes', async ({
  page,
  sandbox,
}) => {
  test.slow();
  sandbox.mutePushes();
  await signIn(page, 'manager');
  const { net, group } = await lake(sandbox, demoGroups.folderRequired.idGrupo);
  await openRoute(page, 'newActivity', { selectedNet: net, selectedGroup: group });

  await press(page, 'Adjuntar archivos');
  // The first name is already taken in this folder, and the refusal must leave the form open for
  // another one.
  await press(page, 'Arquitectura');
  await press(page, 'Nueva carpeta');
  await page.getByLabel('Nombre de la carpeta').fill('Plantas');
  await press(page, 'Crear carpeta');
  await expect(page.getByText('Ya existe una carpeta con ese mismo nombre')).toBeVisible();
  await press(page, 'Aceptar');
  await page.getByLabel('Nombre de la carpeta').fill('Detalles');
  await press(page, 'Crear carpeta');
  await press(page, 'Detalles');
  await press(page, 'Colocar aquí');

  // Holds back the second file alone. The first gets through, and the counter stays at 2 of 2 long
  // enough to be seen.
  const release = sandbox.hang('ficheros_uploadFile', {
    when: ({ file }) => (file as { name: string }).name === 'coste.csv',
  });
  await pickDocuments(page, { 'ALERO.TXT': 'alero', 'coste.csv': 'a;b' });
  await expect(page.getByText('Subiendo 2 de 2')).toBeVisible();
  release();
  await press(page, /^2 .* adjuntos$/);
  await choose(page, 'Opciones: ALERO.TXT', 'Cambiar nombre');
  // Another extension is refused. The name after it passes although .TXT turns into .txt, so a
  // change of case is no change of extension.
  await page.getByLabel('Nombre del fichero').fill('Alero.pdf');
  await press(page, 'Aceptar');
  await expect(page.getByText('No puede editar la extensión del fichero')).toBeVisible();
  await page.getByLabel('Nombre del fichero').fill('Detalle del alero.txt');
  await press(page, 'Aceptar');
  await press(page, 'Opciones: coste.csv');
  await press(page, /Quién verá este archivo/);
  // Diego is the regular account, whose rights are asked below. His box is cleared for coste.csv
  // alone, hence a single notice of restricted visibility.
  await page.getByRole('checkbox', { name: /^Diego/ }).click();
  await press(page, 'Aceptar');
  await expect(page.getByText(/con restricciones de visibilidad/)).toHaveCount(1);
  await press(page, 'Cerrar');

  await page
    .getByText(/^Escrib/)
    .last()
    .click();
  await (await editorSurface(page)).pressSequentially('Detalles del alero');
  await acceptEditor(page);
  await press(page, 'Publicar');
  // An uploaded file belongs to no activity until the publishing is done, so this waits for the
  // server to have finished.
  await expect.poll(() => allFiles(sandbox.world).at(-1)?.place?.idActividad).toBeTruthy();
  // The two uploads are the newest files, and so the last two of the list.
  const seenByDiego = allFiles(sandbox.world)
    .slice(-2)
    .filter((file) => mayRead(sandbox.world, file, accounts.regular.idPersona));
  expect(seenByDiego.map(({ name }) => name)).toEqual(['Detalle del alero.txt']);

  // The editor must have closed by itself first; otherwise opening another route could get mixed
  // up with its closing.
  await expect.poll(() => topRoute(page)).not.toBe('newActivity');
  await openRoute(page, 'groups', { net });
  // Walks down the folders to the file under its new name, which shows that the place chosen
  // before the upload was kept.
  for (const step of ['Planos', 'Arquitectura', 'Detalles', /^Detalle del alero\.txt/]) await press(page, step);
  await expect(page.getByText('Redes > Casa del Lago > Planos > Arquitectura > Detalles')).toBeVisible();
});

test('a shortcut to a folder has its name, and opens its net', async ({ page, sandbox }) => {
  await signIn(page, 'manager');
  await openRoute(page, 'folders', await lake(sandbox, demoGroups.folderRequired.idGrupo));
  // A long press: the button stays down until the menu appears, however long that takes, and is
  // let go after that.
  await topButton(page, 'Arquitectura').hover();
  await page.mouse.down();
  await expect(page.getByRole('dialog')).toBeVisible();
  await page.mouse.up();
  await press(page, 'Crear enlace');
  await choose(page, /Tipo de enlace/, 'Acceso directo al escritorio Quelva');
  await expect(page.getByLabel('Nombre del icono')).toHaveValue('Arquitectura');
  await choose(page, 'Crear enlace', 'Aceptar');
  await expect.poll(() => topRoute(page)).toBe('folders');
  await page.keyboard.press('Escape');
  await openTab(page, 'Escritorio');
  await page
    .getByTestId('desktop-icons')
    .getByRole('button', { name: /^Arquitectura/ })
    .click();
  await expect.poll(() => topRoute(page)).toBe('groups');
});

test('a list pages to its end, and follows a rename and a deletion made in the carousel', async ({ page, sandbox }) => {
  await signIn(page, 'manager');
  await openRoute(page, 'folders', await lake(sandbox, 1));
  await press(page, 'Actas');
  // Scrolling to the last row makes the list ask for its next page, so this is repeated until the
  // wanted row is there. The short timeout ends a vain look early and lets the next scroll begin.
  await expect(async () => {
    await page
      .getByRole('button', { name: /^Acta de visita/ })
      .last()
      .scrollIntoViewIfNeeded();
    await expect(topButton(page, /^Acta de visita 34/)).toBeVisible({ timeout: 500 });
  }).toPass();

  await press(page, /^Acta de visita 34/);
  await choose(page, 'Opciones', 'Cambiar nombre');
  await page.getByLabel('Nombre del fichero').fill('Primera acta.pdf');
  await press(page, 'Actualizar');
  await expect(page.getByRole('heading', { name: 'Primera acta.pdf' })).toBeVisible();
  await press(page, 'Volver');
  // Found in the list under its new name, which the list has to have taken over from the carousel.
  await press(page, /^Primera acta/);
  await choose(page, 'Opciones', 'Eliminar');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Eliminar' }).click();
  // Waiting for a neighbour first makes sure that the list is on show; the absence of the deleted
  // file would prove little on a screen still empty.
  await expect(topButton(page, /^Acta de visita 33/)).toBeVisible();
  await expect(page.getByText('Primera acta.pdf')).toHaveCount(0);
});

test('files that were handed to their list follow a rename and a deletion made in the carousel', async ({
  page,
  sandbox,
}) => {
  await signIn(page);
  const files = ['Mediciones.csv', 'Presupuesto.xlsx'].map((name) => demoFileNamed(sandbox.world, name).idFichero);
  const { ficheros } = await sandbox.callAs<{ ficheros: FileRecord[] }>(
    'regular',
    'ficheros_getFicherosDeIdsFicheros',
    { idsFicheros: files.map((id) => `${id}:-1`).join(',') },
  );
  // The list gets finished records here and no place to read them from, so it has to apply the
  // changes to what it was given.
  await openRoute(page, 'listElements', { typeElement: 'files', options: ficheros });
  await press(page, /^Mediciones\.csv/);
  await choose(page, 'Opciones', 'Cambiar nombre');
  await page.getByLabel('Nombre del fichero').fill('Mediciones finales.csv');
  await press(page, 'Actualizar');
  await expect(page.getByRole('heading', { name: 'Mediciones finales.csv' })).toBeVisible();
  await press(page, 'Volver');
  await press(page, /^Mediciones finales\.csv/);
  await choose(page, 'Opciones', 'Eliminar');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Eliminar' }).click();
  // With the first file gone the carousel goes on to the one that is left, and one step back leads
  // to the list.
  await expect(page.getByRole('heading', { name: 'Presupuesto.xlsx' })).toBeVisible();
  await press(page, 'Volver');
  await expect(topButton(page, /^Presupuesto\.xlsx/)).toBeVisible();
  await expect(page.getByText('Mediciones finales.csv')).toHaveCount(0);
});

test('a file that somebody else deletes leaves the carousel', async ({ page, sandbox }) => {
  await signIn(page);
  const { idFichero } = demoFileNamed(sandbox.world, 'Presupuesto.xlsx');
  await openFile(page, sandbox, 'regular', { idFichero });
  await expect(page.getByRole('heading', { name: 'Presupuesto.xlsx' })).toBeVisible();
  // The deletion is made by another account through the server, so the open page has to hear of it
  // from there.
  await sandbox.callAs('manager', 'ficheros_delFicheros', { idsFicheros: idFichero });
  await expect.poll(() => topRoute(page)).not.toBe('carouselFiles');
});

/**
 * Expects the activity to be on top. It goes through the list of files, so two steps back are
 * needed to return.
 */
async function openFileOfActivity(page: Page) {
  await press(page, 'Archivos: 2');
  await press(page, /^Cargas térmicas/);
}

test('an activity’s file that is opened again has the tag that it was given', async ({ page }) => {
  await signIn(page);
  await openRoute(page, 'activities', { idActivity: demoActivities.withFiles });
  await openFileOfActivity(page);
  await choose(page, 'Opciones', 'Etiquetas');
  // Typed key by key, because the comma is what ends the tag; the tag itself is then shown without
  // it.
  await field(page, 'Seleccionar etiquetas').pressSequentially('ribera,');
  await press(page, 'Cerrar');
  await expect(page.getByText('ribera', { exact: true })).toBeVisible();
  await press(page, 'Volver');
  await press(page, 'Volver');
  // Opening it again from the activity shows whether the tag outlived the carousel in which it was
  // given.
  await openFileOfActivity(page);
  await expect(page.getByText('ribera', { exact: true })).toBeVisible();
});

test('a deletion that is pushed before it is answered is not told as a missing file', async ({ page, sandbox }) => {
  await signIn(page);
  await openRoute(page, 'activities', { idActivity: demoActivities.withFiles });
  await openFileOfActivity(page);
  const searches = () => sandbox.calls('ficheros_existsFile').length;
  // Counted after the file has opened, so that searches made on the way there don't matter.
  const before = searches();
  // The file is deleted at once but the answer waits, so the news of the deletion arrives before
  // it.
  const release = sandbox.holdAnswer('ficheros_delFicheros');
  await choose(page, 'Opciones', 'Eliminar');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Eliminar' }).click();
  // The carousel has moved on while the answer is still held, so the push alone has done it.
  // Releasing before this check would leave the order open.
  await expect(page.getByRole('heading', { name: 'Esquema.png' })).toBeVisible();
  release();
  await expect(page.getByRole('progressbar')).toHaveCount(0);
  expect(searches()).toBe(before);
});

test('every entry of the explorer leads to files, and the root button back', async ({ page }) => {
  await signIn(page, 'manager');
  await openRoute(page, 'fileExplorer');
  // Each entry has its button in the explorer, a choice within it and a file to be found there.
  // The file under Mensajes may be any whose label has an extension and a date, such as
  // "Plano.pdf, 12/".
  for (const [entry, choice, file] of [
    ['Usuarios', /^Diego Navarro/, /^Cargas térmicas/],
    ['Chats', /^Visitas de obra/, /^Replanteo del embarcadero/],
    ['Mensajes', 'Todos', /\.\w+, \d\d\//],
    ['Redes', /^Casa del Lago/, 'Proyecto básico'],
  ] as const) {
    await expect.poll(() => topRoute(page)).toBe('fileExplorer');
    // The filter keeps buttons that show the word, leaving out those that carry it as their
    // accessible name alone.
    await page.getByRole('button', { name: entry, exact: true }).filter({ hasText: entry }).click();
    await press(page, choice);
    await expect(topButton(page, file)).toBeVisible();
    await press(page, 'Ir a la carpeta raíz');
  }
});

test('a long carousel opens on the asked file, and turns to the next', async ({ page }) => {
  await signIn(page);
  // Names count from 0 and ids from 1, so index 150 is "Nota 150.txt" with id 151. The next one is
  // index 151, which the counter shows as 152 of 300.
  const files = Array.from({ length: 300 }, (_, index) => ({ idFichero: index + 1, nombre: `Nota ${index}.txt` }));
  await openRoute(page, 'carouselFiles', { files, initialIndexFile: 150 });
  await expect(page.getByRole('heading', { name: 'Nota 150.txt' })).toBeInViewport({ ratio: 0.9 });
  // The wheel acts where the pointer is, so it is moved over the carousel first.
  await page.mouse.move(200, 400);
  await page.mouse.wheel(400, 0);
  await expect(page.getByRole('heading', { name: 'Nota 151.txt' })).toBeInViewport({ ratio: 0.9 });
  await expect(page.getByText(/152 de 300/)).toBeVisible();
});

test('half a download is no file; a whole one opens, also after a restart and without the server', async ({
  page,
  sandbox,
}) => {
  await signIn(page);
  await openFile(page, sandbox, 'regular', 'Presupuesto.xlsx');
  // The first download stops halfway. The list of opened files further down holds one entry, so
  // the broken attempt has opened nothing.
  sandbox.breakOff('ficheros_getFile', { times: 1 });
  await press(page, 'Descargar');
  await expect(page.getByText('No se ha podido descargar el archivo')).toBeVisible();
  await press(page, 'Aceptar');
  await press(page, 'Descargar');
  await expect.poll(() => opened(page)).toEqual(['Presupuesto.xlsx']);

  await page.reload();
  await expect(page.getByTestId('home')).toBeVisible();
  // From here on the file can't be fetched, and opening it has to use the copy kept from before
  // the reload.
  sandbox.cut('ficheros_getFile');
  await openFile(page, sandbox, 'regular', 'Presupuesto.xlsx');
  await press(page, 'Abrir');
  await expect.poll(() => opened(page)).toEqual(['Presupuesto.xlsx']);
  await choose(page, 'Eliminar copia local del archivo', 'Eliminar');
  // With the copy deleted, the button offers a download again and no longer an opening.
  await expect(topButton(page, 'Descargar')).toBeVisible();
});

test('a download goes on behind its screen, and a page opened from the manager runs no script', async ({
  page,
  sandbox,
}) => {
  await signIn(page);
  // Both downloads hang, so both are still running when their screens are left.
  const release = sandbox.hang('ficheros_getFile');
  for (const name of ['Entrega.zip', 'Boletín de obra.html']) {
    await openFile(page, sandbox, 'regular', name);
    await press(page, 'Descargar');
    // The download must have started before its screen is closed, or there would be nothing to go
    // on with.
    await expect(page.getByText(/^Escaneando/)).toBeVisible();
    await press(page, 'Volver');
  }
  await press(page, 'Gestor de descargas');
  // Cancelling one must not touch the other: after the release the page from the second file can
  // still be viewed.
  await page.getByRole('button', { name: 'Cancelar' }).first().click();
  await expect(page.getByText('Descarga cancelada')).toBeVisible();
  release();
  await expect(topButton(page, 'Ver archivo')).toBeVisible();
  await press(page, 'Ver archivo');
  await expect(
    page.frameLocator('iframe[title^="Fichero"]').getByRole('heading', { name: 'Boletín de obra' }),
  ).toBeVisible();
  await expect(topButton(page, 'Gestor de descargas')).toBeHidden();
});

test('a stored file goes to a chat through its preview, and another through the clipboard', async ({
  page,
  sandbox,
}) => {
  await signIn(page);
  await openFile(page, sandbox, 'regular', 'Mediciones.csv');
  await choose(page, 'Opciones', 'Copiar en portapapeles Quelva');
  await press(page, 'Aceptar');
  await openFile(page, sandbox, 'regular', 'Vista desde el lago.jpg');
  await choose(page, 'Opciones', 'Compartir');
  await expect(topButton(page, 'Mensajes guardados')).toBeVisible();
  await press(page, 'Mensajes guardados');
  await page.getByRole('dialog', { name: 'Enviar por chat' }).getByRole('button', { name: 'Enviar' }).click();
  // Files in chats that are younger than the sandbox's world, which leaves out those of the demo
  // data.
  const inChats = () =>
    allFiles(sandbox.world)
      .filter(({ place, fecha }) => place?.idChat && fecha > sandbox.world.createdAt)
      .map(({ name }) => name);
  await expect.poll(inChats).toEqual(['Vista desde el lago.jpg']);

  // The file copied at the start is still on the clipboard, though another one has been shared
  // since.
  await choose(page, /^Adjuntar/, 'Usar portapapeles Quelva');
  await page.getByRole('checkbox', { name: /^Mediciones\.csv/ }).click();
  await press(page, 'Aceptar');
  await expect.poll(inChats).toEqual(['Vista desde el lago.jpg', 'Mediciones.csv']);
});

test('a new spreadsheet is made in its net’s group of spreadsheets, and opens in the editor', async ({
  page,
  sandbox,
}) => {
  await signIn(page);
  await openRoute(page, 'newOfficeDocument');
  await choose(page, /Seleccionar red/, 'Documentos del estudio');
  await page.getByRole('radio', { name: 'Hoja de cálculo' }).click();
  await press(page, 'Continuar');
  await expect(page.frameLocator('iframe[title="Editor ofimática"]').getByText('Hoja sin título.xlsx')).toBeVisible();
  // One call, so opening the editor did not make a second document.
  expect(sandbox.calls('onlyOffice_crearFichero')).toHaveLength(1);
});
