/*
 * Exercises the gallery's sheets, overlays, forms and pickers through their roles and accessible
 * names. The screens write what an overlay handed back into one element, joined by ' | ', so most
 * tests end by comparing that text, which proves both the values and their order. Open modals are
 * counted by their aria-modal attribute, while the one on top is looked up as a dialog. Each group
 * opens its screen anew before a test, so answers start empty and do not carry over.
 */
import type { Locator, Page } from '@playwright/test';
import { expect, openGallery, test } from './support/fixtures';
import { button } from './support/locators';
import { pressTimes } from './support/presses';

const answers = (page: Page) => page.getByTestId('answers');
const modals = (page: Page) => page.locator('[aria-modal]');
/** Only the modal on top is a dialog. */
const top = (page: Page, name?: string) => page.getByRole('dialog', { name, exact: true });

async function pressEscape(page: Page, name?: string) {
  // Waits until the expected modal is on top, since a key pressed too early would reach the one
  // below it or nothing.
  await expect(top(page, name)).toBeVisible();
  await page.keyboard.press('Escape');
}

async function drag(page: Page, target: Locator, dx: number, dy: number) {
  // Hovering waits until the target stands still and puts the mouse on its middle, where the press
  // then lands.
  await target.hover();
  const { x = 0, y = 0, width = 0, height = 0 } = (await target.boundingBox()) ?? {};
  await page.mouse.down();
  // The twelve intermediate moves let a gesture see a gradual movement instead of a single jump.
  await page.mouse.move(x + width / 2 + dx, y + height / 2 + dy, { steps: 12 });
  await page.mouse.up();
}

test.describe('the action sheet', () => {
  test.beforeEach(({ page }) => openGallery(page, 'Sheet'));

  test('hands back one entry, the very one of a double tap, once it has left the screen', async ({ page }) => {
    await button(page, 'Menu').click();
    // Both clicks are made within one call in the page, with no wait between them, so the sheet
    // has no time to redraw after the first. Delete must then be ignored.
    const left = await button(page, 'Reply').evaluate(async (row: HTMLElement) => {
      row.click();
      document.querySelector<HTMLElement>('[aria-label=Delete]')?.click();
      // Looks again on each frame until an answer is written, and only then checks for a modal,
      // which proves that the answer does not come before the sheet has gone.
      while (!document.querySelector('[data-testid=answers]')?.textContent) await new Promise(requestAnimationFrame);
      return !document.querySelector('[aria-modal]');
    });
    expect(left).toBe(true);
    await expect(answers(page)).toHaveText('closed | given reply');
  });

  test('takes no entry from a double press on the button that it comes to cover', async ({ page }) => {
    // The low window makes the sheet come up over the button itself, so the second press falls
    // where an entry may have arrived.
    await page.setViewportSize({ width: 400, height: 300 });
    await pressTimes(button(page, 'Menu'), 2);
    await button(page, 'Reply').click();
    await expect(answers(page)).toHaveText('closed | given reply');
  });

  test('opens another from its own choice, and hands back reactions', async ({ page }) => {
    await button(page, 'Menu').click();
    await button(page, 'Colour').click();
    await button(page, 'Color #00aeef').click();
    await button(page, 'Menu').click();
    await button(page, 'Hecho').click();
    // Three sheets, three pairs: each reports 'closed' before its choice is given, and the second
    // is opened by the choice 'colour' of the first.
    await expect(answers(page)).toHaveText(
      'closed | given colour | closed | given #00aeef | closed | given reactions-hecho',
    );
  });

  test('chooses nothing when dragged down by a row, or a little by it', async ({ page }) => {
    await button(page, 'Menu').click();
    // A drag of 20 pixels must neither close the sheet nor press the row. If it closed the sheet,
    // the next drag would find no row.
    await drag(page, button(page, 'Reply'), 0, 20);
    await drag(page, button(page, 'Reply'), 0, 160);
    // A lone 'closed' without 'given' tells a dismissal from a choice.
    await expect(answers(page)).toHaveText('closed');
    await expect(modals(page)).toHaveCount(0);
  });

  test('searches more than ten options, whatever their accents, and reaches the last of 2,000', async ({ page }) => {
    await button(page, 'Ten').click();
    // Ten is the last length without a search field, which the longer list below does have.
    await expect(top(page).getByRole('button')).toHaveCount(10);
    await expect(page.getByRole('searchbox')).toHaveCount(0);
    await pressEscape(page);

    await button(page, 'Two thousand').click();
    // The wheel acts on what lies under the mouse, so the mouse has to be over the list before it
    // turns.
    await button(page, 'Ávila 0').hover();
    await page.mouse.wheel(0, 200_000);
    await expect(button(page, 'Cádiz 1997 bis')).toBeInViewport();
    // Typed in capitals and without the accent, the text must still find 'Cádiz 1997'.
    await page.getByRole('searchbox').fill('CADIZ 1997');
    await expect(button(page, 'Cádiz 1997 bis')).toHaveCount(0);
    await expect(button(page, 'Cádiz 1997')).toBeInViewport();
    await page.getByRole('searchbox').fill('le');
    await expect(button(page, 'León 4')).toBeInViewport();
    await page.getByRole('searchbox').fill('zzz');
    await expect(page.getByText('No hay elementos')).toBeVisible();
    await page.getByRole('searchbox').clear();
    await button(page, 'Bilbao 1').click();
    // The first 'closed' belongs to the list of ten, left with Escape. The pair after it comes
    // from this list, whose entry 'Bilbao 1' has the value 1.
    await expect(answers(page)).toHaveText('closed | closed | given 1');
  });

  test('the option list of a screen scrolls, answers and cancels', async ({ page }) => {
    await button(page, 'Long list').click();
    await button(page, 'Bilbao 29').click();
    await button(page, 'Short list').click();
    // Slightly less than the whole is asked for, so that a fraction of a pixel lost in rounding
    // does not fail the test.
    await expect(button(page, 'Delete')).toBeInViewport({ ratio: 0.99 });
    await button(page, 'Cancelar').click();
    await expect(modals(page)).toHaveCount(0);
    // Cancelling the second list adds nothing, so the answer of the first stands alone.
    await expect(answers(page)).toHaveText('29');
  });
});

