/*
 * Covers tickets from filing to closing, and the scopes they belong to, using up to two phones
 * against one sandbox. Screens are driven through their labels, while sandbox.callAs makes changes
 * on behalf of another account, such as closing a ticket or adding one. Recorded calls and the
 * sandbox's own world are then compared with what the screens show. Order matters throughout:
 * pushes, sockets and failures are set before the step they should affect, and a known ticket is
 * awaited before any absence is checked.
 */
import type { Page } from '@playwright/test';
import { demoScopes, demoTickets } from '../sandbox/features/incidences/demoTickets';
import { allScopes, allTickets, type Ticket } from '../sandbox/features/incidences/model';
import { DEMO_PASSWORD, expect, signIn, test } from './support/fixtures';
import { field } from './support/locators';
import { alertWith } from './support/login';
import { press, select } from './support/presses';
import { openRoute } from './support/walk';

const TITLE = 'El proyector de la sala grande no enciende';

/**
 * The exact name matters because scopes, sections and severities are all radios, and one name may
 * be part of another.
 */
const tick = (page: Page, name: string) => page.getByRole('radio', { name, exact: true }).click();

// The whole story runs twice, and the steps are the same until the closing, where the phone that
// is checked depends on the pushes.
for (const pushes of [true, false]) {
  test(`a ticket is filed, taken, commented and closed ${pushes ? 'with' : 'without'} pushes`, async ({
    page,
    newPhone,
    sandbox,
  }) => {
    // Triples the time limit, as two phones go through the full story in one test.
    test.slow();
    await signIn(page, 'regular');
    if (!pushes) {
      sandbox.mutePushes();
      sandbox.shortenLists();
    }
    await openRoute(page, 'incidencesWrapper');
    await press(page, 'Nuevo ticket');
    // Asking for a button without a name works because the notice has exactly one; a second would
    // make the click fail.
    await alertWith(page, 'Busque la incidencia').getByRole('button').click();
    // The title is typed here and nowhere else on this phone, yet the ticket is later found under
    // it, so the form takes it from the search.
    await page.getByRole('searchbox').fill(TITLE);
    // The second press comes when the button already cancels.
    await page
      .getByRole('button')
      .filter({ hasText: /^Buscar$/ })
      .dblclick();
    await expect(page.getByText('No hay tickets')).toBeVisible();
    await press(page, 'Nuevo ticket');
    await press(page, 'Continuar');
    await alertWith(page, 'públicos').getByRole('button').click();
    await select(page, 'Ámbito del ticket', 'Estudio Almendral');
    await press(page, /^Ámbito: /);
    // The choice has two levels, scope and then section, which the saved ticket shows as
    // "Informática > Programas".
    await tick(page, 'Informática');
    await tick(page, 'Programas');
    await press(page, 'Aceptar');
    await press(page, /^Clasificación: /);
    await tick(page, 'Urgente');
    await press(page, 'Aceptar');
    await field(page, 'Descripción').fill('Parpadea una luz roja.');

    sandbox.fail('incidencias_addTicket', { http: 502, error: null, times: 1 });
    await press(page, 'Guardar');
    await expect(page.getByText('Se ha producido un error')).toBeVisible();
    await press(page, 'Guardar');
    await expect(page.getByText('Informática > Programas').last()).toBeVisible();
    await expect(page.getByRole('heading', { name: 'Ticket' })).toBeVisible();
    // Calls are kept in order, so the refused attempt comes first. The retry must repeat its
    // transactionID; a new one would make it look like a second ticket.
    const [refused, filed] = sandbox.calls('incidencias_addTicket').map(({ params }) => params.transactionID);
    expect(filed).toBe(refused);

    const supervisor = await newPhone();
    await signIn(supervisor, 'manager');
    await openRoute(supervisor, 'incidencesWrapper');
    await press(supervisor, 'Panel lateral');
    const closed = supervisor.getByRole('checkbox', { name: 'Cerrados' });
    // Pressing "Cerrados" brings up a notice, so it is answered and the box pressed again before
    // the filter for untreated tickets is set.
    await closed.click();
    await supervisor.keyboard.press('Escape');
    await alertWith(supervisor, 'Cerrados').getByRole('button').click();
    await closed.click();
    await supervisor.getByRole('checkbox', { name: 'Sin tramitar' }).click();
    await supervisor.keyboard.press('Escape');
    // Waits until the filtered list has been asked for, so the ticket is not pressed in a list
    // about to be replaced.
    await expect.poll(() => sandbox.calls('incidencias_getTickets').at(-1)?.params.sinAsignar).toBe('1');
    await supervisor.getByRole('button', { name: TITLE }).click();
    // An array checks the number and the order of the tabs as well as their texts.
    await expect(supervisor.getByRole('tab')).toHaveText(['Detalles', 'Tarea', 'Comentarios', 'Archivos']);
    await press(supervisor, 'Asignar ticket');
    await expect(supervisor.getByRole('button', { name: 'Liberar ticket' })).toBeVisible();

    await press(supervisor, 'Configurar tarea');
    await expect(field(supervisor, 'Tarea')).toHaveValue(TITLE);
    // The description must arrive as plain text: "Parpadea una luz roja." passes, while a tag, an
    // entity or an empty field does not.
    await expect(field(supervisor, 'Descripción / Causa')).toHaveValue(/^[^<&]+$/);
    await press(supervisor, 'Cambiar');
    await supervisor.getByRole('dialog').getByRole('checkbox').first().click();
    await press(supervisor, 'Aceptar');
    await press(supervisor, 'Enviar');
    await alertWith(supervisor, 'Tarea creada').getByRole('button', { name: 'Volver' }).click();
    await expect(supervisor.getByRole('button', { name: 'Tiene una tarea asignada' })).toBeVisible();

    await supervisor.getByRole('tab', { name: 'Comentarios' }).click();
    const comment = field(supervisor, 'Dejar un comentario');
    await comment.fill('Cambiamos la lámpara.');
    // Without an error of its own, the failure shows the sandbox's default text, "Fallo de
    // prueba".
    sandbox.fail('incidencias_comentarTicket', { times: 1 });
    await press(supervisor, 'Publicar');
    await expect(supervisor.getByText('Fallo de prueba')).toBeVisible();
    await press(supervisor, 'Publicar');
    // The field is emptied after a successful post; the failed one left the text there for the
    // second press.
    await expect(comment).toHaveValue('');
    await expect(supervisor.getByText('Cambiamos la lámpara.')).toBeVisible();

    await supervisor.getByRole('tab', { name: 'Detalles' }).click();
    await press(supervisor, 'Gestionar');
    await press(supervisor, 'Forzar cierre del ticket');
    // With pushes, the phone that filed the ticket must learn of the closing by itself. Without
    // them, the check stays on the supervisor's phone, which did the closing.
    await expect((pushes ? page : supervisor).getByText('Cerrada', { exact: true })).toBeVisible();

    await press(page, 'Volver');
    // In both runs the list of the person who filed the ticket offers the new content, and
    // pressing the notice brings the ticket in.
    await press(page, 'Hay nuevo contenido disponible');
    await expect(page.getByRole('button', { name: TITLE })).toBeVisible();
  });
}

