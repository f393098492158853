/*
 * Runs the messages screens in the browser: writing, reading, answering, tagging, folding and
 * drafts. A message reaches a mailbox either through the form on a second phone or through a call
 * made in another person's name, which needs no page. The recorded calls tell when a step has
 * reached the server and with which values, and most checks of a list wait for such a sign first,
 * since the old list would otherwise pass for the new one.
 */
import type { Page } from '@playwright/test';
import { write } from './support/activities';
import { expect, signIn, test } from './support/fixtures';
import { pickFromGallery } from './support/pictures';
import { answerAlert, choose, narrowPicker, press } from './support/presses';
import { leaveAndReturn } from './support/session';
import { openRoute } from './support/walk';

/**
 * The ampersand and angle brackets would give away a subject that is escaped twice or read as
 * markup on its way through form, server and heading.
 */
const SUBJECT = 'Plan de I&D <2041>';

/**
 * Waits until the panel has gone, so that the next step finds the list and not the panel's own
 * checkboxes.
 */
async function openMailbox(page: Page, name: string) {
  await press(page, 'Panel lateral');
  await page.getByRole('checkbox', { name }).click();
  await expect(page.getByRole('complementary')).toBeHidden();
}

test('a message with a file is written, read, answered, tagged and filtered, without pushes', async ({
  page,
  sandbox,
  newPhone,
}) => {
  test.slow();
  // Each phone sees what it reads for itself; Irene's opens its mailbox after the message has been
  // sent.
  sandbox.mutePushes();
  await signIn(page, 'secondFactor');
  await openRoute(page, 'timelineMessages');
  await press(page, 'Nuevo mensaje');
  await press(page, 'Destinatarios');
  await narrowPicker(page, 'Irene');
  await page.getByRole('checkbox', { name: /Irene/ }).click();
  await press(page, 'Aceptar');
  await page.getByRole('textbox', { name: 'Asunto' }).fill(SUBJECT);
  await write(page, 'Te paso el plan');
  await pickFromGallery(page.getByRole('button', { name: 'Adjuntar archivos' }));
  await expect(page.getByText('1 archivo adjunto')).toBeVisible();
  await press(page, 'Publicar');
  await expect(page.getByRole('heading', { name: SUBJECT })).toBeVisible();

  const irene = await newPhone();
  await signIn(irene, 'developer');
  await openRoute(irene, 'timelineMessages');
  await expect(irene.getByRole('button', { name: '1 Archivo' })).toBeVisible();
  await irene.getByRole('checkbox', { name: /^Nuevo/ }).click();
  await expect.poll(() => sandbox.calls('mensajes_setMensajesLeidos')).toHaveLength(1);

  // Each row has the phone that answers, its text and the recipient expected. The author of the
  // first message answers as well, and that answer must go to the other person, 6:1, not back to
  // its writer at 4:1.
  for (const [phone, answer, to] of [
    [irene, 'Recibido', '4:1'],
    [page, 'Se me olvidaba', '6:1'],
  ] as const) {
    await press(phone, 'Responder');
    await write(phone, answer);
    await press(phone, 'Publicar');
    await expect(phone.getByRole('article').getByText(answer)).toBeVisible();
    // The answer is already on show, so the last recorded call is the one just made. Its subject
    // must match as a whole, with a single "Re: ".
    expect(sandbox.calls('mensajes_addMensaje').at(-1)?.params).toMatchObject({
      asunto: `Re: ${SUBJECT}`,
      idsPersonasEntornosPara: to,
    });
  }

  await page.getByRole('button', { name: 'Opciones' }).first().click();
  await press(page, 'Etiquetas');
  // Accepts the tag field in either form, a text box in a dialog or a search box. Both at once
  // would fail, as fill wants a single match.
  await page.getByRole('dialog').getByRole('textbox').or(page.getByRole('searchbox')).fill('plan_2041');
  await page.keyboard.press('Enter');
  await expect.poll(() => sandbox.calls('tags_addTag')).toHaveLength(1);
  await page.keyboard.press('Escape');
  await openMailbox(page, 'Sin leer');
  await expect(page.getByRole('checkbox', { name: /^Nuevo/ })).toBeVisible();
  await openMailbox(page, 'plan_2041');
  // The tag has to be part of the request itself, which shows that the server does the filtering.
  await expect.poll(() => sandbox.calls('mensajes_getMensajesDePersona').at(-1)?.params.tags).toBe('plan_2041');
  await expect(page.getByRole('heading', { name: SUBJECT })).toBeVisible();
});

