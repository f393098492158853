/*
 * Works the boards of the work areas by touch and by menu: cards are dragged, lists and areas
 * created, renamed, moved or deleted, and a task is put on a board. A card is known by its
 * accessible name, so a test notes the title before a move and looks for it in a named list
 * afterwards. Dragging goes through lift, whose handle takes moves and then one drop, with a
 * single point shared between them. While the page is open, sandbox.callAs changes the same data
 * from outside, and sandbox.calls tells what the page itself has sent.
 */
import type { Locator, Page } from '@playwright/test';
import { expect, signIn, test } from './support/fixtures';
import { button } from './support/locators';
import { answerAlert, choose, narrowPicker, press, select } from './support/presses';
import { openRoute } from './support/walk';

/**
 * Dropping a card and adding a task from its menu both send this call, so one name serves to
 * count, refuse and imitate it.
 */
const MOVE = 'areasTrabajo_addEntidad';

/**
 * Without `exact`, a name would also match any longer one that contains it.
 */
const list = (page: Page, name: string) => page.getByRole('group', { name, exact: true });
const cards = (page: Page, name: string) => list(page, name).getByTestId('board-card');
const titleOf = async (card: Locator) => (await card.getAttribute('aria-label')) ?? '';

/**
 * Expects a page that is signed in, and returns once the board has cards, so that a drag can start
 * at once.
 */
async function openBoard(page: Page) {
  await openRoute(page, 'workAreas');
  await button(page, 'Casa del lago').click();
  await expect(cards(page, 'Por hacer').first()).toBeVisible();
}

/** Holds a finger on the card until it is lifted. */
async function lift(page: Page, card: Locator) {
  // A trial click scrolls the card into view and waits until it is steady, but presses nothing.
  // The box measured next is therefore where the finger will really land.
  await card.click({ trial: true });
  const { x = 0, y = 0 } = (await card.boundingBox()) ?? {};
  // Playwright's own touchscreen only taps. A finger that stays down, moves and lifts needs raw
  // events over the DevTools protocol, which ties these tests to Chromium.
  const device = await page.context().newCDPSession(page);
  const at = { x: x + 100, y: y + 30 };
  await device.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [at] });
  // Moving earlier could count as a scroll or a swipe, so the finger rests until the card has come
  // loose.
  await expect(page.getByTestId('lifted-card')).toBeVisible();
  return {
    at,
    // `at` is changed in place, so a coordinate that is left out keeps its last value: from {x:
    // 116, y: 230}, `move({ x: 380 })` sends {x: 380, y: 230}, and a later `move({ y: 450 })`
    // sends {x: 380, y: 450}.
    move: (to: Partial<typeof at>) =>
      device.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: [Object.assign(at, to)] }),
    // A touch that ends is sent with no points left. The wait afterwards lets the next step find a
    // board without a card in the air.
    async drop() {
      await device.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
      await expect(page.getByTestId('lifted-card')).toHaveCount(0);
    },
  };
}

/**
 * The gap marks where the card would land. It has to exist in that list but need not be on screen,
 * as the board may have scrolled on.
 */
const gapIn = (page: Page, name: string) => expect(list(page, name).getByTestId('board-gap')).toBeAttached();

test('a card is dragged across two lists while an update comes, and stays where the server put it', async ({
  page,
  sandbox,
}) => {
  await signIn(page, 'manager');
  await openBoard(page);
  const title = await titleOf(cards(page, 'Ideas').first());
  const finger = await lift(page, cards(page, 'Ideas').first());
  // Near the right edge the board moves on by one list: the gap enters "Por hacer" and "En curso"
  // comes into view. Going back to 200 takes the finger away from the edge, and the second
  // approach, to 385, repeats this one list further.
  await finger.move({ x: 380 });
  await gapIn(page, 'Por hacer');
  await expect(list(page, 'En curso')).toBeInViewport();
  await finger.move({ x: 200 });
  // List 12 is renamed while the card is in the air. The gap is still sought under "En curso"
  // until the drop, and the new name is expected only after it.
  await sandbox.callAs(11, 'areasTrabajo_updateColumna', { idAreaTrabajo: 1, idColumna: 12, nombre: 'Haciendo' });
  await finger.move({ x: 385 });
  await gapIn(page, 'En curso');
  await expect(list(page, 'En revisión')).toBeInViewport();
  await finger.move({ x: 200 });
  await gapIn(page, 'En curso');
  await finger.drop();

  await expect(cards(page, 'Haciendo').first()).toHaveAccessibleName(title);
  // An array of one element also demands that exactly one move was sent. The recorded parameter is
  // text, hence '12' and not 12.
  await expect.poll(() => sandbox.calls(MOVE)).toMatchObject([{ params: { idColumna: '12' } }]);
  await expect(page.getByRole('dialog')).toHaveCount(0);
  // Leaving and coming back shows that the card's place does not depend on what the screen
  // remembered of the drag.
  await button(page, 'Volver').click();
  await button(page, 'Casa del lago').click();
  await expect(cards(page, 'Haciendo').first()).toHaveAccessibleName(title);
  await expect(cards(page, 'Ideas').first()).not.toHaveAccessibleName(title);
});

