/*
 * Checks how the app renders HTML from its server, both in its own drawing and in a web view, and
 * how it previews pictures and picks emoji. Most texts are typed into the gallery's HTML field and
 * then read back from the group that shows the result, by words, boxes or computed styles.
 * Addresses that the app opens are read from a list kept on the window. The sandbox plays the
 * server: calls can be held back, made to fail, or looked up afterwards. A session is seeded
 * before the gallery opens in the tests that need one.
 */
import type { Locator, Page } from '@playwright/test';
import { portrait } from '../sandbox/drawing/portrait';
import { fileByServerName } from '../sandbox/features/files/storedFiles';
import { expect, openGallery, seedSession, test } from './support/fixtures';
import { button } from './support/locators';

const DECODE = 'enlaces_decodificarEnlace';
const FILE_RECORDS = 'ficheros_getFicherosDeIdsFicheros';

const group = (page: Page, name: string) => page.getByRole('group', { name, exact: true });
/**
 * Reads the list of opened addresses from the page, so it must be polled after a press that opens
 * one.
 */
const opened = (page: Page) => page.evaluate(() => window.quelva.linking.opened);
/**
 * For an element that is not shown, NaN makes a greater-than or less-than check fail, where zeros
 * might let it pass.
 */
const boxOf = async (element: Locator) => (await element.boundingBox()) ?? { x: NaN, y: NaN, width: NaN, height: NaN };

/**
 * Each call opens the gallery afresh, and the group it returns is looked up on use. Measure a text
 * before rendering the next, or both locators will show the newer one.
 */
async function render(page: Page, html: string) {
  await openGallery(page, 'Reading');
  await page.getByRole('textbox', { name: 'HTML' }).fill(html);
  return group(page, 'Rendered');
}

