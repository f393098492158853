/*
 * End-to-end journeys through contact cards and site visits, run in a browser page against a
 * sandbox that plays the server. A journey signs in, opens a route by name and works through the
 * visible Spanish labels. The sandbox is used from both sides: faults are queued just before the
 * press that should meet them, and calls, mails and stored records are read or altered later. The
 * order of steps matters, as a fault queued too early could be spent on another request.
 */
import { readFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import ICAL from 'ical.js';
import { visitBook } from '../sandbox/features/contacts/visitBook';
import { demoNets } from '../sandbox/features/nets/demoNets';
import { expect, signIn, test } from './support/fixtures';
import { button } from './support/locators';
import { pickFromGallery } from './support/pictures';
import { choose } from './support/presses';
import { openRoute } from './support/walk';

/**
 * The wait is set up before `start` presses anything. Awaited one after the other, a quick
 * download could begin with nobody listening.
 */
async function downloaded(page: Page, start: () => Promise<unknown>) {
  const [download] = await Promise.all([page.waitForEvent('download'), start()]);
  return readFile(await download.path());
}

test('a card is designed, saved once although its re-reading fails, and shown', async ({ page, sandbox }) => {
  await signIn(page, 'manager');
  await openRoute(page, 'contactCardList');
  await button(page, 'Crear').click();
  const name = page.getByTestId('frame-userName');
  const top = async () => Math.round((await name.boundingBox())?.y ?? 0);
  await name.hover();
  const start = await top();
  await page.mouse.down();
  // The pointer holds the name by its middle, so a name that follows it moves by 115 less half its
  // own height: one 30 pixels tall moves by 100. Hence the bound of 90 below.
  await page.mouse.move(260, start + 115, { steps: 4 });
  await page.mouse.up();
  const dropped = await top();
  expect(dropped - start).toBeGreaterThan(90);

  await choose(page, 'Opciones', 'Configurar color y visibilidad');
  await page.getByRole('group', { name: 'Nombre de la Organización' }).getByRole('checkbox').click();
  await button(page, 'Aceptar').click();
  await expect(page.getByTestId('frame-company')).toHaveCount(0);
  await choose(page, 'Opciones', 'Deshacer');
  await expect(page.getByTestId('frame-company')).toBeVisible();
  // Undoing takes back the hidden company alone; the drag before it has to survive.
  expect(await top()).toBe(dropped);

  const cardName = page.getByRole('textbox', { name: 'Nombre de la tarjeta de contacto' });
  // The first save fails outright, so the next one has to ask for the name again, with what was
  // typed still in it.
  sandbox.fail('tarjetasContacto_addTarjetaContacto', { http: 502, error: null, times: 1 });
  await choose(page, 'Opciones', 'Guardar');
  await cardName.fill('Verano');
  await button(page, 'Aceptar').click();
  await button(page, 'Sí').click();
  await expect(page.getByText('Se ha producido un error')).toBeVisible();

  // Now the card is added, and it is the reading after it that fails. The third save must not add
  // it again: the two calls counted below are the 502 and this one.
  sandbox.fail('tarjetasContacto_getTarjetaContacto', { times: 1 });
  await choose(page, 'Opciones', 'Guardar');
  await expect(cardName).toHaveValue('Verano');
  await button(page, 'Aceptar').click();
  await button(page, 'Sí').click();
  await expect(page.getByText('Fallo de prueba')).toBeVisible();
  await choose(page, 'Opciones', 'Guardar');
  await expect(button(page, 'Opciones: Verano')).toBeVisible();
  expect(sandbox.calls('tarjetasContacto_addTarjetaContacto')).toHaveLength(2);

  await choose(page, 'Opciones: Verano', 'Mostrar');
  const shown = page.getByTestId('contact-card').getByText('Marta Soler Vidal');
  // The card may still be settling, hence the poll. A missing box counts as 0, which fails here.
  await expect.poll(async () => Math.round((await shown.boundingBox())?.y ?? 0)).toBe(dropped);
});

test("a background is the platform's picture, and a failed upload keeps the old one", async ({ page, sandbox }) => {
  await signIn(page, 'manager');
  await openRoute(page, 'contactCardList');
  await choose(page, 'Opciones: Feria de arquitectura', 'Editar');
  await choose(page, 'Opciones', 'Configurar color y visibilidad');
  const address = page.getByRole('textbox', { name: 'Imagen de fondo' });
  sandbox.fail('ficheros_uploadFile', { error: 'Sin cuota', times: 1 });
  await pickFromGallery(button(page, 'Seleccionar'));
  await page.getByRole('alertdialog').getByRole('button').click();
  await expect(address).toHaveValue(/fondoTarjeta$/);
  await pickFromGallery(button(page, 'Seleccionar'));
  await expect(address).toHaveValue(new RegExp(`^${sandbox.url}/.*png$`));
});

test('the card is shared as a picture, and as a vCard with a photo', async ({ page }) => {
  await signIn(page, 'regular');
  await openRoute(page, 'contactCard');
  await expect(page.getByText(/^960 000/)).toBeVisible();
  const picture = await downloaded(page, () => choose(page, 'Opciones', 'Enviar tarjeta'));
  // A PNG begins with the byte 0x89, and then come these three letters.
  expect(picture.subarray(1, 4).toString()).toBe('PNG');

  await choose(page, 'Opciones', 'Generar tarjeta virtual');
  await expect(page.getByRole('img', { name: 'Tarjeta virtual' }).locator('path')).toBeAttached();
  const file = await downloaded(page, () => button(page, 'Enviar VCard').click());
  const card = new ICAL.Component(ICAL.parse(file.toString()));
  // A jCal property is an array of name, parameters, type and value, so index 3 is the value. A
  // missing property becomes the text "undefined" and fails the comparison. The base64 of a PNG's
  // signature starts with iVBOR.
  expect(['fn', 'org', 'tel', 'photo'].map((name) => String(card.getFirstProperty(name)?.jCal[3]))).toEqual([
    'Diego Navarro Gil',
    'Estudio Almendral',
    expect.stringMatching(/^600 000/),
    expect.stringMatching(/^iVBOR/),
  ]);
  expect(await page.evaluate(() => window.quelva.share.shared.at(-1)?.mimeType)).toBe('text/x-vcard');
});

test('a visit is registered, edited without changing its host, and finished, without pushes', async ({
  page,
  sandbox,
}) => {
  const email = 'ines@visitantes.example';
  await signIn(page, 13);
  sandbox.mutePushes();
  const [net] = await sandbox.callAs<unknown[]>(13, 'redes_getRedesDeIdsRedes', { idsRedes: demoNets.siteVisits });
  await openRoute(page, 'timeline', { net });
  await button(page, 'Nueva visita').click();
  await expect(page.getByRole('button', { name: /Carlos Ibáñez Peña/ })).toBeVisible();
  await page.getByRole('textbox', { name: 'Nombre de la persona' }).fill('Inés Mora');
  await page.getByRole('textbox', { name: 'Email' }).fill(email);
  await page.getByRole('button', { name: /Seleccionar fecha/ }).click();
  await button(page, 'Aceptar').click();
  await expect(button(page, 'Crear visita')).toBeDisabled();
  await page.getByRole('textbox', { name: 'Ubicación' }).fill('Caseta');
  // The visit must show although one reading of activities is cut. Pushes are muted, so none can
  // make up for it.
  sandbox.cut('actividades_getActividadesDeIdsActividades', { times: 1 });
  await button(page, 'Crear visita').click();
  await expect(page.getByText('Inés Mora').filter({ visible: true })).not.toHaveCount(0);

  // The mailed code carries the activity's id: VISITA-52 gives 52. Without a mail this is NaN, and
  // the checks on the visit fail.
  const idActividad = Number(sandbox.mails(email)[0]?.code?.replace('VISITA-', ''));
  const visit = visitBook(sandbox.world).get(idActividad);
  // The stored host gets another name behind the app's back. An edit that sent the host it was
  // created with would bring the old name back.
  Object.assign(visit ?? {}, { json: visit?.json.replace('Carlos Ibáñez Peña', 'Otra Persona') });
  await openRoute(page, 'activities', { idActivity: idActividad });
  const actions = 'Mostrar acciones de la visita';
  await choose(page, actions, 'Editar visita');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Editar' }).click();
  await page.getByRole('textbox', { name: 'Ubicación' }).fill('Grúa');
  // Two calls, one for each form opened, show that the editor has done this reading. The reason is
  // changed after that, so the save must not send back the empty one.
  await expect.poll(() => sandbox.calls('visitas_getResponsablesVisita')).toHaveLength(2);
  Object.assign(visit ?? {}, { json: visit?.json.replace('"motivo":""', '"motivo":"Pintura"') });
  await button(page, 'Editar visita').click();
  for (const fact of ['Ubicación: Grúa', 'Le recibe: Otra Persona'])
    await expect(page.getByText(fact).filter({ visible: true })).toBeVisible();
  expect(visit?.json).toContain('"motivo":"Pintura"');

  await choose(page, actions, 'Dar por finalizada la visita');
  await button(page, 'Finalizar').click();
  await expect(page.getByRole('alertdialog')).toContainText('Visita finalizada');
  await button(page, 'Aceptar').click();
  await expect(button(page, actions)).toHaveCount(0);
});
