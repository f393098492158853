/*
 * Covers the ways into the app from outside: short links, content shared by other apps, and links
 * typed into the search, together with the making of links and the search itself. A link is
 * decoded by the sandbox and then opens a screen, so most tests compare the stack of screens and
 * count the decoding calls. Many hold an answer back, change the situation meanwhile and release
 * it, to show that a late answer does no harm. The helpers that preset a first link or a sensor
 * must run before the page loads, whereas links and shares for a running app are delivered
 * afterwards.
 */
import type { Page } from '@playwright/test';
import { demoChats } from '../sandbox/features/chats/demoChats';
import { allLinks, shortAddress } from '../sandbox/features/links/model';
import type { ChatRecord } from '../src/features/chats/records';
import type { ReceivedShareItem } from '../src/platform/receivedShares';
import { answerPrompt, giveSensor, stayAway } from './support/biometrics';
import { accounts, DEMO_PASSWORD, expect, seedSession, signIn, test } from './support/fixtures';
import { openTab, setAppState, stackOf } from './support/home';
import { topButton } from './support/locators';
import { choose, press } from './support/presses';
import { openRoute } from './support/walk';

const DECODE = 'enlaces_decodificarEnlace';
const SEARCH = 'busquedas_buscarEnRedGrupo';

const CALENDAR =
  'BEGIN:VCALENDAR\nBEGIN:VEVENT\nUID:1\nSUMMARY:Visita\nDTSTART:20270105T090000Z\nDTEND:20270105T100000Z\nEND:VEVENT\nEND:VCALENDAR';

// The test of the public link reads the copied password back from the clipboard, which the browser
// refuses without these permissions.
test.use({ permissions: ['clipboard-read', 'clipboard-write'] });

/**
 * Has to be called before page.goto, as an init script only affects later loads. It adds to the
 * presets already there, so it can be combined with others, but replaces a linking preset as a
 * whole.
 */
const startWith = (page: Page, initialURL: string) =>
  page.addInitScript(
    (initialURL) => Object.assign(window, { quelvaPresets: { ...window.quelvaPresets, linking: { initialURL } } }),
    initialURL,
  );

/**
 * The items are put in place while the app is in the background, because its return to the front
 * is what makes it look for them. Callers can use the sheet at once, since this waits for it.
 */
async function share(page: Page, items: ReceivedShareItem[]) {
  await setAppState(page, 'background');
  await page.evaluate((items) => Object.assign(window.quelva.receivedShares, { items }), items);
  await setAppState(page, 'active');
  await expect(page.getByRole('dialog', { name: /^Compartir/ })).toBeVisible();
}

test('a link that starts the app opens its chat once, before any list of chats has come', async ({ page, sandbox }) => {
  // Nothing can arrive over a socket, so the chat has to open from the link alone.
  sandbox.blockSockets();
  await seedSession(page, 'manager');
  await startWith(page, shortAddress(sandbox.world, 'Chat'));
  await page.goto('/');
  // Written as text with optional chaining, since the app's test object may not exist yet while
  // the page loads. The result is then undefined, and the poll goes on.
  await expect.poll(() => page.evaluate('window.quelva?.navigation?.getStackRoutes().length')).toBe(2);
  // The one decoding call shows that the link was not handled a second time after the start.
  expect([await stackOf(page), sandbox.calls(DECODE).length]).toEqual([['home', 'conversation'], 1]);
});

test('a link waits for the sign-in, and for the gate', async ({ page, sandbox }) => {
  await giveSensor(page);
  await startWith(page, shortAddress(sandbox.world, 'Persona'));
  await page.goto('/');
  await page.getByRole('textbox', { name: 'Email' }).fill(accounts.regular.email);
  await page.getByPlaceholder('Contraseña').fill(DEMO_PASSWORD);
  // The address is not even decoded while nobody is signed in.
  expect(sandbox.calls(DECODE)).toEqual([]);
  await press(page, 'Acceder');
  await press(page, 'Usar datos biométricos');
  await expect.poll(() => stackOf(page)).toEqual(['home', 'userInfo']);

  await stayAway(page, 5);
  await page.evaluate((url) => window.quelva.linking.receive(url), shortAddress(sandbox.world, 'Busqueda'));
  // The second link must arrive while the gate is closed, so wait for the prompt before counting.
  // The count is still 1, from the first link, and grows only after the person is recognised.
  await page.waitForFunction(() => window.quelva.biometrics.prompting);
  expect(sandbox.calls(DECODE)).toHaveLength(1);
  await answerPrompt(page, 'recognised');
  await expect.poll(() => stackOf(page)).toEqual(['home', 'userInfo', 'search']);
});

