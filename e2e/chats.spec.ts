/*
 * Takes chats through whole conversations in the browser, on one phone or on two at once, with
 * texts, files, recordings, searches, groups and invitations. In between, the tests steer the
 * sandbox server with muted pushes, failed or lost answers and dropped sockets, then compare the
 * screens with the server's records or its list of calls. `openChat` readies a phone for writing.
 * A fault has to be set before the step it should hit, and lifted or used up before the try that
 * should succeed.
 */
import type { Locator, Page } from '@playwright/test';
import { demoChats } from '../sandbox/features/chats/demoChats';
import { chatById } from '../sandbox/features/chats/model';
import type { Sandbox } from '../sandbox/server';
import { pickDocuments } from './support/files';
import { expect, signIn, test } from './support/fixtures';
import { topButton } from './support/locators';
import { PORTRAIT, pickFromGallery } from './support/pictures';
import { choose, narrowPicker, press, pressInAlert } from './support/presses';
import { openRoute } from './support/walk';

/**
 * Texts, files, voice notes and shared timers go out through this one method, so its calls tell
 * what was sent and how often. Tests also call it directly to write as somebody else.
 */
const SEND = 'chats_nuevoMensajeDeConversacion';
const HOLD_AUDIO = 'Mantén presionado para grabar un audio';
const HOLD_VIDEO = 'Mantén presionado para grabar un video';

// Granted beforehand, as the recording tests would otherwise stop at the browser's question.
test.use({ permissions: ['microphone', 'camera'] });

const field = (page: Page) => page.getByRole('textbox', { name: 'Escribe tu mensaje aquí' });
/**
 * Matches a part of the text and takes the first hit, so a reply that quotes the text can match as
 * well.
 */
const bubble = (page: Page, text: string) => page.getByRole('group').filter({ hasText: text }).first();

async function openChat(page: Page, who: 'manager' | 'regular', title: string) {
  await signIn(page, who);
  await openRoute(page, 'chat');
  // The title is used as a pattern for the start of the row's name, so more text may follow it. A
  // caller can forbid that: "Estudio,?$" allows one comma and then nothing.
  await press(page, new RegExp(`^${title}`));
  await expect(field(page)).toBeEditable();
}

async function write(page: Page, text: string) {
  await field(page).fill(text);
  await press(page, 'Enviar');
}

/** Starts the app anew and opens the chat of the manager and the regular member. */
async function reopenPair(page: Page, sandbox: Sandbox) {
  // Loading the page anew drops what the app had in memory and keeps what the browser has stored,
  // so a message that still shows had been saved.
  await page.goto(sandbox.url);
  await expect(page.getByTestId('home')).toBeVisible();
  await openRoute(page, 'conversation', { idChat: String(demoChats.pair) });
}

/** Keeps a finger on something until `shown` is there. */
async function hold(target: Locator, shown: Locator) {
  await target.hover();
  // The button stays down on return, and the caller has to release it with `mouse.up`.
  await target.page().mouse.down();
  await expect(shown).toBeVisible();
}

async function onMessage(page: Page, text: string, option: string) {
  // The last match is taken, as the same words may stand further up in the chat.
  await hold(page.getByText(text, { exact: true }).last(), page.getByRole('dialog'));
  await page.mouse.up();
  await page.getByRole('dialog').getByRole('button', { name: option, exact: true }).click();
}

test('two people write, reply, react, send a picture and delete', async ({ page, newPhone }) => {
  const other = await newPhone();
  await openChat(page, 'manager', 'Diego Navarro');
  await openChat(other, 'regular', 'Marta Soler');

  // Filled but not yet sent, because the other phone should first show that somebody is typing.
  await field(page).fill('¿Subes?');
  await expect(other.getByText('Escribiendo').last()).toBeVisible();
  // The angle brackets have to arrive as typed, not as markup, in the message and later in its
  // quote.
  await write(page, '¿Subes? a<b>c');
  await onMessage(other, '¿Subes? a<b>c', 'Responder');
  await expect(topButton(other, 'Cancelar')).toBeInViewport({ ratio: 1 });
  await expect(field(other)).toBeFocused();
  // The chat is left and opened again with the quote still pending, and the reply written
  // afterwards must carry it all the same.
  await press(other, 'Volver');
  await press(other, /^Marta Soler/);
  await write(other, 'Voy');
  await expect(bubble(page, 'Voy').getByRole('button', { name: 'Mensaje citado: ¿Subes? a<b>c' })).toBeVisible();

  await onMessage(page, 'Voy', 'Risa');
  await expect(bubble(other, 'Voy').getByRole('img', { name: 'Risa' })).toBeVisible();

  await pickFromGallery(topButton(page, 'Adjuntar archivos'));
  await page.getByRole('dialog').getByRole('button', { name: 'Enviar', exact: true }).click();
  await expect(topButton(other, 'mi retrato.png')).toBeVisible();

  await onMessage(page, '¿Subes? a<b>c', 'Eliminar');
  await pressInAlert(page, 'Aceptar');
  // The deletion has to reach the quote inside the reply too, on both phones, so that no copy of
  // the old text remains.
  for (const phone of [page, other]) {
    await expect(bubble(phone, 'Voy').getByText('Este mensaje ha sido eliminado')).toBeVisible();
    await expect(phone.getByText('¿Subes? a<b>c')).toHaveCount(0);
  }

  // What was read as it came is told to the server for certain only on leaving.
  await press(other, 'Volver');
  const picture = page.getByRole('group').filter({ has: page.getByRole('button', { name: 'mi retrato.png' }) });
  await expect(picture.getByRole('img', { name: 'Leído por todos' })).toBeVisible();
});

