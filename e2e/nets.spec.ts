/*
 * Takes nets through their life in the browser: created, opened with a password, edited, marked as
 * read and deleted. Pages act through the support helpers, while callAs does another person's part
 * straight on the sandbox server, and netById gives the stored net to compare with. Several tests
 * hang or hold an answer and release it after the page has moved on, to see that a late or failed
 * reading does no harm. The order of arming, acting and releasing is therefore what those tests
 * depend on.
 */
import type { Page } from '@playwright/test';
import { emblem } from '../sandbox/drawing/emblem';
import { netById } from '../sandbox/features/nets/access';
import { DEMO_NET_KEY, DEMO_NET_PASSWORD, demoNets } from '../sandbox/features/nets/demoNets';
import type { Net } from '../sandbox/features/nets/model';
import { WRONG_MAIL_PASSWORD } from '../sandbox/features/nets/services';
import { pendingOf } from '../sandbox/features/notifications/ledger';
import { write } from './support/activities';
import { accounts, DEMO_PASSWORD, expect, signIn, test } from './support/fixtures';
import { openTab, stackOf } from './support/home';
import { button, field } from './support/locators';
import { chooseAction, openNets, openWithNet, pick, tile, typePassword } from './support/nets';
import { chooseInSidebar } from './support/organisation';
import { alertOf, answerAlert, select } from './support/presses';
import { openRoute } from './support/walk';

/**
 * Keeps the button down for 900 ms, since a long press opens the tile's menu where a short one
 * opens the net.
 */
async function chooseFor(page: Page, net: string, option: string) {
  await tile(page, net).click({ delay: 900 });
  await pick(page, option);
}

test('one person creates a net with a group and publishes, and another sees it arrive, unread and counted', async ({
  page,
  sandbox,
  newPhone,
}) => {
  test.slow();
  await openNets(page, 'manager');
  await chooseAction(page, 'Crear nueva red');
  // The spaces around the name must not be stored: the net is looked up below by its exact name
  // without them.
  await field(page, 'Nombre para la nueva red').fill(' Puente del Turia ');
  await button(page, 'Crear red').click();
  await answerAlert(page, '¡Red creada!', 'Ver gestión de red');
  await chooseAction(page, 'Grupos de la red');
  await button(page, 'Crear grupo').click();
  await field(page, 'Nombre del grupo').fill('Cimientos');
  await button(page, 'Crear grupo').click();
  await expect(button(page, 'Cimientos')).toBeVisible();

  const nets = await sandbox.callAs<{ idRed: number; nombre: string }[]>('manager', 'redes_getRedesDePersona');
  const net = nets.find(({ nombre }) => nombre === 'Puente del Turia');
  // The page does not show the number of the new net, so it is read from the server by name.
  const idRed = net?.idRed ?? 0;
  await sandbox.callAs('manager', 'invitaciones_invitarAGrupo', {
    idRed,
    personasInvitadas: `${accounts.regular.idPersona}:2:-1`,
  });
  const colleague = await newPhone();
  // The id needed to accept comes from the invited person's pending notifications, matched by net.
  const invitation = pendingOf(sandbox.world, accounts.regular.idPersona).find((entry) => entry.idRed === idRed);
  await sandbox.callAs('regular', 'invitaciones_aceptarInvitacionARed', {
    idRedInvitacion: invitation?.id,
    idRed,
    idPersonaInvita: 1,
  });
  await openNets(colleague, 'regular');
  await colleague.getByRole('searchbox').fill('puente');
  // The exact name, without a number, sets the starting point: after the publication it becomes
  // 'Puente del Turia, 1'.
  await expect(tile(colleague, 'Puente del Turia')).toHaveAccessibleName('Puente del Turia');

  await openRoute(page, 'newActivityConfiguration');
  await select(page, 'Seleccionar red', 'Puente del Turia');
  await select(page, 'Seleccionar grupo', 'Cimientos');
  await button(page, 'Continuar').click();
  await write(page, 'El lunes empezamos a excavar');
  await button(page, 'Publicar').click();
  await expect(tile(colleague, 'Puente del Turia')).toHaveAccessibleName('Puente del Turia, 1');
  await tile(colleague, 'Puente del Turia').click();
  await expect(colleague.getByText('El lunes empezamos a excavar')).toBeVisible();
  // Opening the timeline does not by itself mark the activity as read.
  await expect(colleague.getByRole('checkbox', { name: /^Nuevo/ })).not.toBeChecked();
});