test.describe('overlays', () => {
  test.beforeEach(({ page }) => openGallery(page, 'Overlays'));

  test('open above one another, and Escape closes only the top one', async ({ page }) => {
    // Each button is found in the overlay that the one before it opened. 'Bilbao 1' is a choice in
    // the sheet, so the sheet closes and leaves Screen and Dialog open.
    for (const name of ['Screen', 'Dialog', 'Sheet above', 'Bilbao 1']) await button(page, name).click();
    await expect(answers(page)).toHaveText('Bilbao 1');
    await button(page, 'Ask above').click();
    await expect(page.getByRole('alertdialog', { name: 'Delete the task?' })).toBeVisible();
    await pressEscape(page);
    // Escape counts as an answer to the question, namely false, and leaves the two modals beneath
    // it open.
    await expect(answers(page)).toHaveText('Bilbao 1 | false');
    // Naming the modal makes each Escape wait until the one above has given way. Without a name,
    // the second could hit a dialog that is still closing.
    await pressEscape(page, 'Dialog');
    await pressEscape(page, 'Screen');
    await expect(modals(page)).toHaveCount(0);
  });

  test('a tap that opens a dialog rings none of its buttons, and the keyboard still reaches them', async ({ page }) => {
    await button(page, 'Question').tap();
    await expect(top(page)).toBeVisible();
    // No button may hold the focus after a touch, yet the Tab key below has to land on the first
    // one, so the focus must already lie within the dialog.
    await expect(top(page).locator('button:focus')).toHaveCount(0);
    await page.keyboard.press('Tab');
    await expect(button(page, 'Cancelar')).toBeFocused();
  });

  test('all close with the session, but for alerts', async ({ page }) => {
    for (const name of ['Screen', 'Dialog', 'Banner above', 'End the session']) await button(page, name).click();
    // The one modal left is the alert, whose button is pressed next. The answer 'withdrawn' is
    // there while that alert is still open.
    await expect(modals(page)).toHaveCount(1);
    await expect(answers(page)).toHaveText('withdrawn');
    await button(page.getByRole('alertdialog'), 'Aceptar').click();
    await expect(modals(page)).toHaveCount(0);
  });

  test('a toast passes and a banner lasts, both above the modal on top', async ({ page }) => {
    for (const name of ['Lasting banner', 'Toast']) await button(page, name).click();
    await expect(page.getByRole('status')).toHaveText('Copied to the clipboard');
    // This check retries until the toast has gone by itself. The lasting banner must outlive that,
    // as it is swiped away further down.
    await expect(page.getByRole('status')).toHaveCount(0);
    await button(page, 'Screen').click();
    // The banner is looked up inside the modal on top, so it has to be drawn there and not behind
    // on the screen that opened it.
    await drag(page, top(page).getByRole('alert'), 150, 0);
    for (const name of ['Dialog', 'Banner above']) await button(page, name).click();
    await top(page).getByRole('alert').click();
    await expect(answers(page)).toHaveText('swipe | press');
  });

  test('a menu opens at its button, inside the screen', async ({ page }) => {
    await button(page, 'Right menu').click();
    await expect(page.getByRole('menu')).toBeInViewport({ ratio: 0.99 });
    const [anchor, menu] = [await button(page, 'Right menu').boundingBox(), await page.getByRole('menu').boundingBox()];
    // With 0 digits the two values may differ by less than half a pixel: the menu's top edge must
    // meet the button's bottom edge.
    expect(menu?.y).toBeCloseTo((anchor?.y ?? 0) + (anchor?.height ?? 0), 0);
    await expect(page.getByRole('menuitem', { name: 'Share' })).toBeDisabled();
    await page.getByRole('menuitem', { name: 'Delete' }).click();
    await expect(answers(page)).toHaveText('delete');
  });
});

