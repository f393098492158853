/*
 * Checks that screens stay usable on a small phone and when the window is turned, by measuring
 * where things end up. A ratio of 1 asks for the whole element within the window, and comparing
 * scrollWidth with clientWidth finds text that is cut inside its own box. The tests start upright,
 * so an odd number of turns leaves the window lying and an even number brings it back.
 */
import type { Page } from '@playwright/test';
import jpeg from 'jpeg-js';
import { demoMetaforms } from '../sandbox/features/forms/metaforms';
import { signatureImages } from '../sandbox/features/signatures/certificates';
import { demoTasks } from '../sandbox/features/tasks/demoTasks';
import { layoutFlaws } from '../scripts/layoutFlaws';
import { stops } from '../test/walk/stops';
import { openEditor } from './support/activities';
import { openFile } from './support/files';
import { accounts, expect, signIn, test } from './support/fixtures';
import { field } from './support/locators';
import { finger } from './support/pointers';
import { press } from './support/presses';
import { openRoute, walkTo } from './support/walk';

/** Tablets and unfolded phones turn the app, although it asks to stay upright. */
const turn = async (page: Page) => {
  const { width, height } = page.viewportSize() ?? { width: 0, height: 0 };
  await page.setViewportSize({ width: height, height: width });
  // The page may learn of its new size a little later. From 412x915 this waits until the page
  // itself reports a width of 915, so that nothing is measured in the old layout.
  await expect.poll(() => page.evaluate(() => innerWidth)).toBe(height);
};

// Holds for the whole file except the group below, whose own setting takes its place.
test.use({ viewport: { width: 412, height: 915 } });

test.describe('on a small phone', () => {
  test.use({ viewport: { width: 360, height: 640 } });

  for (const row of ['home', 'iconsFolder', 'contactCard', 'calendar', 'conversation-lake']) {
    test(`all of ${row} is within reach`, async ({ page, sandbox }) => {
      const stop = stops.find(({ name }) => name === row);
      // A name that matches no stop fails here by name, instead of further on in the walk.
      if (!stop) throw new Error(`No row is called ${row}`);
      await walkTo(page, sandbox, stop);
      // layoutFlaws runs inside the page, so it cannot use anything from outside its own body.
      // Flaws that start with 'cut' are left out; the rest are gathered anew at each poll until
      // none remain.
      const faults = async () => (await page.evaluate(layoutFlaws)).filter((flaw) => !flaw.startsWith('cut'));
      await expect.poll(faults).toEqual([]);
    });
  }

  test('a meeting’s row tells its hour after the longest date', async ({ page, sandbox }) => {
    const meeting = { idReunion: 1, nombre: 'Presupuestos', fechaInicio: '30/09/2026 10:00:00' };
    sandbox.alter('reuniones_getReunionesDePersona', () => ({ arrayReuniones: [meeting] }));
    await signIn(page, 'regular');
    await openRoute(page, 'chat');
    await page.getByRole('tab', { name: 'Reuniones' }).click();
    const date = page.getByText('miércoles, 30 de septiembre de 2026, 10:00');
    await expect(date).toBeInViewport({ ratio: 1 });
    // Being in view does not tell whether the end of the text is cut off, and the hour stands at
    // the end. Text wider than its box would give it away.
    expect(await date.evaluate((text) => text.scrollWidth > text.clientWidth)).toBe(false);
  });

  test("a metaform's time can be accepted after a turn", async ({ page }) => {
    await signIn(page, 'manager');
    await openRoute(page, 'metaForm', { idMetaformulario: demoMetaforms.threeGroups });
    await press(page, /^Hora de entrada/);
    // After the turn the window is only 360 high, and the whole button must still fit in it.
    await turn(page);
    const accept = page.getByRole('dialog').getByRole('button', { name: 'ACEPTAR' });
    await expect(accept).toBeInViewport({ ratio: 1 });
    await accept.click();
    // No time was chosen, so accepting gives 00:00:00.
    await expect(page.getByRole('button', { name: /^Hora de entrada.*00:00:00$/ })).toBeVisible();
  });

  test('a web address in a checklist leaves the menu of its item within reach', async ({ page, sandbox }) => {
    // A long address without a single space: unless it wraps or shrinks, it pushes the item's menu
    // button out of the window.
    const texto = 'https://www.catalogo.example/puertas/interiores/roble-macizo?acabado=natural';
    const idTarea = String(demoTasks.rich);
    const item = { version: 4, marcarReciente: true, idTarea, texto };
    // Added before signing in, so the task already has the item when it is opened.
    await sandbox.callAs('manager', 'tareas_addOpcionAChecklist', item);
    await signIn(page, 'manager');
    await openRoute(page, 'newTask', { task: { idTarea } });
    await page.getByRole('tab', { name: /^Checklist/ }).click();
    await expect(page.getByRole('button', { name: `Opciones: ${texto}` })).toBeInViewport({ ratio: 1 });
  });

  test('a countdown shows its seconds on the home', async ({ page }) => {
    await signIn(page, 'regular');
    await openRoute(page, 'quirbo');
    await page.getByRole('textbox').fill('Pon un temporizador de 5 minutos');
    await press(page, 'Enviar');
    await expect(page.getByRole('timer').filter({ visible: true })).toContainText('00:05:00');
    await press(page, 'Volver');
    // The clock may already have run from 00:05:00 to 00:04:59, hence both minutes. The locator is
    // resolved only when it is measured, which is after a single timer is left in the page.
    const time = page
      .getByRole('timer')
      .getByText(/^00:0[45]:/)
      .first();
    await expect(page.getByRole('timer')).toHaveCount(1);
    expect(await time.evaluate(({ scrollWidth, clientWidth }) => scrollWidth - clientWidth)).toBe(0);
  });
});

