import type { Page } from '@playwright/test';
import { demoActivities } from '../sandbox/features/activities/demoActivities';
import { draftsOf } from '../sandbox/features/activities/drafts';
import { allActivities } from '../sandbox/features/activities/model';
import { DEMO_NET_PASSWORD, demoNets } from '../sandbox/features/nets/demoNets';
import type { Sandbox } from '../sandbox/server';
import { card, openEditor, write } from './support/activities';
import { storedFiles, storedKeys } from './support/disk';
import { acceptEditor, addPicture } from './support/editor';
import { accounts, expect, signIn, test } from './support/fixtures';
import { button, field } from './support/locators';
import { pick, typePassword } from './support/nets';
import { answerAlert, select } from './support/presses';
import { leaveAndReturn } from './support/session';
import { openRoute } from './support/walk';

async function configure(page: Page, net: string, group: string) {
  await select(page, 'Seleccionar red', net);
  await select(page, 'Seleccionar grupo', group);
}

async function openDraft(page: Page, name: string) {
  await page.getByRole('tab', { name: 'Últimas acciones' }).click();
  await page.getByRole('tab', { name: 'Borradores' }).click();
  await button(page, name).click();
}

test('an activity with a mention, a picture and a restricted file goes from a draft to its readers', async ({
  page,
  sandbox,
  newPhone,
}) => {
  test.slow();
  await signIn(page, 'regular');
  await openRoute(page, 'newActivityConfiguration');
  await configure(page, 'Casa del Lago', 'Paisajismo');
  await expect(page.getByText('@Marta Soler Vidal', { exact: true })).toBeAttached();
  sandbox.fail('actividades_quienVeraEsta', { http: 502, error: '', times: 1 });
  await button(page, 'Continuar').click();
  await field(page, 'Escribe un título').fill('El embarcadero');
  const surface = await openEditor(page);
  await page.keyboard.type('Mira esto, @mart');
  await page.getByRole('group', { name: 'Menciones' }).getByRole('button', { name: /Marta/ }).click();
  await addPicture(page, 'Elegir desde la galería', [120, 60]);
  await expect(surface.locator('img[data-idimage]')).toBeVisible();
  await acceptEditor(page);

  await button(page, 'Adjuntar archivos').click();
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), pick(page, 'Documentos')]);
  await chooser.setFiles({ name: 'precios.txt', mimeType: 'text/plain', buffer: Buffer.from('Reservado') });
  await button(page, '1 archivo adjunto').click();
  await button(page, 'Opciones: precios.txt').click();
  await page.getByRole('button', { name: /verá este archivo/ }).click();
  await page.getByRole('checkbox', { name: /Marta Soler/ }).click();
  await pick(page, 'Aceptar');
  await pick(page, 'Cerrar');

  await button(page, 'Volver').click();
  await answerAlert(page, 'Hay cambios sin guardar', 'Guardar en borrador');
  await answerAlert(page, 'Borrador guardado correctamente');
  const drafts = () => draftsOf(sandbox.world, accounts.regular.idPersona);
  await expect.poll(drafts).toHaveLength(1);
  expect(drafts()[0]?.texto).toContain('src=""');

  await page.reload();
  await openDraft(page, 'El embarcadero');
  await expect(page.getByRole('button', { name: /^Editor de texto:/ }).locator('img')).toHaveJSProperty(
    'naturalWidth',
    120,
  );

  await test.step('a failed publication keeps everything', async () => {
    sandbox.fail('actividades_addActividad', { http: 502, error: '', times: 2 });
    await button(page, 'Publicar').click();
    await expect(page.getByText('Se ha producido un error')).toBeVisible();
    await expect(field(page, 'Escribe un título')).toHaveValue('El embarcadero');
    expect(drafts()).toHaveLength(1);
  });

  const watcher = await newPhone();
  await signIn(watcher, 'manager');
  await watcher.getByTestId('dock-timeline').click();
  await expect(card(watcher, demoActivities.none)).toBeVisible();
  await button(page, 'Publicar').click();
  await expect.poll(drafts).toEqual([]);
  expect(sandbox.calls('ficheros_uploadFile')).toHaveLength(2);
  const id = Math.max(...allActivities(sandbox.world).keys());

  await button(watcher, 'Hay nuevo contenido disponible').click({ timeout: 20_000 });
  await expect(card(watcher, id)).toContainText('@Marta_Soler_Vidal');
  await expect(card(watcher, id).locator('img[src*=ficheros_getFile]')).toHaveJSProperty('naturalWidth', 120);
  await expect(button(card(watcher, id), 'Archivos: 1')).toBeVisible();

  await openRoute(page, 'activities', { idActivity: id });
  await expect(button(card(page, id), 'Archivos: 2')).toBeVisible();
  await card(watcher, id).getByRole('checkbox', { name: 'Me gusta' }).click();
  await button(card(watcher, id), 'Responder').click();
  await button(watcher, 'Continuar').click();
  await write(watcher, 'Me encanta');
  await button(watcher, 'Publicar').click();
  await expect(page.getByText('Me encanta')).toBeVisible();
  await expect(button(card(page, id), 'Personas a las que les gusta: 1')).toBeVisible();

  await button(card(page, id), 'Opciones').click();
  await pick(page, 'Etiquetas');
  await field(page, 'Seleccionar etiquetas').pressSequentially('ribera,');
  await expect
    .poll(() => sandbox.calls('tags_addTag')[0]?.params)
    .toMatchObject({ tag: 'ribera', idObjeto: String(id), tipo: '3' });
  await pick(page, 'Cerrar');

  await button(card(page, id), 'Editar').click();
  await field(page, 'Escribe un título').fill('El nuevo embarcadero');
  await button(page, 'Publicar').click();
  await expect(card(watcher, id)).toContainText('El nuevo embarcadero');
  await expect(button(card(watcher, id), 'Menciones: 1')).toBeVisible();
  await button(card(watcher, id), 'Versión anterior').click();
  await expect(card(watcher, id)).toContainText('Versión 1/2');
  await card(page, id).getByRole('checkbox', { name: 'Me gusta' }).click();
  await expect(button(card(watcher, id), 'Personas a las que les gusta: 2')).toBeVisible();
  await expect(card(watcher, id).getByRole('heading')).toHaveText('El embarcadero');
});

