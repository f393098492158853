/*
 * Walks through the life of a team: creating, editing, deleting, changing its members, and what
 * each kind of account may do. The tests reach the grid of teams through openTeams, and those that
 * need a new team share fillNewTeam, which leaves the form filled but unsaved. Calls recorded by
 * the sandbox show what was really sent, while armed failures show whether the screen copes
 * without a fresh read. Accounts matter: the manager, the regular member, the read-only person and
 * number 36 see different teams or controls.
 */
import type { Locator, Page } from '@playwright/test';
import type { Who } from '../sandbox/directory/accounts';
import { expect, test } from './support/fixtures';
import { button } from './support/locators';
import { chooseInSidebar, openOrganisation } from './support/organisation';

/**
 * The read of the teams and the creation of one are failed separately, to tell a refused save from
 * a save that cannot be read back.
 */
const TEAMS = 'equipos_getEquiposDePersona';
const ADD = 'equipos_addEquipo';

const longPress = (target: Locator) => target.click({ delay: 900 });
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });
/**
 * Looking inside the dialog keeps an option apart from a button of the same name on the page
 * behind it.
 */
const option = (page: Page, name: string) => button(page.getByRole('dialog'), name);

async function openTeams(page: Page, who: Who) {
  await openOrganisation(page, who);
  await chooseInSidebar(page, 'Mis equipos');
  await expect(heading(page, 'Mis equipos')).toBeVisible();
}

/**
 * The label may be just the end of the real one, since names match by substring: "redes?" finds a
 * longer question ending that way. The choice itself is exact, or "No" would match any name
 * containing it.
 */
async function select(page: Page, label: string, name: string) {
  await page.getByRole('button', { name: `${label}: ` }).click();
  await page.getByRole('dialog').getByRole('button', { name, exact: true }).click();
  await expect(page.getByRole('button', { name: `${label}: ${name}` })).toBeVisible();
}

async function fillNewTeam(page: Page, name: string) {
  await button(page, 'Crear un equipo').click();
  await page.getByRole('textbox', { name: 'Nombre' }).fill(name);
  await select(page, 'Color', 'Verde');
  // Name and colour are not enough; saving stays closed until an icon is chosen.
  await expect(button(page, 'Guardar')).toBeDisabled();
  await select(page, 'Icono', 'Torre');
}

test('a manager creates a team, edits it and deletes it', async ({ page, sandbox }) => {
  sandbox.mutePushes();
  sandbox.shortenLists();
  await openTeams(page, 'manager');
  // Two spaces with a colour and an icon still leave the save disabled, so a blank name does not
  // count as a name.
  await fillNewTeam(page, '  ');
  await expect(button(page, 'Guardar')).toBeDisabled();
  await page.getByRole('textbox', { name: 'Nombre' }).fill(' Puente ');
  await page.getByRole('textbox', { name: 'Teléfono' }).fill('910 555');
  await button(page, 'Guardar').click();
  await expect(heading(page, 'Puente')).toBeVisible();
  // The spaces around the name are gone, and the colour and icon travel as codes instead of their
  // labels. Matching against a one-element array also proves that a single call was made.
  expect(sandbox.calls(ADD)).toMatchObject([
    { params: { nombre: 'Puente', color: '#25B174', icono: 'glyphicons-tower', numeroTelefono: '910 555' } },
  ]);

  await button(page, 'Editar').click();
  await expect(page.getByRole('textbox', { name: 'Teléfono' })).toHaveValue('910 555');
  await page.getByRole('textbox', { name: 'Nombre' }).fill('Puente Nuevo');
  await button(page, 'Guardar').click();
  await expect(heading(page, 'Puente Nuevo')).toBeVisible();

  await button(page, 'Eliminar equipo').click();
  // Deleting waits for an answer to the question about the networks, which has no default.
  await expect(button(page, 'Aceptar')).toBeDisabled();
  await select(page, 'redes?', 'Sí (recomendado)');
  // A read of the teams after the deletion would fail, so the grid has to drop this team and keep
  // the others by itself.
  sandbox.fail(TEAMS);
  await button(page, 'Aceptar').click();
  await expect(button(page, 'Concursos')).toBeVisible();
  await expect(button(page, 'Puente Nuevo')).toHaveCount(0);
  // The answer is sent the other way round: "Sí" arrives as false here, and "No" arrives as '1' in
  // the long press test.
  await expect.poll(() => sandbox.calls('equipos_delEquipo')).toMatchObject([{ params: { borrarEnCascada: false } }]);
});

