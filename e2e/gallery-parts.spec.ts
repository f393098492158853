/*
 * Tests the gallery parts that follow a pointer: sidebar, plus menu, pager, and rows that swipe or
 * are dragged to a new place. Mouse and finger are wrapped in the same three calls, down, move and
 * up, so one drag helper serves both and the row tests run once with each. That helper measures
 * its target, presses its middle and moves in small steps, with two optional pauses in which a
 * test can wait for the screen. A pointer is made from the page of the running test, so it cannot
 * be shared between tests.
 */
import type { Locator, Page } from '@playwright/test';
import { expect, openGallery, test } from './support/fixtures';
import { button } from './support/locators';
import { finger, type Point, type Pointer } from './support/pointers';

/**
 * The keys also end up in the titles of the row tests. The mouse is made asynchronously only to
 * have the same shape as the finger.
 */
const pointers = {
  mouse: async ({ mouse }: Page): Promise<Pointer> => ({
    down: ({ x, y }) => mouse.move(x, y).then(() => mouse.down()),
    move: ({ x, y }) => mouse.move(x, y),
    up: () => mouse.up(),
  }),
  finger,
};

async function boxOf(target: Locator) {
  const box = await target.boundingBox();
  // Failing here names the target. Made-up coordinates would send the pointer elsewhere and fail
  // later for no clear reason.
  if (!box) throw new Error(`${target} is not shown`);
  return box;
}

/** Presses the middle of a target that has stopped moving, and moves; `meanwhile` may hold before and after that. */
async function drag(
  pointer: Pointer,
  target: Locator,
  by: Partial<Point>,
  meanwhile: { pressed?: () => Promise<void>; moved?: () => Promise<void> } = {},
) {
  // A trial click checks that the target is visible, still and not covered, but does not press it.
  await target.click({ trial: true });
  const { x, y, width, height } = await boxOf(target);
  // Gives the point after a share of the way: with x 140, a share of 0.1 lies 14 pixels to the
  // right of the middle.
  const at = (share: number) => ({ x: x + width / 2 + (by.x ?? 0) * share, y: y + height / 2 + (by.y ?? 0) * share });
  await pointer.down(at(0));
  // Runs with the pointer down and not yet moved, so that a hold can be recognised before the
  // movement starts.
  await meanwhile.pressed?.();
  for (let step = 1; step <= 10; step++) await pointer.move(at(step / 10));
  // Runs while the pointer is still held at the end of its way, before the release settles the
  // gesture.
  await meanwhile.moved?.();
  await pointer.up();
}

test('every way of closing a sidebar reaches its screen once, and it opens again', async ({ page }) => {
  await openGallery(page, 'Sidebar');
  const row = page.getByRole('checkbox', { name: 'Urgentes' });
  // Pressing the row has to come last: it changes the choice from 'Todas' to 'Urgentes', and each
  // round begins by expecting 'Todas'.
  const ways = [
    () => button(page, 'Cerrar el panel').click(),
    () => page.keyboard.press('Escape'),
    () => button(page, 'Panel lateral').click(),
    async () => drag(await pointers.mouse(page), row, { x: 140 }),
    async () => drag(await pointers.finger(page), row, { x: 140 }),
    () => row.click(),
  ];
  for (const [index, close] of ways.entries()) {
    await expect(page.getByText('Chosen: Todas')).toBeVisible();
    await button(page, 'Panel lateral').click();
    await expect(row).toBeInViewport({ ratio: 1 });
    await close();
    // The counter runs through the rounds, so a way that reported its closing twice would make
    // this number skip: after the third way it must be 3.
    await expect(page.getByText(`Closings: ${index + 1}`)).toBeVisible();
    // The next round may only start once the row has left the page, or it would find the panel
    // that is still closing.
    await expect(row).toHaveCount(0);
  }
  await expect(page.getByText('Chosen: Urgentes')).toBeVisible();
});

test('a drawer that cannot be dismissed leaves the content beside it in use', async ({ page }) => {
  await openGallery(page, 'Sidebar');
  const toggle = page.getByRole('checkbox', { name: 'Standing dock' });
  await toggle.click();
  await expect(page.getByTestId('dock')).toBeInViewport({ ratio: 1 });
  // This second click succeeds only if the open drawer lays nothing over the content beside it.
  await toggle.click();
  await expect(page.getByTestId('dock')).toHaveCount(0);
});

test('the plus menu opens, runs a choice and closes; on a low screen its last entry is scrolled to', async ({
  page,
}) => {
  await page.setViewportSize({ width: 640, height: 360 });
  await openGallery(page, 'PlusButton');
  const entries = page.getByRole('menuitem');
  await button(page, 'Crear').click();
  await expect(entries).toHaveCount(7);
  await expect(entries.first()).toBeInViewport({ ratio: 1 });
  // Scrolls the last entry into view and checks that it could be pressed, without running what it
  // stands for.
  await entries.last().click({ trial: true });
  await expect(entries.last()).toBeInViewport({ ratio: 1 });
  await button(page, 'Cerrar').click();
  await expect(entries).toHaveCount(0);

  await page.getByRole('radio', { name: 'Group' }).click();
  await button(page, 'Crear').click();
  await page.getByRole('menuitem', { name: 'Formulario', exact: true }).click();
  await expect(page.getByText('Forms: 1')).toBeVisible();
  await expect(entries).toHaveCount(0);
  await page.getByRole('radio', { name: 'Messages' }).click();
  await expect(button(page, 'Nuevo mensaje')).toBeVisible();
});

