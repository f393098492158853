/*
 * Drives the rich text editor through its gallery pages and compares the HTML and picture files it
 * hands back with exact expectations. Most tests open it with some HTML, type or click on the
 * surface inside its iframe, accept, and parse the JSON that the page then shows. The helpers wait
 * for a visible sign after each action, because the editor answers asynchronously and the next key
 * could otherwise come too early. Mentions, picture sizes, the camera, foreign markup and the two
 * components built around the editor are covered in turn.
 */
import type { Locator, Page } from '@playwright/test';
import { acceptEditor, addPicture, editorSurface } from './support/editor';
import { expect, openGallery, test } from './support/fixtures';
import { topButton } from './support/locators';

type Result = { text: string; files: Record<string, Record<string, unknown>>; stats?: Record<string, number> };

/**
 * Results are compared as strings, so the order of attributes and the quotes here have to match
 * the editor's output exactly.
 */
const mention = (name: string) => `<span class="quelva_mencion" contenteditable="false">@${name}</span>`;
const strip = (page: Page) => page.getByRole('dialog').getByRole('group', { name: 'Menciones' });

async function openEditor(page: Page, html = '', kind = 'With mentions and pictures') {
  // A second opening in the same test stays on the page, so whatever the page keeps between two
  // openings survives.
  if (!page.url().endsWith('#Editor')) await openGallery(page, 'Editor');
  await page.getByRole('textbox', { name: 'HTML' }).fill(html);
  await topButton(page, kind).click();
  return editorSurface(page);
}

async function result(page: Page): Promise<Result> {
  // While the iframe exists, the result on the page may still be that of an earlier opening. A
  // missing result makes JSON.parse throw, which fails the test.
  await expect(page.locator('iframe')).toHaveCount(0);
  return JSON.parse((await page.getByTestId('result').textContent()) ?? '');
}

async function accept(page: Page) {
  await acceptEditor(page);
  return result(page);
}

/**
 * The switch is clicked whatever its state, so the caller has to say which state should follow:
 * pass false when turning a format off.
 */
async function toggle(page: Page, name: string, checked = true) {
  const format = page.getByRole('switch', { name });
  await format.click();
  await expect(format).toBeChecked({ checked });
}

async function pick(page: Page, surface: Locator, name: string) {
  // A mention appears on the surface with the role of an image. Counting first makes nth(before)
  // the new one, even if others are there already. The U+200C character stands in the text while a
  // mention is being typed and has to be gone afterwards.
  const before = await surface.getByRole('img').count();
  await strip(page).getByRole('button', { name }).click();
  await expect(strip(page)).toBeHidden();
  await expect(surface.getByRole('img').nth(before)).toBeVisible();
  await expect(surface).not.toContainText('\u200c');
}

/**
 * Drags from the middle of the slider, where hover leaves the pointer, to a share of its width: 0
 * is the left end, 1 the right. The drag may leave the track vertically, as the 25 pixels do.
 */
async function slideTo(page: Page, share: number) {
  const slider = page.getByRole('slider', { name: 'Ancho' });
  await slider.hover();
  const { x = 0, y = 0, width = 0 } = (await slider.boundingBox()) ?? {};
  await page.mouse.down();
  await page.mouse.move(x + width * share, y + 25, { steps: 4 });
  await page.mouse.up();
}

test('formats, lists and undo', async ({ page }) => {
  const surface = await openEditor(page, '', 'Formatted text only');
  await expect(page.getByRole('toolbar').getByRole('switch')).toHaveCount(9);
  await expect(page.getByRole('toolbar').getByRole('button')).toHaveCount(0);

  await page.keyboard.type('Hola ');
  await toggle(page, 'Negrita');
  await page.keyboard.type('mundo');
  await toggle(page, 'Negrita', false);
  await page.keyboard.type('\nuno');
  await toggle(page, 'Lista numerada');
  // The empty line between "dos" and "fin" ends the list, so "fin" becomes a paragraph of its own.
  // The undo then takes back the typing but leaves the centring.
  await page.keyboard.type('!\ndos\n\nfin');
  await toggle(page, 'Centrar');
  await page.keyboard.type('xyz');
  await page.keyboard.press('Control+z');
  await expect(surface).not.toContainText('xyz');

  expect(await accept(page)).toEqual({
    text: '<p>Hola <b>mundo</b></p><ol><li>uno!</li><li>dos</li></ol><p style="text-align: center;">fin</p>',
    files: {},
  });
});