test('what is being written outlives a turn', async ({ page }) => {
  await signIn(page, 'regular');
  await openRoute(page, 'chat');
  await press(page, /^Marta Soler/);
  const message = field(page, 'Escribe tu mensaje aquí');
  await message.fill('A medias');
  await press(page, 'Emojis');
  // The window is now 412 high, and the message field and the open emoji picker have to share it.
  await turn(page);
  await expect(message).toHaveValue('A medias');
  await expect(message).toBeInViewport({ ratio: 1 });
  await expect(page.getByTestId('emojiPicker').getByRole('tab').first()).toBeInViewport({ ratio: 1 });

  await openRoute(page, 'newMessage');
  await field(page, 'Asunto').fill('Sin terminar');
  const surface = await openEditor(page);
  await page.keyboard.type('Con esfuerzo');
  // The window was lying, so these two turns take it upright and back. The editor must keep its
  // text through both, and hand it to the form when accepted.
  await turn(page);
  await turn(page);
  await expect(surface).toHaveText('Con esfuerzo');
  await press(page, 'Aceptar');
  await expect(page.getByText('Con esfuerzo')).toBeVisible();
  await expect(field(page, 'Asunto')).toHaveValue('Sin terminar');
});

test('a pager stays on its page, and what lies over it within reach', async ({ page }) => {
  await signIn(page, 'regular');
  await openRoute(page, 'newCalendarEvent', { idTypeCalendar: 1, currentDay: Date.now() });
  await press(page, /^Fecha de inicio/);
  await turn(page);
  const accept = page.getByRole('dialog').getByRole('button', { name: 'Aceptar' });
  await expect(accept).toBeInViewport({ ratio: 1 });
  await accept.click();
  await page.getByRole('tab', { name: 'Avisos' }).click();
  // The width goes from 915 to 412, to 915 and to 412 again. A pager holding its old offset would
  // show another page under the same tab, so the switch on the page is checked as well as the tab.
  for (let turns = 0; turns < 3; turns++) {
    await turn(page);
    await expect(page.getByRole('tab', { name: 'Avisos' })).toHaveAttribute('aria-selected', 'true');
    await expect(page.getByRole('switch', { name: 'Avisos' })).toBeInViewport({ ratio: 1 });
  }
});

test('the downloads, dragged to the foot of the screen, come along', async ({ page, sandbox }) => {
  await signIn(page, 'regular');
  // The file never arrives, so the download stays under way while its button is dragged.
  sandbox.hang('ficheros_getFile');
  await openFile(page, sandbox, 'regular', 'Entrega.zip');
  await press(page, 'Descargar');
  await expect(page.getByText(/^Escaneando/)).toBeVisible();
  await press(page, 'Volver');
  const downloads = page.getByRole('button', { name: 'Gestor de descargas' });
  // Waits until the button is still, since a box measured during a movement would put the finger
  // beside it.
  await downloads.click({ trial: true });
  const { x = 0, y = 0 } = (await downloads.boundingBox()) ?? {};
  const { down, move, up } = await finger(page);
  await down({ x: x + 20, y: y + 20 });
  // A busy phone tells of the whole way at once.
  await move({ x: x + 20, y: y + 800 });
  await up();
  await expect.poll(async () => (await downloads.boundingBox())?.y).toBeGreaterThan(600);
  // The button lies below 600, and the turned window is only 412 high. It has to move to remain in
  // view.
  await turn(page);
  await expect(downloads).toBeInViewport({ ratio: 1 });
});

test('a signature drawn before a turn is stored whole', async ({ page, sandbox }) => {
  await signIn(page, 'regular');
  await openRoute(page, 'signatureDrawer');
  await page.frameLocator('iframe[title="Dibujar firma"]').locator('canvas[width]').click({ trial: true });
  await page.mouse.move(100, 150);
  await page.mouse.down();
  await page.mouse.move(200, 750, { steps: 8 });
  await page.mouse.up();
  await turn(page);
  await press(page, 'Aceptar');
  const stored = () => signatureImages(sandbox.world).get(accounts.regular.idPersona);
  await expect.poll(stored).toBeTruthy();
  const { width, height } = jpeg.decode(Buffer.from(stored()?.replace(/^.*,/, '') ?? '', 'base64'));
  // The stroke goes from (100, 150) to (200, 750), so it is 100 wide and 600 high: a ratio of 6,
  // within half a unit. A stroke cut at the turned window's height of 412 would fall short.
  expect(height / width).toBeCloseTo(6, 0);
});
