/*
 * Blocks or awaits the part of the code that loads after the home, and checks what the app does
 * until it comes.
 */
import { expect, signIn, test } from './support/fixtures';
import { button } from './support/locators';
import { openConfiguration } from './support/people';

const REST = '**/rest-*.js';

test('the home shows without the rest of the code, which is asked for until it comes', async ({ page }) => {
  await page.route(REST, (route) => route.abort());
  await signIn(page);
  await button(page, 'Perfil').click();
  await expect(page.getByRole('progressbar')).toBeVisible();
  // Nothing is pressed or reloaded after this, so the app has to ask again by itself.
  await page.unroute(REST);
  await expect(button(page, 'Cerrar sesión')).toBeVisible();
});

test('a screen opens for the first time with no network', async ({ page, context }) => {
  // Listened for before signing in, or the answer could slip by. Its body must have arrived too
  // before the network goes.
  const rest = page.waitForResponse(REST);
  await signIn(page);
  await (await rest).finished();
  await context.setOffline(true);
  await openConfiguration(page);
});

test('what is pushed before the rest of the code has come is handled in its order', async ({ page, sandbox }) => {
  await page.route(REST, (route) => route.abort());
  await signIn(page);
  // Three states for one person wait together; the label expected below belongs to the last, 6.
  for (const idEstadoPersona of [1, 4, 6]) {
    const data = { idPersona: 12, idEstadoPersona };
    sandbox.push('regular', { tipo: 'persona', subtipo: 'cambioEstadoPersona', data });
  }
  await button(page, 'Organización').click();
  await page.unroute(REST);
  const colleague = page.getByRole('button', { name: /^Beatriz Lozano Marín/ });
  await expect(colleague.getByLabel('Teletrabajo').first()).toBeVisible();
});