test('a message written without a network survives a restart and arrives once, without pushes', async ({
  page,
  sandbox,
}) => {
  sandbox.mutePushes();
  await openChat(page, 'regular', 'Marta Soler');
  // The phone gets no answer to its sending and cannot read the messages back either, so it cannot
  // tell whether the first text arrived. Both calls return a function that ends the fault.
  const lifts = [sandbox.loseAnswer(SEND), sandbox.cut('chats_getMensajesDeConversacion')];
  await write(page, 'Llego tarde');
  await expect(page.getByText('No enviado')).toBeVisible();
  await write(page, 'Empezad sin mí');
  // The app is unloaded while the faults still hold. Were they lifted first, the running app could
  // send the texts itself and the restart would prove nothing.
  await page.goto('about:blank');
  for (const lift of lifts) lift();
  const loads = () => sandbox.calls('chats_getConversacionesDePersona').length;
  // Counted while no app is running. The start may add exactly one read of the conversations.
  const before = loads();
  await page.goto(sandbox.url);

  const sent = () =>
    chatById(sandbox.world, demoChats.pair)
      .messages.slice(3)
      .map(({ texto }) => texto);
  await expect.poll(sent).toEqual(['Llego tarde', 'Empezad sin mí']);
  await expect.poll(loads).toBe(before + 1);
  await openRoute(page, 'conversation', { idChat: String(demoChats.pair) });
  await expect(page.getByText('Llego tarde')).toHaveCount(1);

  // Only one sending fails, so the press on the retry button gets through.
  sandbox.fail(SEND, { times: 1 });
  await write(page, 'Ya estoy');
  await press(page, 'Volver a intentar');
  await expect.poll(sent).toEqual(['Llego tarde', 'Empezad sin mí', 'Ya estoy']);
  await expect(page.getByText('No enviado')).toBeHidden();
});

test('a picture just sent opens, and a message just sent can be deleted, without pushes', async ({ page, sandbox }) => {
  // With no push about its own messages, the phone has to be able to open and delete what it has
  // just sent.
  sandbox.mutePushes();
  await openChat(page, 'manager', 'Diego Navarro');
  await write(page, 'Mal escrito');
  await pickFromGallery(topButton(page, 'Adjuntar archivos'));
  await page.getByRole('dialog').getByRole('button', { name: 'Enviar', exact: true }).click();
  // A press right after the sending may come too early to open the picture, so it is repeated
  // until the message field is gone. The short timeout makes the next press follow soon instead of
  // after the default wait.
  await expect(async () => {
    await press(page, 'mi retrato.png');
    await expect(field(page)).toBeHidden({ timeout: 500 });
  }).toPass();
  await press(page, 'Volver');
  await onMessage(page, 'Mal escrito', 'Eliminar');
  await pressInAlert(page, 'Aceptar');
  await expect(page.getByText('Mal escrito')).toBeHidden();
});

test('a message saved without a network says that it waits', async ({ page, sandbox }) => {
  await sandbox.callAs('manager', SEND, { idChat: demoChats.pair, texto: 'Para guardar' });
  await openChat(page, 'manager', 'Diego Navarro');
  // Saving a message uses the same method as sending one, so this cut is enough to make it wait.
  // It comes after the direct call above, which needs the method to work.
  sandbox.cut(SEND);
  await onMessage(page, 'Para guardar', 'Guardar mensaje');
  await expect(page.getByRole('alertdialog')).toContainText('se guardará cuando vuelva la conexión');
});