// Three kinds of layer that can lie over a screen, each with a route that has one and the button
// that opens it.
for (const [modal, route, opener] of [
  ['full-screen modal', 'newOfficeDocument', /Seleccionar red/],
  ['menu', 'times', 'Opciones: Entrevistas'],
  ['date picker', 'newCalendarEvent', /^Fecha de inicio/],
] as const) {
  test(`a link and what is shared close the ${modal} that would hide their screens`, async ({ page, sandbox }) => {
    await signIn(page, 'manager');
    await openRoute(page, route, {});
    await press(page, opener);
    await expect(page.getByRole('dialog')).toBeVisible();
    await page.evaluate((url) => window.quelva.linking.receive(url), shortAddress(sandbox.world, 'Persona'));
    // The new screen goes on top of the one with the layer. That one stays in the stack, only its
    // layer closes.
    await expect.poll(() => stackOf(page)).toEqual(['home', route, 'userInfo']);
    await expect(page.getByRole('dialog')).toHaveCount(0);

    // Back on the same screen, the layer is opened anew, to repeat the check with shared content
    // instead of a link.
    await press(page, 'Volver');
    await press(page, opener);
    await share(page, [{ text: 'Mirad esto' }]);
    await press(page, 'Nueva actividad');
    await expect.poll(() => stackOf(page)).toEqual(['home', route, 'newActivityConfiguration']);
    await expect(page.getByRole('dialog')).toHaveCount(0);
  });
}

test('a search that is cleared gives up the link that it was opening', async ({ page, sandbox }) => {
  await signIn(page, 'manager');
  await openRoute(page, 'search');
  const release = sandbox.holdAnswer(DECODE);
  await page.getByRole('searchbox').fill(shortAddress(sandbox.world, 'Persona'));
  await press(page, 'Buscar');
  // The request has to be on its way before the box is cleared. Otherwise there would be no late
  // answer to ignore.
  await expect.poll(() => sandbox.calls(DECODE)).toHaveLength(1);
  await page.getByRole('searchbox').fill('');
  release();
  await page.getByRole('searchbox').fill('lago');
  await press(page, 'Buscar');
  // Waiting for the hits of the second search gives the released answer time to arrive. If it
  // still counted, the person's screen would be in the stack below.
  await expect(page.getByText(/Resultados obtenidos/)).toBeVisible();
  expect(await stackOf(page)).toEqual(['home', 'search']);
});

test('shared content reaches each of its targets, and the right chat', async ({ page }) => {
  await signIn(page, 'manager');
  const text = [{ text: 'Mirad esto' }];
  const top = () => page.evaluate('quelva.navigation.getStackRoutes().at(-1)');
  // Each row gives what is shared, the option chosen and the screen expected. The rows run one
  // after another without going back, so their order matters: "Enviar por chat" leads to 'chat'
  // first, and to 'shareWith' when 'chat' is already on top.
  const targets: [ReceivedShareItem[], string, string][] = [
    [text, 'Nueva actividad', 'newActivityConfiguration'],
    [[{ weblink: 'https://example.org/a' }], 'Nuevo mensaje', 'newMessage'],
    [
      [{ uri: `data:text/calendar,${encodeURIComponent(CALENDAR)}`, fileName: '../agenda', mimeType: 'text/calendar' }],
      'Importar eventos desde fichero',
      'importEventFormFile',
    ],
    [text, 'Enviar por chat', 'chat'],
    [text, 'Enviar por chat', 'shareWith'],
    [text, 'Mensajes guardados', 'conversation'],
  ];
  for (const [items, option, name] of targets) {
    await share(page, items);
    await press(page, option);
    await expect.poll(top).toMatchObject({ name });
  }

  // A conversation is on top at this point. Sharing to another chat must change the one shown, not
  // add a screen, so the length has to stay the same.
  const { length } = await stackOf(page);
  await share(page, [{ text: 'Para Diego' }]);
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /^Diego/ })
    .click();
  await expect.poll(top).toMatchObject({ params: { idChat: String(demoChats.pair) } });
  // Screens further down remain in the page, so only the visible text box is looked at.
  await expect(page.getByRole('textbox').filter({ visible: true })).toHaveValue(/Para Diego/);
  expect(await stackOf(page)).toHaveLength(length);
});