test('an encrypted net opens only with its password, and stays readable after a pushed change', async ({
  page,
  sandbox,
}) => {
  await openNets(page, 'regular');
  await tile(page, 'Consejo de dirección').click();
  await pick(page, 'Cancelar');
  // Giving up the prompt must leave no timeline behind on the stack.
  await expect.poll(() => stackOf(page)).not.toContain('timelineNet');

  await tile(page, 'Consejo de dirección').click();
  await typePassword(page, 'otra');
  await answerAlert(page, 'La contraseña es incorrecta');
  await expect(page.getByLabel('Su contraseña actual')).toHaveValue('otra');
  // With a wrong password the activities are not even asked for, and what was typed stays in the
  // field.
  expect(sandbox.calls('actividades_getActividadesDePersonaRedGrupo')).toEqual([]);

  // Written with the net's key while the prompt is still open, so the right password has something
  // to make readable. The same values serve for the comment below.
  const written = { idRed: demoNets.encrypted, idGrupo: 1, passwordDeCifrado: DEMO_NET_KEY, marcarReciente: true };
  const idActividad = await sandbox.callAs('manager', 'actividades_addActividad', {
    ...written,
    texto: 'Compramos el solar',
  });
  await typePassword(page, DEMO_NET_PASSWORD);
  await expect(page.getByText('Compramos el solar')).toBeVisible();
  await sandbox.callAs('manager', 'comentarios_addComentario', {
    ...written,
    idActividad,
    texto: 'Firmado esta mañana',
  });
  // The comment arrives while the timeline is open, and the older text next to it must not turn
  // unreadable.
  await expect(page.getByText('Firmado esta mañana')).toBeVisible();
  await expect(page.getByText('Compramos el solar')).toBeVisible();
});

test('an expired session is told once, also at a password prompt', async ({ page, sandbox }) => {
  await openNets(page, 'regular');
  await tile(page, 'Consejo de dirección').click();
  // Any other call of the app's would notice the end of the session too, and close the prompt.
  const release = sandbox.hang('redes_testPasswordDeCifrado');
  await typePassword(page, DEMO_NET_PASSWORD);
  // The password check is now under way, so the session runs out exactly while its answer is
  // awaited.
  await expect.poll(() => sandbox.calls('redes_testPasswordDeCifrado')).toHaveLength(1);
  sandbox.expireSessions('regular');
  release();
  await answerAlert(page, 'Sesión caducada');
  // The one alert has been answered; a second from the prompt would still be standing here.
  await expect(alertOf(page)).toHaveCount(0);
});

test('a financial net fetches its movements before its timeline, and the wait can be given up', async ({
  page,
  sandbox,
}) => {
  await openNets(page, 'regular');
  const release = sandbox.hang('psd2_movimientos2Actividades');
  await tile(page, 'Cuenta del estudio').click();
  await typePassword(page, DEMO_NET_PASSWORD);
  await expect(page.getByText('Esta acción podría tardar')).toBeVisible();
  // Cancels while the movements are still being fetched. The answer is let go afterwards and must
  // not open the timeline that was given up.
  await pick(page, 'Cancelar');
  await expect.poll(() => stackOf(page)).not.toContain('timelineNet');
  release();

  await tile(page, 'Cuenta del estudio').click();
  await expect.poll(() => stackOf(page), { timeout: 15_000 }).toContain('timeline');
  // The password was tested on the first opening, and the second went ahead without testing it
  // again.
  expect(sandbox.calls('redes_testPasswordDeCifrado')).toHaveLength(1);
});