test('a voice note outlasts a failed upload and a restart, and plays at the other end; a slide cancels one', async ({
  page,
  sandbox,
  newPhone,
}) => {
  const other = await newPhone();
  await openChat(page, 'manager', 'Diego Navarro');
  await openChat(other, 'regular', 'Marta Soler');

  await hold(topButton(page, HOLD_AUDIO), page.getByRole('timer'));
  // Moving in four steps gives the page several pointer moves, as a sliding finger does. The timer
  // has to vanish while the finger is still down.
  await page.mouse.move(100, 780, { steps: 4 });
  await expect(page.getByRole('timer')).toBeHidden();
  await page.mouse.up();
  // Lifting the finger after a slide must not open the preview, unlike the release after a full
  // recording below.
  await expect(page.getByRole('dialog')).toBeHidden();

  // Holding on until the timer shows at least two seconds gives a note long enough for its length
  // and progress to be checked at the other end.
  await hold(topButton(page, HOLD_AUDIO), page.getByRole('timer').filter({ hasText: /^00:0[2-9]/ }));
  await page.mouse.up();
  const preview = page.getByRole('dialog', { name: 'Enviar este audio' });
  // The upload fails once, so the note has to wait through the restart, and the retry then finds a
  // working server.
  sandbox.fail('ficheros_uploadFile', { times: 1 });
  await preview.getByRole('button', { name: 'Enviar' }).click();
  await pressInAlert(page, 'Aceptar');
  await page.goto('about:blank');
  await reopenPair(page, sandbox);
  await expect(page.getByText('Audio: No enviado')).toBeVisible();
  await press(page, 'Volver a intentar');
  await expect(topButton(page, 'Reproducir')).toBeVisible();
  await expect(topButton(page, HOLD_AUDIO)).toBeVisible();

  await press(other, 'Descargar');
  // Just after midnight the hour of a message looks like a length, so the length is looked for in front of its button.
  await expect(other.getByRole('group').filter({ has: other.getByRole('slider') })).toHaveText(/00:0[1-9]\W*1X/);
  const track = other.getByRole('slider');
  await press(other, 'Reproducir');
  // Progress is checked first, since the play button that comes back at the end would also be
  // there if nothing had played.
  await expect(track).not.toHaveAttribute('aria-valuenow', '0');
  await expect(topButton(other, 'Reproducir')).toBeVisible();
  // A sideways drag on the slider must move the playback only. A "Cancelar" button would mean that
  // the message had taken the drag as the start of a reply.
  await track.dragTo(track, { sourcePosition: { x: 5, y: 20 }, targetPosition: { x: 105, y: 20 }, steps: 9 });
  await expect(track).not.toHaveAttribute('aria-valuenow', '0');
  await expect(topButton(other, 'Cancelar')).toHaveCount(0);
  // Exactly one message goes out: none for the failed upload, and one for the retry.
  expect(sandbox.calls(SEND).map(({ params }) => params.tipo)).toEqual(['4']);
});

test('pictures outlast a failed upload and a restart, and another try sends each once', async ({ page, sandbox }) => {
  await openChat(page, 'manager', 'Diego Navarro');
  const names = () => sandbox.calls(SEND).map(({ params }) => JSON.parse(String(params.texto)).nombreFichero);
  // Every upload except that of alero.png loses its answer, so one picture gets through and the
  // other is left over for the retry.
  const answersAgain = sandbox.loseAnswer('ficheros_uploadFile', {
    when: ({ file }) => (file as { name: string }).name !== 'alero.png',
  });
  await press(page, 'Adjuntar archivos');
  await pickDocuments(page, { 'obra.png': PORTRAIT, 'alero.png': PORTRAIT });
  await page.getByRole('dialog').getByRole('button', { name: 'Enviar', exact: true }).click();
  await pressInAlert(page, 'Aceptar');
  await expect(topButton(page, 'alero.png')).toBeVisible();
  await press(page, 'Volver');
  await page.goto('about:blank');
  answersAgain();
  await reopenPair(page, sandbox);
  await expect(page.getByText('Sin subir: obra.png')).toBeVisible();
  await press(page, 'Volver a intentar');
  // An image that has not loaded has a natural width of 0, so this waits for the picture itself
  // and not just for its element.
  await expect(topButton(page, 'obra.png').locator('img').last()).not.toHaveJSProperty('naturalWidth', 0);
  await expect(page.getByText('Sin subir')).toBeHidden();
  // alero.png comes first because it was sent before the restart. A second obra.png would show up
  // here as a third entry.
  await expect.poll(names).toEqual(['alero.png', 'obra.png']);
});