test.describe('server texts', () => {
  test('the vocabulary is drawn, and nothing that is hidden', async ({ page }) => {
    await openGallery(page, 'ServerTexts');
    for (const [specimen, colour] of [
      ['Quoted activity', 'rgb(13, 71, 161)'],
      ['Quoted comment with a picture', 'rgb(21, 101, 192)'],
      ['Quoted message', 'rgb(0, 131, 143)'],
      ['Quoted ticket', 'rgb(224, 1, 135)'],
      ['Quote of no known kind', 'rgb(20, 121, 187)'],
    ] as const) {
      // The index 1 picks the second div in document order, the one that carries the colour of the
      // quote.
      await expect(group(page, specimen).getByTestId('div').nth(1)).toHaveCSS('background-color', colour);
    }
    await expect(page.getByText('La impresora no responde')).toHaveCSS('color', 'rgb(230, 126, 34)');
    await expect(page.getByText('@Lucia_Fernandez', { exact: true })).toHaveCSS('color', 'rgb(2, 119, 187)');
    await expect(page.getByText('Escribe a ana@example.org o a recepción.')).toBeVisible();
    await expect(page.getByText('Con mayúscula se ve.')).toBeVisible();
    // The count includes elements that are present but invisible, so the hidden words must not be
    // in the page at all.
    await expect(page.getByText(/Secreto|Cabecera/)).toHaveCount(0);
  });

  test('figures stay under their heading, and tables and pictures inside their box', async ({ page }) => {
    await openGallery(page, 'ServerTexts');
    const table = group(page, 'Table with empty cells');
    // The columns match only if the empty cells before a figure keep their place. Dropping one
    // would move 340 from 'Marzo' to another month.
    expect((await boxOf(table.getByText('340'))).x).toBe((await boxOf(table.getByText('Marzo'))).x);
    expect((await boxOf(table.getByText('95'))).x).toBe((await boxOf(table.getByText('Febrero'))).x);

    // Waits for the picture to have its real width. Before that a small placeholder would pass the
    // check on the right edge.
    await expect.poll(async () => (await boxOf(button(page, 'Cartel'))).width).toBeGreaterThan(300);
    for (const wide of [group(page, 'Lists').getByTestId('table'), button(page, 'Cartel')]) {
      const { x, width } = await boxOf(wide);
      expect(x + width).toBeLessThanOrEqual(388);
    }
  });

  test('no words are lost with the elements of word processors, forms and folded parts', async ({ page }) => {
    const text = await render(
      page,
      `<p>En <st1:place w:st="on">Madrid</st1:place><o:p>,</o:p> <nobr>a las 9</nobr></p><form><label>Sala</label></form>
      <details><summary>Orden</summary>Del día</details><table><caption>Turnos</caption><tr><td>1</td></tr></table>`,
    );
    // 'En Madrid, a las 9' has to be found as one text, so the unknown elements must keep both
    // their words and the blanks around them.
    for (const words of ['En Madrid, a las 9', 'Sala', 'Orden', 'Del día', 'Turnos']) {
      await expect(text.getByText(words, { exact: true })).toBeVisible();
    }
  });

  test('spacer and background cells are dropped, and no token is filled in', async ({ page, sandbox }) => {
    const { TOKEN } = await seedSession(page);
    const asked: string[] = [];
    // Listens before the text is rendered, so that its first requests are not missed.
    page.on('request', (request) => asked.push(request.url()));
    const text = await render(
      page,
      `<table><tr><td><img src="${sandbox.url}/spacer.gif"></td><td style="background-image: none">Fondo</td>
      <td><img src="${sandbox.url}/personas_getImagen/a.png?TOKEN=__TOKEN__"></td></tr></table>`,
    );
    // Three cells go in and one comes out, the one with the picture.
    await expect(text.getByTestId('td')).toHaveCount(1);
    // First waits until the picture has been asked for with the placeholder as written. Only after
    // that does the absence of the real token prove anything.
    await expect.poll(() => asked.join()).toContain('__TOKEN__');
    expect(asked.join()).not.toContain(TOKEN);
  });

  test('a text is as tall with paragraphs at its ends as without', async ({ page }) => {
    const plain = await boxOf(await render(page, 'Uno'));
    // Margins at the outer ends must vanish even when the paragraph is wrapped in a div.
    for (const html of ['<p>Uno</p>', '<div><p>Uno</p></div>'])
      expect((await boxOf(await render(page, html))).height).toBe(plain.height);
    // Between two paragraphs the margin has to stay, which makes them taller than two lines parted
    // by a break.
    const two = await boxOf(await render(page, '<p>Uno</p><p>Dos</p>'));
    expect(two.height).toBeGreaterThan((await boxOf(await render(page, 'Uno<br>Dos'))).height);
  });

  test('links open outside, or leave the press to what lies around', async ({ page }) => {
    const text = await render(page, '<a href="example.invalid">Web</a> <a href="javascript:alert(1)">Trampa</a>');
    await group(page, 'Ignoring clicks').getByText('Web').click();
    await expect(page.getByTestId('answers')).toHaveText('around');
    await text.getByRole('link', { name: 'Trampa' }).click();
    await expect(page.getByText('No se pudo abrir el enlace')).toBeVisible();
    await text.getByRole('link', { name: 'Web' }).click();
    await expect.poll(() => opened(page)).toEqual(['http://example.invalid']);
  });

  test("the app's own links are decoded, and one unknown to the server opens outside", async ({ page, sandbox }) => {
    await seedSession(page);
    const text = await render(
      page,
      `<a href="${sandbox.url}/Ta-reas">Propio</a> <a href="${sandbox.url}/store">Otro</a>`,
    );
    await text.getByRole('link', { name: 'Otro' }).click();
    await expect.poll(() => opened(page)).toEqual([`${sandbox.url}/store`]);
    await expect(text.getByRole('progressbar')).toBeHidden();
    // An address that the server does not know is no error for the reader: it opens outside
    // without a message.
    await expect(page.getByText('No existe el enlace')).toHaveCount(0);

    // Holds the answer back until the returned function is called. Otherwise the progress bar
    // might come and go before it could be seen.
    const answer = sandbox.hang(DECODE);
    await text.getByRole('link', { name: 'Propio' }).click();
    await expect(text.getByRole('progressbar')).toBeVisible();
    answer();
    await expect(page.getByRole('heading', { name: 'Panel de tareas' })).toBeVisible();
  });

  test('a picture does not inherit the failure of the one that stood in its place', async ({ page }) => {
    const text = await render(page, '<img alt="Rota" src="data:image/png;base64,">');
    await expect(text.getByText('Rota')).toBeVisible();
    const whole = "data:image/svg+xml,%3Csvg xmlns='http://www.w3.org/2000/svg' width='80' height='40'/%3E";
    // Fills the field again instead of rendering anew, since reopening the gallery would discard
    // the failed picture whose place the new one must take.
    await page.getByRole('textbox', { name: 'HTML' }).fill(`<img alt="Entera" src="${whole}">`);
    await expect(button(text, 'Entera')).toHaveCSS('width', '80px');
  });

  test('no text takes the app down: what cannot be drawn as it is written can still be read', async ({ page }) => {
    const text = await render(page, '');
    // All cases go through the same open screen, so a text that broke the rendering would also
    // spoil those after it. The word 'constructor' is a key that plain objects inherit, so a table
    // looked up by tag, class or list style would find a function there. A number of 400 digits
    // and the start 1e400 both overflow to Infinity.
    for (const [opening, words] of [
      ['<b>'.repeat(1600), 'deep in bold'],
      ['<ul><li>'.repeat(600), 'deep in lists'],
      [`<p style="color:rgb(${'1'.repeat(400)}">`, 'long number'],
      [`<p style="color:rgb(1${' '.repeat(3000)}1${' '.repeat(3000)}x">`, 'many blanks'],
      ['<constructor>', 'odd tag'],
      ['<p class="constructor">', 'odd class'],
      ['<ul style="list-style-type:constructor"><li>', 'odd list'],
      ['<ol start="1e400" style="list-style-type:lower-alpha"><li>', 'endless count'],
    ] as const) {
      await page.getByRole('textbox', { name: 'HTML' }).fill(opening + words);
      // Attached is enough, because a text nested hundreds of levels deep may lie outside what can
      // be seen.
      await expect(text.getByText(words)).toBeAttached();
    }
    // The last case has an endless start but still gets the marker of a first entry, so it was
    // drawn as a list and not as bare words.
    await expect(text.getByText('a.'), 'the next text has its formats again').toBeVisible();
  });

  test('an e-mail fills the width between its gutters, and the lines of its heading stand apart', async ({ page }) => {
    const text = await render(
      page,
      `<table><tr><td>&nbsp;</td><td style="line-height: 20px"><h1>Título</h1><p>Cuerpo</p></td><td><br></td></tr></table>`,
    );
    // Measuring needs exactly one matching cell, so the two that hold only a blank or a break must
    // be gone and their width given to the middle one.
    expect((await boxOf(text.getByTestId('td'))).width).toBeGreaterThan(300);
    const heading = text.getByText('Título');
    const size = await heading.evaluate((one) => Number.parseFloat(getComputedStyle(one).fontSize));
    // The cell sets lines of 20 pixels, which the paragraph below keeps. The heading has larger
    // letters and must not be squeezed into less than their size.
    expect((await boxOf(heading)).height).toBeGreaterThan(size);
    await expect(text.getByText('Cuerpo')).toHaveCSS('line-height', '20px');
  });

  test('no text gets the size 0, which ends the app on Android', async ({ page }) => {
    // Four spellings of zero: plain, in capitals with blanks, in camel case with a percentage, and
    // within the font shorthand.
    const zeros = ['font-size:0', 'color:red; FONT-SIZE : 0.0em', 'fontSize:0%', 'font:bold 0px serif'];
    const paragraphs = [...zeros, 'font-size:0.5em'].map((style) => `<p style="${style}">x</p>`);
    const texts = (await render(page, paragraphs.join(''))).getByText('x', { exact: true });
    const sizes = () => texts.evaluateAll((all) => all.map((one) => getComputedStyle(one).fontSize));
    // Zeros are raised to 1px. The half size stays at 7px, so small sizes other than zero are left
    // as they are.
    await expect.poll(sizes).toEqual(['1px', '1px', '1px', '1px', '7px']);
  });
});