test('a drop in place sends nothing, a refused one goes back, and a long list scrolls under the finger', async ({
  page,
  sandbox,
}) => {
  await signIn(page, 'regular');
  sandbox.mutePushes();
  await openBoard(page);
  const first = cards(page, 'Ideas').first();
  const title = await titleOf(first);
  // Lifted and dropped without a move, the card keeps its place, so no call may be recorded.
  await (await lift(page, first)).drop();
  expect(sandbox.calls(MOVE)).toEqual([]);

  // One refusal only: the next drag uses it up, and the last one of this test goes through.
  sandbox.fail(MOVE, { times: 1 });
  const refused = await lift(page, first);
  await refused.move({ y: 450 });
  // The drop has to be a real move, so the gap must first have gone down the list. While there is
  // no gap its position is undefined.
  await expect.poll(async () => (await page.getByTestId('board-gap').boundingBox())?.y).toBeGreaterThan(250);
  await refused.drop();
  await expect(page.getByText('Fallo de prueba')).toBeVisible();
  // `first` is looked up anew, so this asks which card leads the list now: the refused one, back
  // in its place.
  await expect(first).toHaveAccessibleName(title);

  const finger = await lift(page, first);
  // Held near the bottom, the finger keeps the list scrolling until its end mark is in view.
  // Dropped there, the card becomes the last one.
  await finger.move({ y: 775 });
  await expect(list(page, 'Ideas').getByRole('img', { name: 'Fin de la lista' })).toBeInViewport({ ratio: 0.9 });
  await finger.drop();
  await expect(cards(page, 'Ideas').last()).toHaveAccessibleName(title);
});

test('an open board follows a colleague: a new name at once, a moved card on the return from another screen', async ({
  page,
  sandbox,
}) => {
  await signIn(page, 'manager');
  await openBoard(page);
  // List 10 is "Ideas", so its first entry is the task behind the first card there. The tuple type
  // tells the compiler that this entry exists.
  const { arrayEntidades } = await sandbox.callAs<{ arrayEntidades: [{ idTarea: string }] }>(
    'manager',
    'areasTrabajo_getEntidadesDeIdAreaTrabajo',
    { idAreaTrabajo: 1, idColumna: 10 },
  );
  const [{ idTarea }] = arrayEntidades;
  const change = { version: 4, marcarReciente: true, idTarea, titulo: 'Otro nombre' };
  await sandbox.callAs('regular', 'tareas_editTarea', change);
  await expect(cards(page, 'Ideas').first()).toHaveAccessibleName('Otro nombre');

  await choose(page, 'Otro nombre', 'Ver tarea');
  await expect(page.getByRole('heading', { name: 'Tarea', exact: true })).toBeVisible();
  // Moved to the top of list 11, "Por hacer", while the task's screen covers the board; the new
  // place is looked for only once that screen is closed.
  await sandbox.callAs('manager', MOVE, { idAreaTrabajo: 1, idColumna: 11, id: idTarea, orden: 1 });
  await button(page, 'Cerrar').click();
  await expect(cards(page, 'Por hacer').first()).toHaveAccessibleName('Otro nombre');
});