test('another group forgets the template, and a template’s values are published as text, without pushes', async ({
  page,
  sandbox,
}) => {
  sandbox.mutePushes();
  await signIn(page, 'regular');
  await page.getByTestId('dock-timeline').click();
  await expect(card(page, demoActivities.two)).toBeVisible();
  await openRoute(page, 'newActivityConfiguration');
  const chooseTemplate = async () => {
    await page.getByRole('button', { name: /^Usar plantilla/ }).click();
    await page.getByRole('checkbox', { name: 'Convocatoria de reunión' }).click();
    await button(page, 'Aceptar').click();
  };
  await configure(page, 'Concursos', 'Ideas');
  await chooseTemplate();
  await select(page, 'Seleccionar grupo', 'Entregas');
  await expect(page.getByRole('button', { name: /^Usar plantilla/ })).toContainText('Seleccionar plantilla');

  await chooseTemplate();
  await button(page, 'Continuar').click();
  await field(page, 'Cliente').fill('<b>Teruel</b>');
  await expect(button(page, 'Continuar')).toBeDisabled();
  await select(page, 'Sala', 'Sala Olivo');
  await button(page, 'Continuar').click();
  await button(page, 'Publicar').click();
  await expect(page.getByTestId('activities')).toContainText('Nos vemos con <b>Teruel</b> en Sala Olivo.');
});

test('a draft of an encrypted net asks for the password before its text leaves', async ({ page, sandbox }) => {
  const doc = {
    idEntidad: 3,
    idRed: demoNets.encrypted,
    idGrupo: 2,
    titulo: 'Reservado',
    texto: '<p>Oporto</p>',
    timestamp: 1,
  };
  await sandbox.callAs('regular', 'borradores_saveBorrador', { id: 'draft_1', doc });
  await signIn(page, 'regular');
  await openDraft(page, 'Reservado');
  await button(page, 'Publicar').click();
  await typePassword(page, DEMO_NET_PASSWORD);
  await expect.poll(() => draftsOf(sandbox.world, accounts.regular.idPersona)).toEqual([]);
  expect(sandbox.calls('actividades_addActividad')).toHaveLength(1);

  // It is the only place used lately, and can't be chosen from there.
  await openRoute(page, 'newActivityConfiguration');
  await configure(page, 'Concursos', 'Ideas');
  await expect(button(page, 'Usar una red reciente')).toHaveCount(0);
});

