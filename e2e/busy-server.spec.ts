/*
 * Makes one test out of each entry in `CHANGES`. The key is the server method that will fail, and
 * the function is the way through the screens that ends in calling it. The failure is set before
 * signing in but touches that method alone, so the screens on the way still load. Each function
 * must stop right after its last press, because the loop then looks for the error message.
 */
import type { Page } from '@playwright/test';
import { NO_MOOD } from '../sandbox/directory/moods';
import { expect, signIn, test } from './support/fixtures';
import { button } from './support/locators';
import { chooseInSidebar } from './support/organisation';
import { openConfiguration } from './support/people';

/**
 * Shared by the three team changes; `option` is the entry pressed once the team is open.
 */
async function openTeam(page: Page, option: string) {
  await button(page, 'Organización').click();
  await chooseInSidebar(page, 'Mis equipos');
  await button(page, 'Casa del Lago').click();
  await button(page, option).click();
}

/** Changes that a gateway's error keeps from the server: nobody may believe that they held. */
const CHANGES: Record<string, (page: Page) => Promise<void>> = {
  async personas_setEstadoAnimo(page) {
    await page.getByRole('button', { name: 'Elige la frase' }).click();
    await page.getByRole('radio', { name: 'Con energía' }).click();
    await button(page, 'Aceptar').click();
  },
  async personas_setEstadoPersona(page) {
    await openConfiguration(page, 'Estado personal');
    await page.getByRole('radio', { name: 'De viaje' }).click();
    await button(page, 'Actualizar').click();
  },
  async habilidades_addHabilidadPersona(page) {
    await openConfiguration(page, 'Mis habilidades');
    await page.getByRole('checkbox', { name: 'Acústica' }).click();
    await button(page, 'Actualizar').click();
  },
  async equipos_updateEquipo(page) {
    await openTeam(page, 'Editar');
    await page.getByRole('textbox', { name: 'Nombre' }).fill('Puente');
    await button(page, 'Guardar').click();
  },
  async equipos_addIntegrantesEnEquipo(page) {
    await openTeam(page, 'Añadir integrantes');
    await page.getByRole('checkbox', { name: 'Andrés Molina' }).click();
    await button(page, 'Aceptar').click();
  },
  async equipos_delEquipo(page) {
    await openTeam(page, 'Eliminar equipo');
    await page.getByRole('button', { name: 'en las redes?' }).click();
    // `No` answers the question opened just before, and `Aceptar` then confirms, so their order
    // matters.
    for (const name of ['No', 'Aceptar']) await button(page, name).click();
  },
};

// A new change needs only an entry here, but its key must be the exact method name: with another
// one, nothing would fail and the message wouldn't come.
for (const [method, change] of Object.entries(CHANGES)) {
  test(`a busy server is told when ${method} fails`, async ({ page, sandbox }) => {
    // Set before signing in, so the app reads a person without a mood from the start.
    sandbox.person('regular').estadoAnimo = NO_MOOD;
    sandbox.fail(method, { http: 502, error: null });
    await signIn(page);
    await change(page);
    await expect(page.getByText('Se ha producido un error')).toBeVisible();
  });
}