test('a message that comes shows in the open mailbox, and stays there once it is read', async ({ page, sandbox }) => {
  await signIn(page, 'developer');
  await openRoute(page, 'timelineMessages');
  await openMailbox(page, 'Sin leer');
  const sent = { texto: 'Hola', idsPersonasEntornosPara: '6:1', ficheros: '[]', marcarReciente: true };
  // Each message must appear before the next is sent, which fixes their order and shows that the
  // open mailbox takes them in one by one.
  for (const asunto of ['Primero', 'Segundo']) {
    await sandbox.callAs('manager', 'mensajes_addMensaje', { ...sent, asunto });
    await expect(page.getByRole('heading', { name: asunto })).toBeVisible();
  }
  // The newest stands on top, so the last checkbox belongs to 'Primero'.
  await page
    .getByRole('checkbox', { name: /^Nuevo/ })
    .last()
    .click();
  await expect.poll(() => sandbox.calls('mensajes_setMensajesLeidos')).toHaveLength(1);
  await openRoute(page, 'aboutApp');
  const reads = () => sandbox.calls('mensajes_getMensajesNuevosPersonaConPersona').length;
  const before = reads();
  await press(page, 'Volver');
  // Coming back has to cause a new reading. Without this wait the check below could pass on the
  // list from before.
  await expect.poll(reads).toBeGreaterThan(before);
  // The message now read is still there, although the mailbox holds unread ones; given a list,
  // toHaveText compares count and order too.
  await expect(page.getByRole('heading', { name: /^(Primero|Segundo)$/ })).toHaveText(['Segundo', 'Primero']);
  await openMailbox(page, 'Enviados');
  // Choosing the mailbox anew, by way of another, is what drops the message that was read.
  await openMailbox(page, 'Sin leer');
  await expect(page.getByRole('heading', { name: /^(Primero|Segundo)$/ })).toHaveText(['Segundo']);
});

test('however many messages come behind another screen, whoever reads far down keeps the place', async ({
  page,
  sandbox,
}) => {
  const send = (asunto: string) =>
    sandbox.callAs('manager', 'mensajes_addMensaje', {
      asunto,
      texto: 'Hola',
      idsPersonasEntornosPara: '6:1',
      ficheros: '[]',
      marcarReciente: true,
    });
  // Eight messages on either side of the one being read, 17 in all, leave room to scroll in both
  // directions.
  const older = Array(8).fill('Antiguo');
  for (const asunto of [...older, 'Llega el camión', ...older]) await send(asunto);
  await signIn(page, 'developer');
  await openRoute(page, 'timelineMessages');
  const read = page.getByRole('heading', { name: 'Llega el camión' });
  const scroll = () => read.evaluate((element) => element.scrollIntoView({ block: 'center' }));
  await scroll();
  // Changing the mailbox takes the list away from that message, so the place measured below comes
  // from a scroll made after it.
  await openMailbox(page, 'Recibidos');
  await expect(read).not.toBeInViewport();
  await scroll();
  const place = async () => (await read.boundingBox())?.y ?? 0;
  const before = await place();
  await openRoute(page, 'links');
  await expect(read).toBeHidden();
  // Counts down from 29 to 0, so 30 messages come: "Quedan 29" to "Quedan 1", and at 0, which is
  // falsy, "Descargado".
  for (let left = 29; left >= 0; left--) await send(left ? `Quedan ${left}` : 'Descargado');
  await press(page, 'Volver');
  // The last one sent has arrived, so the list has grown by now. It lies above the part in view,
  // hence attached and not visible.
  await expect(page.getByRole('heading', { name: 'Descargado' })).toBeAttached();
  // Compares heights on the screen, not scroll offsets, and allows for less than two pixels of
  // rounding.
  expect(Math.abs((await place()) - before)).toBeLessThan(2);
});

