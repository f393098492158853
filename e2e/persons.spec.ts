/*
 * Exercises personal states, the person card and the signed-in person's own skills through the
 * browser, with a sandbox standing behind the app as its server. Each test signs in, walks to a
 * page by its Spanish texts, acts, and then compares the screen with what the sandbox recorded or
 * holds. Failures, held answers and pushes are arranged on the sandbox before the step that has to
 * meet them, so the order of those lines matters.
 */
import type { Page } from '@playwright/test';
import { expect, signIn, test } from './support/fixtures';
import { button, shown } from './support/locators';
import { openCard, openConfiguration } from './support/people';

const SET_STATE = 'personas_setEstadoPersona';
const SKILLS_OF = 'habilidades_getHabilidadesDePersona';
const ADD_SKILL = 'habilidades_addHabilidadPersona';
const DELETE_SKILL = 'habilidades_deleteHabilidadPersona';

/**
 * By default a role name matches any label that contains it, whatever the case. The exact match
 * keeps a longer label from being picked as well.
 */
const state = (page: Page, name: string) => page.getByRole('radio', { name, exact: true });
const skill = (page: Page, name: string) => page.getByRole('checkbox', { name, exact: true });
const badge = (page: Page, name: string) => page.getByRole('img', { name });

test.describe('personal state', () => {
  test("a colleague's open card shows the new state without being touched", async ({ page, newPhone, sandbox }) => {
    const colleague = await newPhone();
    await Promise.all([signIn(page, 'regular'), signIn(colleague, 'readOnly')]);
    await openCard(colleague, 'Diego Navarro Gil');
    // The baseline: without it, a badge that was there from the start would pass for the update
    // awaited below.
    await expect(badge(colleague, 'De viaje')).toHaveCount(0);

    await openConfiguration(page, 'Estado personal');
    await expect(state(page, 'Disponible')).toBeChecked();
    await state(page, 'De viaje').click();
    await button(page, 'Actualizar').click();
    await expect(button(page, 'Estado personal')).toBeVisible();
    await expect(badge(page, 'De viaje')).toBeVisible();
    // Nothing has been clicked or reloaded on the colleague's page since the card was opened, so
    // the badge must have arrived by itself.
    await expect(badge(colleague, 'De viaje')).toBeVisible();

    // The second change bypasses the page, which shows that the card also follows changes made
    // elsewhere and replaces one badge with another.
    await sandbox.callAs('regular', SET_STATE, { idEstadoPersona: 6 });
    await expect(badge(colleague, 'Teletrabajo')).toBeVisible();
  });

  test("a manager forces another person's disconnection without being asked", async ({ page, sandbox }) => {
    await signIn(page, 'manager');
    await openCard(page, 'Irene Castaño Rey');
    await button(page, 'Panel lateral').click();
    await button(page, 'Cambiar estado personal').click();
    await expect(page.getByText('Estado actual de Irene Castaño Rey')).toBeVisible();
    await expect(state(page, 'Teletrabajo')).toBeChecked();
    await state(page, 'Desconexión digital').click();
    await button(page, 'Actualizar').click();
    await expect(badge(page, 'Desconexión digital')).toBeVisible();
    // Matching an array also compares its length, so exactly one call was made. The '6' is the
    // person whose state is set, not a state as in the test above.
    expect(sandbox.calls(SET_STATE).map(({ params }) => params)).toMatchObject([
      { idPersonaEstado: '6', forzarDesconexion: '1' },
    ]);
    // The manager's own state must not move when somebody else's is set.
    expect(sandbox.person('manager').estado.idEstadoPersona).toBe(0);
  });

  test('a postponed schedule asks how to disconnect, and a refusal keeps the choice', async ({ page, sandbox }) => {
    // Set before signing in, so that the app finds the postponed schedule from its first read.
    sandbox.person('regular').desconexionDigital = { idDDHorario: 1, pospuesta: true, estaEnHorarioLaboral: false };
    sandbox.fail(SET_STATE, { times: 1 });
    await signIn(page);
    await openConfiguration(page, 'Estado personal');
    await state(page, 'Desconexión digital').click();
    // The first round cancels the question and must send nothing. The second round sends the call
    // that uses up the single failure.
    for (const answer of ['Cancelar', 'Desconexión automática']) {
      await button(page, 'Actualizar').click();
      await button(page, answer).click();
    }
    await expect(page.getByText('Fallo de prueba')).toBeVisible();
    await expect(state(page, 'Desconexión digital')).toBeChecked();

    await button(page, 'Actualizar').click();
    await button(page, 'Desconexión forzada').click();
    await expect(button(page, 'Estado personal')).toBeVisible();
    // Two entries for three presses of the button: the cancelled one left no call. The automatic
    // answer carries no flag, the forced one does.
    expect(sandbox.calls(SET_STATE).map(({ params }) => !!params.forzarDesconexion)).toEqual([false, true]);
  });
});