test.describe('pager', () => {
  const activeTab = (page: Page) => page.getByRole('tab', { selected: true });
  const field = (page: Page, tab: string) => page.getByLabel(`Nota de ${tab}`);
  const swipeOn = async (page: Page) => drag(await pointers.finger(page), page.getByRole('textbox'), { x: -320 });
  async function expectPage(page: Page, tab: string) {
    await expect(activeTab(page)).toHaveText(tab);
    await expect(field(page, tab)).toBeInViewport({ ratio: 0.99 });
    // The distance between the bar and the left edge of the selected tab. It is polled because the
    // bar is still moving when the tab is already selected.
    const barOffset = async () => (await boxOf(page.getByTestId('menu-bar'))).x - (await boxOf(activeTab(page))).x;
    await expect.poll(barOffset).toBeCloseTo(0, 0);
  }
  test.beforeEach(({ page }) => openGallery(page, 'Pager'));

  test('a swipe comes to rest on the next tab; pages mount when near and keep what was typed', async ({ page }) => {
    await field(page, 'Datos').fill('sin guardar');
    // 'Ficheros' lies two pages from 'Datos' and is not mounted yet. It appears once 'Lista', its
    // neighbour, is shown.
    await expect(field(page, 'Ficheros')).toHaveCount(0);
    await swipeOn(page);
    await expectPage(page, 'Lista');
    await expect(field(page, 'Ficheros')).toHaveCount(1);
    await page.getByRole('tab', { name: 'Conversación' }).click();
    await expectPage(page, 'Conversación');
    await page.getByRole('tab', { name: 'Datos' }).click();
    await expectPage(page, 'Datos');
    await expect(field(page, 'Datos')).toHaveValue('sin guardar');
  });

  test('it keeps its page when pages come and go and when the width changes', async ({ page }) => {
    await page.getByRole('tab', { name: 'Conversación' }).click();
    // Two rounds press the same checkbox twice, so the page must hold both when one is added and
    // when one is taken away, on a wide and on a narrow window.
    for (const width of [1280, 360]) {
      await page.getByRole('checkbox', { name: 'Summary' }).click();
      await expectPage(page, 'Conversación');
      await page.setViewportSize({ width, height: 800 });
      await expectPage(page, 'Conversación');
    }
  });

  test('it keeps its page while its screen is covered', async ({ page }) => {
    await page.clock.install();
    // With the clock stopped, the move to the chosen tab is still under way when the screen is
    // hidden. The time has to lie ahead, as the clock cannot be set back.
    await page.clock.pauseAt(Date.now() + 60_000);
    const screen = page.locator('#root');
    await page.getByRole('tab', { name: 'Ficheros' }).click();
    await expect(activeTab(page)).toHaveText('Ficheros');
    // An element without display has no size, so a pager that measured itself now would get a
    // width of 0. The second that follows lets its timers run in that state.
    await screen.evaluate((root) => root.style.setProperty('display', 'none'));
    await page.clock.runFor(1000);
    await screen.evaluate((root) => root.style.removeProperty('display'));
    await page.clock.resume();
    await expectPage(page, 'Ficheros');
  });

  test('locked, it follows its tabs but no swipe', async ({ page }) => {
    const lock = page.getByRole('checkbox', { name: 'Locked' });
    await lock.click();
    await page.getByRole('tab', { name: 'Lista' }).click();
    await expectPage(page, 'Lista');
    await swipeOn(page);
    await lock.click();
    await expectPage(page, 'Lista');
    // The same swipe works once unlocked, which shows that the lock stopped the earlier one and
    // not a weak gesture.
    await swipeOn(page);
    await expectPage(page, 'Ficheros');
  });
});

for (const [name, pointerOf] of Object.entries(pointers)) {
  test(`rows swipe by ${name} without being pressed`, async ({ page }) => {
    await openGallery(page, 'Gestures');
    const pointer = await pointerOf(page);
    const remove = button(page, 'Eliminar');
    await drag(pointer, page.getByText('Un mensaje'), { x: 120 });
    await drag(pointer, page.getByText('Una invitación'), { x: -120 });
    // Neither the swipe to the right nor the one on 'Una invitación' may uncover the delete
    // button, while the same swipe to the left on 'Un aviso' does.
    await expect(remove).toHaveCount(0);
    await drag(pointer, page.getByText('Un aviso'), { x: -120 });
    await remove.click();
    await button(page, 'Cerrar').click();
    await expect(remove).toHaveCount(0);
    await page.getByText('Un mensaje').click();
    // The single 'pressed' comes last, from the plain click, so none of the swipes counted as a
    // press.
    await expect(page.getByText(/^Events/)).toHaveText('Events: replied deleted pressed');
  });

  test(`a row held by ${name} is dragged to a new place, scrolling the list at its edge`, async ({ page }) => {
    await openGallery(page, 'Gestures');
    const pointer = await pointerOf(page);
    const rows = page.getByRole('group', { name: 'Hold and drag' }).getByRole('button');
    // Waits until the row is lifted. Moving earlier would be taken for a swipe or a scroll.
    const pressed = () => expect(page.getByTestId('lifted-row')).toBeVisible();
    await drag(pointer, button(page, 'Ventas'), { y: 115 }, { pressed });
    await expect(rows.nth(3)).toHaveAccessibleName('Ventas');

    // Keeps the row at the edge until 'Taller' has passed above it, which happens only as the list
    // scrolls under a pointer that stands still.
    const moved = () =>
      expect
        .poll(async () => (await boxOf(button(page, 'Taller'))).y < (await boxOf(button(page, 'Almacén'))).y)
        .toBe(true);
    await drag(pointer, button(page, 'Almacén'), { y: 260 }, { pressed, moved });
    await expect(rows.last()).toHaveAccessibleName('Almacén');
    await expect(page.getByText('Events: none')).toBeVisible();
  });
}
