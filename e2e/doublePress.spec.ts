import type { Page } from '@playwright/test';
import { demoChats } from '../sandbox/features/chats/demoChats';
import { type Stop, stops } from '../test/walk/stops';
import { expect, signIn, test } from './support/fixtures';
import { button } from './support/locators';
import { pressTimes } from './support/presses';
import { createWalk, openRoute } from './support/walk';

// Once pressed, each of these buttons gives way to another one in the same place, or would close what it has opened:
// [its screen, its name].
const CASES = [
  ['groups', 'General'],
  ['folders', 'Vista desde el lago.jpg'],
  ['groupsNet', 'Licencias'],
  ['incidencesManageScopes', 'Nuevo ámbito'],
  ['newScopeIncidences', 'Siguiente'],
  ['conversation-lake', 'Volver'],
  ['nets', 'Panel lateral'],
  ['chat', 'Crear'],
  ['signFile-grafometrica', 'Mencionar a alguien'],
  ['contactCardConfigureColors', 'Color 2: #d60a7e'],
] as const;

/** A list may ask for its next page, and so learn that it has ended, a little sooner or later. */
const END_MARK = /\n *- img "Fin de la lista"/g;

/** A file's icon gives way to its picture, sooner or later. */
const ICON = /:? ?\p{Co}/gu;

/** The open screens and what is on show, once long lists have drawn their last rows. */
async function readScreen(page: Page) {
  let shown = '';
  await expect(async () => {
    const before = shown;
    const routes = await page.evaluate(() => window.quelva.navigation.getStackRoutes().map(({ name }) => name));
    const seen = (await page.locator('body').ariaSnapshot())
      .replace(END_MARK, '')
      .replace(ICON, '')
      .replace(/\d\d:\d\d/g, 'hh:mm');
    shown = [routes.join(), seen].join('\n');
    expect(shown).toBe(before);
  }).toPass({ intervals: [300] });
  return shown;
}

for (const [screen, name] of CASES) {
  test(`two presses on "${name}" of ${screen} do what one does`, async ({ page, sandbox }) => {
    const walk = createWalk(page, sandbox);
    const seen: string[] = [];
    for (const times of [1, 2]) {
      await walk.open(stops.find((stop) => stop.name === screen) as Stop);
      await pressTimes(button(page, name).last(), times);
      seen.push(await readScreen(page));
    }
    expect(seen[1]).toBe(seen[0]);
  });
}

test('two presses stop one chronometer, though the next one moves under the mouse', async ({ page, sandbox }) => {
  await signIn(page, 'manager');
  await openRoute(page, 'times');
  await pressTimes(button(page, 'Detener: Entrevistas'), 2);
  expect(sandbox.calls('tiempo_usarCronometro')).toHaveLength(1);
  await expect(button(page, 'Detener: Presupuesto anual')).toBeVisible();
});

test('two presses send a message, and leave the microphone as it is', async ({ page }) => {
  await signIn(page, 'manager');
  await openRoute(page, 'conversation', { idChat: String(demoChats.pair) });
  await page.getByRole('textbox').filter({ visible: true }).fill('Voy');
  await pressTimes(button(page, 'Enviar'), 2);
  await expect(button(page, 'Mantén presionado para grabar un audio')).toBeVisible();
});

test('presses on the same button all count, however quick', async ({ page }) => {
  await signIn(page, 'manager');
  await openRoute(page, 'calendar');
  const next = button(page, 'Mes siguiente');
  const month = next.locator('..').getByRole('heading');
  const now = await month.innerText();
  await pressTimes(next, 3);
  for (let back = 0; back < 3; back++) {
    await expect(month).not.toHaveText(now);
    await button(page, 'Mes anterior').click();
  }
  await expect(month).toHaveText(now);
});