test('what was being typed when the session expired is a draft afterwards', async ({ page, sandbox }) => {
  await signIn(page, 'regular');
  await openRoute(page, 'newActivityConfiguration');
  await configure(page, 'Concursos', 'Ideas');
  await button(page, 'Continuar').click();
  await openEditor(page);
  await page.keyboard.type('A medio escribir');
  await expect(page.getByRole('button', { name: 'Publicar', includeHidden: true })).toBeEnabled();
  sandbox.expireSessions('regular');
  await leaveAndReturn(page);
  await answerAlert(page, 'caducad');
  await expect(page.getByLabel('Contraseña', { exact: true })).toBeVisible();

  await signIn(page, 'regular');
  await openDraft(page, 'A medio escribir');
  await expect(page.getByRole('button', { name: 'Editor de texto: A medio escribir' })).toBeVisible();
});

test('a process that is ended in the background leaves a draft, whose picture is uploaded later', async ({
  page,
  sandbox,
}) => {
  test.slow();
  const copies = async () => (await storedKeys(page)).filter((key) => key.includes(':unsent.'));
  const setAppState = (state: 'active' | 'background') => page.evaluate((to) => window.quelva.appState.set(to), state);
  await signIn(page, 'regular');
  await openRoute(page, 'newActivityConfiguration');
  await configure(page, 'Concursos', 'Ideas');
  await button(page, 'Continuar').click();
  const surface = await openEditor(page);
  await page.keyboard.type('A medio escribir');
  await expect(page.getByRole('button', { name: 'Publicar', includeHidden: true })).toBeEnabled();
  await setAppState('background');
  expect(await copies()).toHaveLength(1);
  await setAppState('active');
  expect(await copies()).toEqual([]);

  await addPicture(page, 'Elegir desde la galería', [120, 60]);
  await expect(surface.locator('img[data-idimage]')).toBeVisible();
  await expect(async () => {
    await setAppState('active');
    await setAppState('background');
    expect(await page.evaluate(() => JSON.stringify(localStorage))).toContain('/documents/unsent/');
  }).toPass();

  await page.reload();
  await openDraft(page, 'A medio escribir');
  const picture = page.getByRole('button', { name: /^Editor de texto:/ }).locator('img');
  await expect(picture).toHaveJSProperty('naturalWidth', 120);
  await button(page, 'Publicar').click();
  await expect.poll(() => sandbox.calls('actividades_addActividad')[0]?.params.texto).toContain('<imagen-quelva');
  await expect.poll(copies).toEqual([]);
  await expect.poll(() => storedFiles(page)).not.toContainEqual(expect.stringContaining('imagen_'));
});

test('after a lost answer the same text is published once, and a changed one is not dropped', async ({
  page,
  sandbox,
}) => {
  test.slow();
  const ADD = 'actividades_addActividad';
  const titles = () =>
    [...allActivities(sandbox.world).values()].flatMap(({ titulo }) => titulo?.match(/^Intento.*/) ?? []);
  async function publishUnanswered() {
    const before = sandbox.calls(ADD).length;
    await button(page, 'Publicar').click();
    await expect.poll(() => sandbox.calls(ADD).length).toBeGreaterThan(before);
    await expect(button(page, 'Publicar')).toBeEnabled();
  }
  await signIn(page, 'regular');
  await openRoute(page, 'newActivityConfiguration');
  await configure(page, 'Concursos', 'Ideas');
  await button(page, 'Continuar').click();
  await write(page, 'Sin respuesta');
  const lifts = [
    sandbox.loseAnswer(ADD),
    sandbox.mutePushes(),
    sandbox.cut('actividades_getActividadesDePersonaRedGrupo'),
  ];
  for (const title of ['Intento 1', 'Intento 2']) {
    await field(page, 'Escribe un título').fill(title);
    await publishUnanswered();
  }
  expect(titles()).toEqual(['Intento 1', 'Intento 2']);

  await button(page, 'Volver').click();
  await answerAlert(page, 'Hay cambios sin guardar', 'Guardar en borrador');
  await answerAlert(page, 'Borrador guardado correctamente');
  await openDraft(page, 'Intento 2');
  for (const lift of lifts) lift();
  await button(page, 'Publicar').click();
  await expect(field(page, 'Escribe un título')).toBeHidden();
  expect(titles()).toEqual(['Intento 1', 'Intento 2']);
});