test('a hostile text in the web view runs nothing and cannot leave, while its links still open', async ({ page }) => {
  const escapes: string[] = [];
  await page.context().route(/evil\.invalid/, (route) => {
    escapes.push(route.request().url());
    return route.abort();
  });
  await render(
    page,
    `<meta http-equiv="refresh" content="0; url=http://evil.invalid/refresh"><base href="http://evil.invalid/">
    <h1 style="font-family: serif !important">Intacto</h1><script>document.body.textContent = 'roto'</script>
    <img src="data:," onerror="document.body.textContent = 'roto'"><iframe src="http://evil.invalid/frame"></iframe>
    <form action="http://evil.invalid/form"><button>Enviar</button></form>
    <table style="width: 900px !important"><tr><td>Ancha</td></tr></table><p class="campo-oculto">Secreto</p>
    <a href="javascript:document.body.textContent = 'roto'">Trampa</a> <a target="_top" href="example.invalid">Web</a>`,
  );
  // Opens the same HTML in the web view, whose frame bears the title used below.
  await button(page, 'Your HTML').click();
  const frame = page.frameLocator('iframe[title="Ver comentario"]');
  await frame.getByRole('button', { name: 'Enviar' }).click();
  await frame.getByText('Trampa').click();
  await expect(page.getByText('No se pudo abrir el enlace')).toBeVisible();
  await frame.getByText('Web').click();
  await expect.poll(() => opened(page)).toEqual(['http://example.invalid']);

  // The text marks its own font as important, yet the app's font has to win. The same goes for the
  // table, cut from 900 to 360 pixels.
  await expect(frame.getByText('Intacto')).toHaveCSS('font-family', /^Roboto/);
  await expect(frame.getByRole('table')).toHaveCSS('width', '360px');
  await expect(frame.getByText('Secreto')).toBeHidden();
  // Checked last, after the form and the links were pressed, so it covers requests made on loading
  // as well as those made by a click.
  expect(escapes).toEqual([]);
});