test('a synchronisation that refuses the password says so, and asks for it again', async ({ page, sandbox }) => {
  await openNets(page, 'regular');
  // The password passes its own check and is refused by the synchronisation, so the prompt has to
  // come a second time. The fault is spent by then.
  sandbox.fail('psd2_movimientos2Actividades', { times: 1, error: 'Contraseña de cifrado incorrecta' });
  await tile(page, 'Cuenta del estudio').click();
  await typePassword(page, DEMO_NET_PASSWORD);
  await answerAlert(page, 'La contraseña es incorrecta');
  await typePassword(page, DEMO_NET_PASSWORD);
  await expect.poll(() => stackOf(page), { timeout: 15_000 }).toContain('timeline');
});

test('a mail net survives a renaming, and its client opens signed in', async ({ page, sandbox }) => {
  sandbox.mutePushes();
  // Noted before the renaming, because saving the form must hand this value back unchanged, and
  // the mail client is opened after it.
  const account = netById(sandbox.world, demoNets.mail).descripcion;
  await openNets(page, 'manager');
  await chooseFor(page, 'Correo de contacto', 'Información de la red');
  await button(page, 'Activar edición').click();
  await field(page, 'Nombre de la red').fill('Correo general');
  await button(page, 'Volver').click();
  await answerAlert(page, '¿Desea descartarlos?', 'Seguir editando');
  await button(page, 'Guardar').click();
  await chooseFor(page, 'Correo general', 'Abrir cliente de correo');
  expect(netById(sandbox.world, demoNets.mail).descripcion).toBe(account);

  await expect(page.frameLocator('iframe').getByText('Rosa Cifuentes')).toBeVisible();
  await button(page, 'Volver').click();
  await answerAlert(page, '¿Desea cerrar el cliente de correo?');
  await expect(tile(page, 'Correo general')).toBeVisible();
});

test('a refused mail account is told in words and keeps what was typed', async ({ page }) => {
  await openNets(page, 'regular');
  await openRoute(page, 'newNet');
  await field(page, 'Nombre para la nueva red').fill('Facturas');
  await select(page, 'Tipo de red', 'Email');
  await expect(page.getByRole('button', { name: 'Tipo de red: Email' })).toBeVisible();
  await button(page, 'Crear red').click();
  await answerAlert(page, 'Existen campos requeridos vacíos');
  await select(page, 'Proveedor de correo', 'Buzón Nube');
  await field(page, 'Introduzca un email').fill('facturas@nube.example');
  await page.getByLabel('Contraseña del email').fill(WRONG_MAIL_PASSWORD);
  await button(page, 'Crear red').click();
  // The refusal has to be worded for people, with no raw object in it. This is checked before the
  // alert is answered and gone.
  await expect(alertOf(page)).not.toContainText('{');
  await answerAlert(page, 'SMTP: no se ha podido autenticar');
  // Just the password is typed again, so the creation succeeds only if the other fields have kept
  // their values.
  await page.getByLabel('Contraseña del email').fill('buena');
  await button(page, 'Crear red').click();
  await expect(alertOf(page)).toContainText('¡Red creada!');
});

