/*
 * Checks the organisation screen, with its persons, categories, search, personal states and
 * charts. Tests shape the sandbox world or set failures before opening the screen, then move
 * through it by the sidebar and the visible buttons. Recorded calls show which data was fetched
 * and which was already at hand. The retry tests depend on order, because a later request is made
 * after the earlier one has succeeded.
 */
import type { Page } from '@playwright/test';
import { growOrganisation } from '../sandbox/directory/growOrganisation';
import { ALMENDRAL } from '../sandbox/directory/organisations';
import { notify } from '../sandbox/features/notifications/ledger';
import { charts } from '../sandbox/features/people/organisations';
import { expect, test } from './support/fixtures';
import { button, shown } from './support/locators';
import { chooseInSidebar, openOrganisation } from './support/organisation';

const PERSONS = 'personas_getPersonasEnRedGrupoConPersonaParaChat';
const ORGANISATIONS = 'entornos_getDatosEntornosDePersona';
const CHARTS = 'organigramas_getOrganigramasDePersona';
const CHART = 'organigramas_getOrganigramaDePersona';
const NODE = 'organigramas_getPersonasNodo';

const tiles = (page: Page) => page.getByTestId('tiles').getByRole('button');

test('a manager goes through the persons by relationship, searches them and opens a card', async ({
  page,
  sandbox,
}) => {
  // One hundred notifications from person 20 to person 1 take the count past two digits, so the
  // tile must show +99 instead of the number.
  for (let id = 0; id < 100; id++)
    notify(sandbox.world, [1], { idTipoNotificaciones: 3, id: `n${id}`, idPersonaEmite: 20 });
  await openOrganisation(page, 'manager');
  await expect(tiles(page).first()).toHaveAccessibleName('Marta Soler Vidal, Gestor');
  await expect(button(page, 'Amina Haddad Ruiz')).toContainText('+99');

  await chooseInSidebar(page, 'Gestores entorno');
  // A list of patterns checks number and order as well as text, so exactly these three tiles may
  // be shown.
  await expect(tiles(page)).toHaveText([/Marta/, /Beatriz/, /Óscar/]);
  await chooseInSidebar(page, 'Usuarios invitados');
  await expect(tiles(page)).toHaveText([/Bruno/, /Emma/, /Tomás/]);

  // The search works within the chosen category, where this name is missing. Its text stays when
  // the category changes, and capitals make no difference.
  await page.getByRole('searchbox').fill('RÓCIO');
  await expect(page.getByText('No se han encontrado resultados')).toBeVisible();
  await chooseInSidebar(page, 'Todos');
  // This check needs a single match, so it also proves that the search left one tile.
  await expect(tiles(page)).toHaveAccessibleName('Rocío Galán Méndez, Básico');

  await tiles(page).click();
  await expect(page.getByText('Recepcionista')).toBeVisible();
  // The card must open without asking the server for the person by id.
  expect(sandbox.calls('personas_getPersonasDeIdsPersonas')).toEqual([]);
});

test('others see no roles, and see a personal state change as it happens', async ({ page, sandbox }) => {
  await openOrganisation(page, 'regular');
  await expect(button(page, 'Beatriz Lozano Marín')).not.toHaveAccessibleName(/Gestor/);
  sandbox.push('regular', {
    tipo: 'persona',
    subtipo: 'cambioEstadoPersona',
    data: { idPersona: 12, idEstadoPersona: 6 },
  });
  // The state comes from the push alone, without the list being opened again.
  await expect(button(page, 'Beatriz Lozano Marín').getByLabel('Teletrabajo').first()).toBeVisible();
  await button(page, 'Panel lateral').click();
  await expect(page.getByRole('checkbox', { name: 'Usuarios internos' })).toBeChecked();
  await expect(page.getByRole('checkbox', { name: 'Gestores entorno' })).toHaveCount(0);
});

test('the states shown catch up after a gap in the pushes', async ({ page, sandbox }) => {
  await openOrganisation(page, 'regular');
  const colleague = button(page, 'Irene Castaño Rey');
  await expect(colleague.getByLabel('Teletrabajo').first()).toBeVisible();
  // New connections are blocked before the open ones are dropped. In the other order the page
  // could reconnect in time to receive the change as a push.
  const letIn = sandbox.blockSockets();
  sandbox.dropSockets('network');
  // The change happens while no socket is connected, so the page has to fetch the states once it
  // is let in again.
  await sandbox.callAs('developer', 'personas_setEstadoPersona', { idEstadoPersona: 4 });
  letIn();
  await expect(colleague.getByLabel('De viaje').first()).toBeVisible();
});