test('on an English phone the date of a ticket shows and leaves day first', async ({ newPhone, sandbox }) => {
  const page = await newPhone({ locale: 'en-GB' });
  // The clock must run: with a fixed one no sheet ever slides in.
  await page.clock.setSystemTime(new Date('2026-05-03T10:00:00Z'));
  await signIn(page, 'manager');
  await openRoute(page, 'newIncidence', { text: TITLE, supervisorMode: true });
  await page.getByRole('alertdialog').getByRole('button').click();
  // 10:00 UTC reads as 12:00, two hours ahead, and 3 May as 03/05 despite the English texts. The
  // last digit is left open because the clock runs: 12:00 to 12:09 all pass.
  await expect(page.getByText(/^03\/05\/2026 12:0\d$/)).toBeVisible();
  await press(page, /^Scope: /);
  // Scopes, sections and severities come from the data, so they stay in Spanish while the app's
  // own labels are in English.
  await tick(page, 'Vehículos');
  await tick(page, 'Turismos');
  await press(page, 'Accept');
  await press(page, /^Classification: /);
  await press(page, 'Leve');
  await field(page, 'Description').fill('…');
  await press(page, 'Save');
  await expect.poll(() => sandbox.calls('incidencias_addTicket')[0]?.params.fechaHora).toMatch(/^03\/05\/2026 12:0\d$/);
});