test('shared content is offered to no chat where one can only read', async ({ page, sandbox }) => {
  // Takes the right to write away from one chat and passes the others on unchanged. Set before the
  // sign-in, so that the first list already has it.
  sandbox.alter('chats_getConversacionesDePersona', (chats) =>
    (chats as ChatRecord[]).map((chat) =>
      Number(chat.idChat) === demoChats.lake ? { ...chat, permisos: { ...chat.permisos, puedeEscribir: false } } : chat,
    ),
  );
  await signIn(page, 'regular');
  const readOnly = page.getByRole('button', { name: /^Casa del Lago/ }).filter({ visible: true });
  const sheet = page.getByRole('dialog');

  await share(page, [{ text: 'Mirad esto' }]);
  // A chat that may be written to is awaited first. On a sheet that is still empty, the count of
  // zero below would pass without proving anything.
  await expect(sheet.getByRole('button', { name: /^Marta Soler/ })).toBeVisible();
  await expect(sheet.getByRole('button', { name: /^Casa del Lago/ })).toHaveCount(0);
  await press(page, 'Enviar por chat');
  await expect(topButton(page, /^Marta Soler/)).toBeInViewport();
  await expect(readOnly).toHaveCount(0);

  await press(page, /^Marta Soler/);
  await expect(page.getByRole('textbox').filter({ visible: true })).toHaveValue('Mirad esto');
  await press(page, 'Volver');
  // Leaving the share brings the chat back: it is hidden as a target, not removed from the list.
  await expect(readOnly).toBeVisible();
});

test('a public link is created, and changed against what was last saved', async ({ page, sandbox }) => {
  // With pushes off, what the screens show has to come from the app's own calls.
  sandbox.mutePushes();
  await signIn(page, 'manager');
  await openRoute(page, 'newLink', { entity: { idActividad: 2, titulo: 'Muestras' }, idEntity: 3, idAction: 1 });
  await choose(page, /Tipo de enlace/, 'Enlace público');
  await expect(page.getByText('Un día')).toBeVisible();
  await press(page, 'Crear enlace');
  await expect.poll(() => stackOf(page)).toEqual(['home', 'changeLink']);
  // The newest link is the last one in the map. The checks further down read this same object, so
  // they depend on the sandbox changing its record in place.
  const link = [...allLinks(sandbox.world).values()].at(-1);
  // The preselected "Un día" is stored as 24, so the expiry is in hours. "Una semana" becomes 7 ×
  // 24 = 168 later on.
  expect(link).toMatchObject({ caducidad: 24, descripcion: 'Muestras', params: { idActividad: 2 } });
  await choose(page, 'Copiar contraseña', 'Aceptar');
  await expect.poll(() => page.evaluate('navigator.clipboard.readText()')).toBe(link?.password);

  await choose(page, /Caducidad del enlace/, 'Una semana');
  await choose(page, 'Actualizar enlace', 'Aceptar');
  // The second round returns to the value that the link started with. Compared with the first
  // state there would be nothing to send, so this passes only if the app compares with what it
  // last saved.
  for (const filtrarIP of [true, false]) {
    await page.getByRole('switch', { name: 'Filtrar IP' }).click();
    await choose(page, 'Actualizar enlace', 'Aceptar');
    expect(link).toMatchObject({ filtrarIP });
  }
  expect(sandbox.calls('enlaces_abrirEnlace')).toHaveLength(1);

  // One bad field must hold back the whole update: the month chosen along with it is not saved,
  // and the expiry stays at the 168 of the week.
  await page.getByRole('textbox', { name: 'Límite de descargas' }).fill('pocas');
  await choose(page, /Caducidad del enlace/, 'Un mes');
  await expect(page.getByRole('button', { name: /Caducidad del enlace/ })).toContainText('Un mes');
  await press(page, 'Actualizar enlace');
  await expect(page.getByRole('alertdialog')).toContainText('debe ser un número');
  expect(link).toMatchObject({ caducidad: 168 });
});

test('a shortcut to a web address shows on the desktop, and a closed link leaves the list, without pushes', async ({
  page,
  sandbox,
}) => {
  sandbox.mutePushes();
  await signIn(page, 'manager');
  await openTab(page, 'Escritorio');
  // Waits until the desktop has its icons, so the new one must be added to a list that was already
  // loaded.
  await expect(page.getByTestId('desktop-icons').getByRole('button').first()).toBeVisible();
  await openRoute(page, 'manageLinks');
  await choose(page, /Acciones/, 'Crear acceso directo');
  await page.getByRole('textbox', { name: 'Enlace', exact: true }).fill('https://www.piedra.example/catalogo');
  await choose(page, 'Crear un acceso directo en el escritorio', 'Aceptar');
  await page.getByRole('searchbox').fill('piedra.ex');
  await expect(page.getByTestId('desktop-icons').getByRole('button')).toHaveText([/piedra\.example/]);

  await openRoute(page, 'links');
  const newest = page.getByText(/\/Publico$/);
  await expect(newest).toBeVisible();
  // Screens below may have such buttons too, hence the filter. The first visible one belongs to
  // the top row, where the new link is expected.
  await page
    .getByRole('button', { name: /^Opciones/ })
    .filter({ visible: true })
    .first()
    .click();
  await press(page, 'Cerrar');
  // No push tells the list about the closing, so the screen has to drop the row itself.
  await expect(newest).toBeHidden();
});