test('a video note is recorded, and plays to its end at the other end', async ({ page, newPhone }) => {
  const other = await newPhone();
  await openChat(page, 'manager', 'Diego Navarro');
  await openChat(other, 'regular', 'Marta Soler');
  // A short press turns the button from voice to video notes, which is why the hold that follows
  // looks for the other name.
  await press(page, HOLD_AUDIO);
  await hold(topButton(page, HOLD_VIDEO), page.getByRole('dialog', { name: 'Video mensaje' }));
  // The dialog stays after the release, and the recording starts only with the press on "Grabar".
  await page.mouse.up();
  await press(page, 'Grabar');
  await expect
    .poll(async () => Number(await page.getByRole('progressbar', { name: 'Grabar' }).getAttribute('aria-valuenow')))
    .toBeGreaterThan(7);
  await press(page, 'Detener la grabación');
  await pressInAlert(page, 'Previsualización');
  await page.getByRole('dialog', { name: 'Enviar este vídeo' }).getByRole('button', { name: 'Enviar' }).click();

  await press(other, 'Reproducir: Video mensaje');
  await expect(other.getByRole('progressbar', { name: 'Video mensaje' })).not.toHaveAttribute('aria-valuenow', '0');
  await expect(topButton(other, 'Reproducir: Video mensaje').locator('img')).toBeAttached();
});

test('a search jumps to a message far up, which stays there behind another screen, and the button leads back', async ({
  page,
  sandbox,
}) => {
  const { messages } = chatById(sandbox.world, demoChats.studio);
  // Ninety messages from the end is far above what a chat shows on opening. The text is changed in
  // the sandbox's data before the phone opens the chat, so no push is needed for it.
  Object.assign(messages.at(-90) ?? {}, { texto: 'Llega el camión' });
  await openChat(page, 'regular', 'Estudio,?$');
  await choose(page, 'Opciones', 'Buscar');
  // Capitals and a missing accent must not matter: "CAMION" has to find "camión".
  await page.getByRole('searchbox', { name: 'Buscar' }).fill('CAMION');
  await expect(page.getByText('Se ha encontrado un resultado')).toBeVisible();
  // A message that arrives during the search must not spoil the jump, and it gives the button at
  // the end something new to lead to.
  await sandbox.callAs('manager', SEND, { idChat: demoChats.studio, texto: 'Uno más' });
  await expect(page.getByText('Uno más')).toBeVisible();
  await press(page, 'Resultado anterior');
  const found = page.getByText('Llega el camión');
  await expect(found).toBeInViewport();
  await openRoute(page, 'links');
  await expect(found).toBeHidden();
  await press(page, 'Volver');
  await expect(found).toBeInViewport();
  await press(page, 'Ir al último mensaje');
  await expect(page.getByText('Uno más')).toBeInViewport();
});

test('however many messages come behind another screen or in a gap, whoever reads far up keeps the place', async ({
  page,
  sandbox,
}) => {
  const { messages } = chatById(sandbox.world, demoChats.studio);
  Object.assign(messages.at(-20) ?? {}, { texto: 'Llega el camión' });
  await openChat(page, 'regular', 'Estudio,?$');
  const read = page.getByText('Llega el camión');
  await read.evaluate((element) => element.scrollIntoView({ block: 'center' }));
  // The vertical position on the screen, so anything added or measured anew above or below shows
  // as a shift if the list does not make up for it.
  const place = async () => (await read.boundingBox())?.y;
  const before = (await place()) ?? 0;
  async function receive(last: string) {
    // Forty messages go out one after the other, "Quedan 39" down to "Quedan 1" and then the given
    // text at 0. Once that last text is on the phone, the batch has come to its end.
    for (let left = 39; left >= 0; left--)
      await sandbox.callAs('manager', SEND, { idChat: demoChats.studio, texto: left ? `Quedan ${left}` : last });
  }
  async function expectPlace(last: string) {
    // The newest message lies below the visible part, so it has to be in the page but need not be
    // in view.
    await expect(page.getByText(last, { exact: true })).toBeAttached();
    expect(Math.abs(((await place()) ?? 0) - before)).toBeLessThan(2);
  }

  await openRoute(page, 'links');
  await expect(read).toBeHidden();
  await receive('Descargado');
  await press(page, 'Volver');
  await expectPlace('Descargado');

  sandbox.mutePushes();
  await receive('Vacío');
  // With the pushes muted, the forty messages can come only from a read after the new connection.
  sandbox.dropSockets('server');
  await expectPlace('Vacío');
  await press(page, 'Ir al último mensaje');
  await expect(page.getByText('Vacío', { exact: true })).toBeInViewport();
  await press(page, 'Volver');
  await expect(topButton(page, /^Estudio,?$/)).toBeVisible();
});