test('a draft that another phone has published is published again only with its changes', async ({ page, sandbox }) => {
  const place = { idRed: demoNets.lake, idGrupo: 4 };
  const text = { titulo: 'Intento 1', texto: '<p>Hola</p>' };
  const doc = { ...place, ...text, idEntidad: 3, timestamp: 1, tokenPublicar: { token: 'once' } };
  await sandbox.callAs('regular', 'borradores_saveBorrador', { id: 'draft_1', doc });
  const sent = { ...place, ...text, tokenParaPublicar: 'once', marcarReciente: true };
  await sandbox.callAs('regular', 'actividades_addActividad', sent);
  await signIn(page, 'regular');
  await openDraft(page, 'Intento 1');
  await field(page, 'Escribe un título').fill('Intento 2');
  await button(page, 'Publicar').click();
  await expect
    .poll(() => [...allActivities(sandbox.world).values()].filter(({ titulo }) => titulo?.startsWith('Intento')))
    .toHaveLength(2);
});

test.describe('leaving while something is on its way', () => {
  const drafts = (sandbox: Sandbox) => draftsOf(sandbox.world, accounts.regular.idPersona);
  const thread = (page: Page) => card(page, demoActivities.none);

  test.beforeEach(async ({ page }) => {
    await signIn(page, 'regular');
    await openRoute(page, 'activities', { idActivity: demoActivities.none });
    await button(thread(page), 'Responder').click();
    await button(page, 'Continuar').click();
    await write(page, 'De camino');
  });

  test('a draft waits for the file that is being uploaded', async ({ page, sandbox }) => {
    const release = sandbox.holdAnswer('ficheros_uploadFile');
    await button(page, 'Adjuntar archivos').click();
    const [chooser] = await Promise.all([page.waitForEvent('filechooser'), pick(page, 'Documentos')]);
    await chooser.setFiles({ name: 'plano.txt', mimeType: 'text/plain', buffer: Buffer.from('Plano') });
    await expect.poll(() => sandbox.calls('ficheros_uploadFile')).toHaveLength(1);
    await button(page, 'Volver').click();
    await answerAlert(page, 'Hay cambios sin guardar', 'Guardar en borrador');
    release();
    await expect.poll(() => drafts(sandbox)).toMatchObject([{ adjuntos: [{ originalFileName: 'plano.txt' }] }]);
  });

  test('a file that failed is neither left out of a draft nor of the publication', async ({ page, sandbox }) => {
    sandbox.fail('ficheros_uploadFile', { http: 502, error: '', times: 2 });
    await button(page, 'Adjuntar archivos').click();
    const [chooser] = await Promise.all([page.waitForEvent('filechooser'), pick(page, 'Documentos')]);
    await chooser.setFiles({ name: 'plano.txt', mimeType: 'text/plain', buffer: Buffer.from('Plano') });
    await answerAlert(page, 'Error al subir ficheros');
    await button(page, 'Volver').click();
    await answerAlert(page, 'Hay cambios sin guardar', 'Guardar en borrador');
    await answerAlert(page, 'Error al subir ficheros');
    await expect(page.getByText('Sin subir: plano.txt')).toBeVisible();
    expect(drafts(sandbox)).toEqual([]);
    await button(page, 'Publicar').click();
    await expect(thread(page)).toBeVisible();
    expect(sandbox.calls('comentarios_addComentario').map(({ params }) => params.ficheros)).toEqual([
      expect.stringContaining('plano.txt'),
    ]);
  });

  test('a draft kept during the publication goes once that has held', async ({ page, sandbox }) => {
    const release = sandbox.holdAnswer('comentarios_addComentario');
    await button(page, 'Publicar').click();
    await button(page, 'Volver').click();
    await answerAlert(page, 'Hay cambios sin guardar', 'Guardar en borrador');
    await expect.poll(() => drafts(sandbox)).toHaveLength(1);
    release();
    await expect.poll(() => drafts(sandbox)).toEqual([]);
    await answerAlert(page, 'Borrador guardado correctamente');
    await expect(thread(page)).toBeVisible();
  });

  test('a composer that published under another screen closes on the return', async ({ page, sandbox }) => {
    const release = sandbox.holdAnswer('comentarios_addComentario');
    await button(page, 'Publicar').click();
    await openRoute(page, 'activities', { idActivity: demoActivities.two });
    await expect(card(page, demoActivities.two)).toBeVisible();
    release();
    await expect(page.getByRole('button', { name: 'Adjuntar archivos', includeHidden: true })).toBeAttached();
    await button(page, 'Volver').click();
    await expect(thread(page)).toBeVisible();
  });
});