test('a form takes texts, switches and choices, and refuses what cannot be edited', async ({ page }) => {
  await openGallery(page, 'Forms');
  // Three keys are sent one by one and two letters stay, so the limit has to act while someone
  // types.
  await page.getByLabel('Acronym').pressSequentially('ABC');
  await expect(page.getByLabel('Acronym')).toHaveValue('AB');
  await expect(page.getByRole('textbox', { name: '* Title' })).toBeEditable();
  await expect(page.getByLabel('Owner')).not.toBeEditable();
  await expect(page.getByText('Hidden')).toHaveCount(0);

  await expect(page.getByLabel('Password')).toHaveJSProperty('type', 'password');
  await button(page, 'Mostrar la contraseña').click();
  await expect(page.getByLabel('Password')).toHaveJSProperty('type', 'text');

  // The complaint shows before anything is typed, because the field starts with a name that is
  // refused. A valid name removes it.
  await expect(page.getByText('A name cannot hold')).toBeVisible();
  await page.getByLabel('File name').fill('b.pdf');
  await expect(page.getByText('A name cannot hold')).toHaveCount(0);

  await page.getByRole('switch', { name: 'All day' }).click();
  await expect(page.getByRole('switch', { name: 'All day' })).not.toBeChecked();
  await expect(page.getByRole('switch', { name: 'Only those' })).toBeDisabled();
  await expect(button(page, 'Kind: Meeting')).toBeDisabled();
  // The button's name joins label and value, so a choice shows as a change of name from
  // 'Seleccionar' to 'Cádiz 2'.
  await button(page, '* Town: Seleccionar').click();
  await button(page, 'Cádiz 2').click();
  await expect(button(page, '* Town: Cádiz 2')).toBeVisible();
});