test.describe('image preview', () => {
  test('the box fits the picture, which shows in full only when its scan allows it', async ({ page }) => {
    await openGallery(page, 'Reading');
    for (const [name, width, height, layer] of [
      ['Wide', 400, 300, 'fullPicture'],
      ['Tall', 400, 688, 'fullPicture'],
      ['Small', 200, 100, 'fullPicture'],
      ['Scan pending', 400, 300, 'previewPicture'],
      ['Infected', 400, 300, 'previewPicture'],
      ['Local copy', 400, 300, 'previewPicture'],
    ] as const) {
      await button(page, name).click();
      const box = page.getByTestId('pictureBox');
      // 'Small' keeps its own 200 by 100, while the larger ones fill the width of 400. The poll
      // waits until the picture's size is known.
      await expect.poll(() => boxOf(box), name).toMatchObject({ width, height });
      // The two layers may overlap while one replaces the other. The count in the next line does
      // not retry, so a single picture has to be left first.
      await expect(box.locator('img'), name).toHaveCount(1);
      const isFull = (await box.getByTestId('previewPicture').count()) === 0;
      expect(isFull ? 'fullPicture' : 'previewPicture', name).toBe(layer);
      await button(page, 'Volver').click();
    }
    await button(page, 'Broken').click();
    await expect(page.getByText('Error al cargar el fichero')).toBeVisible();
  });

  test('a double tap zooms', async ({ page }) => {
    await openGallery(page, 'Reading');
    await button(page, 'Wide').click();
    const box = page.getByTestId('pictureBox');
    await expect(box.getByTestId('previewPicture')).toBeHidden();
    // Repeats the double tap together with its measurement, in case a tap comes before the picture
    // can take it. The box must grow past twice its width of 400.
    await expect(async () => {
      await box.dblclick({ delay: 20 });
      await expect.poll(async () => (await boxOf(box)).width, { timeout: 2000 }).toBeGreaterThan(800);
    }).toPass();
  });

  test("a failed fetch of the file's record clears the loading layer, and can be repeated", async ({
    page,
    sandbox,
  }) => {
    const { TOKEN, idPersona } = await seedSession(page);
    const file = { name: 'retrato.png', mimeType: 'image/png', buffer: portrait(true, 3) };
    const multipart = { TOKEN, idPersona, tipoFichero: 1, file };
    const { data } = await (await page.request.post('/ficheros_uploadFile', { multipart })).json();
    // The upload answers with a file name only, so the id is looked up in the sandbox's own
    // records.
    const { idFichero } = fileByServerName(sandbox.world, data.files.file.serverFileName);
    const address = `${sandbox.url}/ficheros_getFile?idFichero=${idFichero}&idPersona=${idPersona}&TOKEN=${TOKEN}`;
    const text = await render(page, `<img alt="Retrato" src="${address}&getPreview=0">`);
    // Starts waiting before the click and is awaited after it, so that a quick request is not
    // missed. The text asks with getPreview=0, the preview with 1.
    const preview = page.waitForRequest(`${address}&getPreview=1`);
    await button(text, 'Retrato').click();
    await preview;
    await expect(page.getByRole('progressbar')).toHaveCount(0);

    // Fails one call only, so that the second press can succeed with the preview still open.
    sandbox.fail(FILE_RECORDS, { error: 'Fichero bloqueado', times: 1 });
    await button(page, 'Información').click();
    await expect(page.getByText('Fichero bloqueado')).toBeVisible();
    await expect(page.getByRole('progressbar')).toHaveCount(0);

    // Holds back the repeated call to show that the loading layer returns. Once the answer is
    // released, the preview gives way to the next screen.
    const answer = sandbox.hang(FILE_RECORDS);
    await button(page, 'Información').press('Enter');
    await expect(page.getByRole('progressbar')).toBeVisible();
    answer();
    await expect(page.getByTestId('pictureBox')).toHaveCount(0);
    await expect
      .poll(() => sandbox.calls(FILE_RECORDS).at(-1)?.params)
      .toMatchObject({ idsFicheros: `${idFichero}:-1` });
  });
});