test('a typed link that is cancelled frees the search at once, and opens nothing', async ({ page, sandbox }) => {
  await signIn(page, 'manager');
  // Only the first decoding is held. The second, for the address typed afterwards, goes through at
  // once.
  const lift = sandbox.holdAnswer('enlaces_decodificarEnlace', { times: 1 });
  // A search text given with the route starts the search without a press on "Buscar".
  await openRoute(page, 'search', { searchText: shortAddress(sandbox.world, 'Tareas') });
  await expect.poll(() => sandbox.calls('enlaces_decodificarEnlace')).toHaveLength(1);
  await press(page, 'Cancelar');
  await page.getByRole('searchbox').filter({ visible: true }).last().fill(shortAddress(sandbox.world, 'Persona'));
  lift();
  await press(page, 'Buscar');
  // The stack has the person from the second address and no screen from the cancelled one,
  // although its answer was released.
  await expect.poll(() => stackOf(page)).toEqual(['home', 'search', 'userInfo']);
});

test('the search pages itself in, drops the late page of an earlier search, and opens a hit', async ({
  page,
  sandbox,
}) => {
  await signIn(page, 'manager');
  const hits = page.getByTestId('search-hit');
  // Holds only the pages after the first, which are those asked for with a from above 0. The first
  // hits show normally.
  const lift = sandbox.holdAnswer(SEARCH, { when: ({ from }) => Number(from) > 0 });
  await openRoute(page, 'search', { searchText: 'los' });
  // The plus after the number says that there are more hits to load.
  await expect(page.getByText(/Resultados obtenidos: \d+\+/)).toBeVisible();
  await expect
    .poll(async () => {
      // Scrolls again on each try, because reaching the last hit is what asks for the next page.
      // Two calls mean the first page and the one that is held.
      await hits.last().scrollIntoViewIfNeeded();
      return sandbox.calls(SEARCH).length;
    })
    .toBe(2);

  await press(page, 'Cancelar');
  await page.getByRole('searchbox').filter({ visible: true }).last().fill('alvaro quintana');
  await choose(page, /^Categoría/, 'Personas');
  await expect(page.getByRole('button', { name: 'Categoría: Personas' })).toBeVisible();
  await press(page, 'Buscar');
  await expect(hits).toHaveCount(1);
  // The page of the old search arrives while the new search shows its single hit. It must not be
  // added to the list, which is why the total is still 1 after coming back.
  lift();
  await hits.click();
  await expect.poll(() => stackOf(page)).toEqual(['home', 'search', 'userInfo']);
  await page.evaluate('quelva.navigation.goBack()');
  await expect(page.getByText('Resultados obtenidos: 1', { exact: true })).toBeVisible();

  // A second search that closes takes no hits from the first.
  await openRoute(page, 'search', { searchText: 'zzzzz' });
  // The second search screen finds nothing. When it closes, the first must show its own hit again
  // and not the empty result.
  const nothing = page.getByText('No se han encontrado resultados');
  await expect(nothing).toBeVisible();
  await page.evaluate('quelva.navigation.goBack()');
  await expect(nothing).toHaveCount(0);
  await expect(hits).toBeVisible();
});

test('a failed search keeps the text, and new words end one that has more to show', async ({ page, sandbox }) => {
  // Fails only once, so the same search succeeds when it is tried again from the message.
  sandbox.fail(SEARCH, { http: 502, times: 1 });
  await signIn(page, 'manager');
  await openRoute(page, 'search', { searchText: 'los' });
  await expect(page.getByText('La búsqueda no se ha podido realizar')).toHaveCount(1);
  const box = page.getByRole('searchbox').filter({ visible: true }).last();
  await expect(box).toHaveValue('los');
  await press(page, 'Volver a intentar');
  await expect(page.getByText(/Resultados obtenidos: \d+\+/)).toBeVisible();
  // The earlier search still has pages to load. The new words must replace it without a press on
  // "Cancelar" first.
  await box.fill('alvaro quintana');
  await press(page, 'Buscar');
  await expect(page.getByTestId('search-hit').filter({ hasText: 'Álvaro Quintana' }).first()).toBeVisible();
});