test('an open ticket and the list below it catch up after a gap in the pushes', async ({ page, sandbox }) => {
  const idTicket = demoTickets.crowded;
  await signIn(page, 'manager');
  await openRoute(page, 'incidencesSupervisorMode');
  const row = page.getByTestId(`ticket-${idTicket}`);
  await row.getByRole('button', { name: /, En curso$/ }).click();
  await expect(page.getByRole('button', { name: 'Liberar ticket' })).toBeVisible();
  // New connections are blocked before the open ones are dropped. The other way round, the phone
  // could reconnect before the ticket is closed and learn of it by push.
  const letIn = sandbox.blockSockets();
  sandbox.dropSockets('network');
  await sandbox.callAs(13, 'incidencias_forzarCerrarTicket', { idTicket });
  letIn();
  await expect(page.getByText('Cerrada', { exact: true })).toBeVisible();
  await press(page, 'Volver');
  // The list is known to be drawn once this ticket shows, so the missing row below means the
  // closed ticket has left it.
  await expect(page.getByTestId(`ticket-${demoTickets.printer}`)).toBeVisible();
  await expect(row).toHaveCount(0);
});

test('the notice of new tickets leads to them from far down the list', async ({ page, sandbox }) => {
  await signIn(page, 'manager');
  await openRoute(page, 'incidencesSupervisorMode');
  const newest = page.getByTestId(`ticket-${demoTickets.printer}`);
  // The wheel acts on whatever lies under the pointer, so the pointer must be over the list first.
  await newest.hover();
  await page.mouse.wheel(0, 1500);
  await expect(newest).not.toBeInViewport();
  // Borrowing the scope and section of a ticket this manager already sees makes sure the new one
  // belongs in the same list.
  const { section, scope } = allTickets(sandbox.world).get(demoTickets.printer) as Ticket;
  await sandbox.callAs('regular', 'incidencias_addTicket', {
    idAmbito: scope.idAmbito,
    idSeccion: section.idSeccion,
    gravedad: 1,
    titulo: TITLE,
    texto: 'Parpadea.',
    fechaHora: '03/05/2026 12:00',
  });
  await press(page, 'Hay nuevo contenido disponible');
  // Being in the viewport is the point: the notice has to scroll back up, not just load the
  // ticket.
  await expect(page.getByRole('button', { name: TITLE })).toBeInViewport();
});

test('a look at the supervisors of a scope leaves the list of tickets as it is', async ({ page, sandbox }) => {
  await signIn(page, 'manager');
  await openRoute(page, 'incidencesSupervisorMode');
  const ticket = page.getByTestId(`ticket-${demoTickets.printer}`);
  await expect(ticket).toBeVisible();
  await press(page, 'Panel lateral');
  await page.getByRole('complementary').getByText('Gestionar ámbitos').click();
  await press(page, 'Opciones: Compras');
  await press(page, 'Gestionar supervisores/as');
  await expect(page.getByText('Configurar supervisores de "Compras"')).toBeVisible();
  const reads = () => sandbox.calls('incidencias_getAmbitos').length;
  // Counted before going back, so that the growth below can come just from the return to the
  // scopes.
  const before = reads();
  await press(page, 'Volver');
  await expect.poll(reads).toBeGreaterThan(before);
  // Armed after the list has loaded once. A fresh read would now never finish, so the ticket can
  // show just if the list was kept.
  sandbox.hang('incidencias_getTickets');
  await press(page, 'Volver');
  await expect(ticket).toBeVisible();
});