test('the list marks, hides and searches nets, and a failed “read” gives the counter back', async ({
  page,
  sandbox,
}) => {
  await openNets(page, 'manager');
  await tile(page, 'Litigio Hotel Ribera').click();
  await answerAlert(page, 'Red bloqueada');

  await chooseFor(page, 'Concursos', 'Ocultar');
  await expect(tile(page, 'Concursos')).toHaveCount(0);
  await chooseInSidebar(page, 'Incluir ocultas');
  await expect(page.getByText('Hay filtros aplicados')).toBeVisible();
  await page.getByRole('searchbox').fill('nominas');
  // The search goes without accents, 'nominas' for 'Nóminas', and the list form of toHaveText
  // demands that this is the single tile left.
  await expect(page.getByTestId('tiles').getByRole('button')).toHaveText([/Nóminas/]);
  await page.getByRole('searchbox').fill('');

  // Matches the tile while it has a counter, as in "Casa del Lago, 3". With nothing unread the
  // comma and number go, and the count is 0.
  const counted = page.getByRole('button', { name: /^Casa del Lago, \d+$/ });
  const READ = 'notificaciones_deleteNotificacionesDeIdPersonaIdRedIdGrupo';
  sandbox.fail(READ, { times: 1, error: 'Ahora no' });
  await chooseFor(page, 'Casa del Lago', 'Marcar como leída');
  await answerAlert(page, '¿Marcar todas');
  await expect(page.getByText('Ahora no')).toBeVisible();
  // The server refused to mark the net as read, so the counter must be there again and the same
  // choice must work a second time.
  await expect(counted).toBeVisible();
  await chooseFor(page, 'Casa del Lago', 'Marcar como leída');
  await answerAlert(page, '¿Marcar todas');
  await expect(counted).toHaveCount(0);
});

test('edits outlive a late reading of the net and a refused status; the net is then deleted', async ({
  page,
  sandbox,
}) => {
  const idRed = demoNets.lake;
  await signIn(page, 'manager');
  // Read before the hold is set, to give the form a net to open with while its own reading waits.
  const [net] = await sandbox.callAs<object[]>('manager', 'redes_getRedesDeIdsRedes', { idsRedes: idRed });
  const release = sandbox.holdAnswer('redes_getRedesDeIdsRedes');
  await openRoute(page, 'infoNet', { net });
  await button(page, 'Activar edición').click();
  await field(page, 'Nombre de la red').fill('Casa del Río');
  // The late answer still carries the old name and must not replace the one already typed.
  release();
  await select(page, 'Estado de la red', 'Obsoleta');
  await expect(page.getByRole('button', { name: 'Estado de la red: Obsoleta' })).toBeVisible();
  await openTab(page, 'Imágenes');
  await button(page, 'Cambiar').click();
  await pick(page, 'Imágenes genéricas');
  await pick(page, 'Imágenes genéricas 3');
  await openTab(page, 'Identidades');
  await field(page, 'Nueva identidad').fill('Obra: norte');
  await button(page, 'Añadir').click();

  sandbox.fail('redes_setEstadoRed', { error: 'Ahora no' });
  await button(page, 'Guardar').click();
  await expect(page.getByRole('heading', { name: 'Casa del Río' })).toBeVisible();
  // The status was refused while the rest went through: the new name is in the heading, and the
  // button stays for the change still unsaved.
  await expect(button(page, 'Guardar')).toBeVisible();
  const saved = netById(sandbox.world, idRed);
  // The status keeps its old value, 0. The colon in 'Obra: norte' becomes a space, which gives two
  // in a row, and the new identity stands first of exactly three.
  expect(saved).toMatchObject({ estado: 0, identities: [{ nombre: 'Obra  norte' }, {}, {}] });
  expect(saved.imagen).not.toMatch(/^red_/);

  await chooseAction(page, 'Eliminar red');
  await answerAlert(page, 'Eliminar red');
  // Deleting asks for the person's own password, not that of a net.
  await typePassword(page, DEMO_PASSWORD);
  await expect.poll(() => stackOf(page)).not.toContain('infoNet');
  await expect.poll(() => sandbox.calls('redes_deleteRed')).toHaveLength(1);
});