test('read answers are folded around an unread one, and a late mailbox does not replace the one chosen after it', async ({
  page,
  sandbox,
}) => {
  await signIn(page, 'manager');
  await openRoute(page, 'timelineMessages');
  const positions = async (count: number) => (await page.getByText(/^#\d/).allInnerTexts()).slice(0, count);
  await expect.poll(() => positions(3)).toEqual(['#2', '#5', '#6']);
  // The second button stands for the gap between #2 and #5. It brings #3 and #4, while whatever is
  // folded before #2 stays so.
  await page.getByRole('button', { name: 'Desvelar respuestas' }).nth(1).click();
  await expect.poll(() => positions(5)).toEqual(['#2', '#3', '#4', '#5', '#6']);

  // Holds one answer, that of the mailbox chosen first; the one chosen after it is answered at
  // once.
  const late = sandbox.holdAnswer('mensajes_getMensajesPersonaConPersona', { times: 1 });
  await openMailbox(page, 'Recibidos');
  await openMailbox(page, 'Enviados');
  const first = page.getByRole('article').getByRole('heading').first();
  await expect(first).toHaveText('Visita del cliente');
  // The wait is set up before the answer is let go, or the response could pass unnoticed.
  const arrived = page.waitForResponse(/mensajes_getMensajesPersonaConPersona/);
  late();
  await arrived;
  await expect(first).toHaveText('Visita del cliente');
});

test('a draft outlives a refused send, and goes with the accepted one', async ({ page, sandbox }) => {
  await signIn(page, 'manager');
  const selectedUsers = [{ idPersona: 2, idEntorno: 1, nombre: 'Diego' }];
  await openRoute(page, 'newMessage', {
    draft: { publicId: 'draft_nuevoMensaje_B1', title: 'Hola', content: '<p>Borrador</p>', selectedUsers },
  });
  sandbox.fail('mensajes_addMensaje', { error: 'Buzón lleno', times: 1 });
  await press(page, 'Publicar');
  await expect(page.getByText('Buzón lleno')).toBeVisible();
  // The refusal is on the screen, so a deletion tied to the attempt would have been recorded by
  // now.
  expect(sandbox.calls('borradores_deleteBorrador')).toEqual([]);
  await press(page, 'Publicar');
  await expect.poll(() => sandbox.calls('borradores_deleteBorrador')).toHaveLength(1);
  await expect(page.getByTestId('home')).toBeVisible();

  await openRoute(page, 'newMessage', { shareDataFromSelector: { type: 'text', value: { text: 'si a<b>c' } } });
  await expect(page.getByText('si a<b>c')).toBeVisible();
  await choose(page, 'Volver', 'Guardar en borrador');
  // Text that was shared is no markup: it shows as typed, and the saved document has its brackets
  // escaped.
  await expect.poll(() => sandbox.calls('borradores_saveBorrador')[0]?.params.doc).toContain('a&lt;b&gt;c');
});

test('a message keeps its files in the draft that an expired session leaves', async ({ page, sandbox }) => {
  await signIn(page, 'regular');
  await openRoute(page, 'newMessage', { shareDataFromSelector: { type: 'text', value: { text: 'A medias' } } });
  await pickFromGallery(page.getByRole('button', { name: 'Adjuntar archivos' }));
  await expect(page.getByText('1 archivo adjunto')).toBeVisible();
  // The session ends on the server while the message is half written; the app finds out when it is
  // returned to.
  sandbox.expireSessions('regular');
  await leaveAndReturn(page);
  await answerAlert(page, 'caducad');
  await expect(page.getByLabel('Contraseña', { exact: true })).toBeVisible();

  await signIn(page, 'regular');
  await page.getByRole('tab', { name: 'Últimas acciones' }).click();
  await page.getByRole('tab', { name: 'Borradores' }).click();
  // The draft is listed under the message's own text, and its file must come back with it.
  await press(page, /^A medias/);
  await expect(page.getByText('1 archivo adjunto')).toBeVisible();
});