test('who may see a file can be chosen after their reading has failed', async ({ page, sandbox }) => {
  await signIn(page, 'regular');
  await openRoute(page, 'activities', { idActivity: demoActivities.none });
  await button(card(page, demoActivities.none), 'Responder').click();
  await expect(page.getByText('@Marta Soler Vidal', { exact: true })).toBeAttached();
  sandbox.fail('actividades_quienVeraEsta', { http: 502, error: '', times: 1 });
  await button(page, 'Continuar').click();
  await button(page, 'Adjuntar archivos').click();
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), pick(page, 'Documentos')]);
  await chooser.setFiles({ name: 'precios.txt', mimeType: 'text/plain', buffer: Buffer.from('Reservado') });
  await button(page, '1 archivo adjunto').click();
  await button(page, 'Opciones: precios.txt').click();
  await pick(page, 'Quién verá este archivo');
  await expect(page.getByRole('checkbox', { name: /Marta Soler/ })).toBeVisible();
});

test('a draft whose group is gone can still be read', async ({ page }) => {
  await signIn(page, 'manager');
  await openDraft(page, 'Permiso de la Confederación');
  await answerAlert(page, 'ya no está disponible', 'Ver');
  await expect(page.frameLocator('iframe').getByText('Falta el informe de ribera.')).toBeVisible();
});

test('a form’s PDF goes by way of a draft into a folder of another group, which is then suggested', async ({
  page,
  sandbox,
}) => {
  await signIn(page, 'regular');
  await openRoute(page, 'activities', { idActivity: demoActivities.withForm });
  await button(card(page, demoActivities.withForm), 'Formulario').click();
  for (const choice of ['Compartir PDF', 'Publicar en red y grupo', 'Español']) await pick(page, choice);
  await configure(page, 'Casa del Lago', 'Planos');
  await button(page, 'Continuar').click();
  await pick(page, 'Colocar aquí');
  await write(page, 'El parte');
  await button(page, 'Volver').click();
  await answerAlert(page, 'Hay cambios sin guardar', 'Guardar en borrador');
  await answerAlert(page, 'Borrador guardado correctamente');
  await expect(card(page, demoActivities.withForm)).toBeVisible();
  await button(page, 'Volver').click();
  await openDraft(page, 'El parte');
  await button(page, 'Publicar').click();
  await expect(page.getByRole('tab', { name: 'Borradores' })).toBeVisible();
  const [file] = JSON.parse(String(sandbox.calls('actividades_addActividad')[0]?.params.ficheros));
  expect(file).toMatchObject({ extensionFichero: 'pdf', idCarpeta: -1 });

  await openRoute(page, 'newActivityConfiguration');
  await button(page, 'Usar una red reciente').click();
  await page.getByRole('checkbox', { name: 'Casa del Lago › Planos' }).click();
  await pick(page, 'Aceptar');
  await expect(button(page, 'Seleccionar grupo: Planos')).toBeVisible();
});