test('an untouched text comes back byte for byte, and an emptied one as nothing', async ({ page }) => {
  // Capital tags, an unquoted attribute, a numeric entity and a stray td would all change if the
  // text were parsed and written out again, so equality shows that the original string was
  // returned.
  const html = `<P CLASS=a>uno &#233;&nbsp;<br/>\n<a href='https://example.org'>dos</a> ${mention('Ana')}<meta name=x><td>`;
  let surface = await openEditor(page, html);
  await surface.getByText('dos').click();
  // A format switched on without typing anything does not count as a change.
  await toggle(page, 'Cursiva');
  expect((await accept(page)).text).toBe(html);

  surface = await openEditor(page, '<p>otro</p>');
  await page.keyboard.press('Control+a');
  await page.keyboard.press('Delete');
  await expect(surface).toHaveClass('empty');
  // The key is pressed on a button outside the iframe, so it reaches the surrounding page; leaving
  // this way also hands back the text.
  await topButton(page, 'Aceptar').press('Escape');
  expect((await result(page)).text).toBe('');
});

test('the lines of large letters stand apart', async ({ page }) => {
  const surface = await openEditor(page, '<p style="font-size: 40px">Uno<br>Dos</p>');
  // Two lines of 40 pixel letters need more than 80 pixels, or they would overlap.
  expect((await surface.locator('p').boundingBox())?.height).toBeGreaterThan(2 * 40);
});

test('hostile HTML neither runs, calls out, navigates nor reaches the result', async ({ page, sandbox }) => {
  const evil = `${sandbox.url}/evil`;
  const run = `document.title='ran';new Image().src='${evil}/ran'`;
  const calls: string[] = [];
  // Set on the context, so that a window opened by a link would be noted as well.
  await page.context().route('**/evil/**', (route) => {
    calls.push(route.request().url());
    return route.abort();
  });
  // Inputs named getAttributeNames and remove hide these methods on their form, and an image named
  // execCommand does the same on the document, so code that calls them directly would fail. The \t
  // puts a real tab into the script link, which browsers drop when they read the address.
  const surface = await openEditor(
    page,
    `<meta http-equiv="refresh" content="0;url=${evil}/meta"><base href="${evil}/"><script>${run}</script>
    <link rel="stylesheet" href="${evil}/css"><style>@import "${evil}/import";</style><svg onload="${run}" height="1"></svg>
    <img src="data:," onerror="${run}" name="execCommand"><iframe src="${evil}/frame" height="1"></iframe>
    <iframe height="1" srcdoc="<script>${run}</script>"></iframe>
    <div contenteditable="false">
      <form action="${evil}/form" onclick="${run}"><input name="getAttributeNames"><input name="remove"><button>send</button></form>
      <a href=" java\tscript:${run}">script link</a> <a href="${evil}/link" target="_top">web link</a>
    </div><img src="${evil}/picture"><p>end</p>`,
  );
  for (const text of ['send', 'script link', 'web link']) await surface.getByText(text).click();
  await surface.getByText('end', { exact: true }).click();
  await page.keyboard.press('End');
  await toggle(page, 'Negrita');
  await page.keyboard.type('ing');

  // The title is still empty, the frame has not moved from its srcdoc, and the origin "null" shows
  // that it is kept apart from the page around it.
  expect(await surface.evaluate(() => [document.title, location.href, origin])).toEqual(['', 'about:srcdoc', 'null']);
  const { text } = await accept(page);
  expect(text).toContain('end<b>ing</b>');
  expect(text).not.toMatch(/<(script|meta|base|link)|document\.title/);
  // A picture may be fetched more than once, so repeated addresses are merged before comparing.
  expect([...new Set(calls)], 'only pictures may be fetched').toEqual([`${evil}/picture`]);
});

test('a mention replaces the at sign and the letters, however fast they were typed', async ({ page }) => {
  const surface = await openEditor(page);
  await page.keyboard.type('Hola @jose');
  // Small letters without accents find both José Pérez and JOSEFA.
  await expect(strip(page).getByRole('button')).toHaveCount(2);
  await pick(page, surface, '@José Pérez');
  await page.keyboard.type('y @');
  await pick(page, surface, '@Todos');
  await page.keyboard.type('fin');

  const everyone = ['Jose_Perez', 'JOSEFA_Ruiz_de_la_Torre_y_Montenegro', 'Direccion', 'Ana_&lt;b&gt;&amp;_Co'];
  const { text, stats } = await accept(page);
  expect(text).toBe(`<p>Hola ${mention('Jose_Perez')} y ${everyone.map(mention).join(' ')} fin</p>`);
  expect(stats?.statsNumKeys).toBe(16);
});