test('a group is created, changed and destroyed, without pushes', async ({ page, sandbox }) => {
  sandbox.mutePushes();
  sandbox.shortenLists();
  await signIn(page, 'regular');
  await openRoute(page, 'chat');
  await press(page, 'Crear');
  await page.getByRole('menuitem', { name: 'Nuevo grupo' }).click();
  await page.getByRole('textbox', { name: 'Nombre del chat' }).fill('Concurso');
  const pick = async (name: string) => {
    await press(page, 'Seleccionar usuarios');
    // The list is narrowed by name first, so the checkbox need not be searched for in a long list.
    await narrowPicker(page, name);
    await page.getByRole('dialog').getByRole('checkbox', { name }).click();
    await press(page, 'Aceptar');
  };
  await pick('Amina');
  await press(page, 'Crear chat');
  await write(page, 'Empezamos');
  // Names match by any part and regardless of case unless `exact` is set, so "No enviado" would
  // pass as well without it.
  await expect(page.getByRole('img', { name: 'Enviado', exact: true })).toBeVisible();

  await choose(page, 'Opciones', 'Ver integrantes');
  await pick('Nuria');
  await expect(page.getByRole('checkbox', { name: 'Nuria Esteve Roca', exact: true })).toBeVisible();
  await page.getByRole('checkbox', { name: 'Amina Haddad Ruiz' }).click();
  await press(page, 'Expulsar usuarios');
  await pressInAlert(page, 'Aceptar');
  await expect(page.getByText('Amina Haddad Ruiz')).toBeHidden();

  await press(page, 'Volver');
  await choose(page, 'Opciones', 'Destruir conversación');
  await pressInAlert(page, 'Aceptar');
  await expect(topButton(page, /^Casa del Lago/)).toBeVisible();
  await expect(page.getByText('Concurso')).toHaveCount(0);
  // Destroying the chat that is still open underneath must not leave an error message behind.
  await expect(page.getByRole('alertdialog')).toBeHidden();
});

test('a file and a timer go on into another chat', async ({ page, sandbox }) => {
  await openChat(page, 'regular', 'Visitas de obra');
  await page.getByRole('button', { name: 'Compartir', exact: true }).first().click();
  await press(page, /^Marta Soler/);
  await page.getByRole('dialog').getByRole('button', { name: 'Enviar', exact: true }).click();
  await expect(topButton(page, 'Vista desde el porche.jpg')).toBeVisible();

  const value = { nombre: 'Horno', tiempo: 600, caduca: -1 };
  await openRoute(page, 'shareWith', { shareDataFromSelector: { type: 'timer', value } });
  // Waiting for a chat that accepts messages shows that the list is there. The absence checked
  // next would otherwise hold for a list that has not loaded yet.
  await expect(topButton(page, /^Visitas de obra/)).toBeInViewport();
  const readOnly = page.getByRole('button', { name: /^Avisos de dirección/ }).filter({ visible: true });
  await expect(readOnly).toHaveCount(0);
  await press(page, /^Marta Soler/);
  await expect(page.getByText('Horno')).toBeVisible();
  // The file goes out as type 3 and the timer as type 7, each once and in this order.
  await expect.poll(() => sandbox.calls(SEND).map(({ params }) => params.tipo)).toEqual(['3', '7']);
});

test('an invitation is sent and withdrawn', async ({ page, sandbox }) => {
  await signIn(page, 'regular');
  await openRoute(page, 'chat');
  await openRoute(page, 'newInvitationChat');
  // `exact` is needed because the first name is also a part of the second, and both fields would
  // match it.
  for (const name of ['Correo electrónico', 'Repita el correo electrónico'])
    await page.getByRole('textbox', { name, exact: true }).fill('Rosa@Example.org');
  await press(page, 'Enviar invitación');
  await press(page, 'Invitaciones pendientes (1)');
  // The address was typed with capitals, yet the mail must be found under its lower-case form.
  expect(sandbox.mails('rosa@example.org')).toHaveLength(1);
  await choose(page, 'Opciones', 'Eliminar');
  await pressInAlert(page, 'Eliminar');
  await expect(page.getByText('rosa@example.org')).toBeHidden();
});