test.describe('pickers', () => {
  test.beforeEach(({ page }) => openGallery(page, 'Pickers'));
  // A name matches as a part of the whole, so the '@' matters: it keeps person 1 from also
  // matching person 11.
  const person = (page: Page, id: number) => page.getByRole('checkbox', { name: `persona${id}@example.org` });
  // The scope can be narrowed to one radio group, which is needed where hours and minutes offer
  // the same numbers.
  const radio = (within: Page | Locator, name: string) => within.getByRole('radio', { name, exact: true });

  test("a net's groups come with an empty search", async ({ page }) => {
    await button(page, 'Net and group').click();
    await page.getByRole('searchbox').fill('logis');
    await expect(button(page, 'Dirección')).toHaveCount(0);
    await button(page, 'Logística').click();
    // Were 'logis' still in the field, it would filter the groups as well and hide 'Rutas'.
    await expect(page.getByRole('searchbox')).toHaveValue('');
    await button(page, 'Rutas').click();
    await expect(answers(page)).toHaveText('idRed Logística | idGrupo Rutas');
  });

  test('people come back by id, across searches, without those who were not listed', async ({ page }) => {
    await button(page, 'Several people').click();
    await page.getByRole('searchbox').fill('persona4321');
    await person(page, 4321).click();
    await page.getByRole('searchbox').clear();
    await person(page, 1).click();
    await button(page, 'Aceptar').click();
    // Person 3 was not touched here, so that choice was there from the start. The ids come in
    // ascending order although 4321 was checked before 1.
    await expect(answers(page)).toHaveText('1,3,4321 of 5000');
  });

  test('checks that were cancelled, or left nobody, give way to the earlier choice', async ({ page }) => {
    await button(page, 'Several people').click();
    await person(page, 1).click();
    await pressEscape(page);
    await button(page, 'Several people').click();
    // Leaving with Escape drops the check made on person 1.
    await expect(person(page, 1)).not.toBeChecked();
    // Person 3 is the earlier choice, so this click removes it and leaves nobody. Accepting that
    // gives no answer, and the next opening shows person 3 checked again.
    await person(page, 3).click();
    await button(page, 'Aceptar').click();
    await button(page, 'Several people').click();
    await expect(person(page, 3)).toBeChecked();
    await expect(answers(page)).toHaveText('');
  });

  test('an action among the people is found and chosen like one of them', async ({ page }) => {
    await button(page, 'One person').click();
    await page.getByRole('searchbox').fill('send');
    await expect(page.getByText('Álvaro García')).toHaveCount(0);
    await button(page, 'Send an e-mail').click();
    // The action has an id of its own, -1, and comes back the way a person's id would.
    await expect(answers(page)).toHaveText('-1');
  });

  test('the colour shown is the colour checked, and a wrong one stays open', async ({ page }) => {
    const field = page.getByLabel('Color seleccionado');
    await button(page, 'Colour').click();
    await field.fill('12');
    await button(page, 'Aceptar').click();
    // The picker refuses two digits and stays open, so the same field can be corrected without
    // opening it again.
    await expect(page.getByText('Formato de color incorrecto')).toBeVisible();
    await field.fill('00aeef');
    // Typing a colour without its '#' also checks the matching swatch, so field and swatches have
    // to share one value.
    await expect(radio(page, 'Color #00aeef')).toBeChecked();
    await expect(page.getByText('Formato de color incorrecto')).toHaveCount(0);
    await button(page, 'Aceptar').click();
    await expect(answers(page)).toHaveText('#00aeef');

    await button(page, 'Colour').click();
    await radio(page, 'Color #000000').click();
    await drag(page, page.getByRole('img', { name: 'Rueda de color' }), 195, 0);
    // From black, a drag to the right edge of the wheel gives full red. Green or blue may be off
    // by up to 2, as the pointer does not hit the exact hue.
    await expect(field).toHaveValue(/^#ff000[0-2]|#ff0[0-2]00$/);
    // Dragging the slider to its left end brings the red back down to black, which is the colour
    // accepted.
    await drag(page, page.getByRole('slider'), -195, 0);
    await button(page, 'Aceptar').click();
    await expect(answers(page)).toHaveText('#00aeef | #000000');
  });

  test.describe('far from Greenwich', () => {
    // Auckland is 12 or 13 hours ahead of UTC, so a midday there falls at about midnight UTC, and
    // a day worked out in UTC can come out as the one before.
    test.use({ timezoneId: 'Pacific/Auckland' });

    test('a day is its midday, within limits that count whole days', async ({ page }) => {
      await button(page, 'Date with limits').click();
      // The 9th is off and the 10th is on, so the first limit includes its whole day, whatever its
      // hour.
      await expect(radio(page, '9 de marzo de 2026')).toBeDisabled();
      await expect(radio(page, '10 de marzo de 2026')).toBeEnabled();
      await button(page, 'Mes siguiente').click();
      await expect(button(page, 'Mes siguiente')).toBeDisabled();
      // The day on which its clocks go back.
      await radio(page, '5 de abril de 2026').click();
      await button(page, 'Aceptar').click();

      await button(page, 'Date').click();
      await page.getByRole('button', { name: 'Marzo de 2026' }).click();
      // Only the year is changed, and the answer keeps 18 March, the day on which the picker
      // opened.
      await radio(page, '1984').click();
      await button(page, 'Aceptar').click();
      // On 5 April that day has 25 hours: midnight plus 12 hours would give 11:00, so midday has
      // to be set as a clock time and not added up.
      await expect(answers(page)).toHaveText('2026-04-05 12:00 | 1984-03-18 12:00');
    });
  });

  test('a time on the first day moves up to the limit', async ({ page }) => {
    await button(page, 'Date and time').click();
    await radio(page, '10 de marzo de 2026').click();
    // The tab bears the time itself. On the first allowed day it reads 16:20, the limit, and hour
    // 15 is therefore disabled.
    await page.getByRole('tab', { name: '16:20' }).click();
    await expect(radio(page.getByRole('radiogroup', { name: 'Hora' }), '15')).toBeDisabled();
    await radio(page.getByRole('radiogroup', { name: 'Minuto' }), '45').click();
    await button(page, 'Un minuto más').click();
    await button(page, 'Aceptar').click();
    // Minute 45 and one step more make 46, with the hour still at 16 from the limit.
    await expect(answers(page)).toHaveText('2026-03-10 16:46');
  });

  test('a picker stays until its value is accepted', async ({ page }) => {
    await button(page, 'Date for the server').click();
    await radio(page, '21 de marzo de 2026').click();
    await button(page, 'Aceptar').click();
    // The 21st is turned down by an alert. The picker is still there behind it, so another day can
    // be chosen at once, and only the 23rd is answered.
    await button(page.getByRole('alertdialog'), 'Aceptar').click();
    await radio(page, '23 de marzo de 2026').click();
    await button(page, 'Aceptar').click();
    await expect(answers(page)).toHaveText('2026-03-23 12:00');
  });
});