test("a mention typed with a phone's composing keyboard", async ({ page }) => {
  const surface = await openEditor(page);
  const keyboard = await page.context().newCDPSession(page);
  await page.keyboard.type('@');
  // The composition may start only once the at sign has opened a mention.
  await expect(surface).toContainText('\u200c');
  // Each composition replaces the one before, so the text grows from "d" to "dir" without ordinary
  // key presses.
  for (const text of ['d', 'dir']) {
    await keyboard.send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length });
  }
  await expect(strip(page).getByRole('button')).toHaveCount(1);
  await pick(page, surface, '@Dirección');
  expect((await accept(page)).text).toBe(`<p>${mention('Direccion')}&nbsp;</p>`);
});

test('the strip opens at a start and closes at a stop, whatever its button did', async ({ page }) => {
  let surface = await openEditor(page);
  const start = async () => {
    await page.keyboard.type('@');
    await expect(surface).toContainText('\u200c');
    await expect(strip(page)).toBeVisible();
  };
  const stopBy = async (key: string) => {
    await page.keyboard.press(key);
    await expect(strip(page)).toBeHidden();
    await expect(surface).not.toContainText('\u200c');
  };

  // The button opens the strip without leaving a character behind, as the final text shows.
  await topButton(page, 'Mencionar a alguien').click();
  await expect(strip(page)).toBeVisible();
  await start();
  await stopBy('Space');
  await start();
  await stopBy('Backspace');
  await start();
  await stopBy('Home');
  await page.keyboard.press('End');
  await start();
  await page.keyboard.type('zz');
  await expect(strip(page)).toHaveText('No hay personas a las que mencionar');
  expect((await accept(page)).text).toBe('<p>@ @@zz</p>');

  surface = await openEditor(page, '<p>ver</p>');
  // The caret starts at the end of the given text, so "ver" becomes "verde ".
  await page.keyboard.type('de ');
  await expect(strip(page)).toBeHidden();
  await topButton(page, 'Mencionar a alguien').click();
  await pick(page, surface, '@José Pérez');
  expect((await accept(page)).text).toBe(`<p>verde ${mention('Jose_Perez')}&nbsp;</p>`);
});

test('mentions keep their markup through lists, formats and joined lines', async ({ page }) => {
  const ana = mention('Ana');
  await openEditor(page, `<p>a ${ana}</p><p>${ana} b</p><p>${ana} c</p>`);
  // The caret is in the last paragraph. Home and Backspace join it to the second one, and the
  // underscore marks the seam between b and the mention, so two list items remain.
  await page.keyboard.press('Home');
  await page.keyboard.press('Backspace');
  await page.keyboard.type('_');
  await page.keyboard.press('Control+a');
  await toggle(page, 'Lista con viñetas');
  await toggle(page, 'Negrita');
  expect((await accept(page)).text).toBe(`<ul><li><b>a ${ana}</b></li><li><b>${ana} b_${ana} c</b></li></ul>`);
});

test('a picture is fitted, shown, resized and handed back', async ({ page }) => {
  const surface = await openEditor(page);
  await addPicture(page, 'Elegir desde la galería', [1200, 800]);
  const picture = surface.locator('img');
  // 1200 by 800 is scaled by 0.3 to 360 by 240. Only the style changes; the file keeps its full
  // width.
  await expect(picture).toHaveAttribute('style', 'width: 360px; height: 240px;');
  await expect(picture).toHaveJSProperty('naturalWidth', 1200);

  await picture.click();
  await slideTo(page, 0);
  await acceptEditor(page);
  // The height follows the width: 20 × 800 / 1200 is 13.3, rounded to 13. At the right end, 400
  // gives 266.7, rounded to 267.
  await expect(picture).toHaveAttribute('style', 'width: 20px; height: 13px;');
  await picture.click();
  await slideTo(page, 0.3);
  // A cancelled drag must leave the picture at 20, which the slider shows when it is opened again.
  await topButton(page, 'Cancelar').click();
  await picture.click();
  await expect(page.getByRole('slider', { name: 'Ancho' })).toHaveAttribute('aria-valuenow', '20');
  await slideTo(page, 1);
  await acceptEditor(page);
  await expect(picture).toHaveAttribute('style', 'width: 400px; height: 267px;');

  const { text, files } = await accept(page);
  const [id = ''] = Object.keys(files);
  const size = 'width: 400px; height: 267px;';
  expect(files[id]).toMatchObject({ idImage: id, width: 1200, height: 800, fileName: 'foto.png', base64: 'iVBORw0K' });
  expect(text).toBe(
    `<p><img id="${id}" src="${files[id]?.uri}" style="${size}" data-customstyle="${size}" data-ignoreclick="true" data-idimage="${id}"></p>`,
  );

  // Only the HTML is passed in again, yet the picture loads and the same files come back, so the
  // page must not be reloaded in between.
  await expect((await openEditor(page, text)).locator('img')).toHaveJSProperty('naturalWidth', 1200);
  expect((await accept(page)).files).toEqual(files);
});