test.describe('emoji picker', () => {
  const tab = (page: Page, name: string) => page.getByRole('tab', { name });

  /** With a finger, which the browser follows with a click on whatever has come to lie under it. */
  async function longPress(page: Page, emoji: string) {
    // Raw touch events do not scroll to their target, so the emoji has to be within the window
    // before its box is read.
    await button(page, emoji).scrollIntoViewIfNeeded();
    const { x, y } = await boxOf(button(page, emoji));
    const browser = await page.context().newCDPSession(page);
    await browser.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: x + 20, y: y + 20 }] });
    // The finger stays down until the tones or the answer appear, so the length of the press
    // follows the app and not a fixed time.
    await expect(group(page, 'Tono de piel').or(page.getByTestId('answers').getByText(emoji))).toBeVisible();
    await browser.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  }

  async function reopen(page: Page) {
    // Hiding and showing mounts the picker again, and only then does it take up the choices made
    // before.
    await button(page, 'Hide').click();
    await button(page, 'Show').click();
  }

  test('choices fill the page of the most used, which comes with the next opening', async ({ page }) => {
    await openGallery(page, 'Emoji');
    await button(page, '😀').click();
    await longPress(page, '😎');
    // The page of used emoji is not added while the picker is open, so the number of tabs is still
    // 9 after two choices.
    await expect(page.getByRole('tab')).toHaveCount(9);

    await reopen(page);
    const cells = page.getByTestId('emojiPicker').getByRole('button');
    // With one use each, the latest choice comes first. The dog chosen next goes in front of both.
    await expect(cells).toHaveText(['😎', '😀']);
    await tab(page, 'Animales y naturaleza').click();
    await button(page, '🐶').click();
    await tab(page, 'Emojis recientes').click();
    await expect(cells).toHaveText(['🐶', '😎', '😀']);
    await expect(page.getByTestId('answers')).toHaveText('😀 | 😎 | 🐶');
  });

  test('a long press offers the tones, and the chosen one stays in the place of its base', async ({ page }) => {
    await openGallery(page, 'Emoji');
    await tab(page, 'Personas').click();
    await longPress(page, '👍');
    await button(page, 'Cerrar').click();
    // The tones must be gone before the second long press, whose wait would otherwise be met by
    // the old group.
    await expect(group(page, 'Tono de piel')).toBeHidden();
    await longPress(page, '👍');
    await button(page, '👍🏽').click();
    await expect(page.getByTestId('answers')).toHaveText('👍🏽');

    await reopen(page);
    await tab(page, 'Personas').click();
    await expect(button(page, '👍🏽').getByTestId('skinsMark')).toBeVisible();
    // The chosen tone takes the place of the plain emoji and does not stand next to it, but keeps
    // the mark that offers the tones.
    await expect(button(page, '👍')).toHaveCount(0);
  });
});