test('members are added and removed, and the picker follows', async ({ page, sandbox }) => {
  sandbox.mutePushes();
  sandbox.shortenLists();
  await openTeams(page, 'manager');
  await button(page, 'Feria 2027').click();
  await expect(page.getByText('No hay integrantes')).toBeVisible();
  const candidate = (name: string) => page.getByRole('checkbox', { name });

  await button(page, 'Añadir integrantes').click();
  await candidate('Andrés Molina').click();
  await candidate('Diego Navarro').click();
  await button(page, 'Aceptar').click();
  await expect(button(page, 'Andrés Molina Prieto')).toBeVisible();
  // Two ticks make one call, with the ids joined by a comma.
  expect(sandbox.calls('equipos_addIntegrantesEnEquipo')).toMatchObject([{ params: { idsPersonasEnEquipo: '2,4' } }]);

  await longPress(button(page, 'Diego Navarro Gil'));
  await option(page, 'Eliminar').click();
  // The confirmation is an alertdialog, a different role from the dialog of options, so the two
  // buttons named "Eliminar" cannot be confused.
  await button(page.getByRole('alertdialog'), 'Eliminar').click();
  await expect(page.getByRole('alertdialog')).toBeHidden();
  await expect(button(page, 'Diego Navarro Gil')).toHaveCount(0);

  await button(page, 'Añadir integrantes').click();
  // The removed person must be offered again without the old tick, while the one still in the team
  // is not offered at all.
  await expect(candidate('Diego Navarro')).not.toBeChecked();
  await expect(candidate('Andrés Molina')).toHaveCount(0);
  await candidate('Pilar Montes').click();
  await button(page, 'Aceptar').click();
  await expect(page.getByText('No se puede añadir a una persona dada de baja')).toBeVisible();
  // A refusal must also end the waiting state, not just show its message.
  await expect(page.getByRole('progressbar')).toHaveCount(0);
});

test('a failed save keeps the form, and a saved team that cannot be read back is not made twice', async ({
  page,
  sandbox,
}) => {
  sandbox.fail(TEAMS, { times: 1 });
  // An account can be given by number as well as by role; this one starts without teams and gets
  // no phone field in the form.
  await openTeams(page, 36);
  await expect(page.getByText('No se han podido cargar los equipos')).toBeVisible();
  await button(page, 'Volver a intentar').click();
  await expect(page.getByText('Todavía no tienes equipos')).toBeVisible();

  await fillNewTeam(page, 'Prácticas');
  await expect(page.getByRole('textbox', { name: 'Teléfono' })).toHaveCount(0);
  sandbox.fail(ADD, { times: 1, error: 'Ahora no' });
  await button(page, 'Guardar').click();
  await expect(page.getByText('Ahora no')).toBeVisible();
  await expect(page.getByRole('textbox', { name: 'Nombre' })).toHaveValue('Prácticas');

  // From here the save works but reading the teams fails. The new team must open from what the app
  // already holds, and the two recorded calls are the refused one and the accepted one, with no
  // third.
  sandbox.fail(TEAMS);
  await button(page, 'Guardar').click();
  await expect(heading(page, 'Prácticas')).toBeVisible();
  expect(sandbox.calls(ADD)).toHaveLength(2);
});

test("a long press edits or deletes from the grid; a member who is no manager keeps the team's phone", async ({
  page,
  sandbox,
}) => {
  await openTeams(page, 'regular');
  await longPress(button(page, 'Concursos'));
  await option(page, 'Editar').click();
  await page.getByRole('textbox', { name: 'Nombre' }).fill('Premios');
  await button(page, 'Guardar').click();
  // This press also waits for the renamed team to appear, so the update has been sent before its
  // calls are read.
  await longPress(button(page, 'Premios'));
  // Nobody typed a phone in this test, yet the update carries the stored number along with the new
  // name.
  expect(sandbox.calls('equipos_updateEquipo')).toMatchObject([{ params: { numeroTelefono: '910555013' } }]);

  await option(page, 'Eliminar').click();
  await expect(page.getByText('Este equipo tiene 6 integrantes')).toBeVisible();
  await select(page, 'redes?', 'No');
  await button(page, 'Aceptar').click();
  // The request does go out and the server refuses it; the dialog stays open, so it has to be
  // cancelled before looking at the grid.
  await expect(page.getByText('Solo quien creó el equipo')).toBeVisible();
  expect(sandbox.calls('equipos_delEquipo')).toMatchObject([{ params: { borrarEnCascada: '1' } }]);
  await button(page, 'Cancelar').click();
  await expect(button(page, 'Premios')).toBeVisible();
});

test('a typed team is dropped only after asking', async ({ page }) => {
  await openTeams(page, 'regular');
  await fillNewTeam(page, 'Puente');
  await button(page, 'Volver').click();
  // Both answers are tried in turn: staying keeps the typed name, and discarding returns to the
  // grid.
  await button(page, 'Seguir editando').click();
  await expect(page.getByRole('textbox', { name: 'Nombre' })).toHaveValue('Puente');
  await button(page, 'Volver').click();
  await button(page, 'Descartar').click();
  await expect(button(page, 'Concursos')).toBeVisible();
});

test('a read-only person looks and changes nothing', async ({ page }) => {
  await openTeams(page, 'readOnly');
  // Waiting for a team first gives the absence below its meaning, as a page still loading has no
  // create button either.
  await expect(button(page, 'Casa del Lago')).toBeVisible();
  await expect(button(page, 'Crear un equipo')).toHaveCount(0);
  // With nothing to offer, a long press is a press.
  await longPress(button(page, 'Casa del Lago'));
  await expect(heading(page, 'Casa del Lago')).toBeVisible();
  for (const name of ['Editar', 'Eliminar equipo', 'Añadir integrantes'])
    await expect(button(page, name)).toHaveCount(0);
  await longPress(button(page, 'Nuria Esteve Roca'));
  await expect(page.getByText('Arquitecta')).toBeVisible();
});