test.describe('person card', () => {
  // The last value is the expected count, so the same two assertions demand one element for the
  // manager and none for the regular account.
  for (const [viewer, type, manages] of [
    ['manager', 'Gestor (Interno)', 1],
    ['regular', 'Regular (Interno)', 0],
  ] as const) {
    test(`what the ${viewer} account sees of a manager`, async ({ page }) => {
      await signIn(page, viewer);
      await openCard(page, 'Beatriz Lozano Marín');
      for (const text of ['beatriz.lozano@almendral.example', 'Directora de personas', type, 'Primeros auxilios']) {
        await expect(shown(page, text)).toBeVisible();
      }
      await expect(shown(page, 'Usuario bloqueado:')).toHaveCount(manages);
      await button(page, 'Panel lateral').click();
      // Waiting for an entry that both accounts have proves the panel is drawn, so a count of 0
      // below cannot come from looking too early.
      await expect(button(page, 'Testigos tomados')).toBeVisible();
      await expect(button(page, 'Cambiar estado personal')).toHaveCount(manages);
    });
  }

  test('a person who is deregistered meanwhile loses details, skills and the state entry', async ({
    page,
    sandbox,
  }) => {
    await signIn(page, 'manager');
    await openCard(page, 'Francisco Herrero Luna');
    await expect(shown(page, '( Paco )')).toBeVisible();
    // The record changes before the push announces it. The other way round, a reload could still
    // read the active person.
    sandbox.person(15).activo = false;
    sandbox.push('manager', { tipo: 'persona', subtipo: 'recargarUsuario', data: { idPersona: 15 } });
    await expect(shown(page, 'El usuario ha sido dado de baja')).toBeVisible();
    for (const text of ['Email:', '- Habilidades -']) await expect(shown(page, text)).toHaveCount(0);
    await button(page, 'Panel lateral').click();
    await expect(button(page, 'Menciones')).toBeVisible();
    await expect(button(page, 'Cambiar estado personal')).toHaveCount(0);
  });

  test('skills that failed to load can be asked for again', async ({ page, sandbox }) => {
    await signIn(page);
    // No number of times is given, so the failure lasts until the returned function is called.
    const lift = sandbox.fail(SKILLS_OF, { http: 502, error: null });
    await openCard(page, 'Mateo Vargas León');
    await expect(shown(page, 'No se han podido cargar las habilidades')).toBeVisible();
    lift();
    await button(page, 'Volver a intentar').click();
    await expect(shown(page, 'Diseño gráfico')).toBeVisible();
  });
});

test.describe('own skills', () => {
  test('are found without accents, and only the differences are sent', async ({ page, sandbox }) => {
    await signIn(page);
    await openConfiguration(page, 'Mis habilidades');
    await expect(skill(page, 'Fotografía')).toBeChecked();
    await skill(page, 'Fotografía').click();
    // Each of these is clicked twice and ends as it began, so neither may be sent.
    for (const name of ['Alemán', 'Alemán', 'Eficiencia energética', 'Eficiencia energética']) {
      await skill(page, name).click();
    }
    await page.getByRole('searchbox').fill('PROGRAMACION');
    // Waits for the search to narrow the list, and shows that capitals without an accent find
    // 'Programación'.
    await expect(page.getByRole('checkbox')).toHaveCount(1);
    await skill(page, 'Programación').click();

    const release = sandbox.hang(SKILLS_OF);
    await button(page, 'Actualizar').click();
    // The first read filled the list and the second belongs to the update. A held call is already
    // counted, so the button can be checked while the answer is outstanding.
    await expect.poll(() => sandbox.calls(SKILLS_OF)).toHaveLength(2);
    await expect(button(page, 'Actualizar')).toBeDisabled();
    release();
    await button(page, 'Cerrar').click();
    // One addition for 'Programación' and one deletion for 'Fotografía'.
    expect([sandbox.calls(ADD_SKILL).length, sandbox.calls(DELETE_SKILL).length]).toEqual([1, 1]);

    await openCard(page, 'Diego Navarro Gil');
    await expect(shown(page, 'Programación')).toBeVisible();
    await expect(shown(page, 'Fotografía')).toHaveCount(0);
  });

  test('a half-failed update stays open with its ticks, and the next sends only the rest', async ({
    page,
    sandbox,
  }) => {
    await signIn(page);
    await openConfiguration(page, 'Mis habilidades');
    // Only the addition of 'Acústica' fails; the deletion of 'Fotografía' goes through in the same
    // update.
    sandbox.fail(ADD_SKILL, { times: 1 });
    for (const name of ['Acústica', 'Fotografía']) await skill(page, name).click();
    await button(page, 'Actualizar').click();
    await expect(page.getByText('Fallo de prueba')).toBeVisible();
    await expect(button(page, 'Actualizar')).toBeEnabled();
    await expect(skill(page, 'Acústica')).toBeChecked();

    await button(page, 'Actualizar').click();
    await expect(button(page, 'Mis habilidades')).toBeVisible();
    // The addition was sent twice, failed and repeated, but the deletion that had succeeded only
    // once.
    expect([sandbox.calls(ADD_SKILL).length, sandbox.calls(DELETE_SKILL).length]).toEqual([2, 1]);
  });

  test('nothing can be ticked until the own list has loaded', async ({ page, sandbox }) => {
    await signIn(page);
    sandbox.fail(SKILLS_OF, { http: 502, error: null, times: 1 });
    await openConfiguration(page, 'Mis habilidades');
    await expect(button(page, 'Volver a intentar')).toBeVisible();
    // No boxes at all, because a list of empty ones would look like a person without skills.
    await expect(page.getByRole('checkbox')).toHaveCount(0);
    await button(page, 'Volver a intentar').click();
    await expect(skill(page, 'Fotografía')).toBeChecked();
  });
});