test('persons and organisations that fail to load can be tried again, and the other organisation chosen', async ({
  page,
  sandbox,
}) => {
  // These failures have no limit and last until the returned functions are called.
  const repairs = [sandbox.fail(PERSONS), sandbox.fail(ORGANISATIONS)];
  await openOrganisation(page, 'manager');
  await expect(page.getByText('No se han podido cargar las personas')).toBeVisible();
  // The organisations must have failed before the repair. Otherwise they could load well, and the
  // chooser further down would have no retry to press.
  await expect.poll(() => sandbox.calls(ORGANISATIONS)).toHaveLength(1);
  for (const repair of repairs) repair();
  // Holding the answer keeps the progress bar up long enough to be seen.
  const answer = sandbox.hang(PERSONS);
  await button(page, 'Volver a intentar').click();
  await expect(page.getByRole('progressbar')).toBeVisible();
  answer();
  await expect(button(page, 'Amina Haddad Ruiz')).toBeVisible();
  // This person belongs to the other organisation and must not appear until that one is chosen
  // below.
  await expect(button(page, 'Adrián Lema Seoane')).toHaveCount(0);

  await button(page, 'Panel lateral').click();
  await button(page, 'Cambiar de organización').click();
  await button(page, 'Volver a intentar').click();
  await expect(page.getByRole('radio', { name: 'Estudio Almendral' })).toBeChecked();
  await page.getByRole('dialog').getByRole('searchbox').fill('MAREA');
  await expect(page.getByRole('radio')).toHaveCount(1);
  await page.getByRole('radio').click();
  await expect(page.getByRole('heading', { name: 'Cooperativa Marea' })).toBeVisible();
  await expect(tiles(page).first()).toHaveAccessibleName('Adrián Lema Seoane');
});

test('of 5,000 persons only a few screenfuls are drawn, and the search reaches the last', async ({ page, sandbox }) => {
  growOrganisation(sandbox.world, ALMENDRAL, 5000);
  // Taking a new id and stepping back by one gives the person added last, so 5100 would lead to
  // 5099.
  const last = sandbox.person(sandbox.world.newId() - 1);
  await openOrganisation(page, 'regular');
  await expect(tiles(page).first()).toHaveAccessibleName('Diego Navarro Gil');
  // Few tiles exist in the page although all the persons came in one call, so the search has to
  // work on the data and not on what is drawn.
  expect(await tiles(page).count()).toBeLessThan(100);
  expect(sandbox.calls(PERSONS)).toHaveLength(1);
  await page.getByRole('searchbox').fill(last.email);
  await expect(tiles(page)).toHaveText([new RegExp(last.nombre)]);
});

test('the chart leads node by node to a card', async ({ page, sandbox }) => {
  await openOrganisation(page, 'regular');
  await chooseInSidebar(page, 'Organigrama');
  await button(page, 'Innovación').click();
  await expect(page.getByText('No hay elementos')).toBeVisible();
  // An empty node is known from the chart itself, so its persons must not be requested.
  expect(sandbox.calls(NODE)).toEqual([]);
  await button(page, 'Volver').click();

  // The presses run one after another, since a child node can be pressed once its parent is open.
  for (const node of ['Producción', 'Proyectos', 'Ingeniería']) await button(page, node).click();
  await expect(page.getByRole('navigation').last()).toHaveText('/Producción/Proyectos/Ingeniería');
  await button(page, 'Iñaki Urrutia Sáez').click();
  await expect(page.getByText('Ingeniero de instalaciones')).toBeVisible();
});

test('a chart whose id holds underscores opens, and the category leads back to the principal one', async ({
  page,
  sandbox,
}) => {
  await openOrganisation(page, 'regular');
  await chooseInSidebar(page, 'Organigrama');
  await expect(shown(page, '- Departamentos -')).toBeVisible();
  await chooseInSidebar(page, 'Centros de trabajo');
  await expect(button(page, 'Valencia')).toBeVisible();
  // The id has to arrive whole, underscores included, and not cut at one of them.
  expect(sandbox.calls(CHART).at(-1)?.params).toMatchObject({ idOrganigrama: 'centros_de_trabajo' });
  await chooseInSidebar(page, 'Organigrama');
  await expect(shown(page, '- Departamentos -')).toBeVisible();
});

test('the list of charts, a chart and the persons of a node can each be tried again', async ({ page, sandbox }) => {
  // Each method fails once, and the three are met in turn: the list, then the principal chart,
  // then the node's persons.
  for (const method of [CHARTS, CHART, NODE]) sandbox.fail(method, { times: 1 });
  await openOrganisation(page, 'regular');
  await chooseInSidebar(page, 'Organigrama');
  await button(page, 'Volver a intentar').click();
  // Both retry buttons have the same name. Waiting for the chart's request keeps the next press
  // from hitting the list's button again.
  await expect.poll(() => sandbox.calls(CHART)).toHaveLength(1);
  await button(page, 'Volver a intentar').click();
  await button(page, 'Comercial').click();
  await button(page, 'Volver a intentar').click();
  await expect(button(page, 'Sara Aguilar Nieto')).toBeVisible();
});

test('without a principal chart one is asked for, and without any it is said', async ({ page, sandbox }) => {
  // Removing the first chart takes away the principal one, so the user has to pick one from the
  // list.
  charts(sandbox.world).shift();
  await openOrganisation(page, 'regular');
  await chooseInSidebar(page, 'Organigrama');
  await button(page, 'Organigramas').click();
  await page.getByRole('checkbox', { name: 'Comités' }).click();
  await expect(button(page, 'Igualdad')).toBeVisible();

  // The array is emptied in place, so the world itself loses its charts and entering the category
  // again must find none.
  charts(sandbox.world).length = 0;
  await chooseInSidebar(page, 'Organigrama');
  await expect(page.getByText('Tu organización no tiene organigramas')).toBeVisible();
});