test('the camera gives a reduced JPEG, and a refusal leads to the settings', async ({ page }) => {
  const surface = await openEditor(page);
  await page.evaluate(() => {
    window.quelva.permissions.results.camera = 'blocked';
  });
  await topButton(page, 'Insertar imagen').click();
  await page.getByText('Tomar foto').click();
  await expect(page.getByText('No tiene permiso para acceder a la cámara')).toBeVisible();
  await topButton(page, 'Abrir ajustes').click();
  await expect.poll(() => page.evaluate(() => window.quelva.linking.opened)).toEqual(['app-settings:']);

  await page.evaluate(() => {
    window.quelva.permissions.results.camera = 'granted';
  });
  await addPicture(page, 'Tomar foto', [900, 1800]);
  await expect(surface.locator('img')).toBeVisible();
  // 900 by 1800 is reduced to a third, and the file itself becomes smaller, unlike the gallery
  // picture that keeps its 1200 by 800.
  expect(Object.values((await accept(page)).files)).toMatchObject([{ width: 300, height: 600, type: 'image/jpeg' }]);
});

test('the field shows what was accepted, takes every new text, and gives a line below a quote', async ({ page }) => {
  await openGallery(page, 'EditorField');
  const fields = page.getByRole('button', { name: /^Editor de texto:/ });
  const [field, quoting] = [fields.first(), fields.last()];
  // The second round checks that the field opens with the text accepted before and the caret
  // behind it.
  for (const typed of ['uno', ' dos']) {
    await field.click();
    await editorSurface(page);
    await page.keyboard.type(typed);
    await acceptEditor(page);
  }
  await expect(field).toHaveText('uno dos');

  // The text is changed from outside the editor; the next opening must start empty instead of
  // showing "uno dos".
  await topButton(page, 'Empty it').click();
  await field.click();
  await expect(await editorSurface(page)).toHaveText('');
  await acceptEditor(page);
  await expect(field).toHaveText('Escribe aquí...');

  await quoting.click();
  const surface = await editorSurface(page);
  await expect(surface.getByText('Referencia interna')).toBeHidden();
  await expect(surface.getByText('Incidencia', { exact: true })).toHaveCSS('background-color', 'rgb(224, 1, 135)');
  await page.keyboard.type('Gracias');
  // Typing starts below the quotation, so the reply does not become part of it.
  await expect(surface.locator('.citaQuelva')).not.toContainText('Gracias');
  await acceptEditor(page);
  await expect(quoting).toContainText('Gracias');
});

test('the screen embeds its pictures, resizes them in place and stores its result on leaving', async ({ page }) => {
  await openGallery(page, 'EditorScreen');
  await topButton(page, 'Open').click();
  const surface = await editorSurface(page);
  await addPicture(page, 'Elegir desde la galería', [800, 400]);
  const picture = surface.locator('img');
  await picture.click();

  const title = page.getByText('Ajustar tamaño');
  const before = await title.boundingBox();
  await title.hover();
  await page.mouse.down();
  // The title serves as the handle of the panel. Dragging it down by more than 300 pixels proves
  // that the panel can be moved off the picture.
  await page.mouse.move(200, 500, { steps: 60 });
  await page.mouse.up();
  expect((await title.boundingBox())?.y).toBeGreaterThan((before?.y ?? 0) + 300);

  await slideTo(page, 0);
  // The size changes during the drag, with no accepting step: 800 by 400 at a width of 20 has a
  // height of 10.
  await expect(picture).toHaveAttribute('data-customstyle', 'width: 20px; height: 10px;');
  await topButton(page, 'Cerrar').click();
  const first = await accept(page);
  // Here the src holds the picture's data itself rather than the address of a file.
  expect(first.text).toMatch(/src="data:image\/jpeg;base64,iVBORw0K" style="width: 20px; height: 10px;"/);

  await topButton(page, 'Open').click();
  await editorSurface(page);
  await addPicture(page, 'Elegir desde la galería', [10, 10]);
  // The first picture is still there on reopening, so the new one makes two, and both are handed
  // back.
  await expect(picture).toHaveCount(2);
  expect(Object.keys((await accept(page)).files)).toHaveLength(2);
});