test('a photo that the server does not get leaves the old picture; the next one is saved', async ({
  page,
  sandbox,
}) => {
  const net = netById(sandbox.world, demoNets.lake);
  await openWithNet(page, sandbox, 'manager', 'infoNet', net.idRed);
  await button(page, 'Activar edición').click();
  await openTab(page, 'Imágenes');
  // A picture chosen but not yet saved is shown from a blob address. Hidden images are left out,
  // so the count covers what can be seen.
  const preview = page.locator('img[src^="blob:"]').filter({ visible: true });
  async function uploadPhoto() {
    await button(page, 'Cambiar').click();
    await pick(page, 'Subir una foto');
    // Waiting and pressing start together, because the file chooser's event could be missed if the
    // wait began after the press.
    const [chooser] = await Promise.all([page.waitForEvent('filechooser'), pick(page, 'Elegir desde la galería')]);
    await chooser.setFiles({ name: 'obra.png', mimeType: 'image/png', buffer: emblem(3) });
  }

  sandbox.fail('ficheros_uploadFile', { times: 1, error: 'Disco lleno' });
  await uploadPhoto();
  await answerAlert(page, 'Disco lleno');
  // A failed upload must not leave its photo on show as though it had been taken.
  await expect(preview).toHaveCount(0);

  await uploadPhoto();
  await expect(preview).toHaveCount(1);
  await button(page, 'Guardar').click();
  // The stored picture changes with the save, once its name no longer begins with "red_".
  await expect.poll(() => net.imagen).not.toMatch(/^red_/);
});

test('an identity that is still being typed is not left out unasked', async ({ page, sandbox }) => {
  await openWithNet(page, sandbox, 'manager', 'infoNet', demoNets.lake);
  await button(page, 'Activar edición').click();
  await page.getByRole('tab', { name: 'Identidades' }).click();
  await field(page, 'Nueva identidad').fill('Obra');
  await button(page, 'Guardar').click();
  // The name was typed but not added, so saving asks before leaving it out. 'Cancelar' returns to
  // the form, and going back must then warn as well.
  await answerAlert(page, 'todavía no ha añadido', 'Cancelar');
  await button(page, 'Volver').click();
  await answerAlert(page, 'Hay cambios sin guardar', 'Seguir editando');
  await expect(field(page, 'Nueva identidad')).toHaveValue('Obra');
});

test('the timeline of a net that is gone says so', async ({ page, sandbox }) => {
  await openWithNet(page, sandbox, 'manager', 'timelineNet', demoNets.lake);
  // No push may tell the page that the net has been deleted; it finds out when the information is
  // asked for.
  sandbox.mutePushes();
  await sandbox.callAs('manager', 'redes_deleteRed', { idRed: demoNets.lake, idEntorno: 1 });
  await chooseAction(page, 'Información de la red');
  await answerAlert(page, 'La red ya no está disponible');
});

test('what a net no longer is goes from its open form, also where the server leaves it out', async ({
  page,
  sandbox,
}) => {
  const READ = 'redes_getRedesDeIdsRedes';
  netById(sandbox.world, demoNets.lake).unidireccionalidad = true;
  await signIn(page, 'manager');
  const [net] = await sandbox.callAs<object[]>('manager', READ, { idsRedes: demoNets.lake });
  // Set after the first reading, so the form opens with the value true and the later answer lacks
  // the field altogether. Laying that answer over the old net would keep the true, and the form
  // would still call it one-way.
  sandbox.alter(READ, (nets) => (nets as Net[]).map(({ unidireccionalidad: _, ...now }) => now));
  await openRoute(page, 'infoNet', { net });
  await expect(page.getByText('Red bidireccional')).toBeVisible();
});

test('a net is edited on while it cannot be read', async ({ page, sandbox }) => {
  await signIn(page, 'manager');
  const READ = 'redes_getRedesDeIdsRedes';
  const [net] = await sandbox.callAs<object[]>('manager', READ, { idsRedes: demoNets.lake });
  const release = sandbox.hang(READ);
  await openRoute(page, 'infoNet', { net });
  await button(page, 'Activar edición').click();
  await field(page, 'Nombre de la red').fill('Casa del Río');
  // The reading already hangs, and the fault is set before it is let go, so that it ends in a 502.
  sandbox.fail(READ, { http: 502, error: null });
  const failed = page.waitForResponse((response) => response.url().endsWith(READ));
  release();
  // Saves only after the reading has failed, so the new name must reach the server without one.
  await failed;
  await button(page, 'Guardar').click();
  await expect.poll(() => netById(sandbox.world, demoNets.lake).nombre).toBe('Casa del Río');
});