test('an area is created with members and lists, and its members are read anew after a save', async ({
  page,
  sandbox,
}) => {
  await signIn(page, 'manager');
  sandbox.mutePushes();
  await openRoute(page, 'workAreas');
  await button(page, 'Crear').click();
  await page.getByRole('textbox', { name: 'Nombre' }).fill('Biblioteca');
  await button(page, 'Seleccionar usuarios').click();
  for (const name of [/^Amina/, /^Beatriz/]) {
    // The pattern serves twice: without its `^` it is the text typed into the picker, "Amina", and
    // as it stands it finds the checkbox.
    await narrowPicker(page, name.source.slice(1));
    await page.getByRole('checkbox', { name }).click();
  }
  await button(page, 'Aceptar').click();
  await choose(page, 'Opciones: Beatriz Lozano Marín', 'Hacer supervisor/a');
  await expect(page.getByText('Supervisor/a', { exact: true })).toBeVisible();
  sandbox.fail('areasTrabajo_addAreaTrabajo', { error: 'Demasiadas áreas', times: 1 });
  await button(page, 'Guardar').click();
  await answerAlert(page, 'Demasiadas áreas');
  // Counted once, without waiting: the error was told by the alert and must not show a second time
  // as a message.
  expect(await page.getByRole('alert').filter({ hasText: 'Demasiadas áreas' }).count()).toBe(0);
  await button(page, 'Guardar').click();
  await button(page, 'Biblioteca').click();
  // Of the two members one was made supervisor, hence one `:1` and one `:0`. The same object is
  // expected twice, because the save after the refusal has to send the form unchanged.
  const sent = { params: { idsPersonasAsociadas: '12:1,20:0', color: '#0a5789' } };
  expect(sandbox.calls('areasTrabajo_addAreaTrabajo')).toMatchObject([sent, sent]);

  for (const name of ['Una', 'Otra']) {
    await button(page, '+ Añadir lista').click();
    await page.getByRole('textbox').fill(name);
    await button(page, 'Añadir').click();
    await expect(list(page, name)).toBeVisible();
  }
  await choose(page, 'Opciones: Otra', 'Mover la lista');
  await page.getByRole('dialog').getByText('1', { exact: true }).click();
  // A list of texts is compared in order and in number, so this proves the move to position 1.
  await expect(page.getByTestId('board-list').getByRole('heading')).toHaveText(['Otra', 'Una']);

  const members = 'Personas en el Área de trabajo';
  await choose(page, 'Opciones', members);
  await page.getByRole('checkbox', { name: /^Amina/ }).click();
  await page.getByRole('button', { name: /^Expulsar/ }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Aceptar' }).click();
  // The alert and the picker both have a button "Aceptar", so the alert has to be gone before the
  // next press.
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  await button(page, 'Aceptar').click();
  await choose(page, 'Opciones', members);
  // This also requires that a single checkbox is left, since the matcher refuses a locator that
  // finds several.
  await expect(page.getByRole('checkbox')).toHaveAccessibleName('Beatriz Lozano Marín');
});

test('a new list that comes after its form was closed leaves the name of the next one alone', async ({
  page,
  sandbox,
}) => {
  await signIn(page, 'manager');
  await openBoard(page);
  const name = page.getByRole('textbox', { name: 'Nombre de la nueva lista' });
  const answer = sandbox.hang('areasTrabajo_addColumna');
  await button(page, '+ Añadir lista').click();
  await name.fill('Una');
  await button(page, 'Añadir').click();
  await button(page, 'Cancelar').click();
  await button(page, '+ Añadir lista').click();
  await name.fill('Otra');
  // The first list's answer comes when its form has been closed and a second one already holds
  // "Otra". Waiting for "Una" to appear makes sure that the answer was handled before the field is
  // read.
  answer();
  await expect(list(page, 'Una')).toBeAttached();
  await expect(name).toHaveValue('Otra');
  await button(page, 'Añadir').click();
  await expect(list(page, 'Otra')).toBeAttached();
});

test('cards can still be dragged when the list that is being renamed is deleted by a colleague', async ({
  page,
  sandbox,
}) => {
  await signIn(page, 'manager');
  await openBoard(page);
  await choose(page, 'Opciones: Ideas', 'Cambiar nombre');
  await expect(page.getByRole('textbox', { name: 'Editar nombre de la lista' })).toBeVisible();
  await sandbox.callAs('manager', 'areasTrabajo_delColumna', { idAreaTrabajo: 1, idColumna: 10 });
  await expect(page.getByRole('textbox')).toHaveCount(0);
  // No further check is needed: lift and drop themselves wait for the card to come loose and to
  // settle.
  await (await lift(page, cards(page, 'Por hacer').first())).drop();
});

test('a task joins a board from its menu, and opens from its card as the server has it now', async ({
  page,
  sandbox,
}) => {
  const TASK = 'Repaso final de las viviendas';
  await signIn(page, 'manager');
  sandbox.mutePushes();
  await openRoute(page, 'tasksPanel');
  // Held for 900 ms, the press opens the task's menu instead of the task.
  await button(page, TASK).click({ delay: 900 });
  await page.getByRole('button', { name: /^Añadir a área de trabajo/ }).click();
  await select(page, 'Área de trabajo', 'Casa del lago');
  await select(page, 'Lista', 'Ideas');
  await press(page, 'Guardar');
  await expect(page.getByText(/añadido al área de trabajo/i)).toBeVisible();
  // The ids are taken from the page's own call, so the changes made from outside below concern the
  // very entry it created.
  const { id, idAreaTrabajo, idColumna } = sandbox.calls(MOVE)[0]?.params ?? {};

  await sandbox.callAs('manager', MOVE, { id, idAreaTrabajo, idColumna, orden: 1 });
  await sandbox.callAs('manager', 'tareas_editTarea', {
    version: 4,
    marcarReciente: true,
    idTarea: id,
    titulo: 'Último repaso',
  });
  await openBoard(page);
  await choose(page, 'Último repaso', 'Ver tarea');
  await expect(page.getByRole('heading', { name: 'Tarea', exact: true })).toBeVisible();
  // A covered screen may stay in the page with the old title on it, so only visible text counts.
  const shown = (title: string) => page.getByText(title, { exact: true }).filter({ visible: true });
  await expect(shown(TASK)).toHaveCount(0);
  await expect(shown('Último repaso')).toBeVisible();
});