test('a scope is created and gets sections and supervisors', async ({ page, sandbox }) => {
  await signIn(page, 'manager');
  await openRoute(page, 'incidencesSupervisorMode');
  await expect(page.getByTestId(`ticket-${demoTickets.printer}`)).toBeVisible();
  await press(page, 'Panel lateral');
  await page.getByRole('complementary').getByText('Gestionar ámbitos').click();
  await press(page, 'Nuevo ámbito');
  await page.getByRole('textbox', { name: 'Nombre' }).fill('Almacén');
  await page.getByRole('textbox', { name: 'Siglas' }).fill('AL');
  await press(page, 'Siguiente');
  // The names test the cleaning of the text: the comma turns into a space, giving "Grave  mucho"
  // with two spaces, and "léve" counts as a repeat of "Leve" because case and accents are ignored.
  for (const name of ['Leve', 'Grave, mucho', 'léve']) {
    await page.getByRole('textbox', { name: 'Clasificación' }).fill(name);
    await press(page, 'Añadir');
  }
  await expect(page.getByText('El texto "léve" ya fue introducido previamente')).toBeVisible();
  await press(page, 'Crear ámbito');
  // The rejected "léve" is still in the field when the scope is created, and ignoring it lets the
  // creation go on with the two accepted names.
  await press(page, 'Ignorar elemento');

  const manage = async (what: string) => {
    await press(page, 'Opciones: Almacén');
    await press(page, what);
  };
  await manage('Gestionar secciones');
  await page.getByRole('textbox', { name: 'Nombre' }).fill('Herramientas');
  await page.getByRole('textbox', { name: 'Siglas' }).fill('HER');
  await press(page, 'Añadir');
  await press(page, 'Guardar cambios');

  await manage('Gestionar supervisores/as');
  await page.getByRole('button', { name: /^Opciones: Marta/ }).click();
  await press(page, 'Deshacer supervisor/a');
  // The change is marked on the screen at once, but nothing is sent until it is saved.
  await expect(page.getByText('Ya no es supervisor')).toBeVisible();
  await page.getByRole('button', { name: /^Opciones: Alba/ }).click();
  await press(page, 'Hacer supervisor/a');
  await expect(page.getByText('Es supervisor', { exact: true })).toBeVisible();
  sandbox.fail('incidencias_setSupervisores', { times: 1 });
  await press(page, 'Guardar');
  await expect(page.getByText('Fallo de prueba')).toBeVisible();
  // Additions are sent before removals, so when the addition fails the previous supervisor keeps
  // the role.
  expect(sandbox.calls('incidencias_unsetSupervisores')).toEqual([]);
  await press(page, 'Guardar');
  await expect(page.getByText('Ya no es supervisor')).toBeHidden();
  // The new scope is the last one. Severities are valued in the order they were added, "Leve" 1
  // and the next 2, and are held from highest to lowest; one supervisor out and one in leaves one.
  expect(allScopes(sandbox.world).at(-1)).toMatchObject({
    gravedades: [
      { nombre: 'Grave  mucho', valor: 2 },
      { nombre: 'Leve', valor: 1 },
    ],
    sections: [{ nombre: 'Herramientas' }],
    supervisors: { size: 1 },
  });

  await press(page, 'Opciones: Compras');
  await press(page, 'Archivar ámbito');
  await press(page, 'Aceptar');
  // A password field has no accessible role, so it is found by its type.
  await page.locator('input[type=password]').fill(DEMO_PASSWORD);
  await page.keyboard.press('Enter');
  await expect(page.getByRole('button', { name: 'Opciones: Compras' })).toBeHidden();
  // Takes the first archived scope, so this also relies on the demo data starting with none
  // archived ahead of it.
  expect(allScopes(sandbox.world).find(({ archived }) => archived)?.idAmbito).toBe(demoScopes.purchases);
});
