/*
 * Drives the app in a browser against a sandbox server and checks notes, calls, support chats,
 * quizzes and meeting invitations from the user's side. Each test signs in under a role first and
 * then acts by visible names. The sandbox object sets failures and delays, sends pushes and
 * records calls, so a test can compare what the page shows with what was sent. Some tests also
 * change the sandbox world directly, and the page then has to catch up.
 */
import { demoChats } from '../sandbox/features/chats/demoChats';
import { startCall } from '../sandbox/features/meetings';
import { supportChats } from '../sandbox/features/supportChats';
import { write } from './support/activities';
import { expect, signIn, test } from './support/fixtures';
import { stackOf } from './support/home';
import { field } from './support/locators';
import { press } from './support/presses';
import { openRoute } from './support/walk';

const ADD_PAGE = 'libretas_addPaginaALibretaPorDefecto';

test('a note is created once, on saving, and a failure keeps it', async ({ page, sandbox }) => {
  sandbox.mutePushes();
  await signIn(page, 'developer');
  await press(page, 'Crear');
  await page.getByRole('menuitem', { name: 'Nueva nota' }).click();
  await field(page, 'Título').fill('Compra');
  await write(page, 'Pan y leche');
  await page.getByRole('radio', { name: 'Color green' }).click();
  // Nothing may be sent while the note is being written, so a draft saved on every change would
  // fail here.
  expect(sandbox.calls(ADD_PAGE)).toEqual([]);

  // With one failure set, the first save is refused and the second goes through, with no field
  // filled in again between them.
  sandbox.fail(ADD_PAGE, { times: 1 });
  await press(page, 'Guardar');
  await expect(page.getByText('Fallo de prueba')).toBeVisible();
  const release = sandbox.holdAnswer(ADD_PAGE);
  await press(page, 'Guardar');
  // The refused save counts too, so two calls mean that the second is under way and held. Without
  // this wait the editor could be pressed before saving began.
  await expect.poll(() => sandbox.calls(ADD_PAGE)).toHaveLength(2);
  // What was written now would be lost, since a saved note can only be read.
  await page.getByRole('button', { name: /^Editor de texto:/ }).click({ force: true });
  await expect(page.getByTitle('Editor de texto')).toHaveCount(0);
  release();
  await expect(page.getByText('no se pueden editar')).toBeVisible();
  await expect(page.getByText('Pan y leche').last()).toBeVisible();
  // The last call is the repeated save, so its values prove that title and colour outlived the
  // failure.
  expect(sandbox.calls(ADD_PAGE).at(-1)?.params).toMatchObject({ titulo: 'Compra', color: 'green' });
});

test('a call rings until the caller gives up, and answering hands it to the meeting app', async ({ page, sandbox }) => {
  const { TOKEN } = await signIn(page, 'regular');
  await expect.poll(() => sandbox.calls('chats_getConversacionesDePersona').length).toBeGreaterThan(0);
  await page.evaluate(() => window.quelva.linking.installedSchemes.push('quelvameeting'));
  const answer = page.getByRole('button', { name: 'Responder' });

  let hangUp = () => {};
  // A call that does not show within three seconds is started again, and hangUp then belongs to
  // the latest one.
  await expect(async () => {
    hangUp = startCall(sandbox.world, demoChats.lake, 1);
    await expect(answer).toBeVisible({ timeout: 3000 });
  }).toPass();
  await openRoute(page, 'notifications');
  // The caller gives up while another screen is open, and the ringing must leave nothing on the
  // stack.
  hangUp();
  await expect.poll(() => stackOf(page)).toEqual(['home', 'notifications']);

  startCall(sandbox.world, demoChats.lake, 1);
  await answer.click();
  await expect(answer).toBeHidden();
  const [address = ''] = await page.evaluate(() => window.quelva.linking.opened);
  expect(JSON.parse(new URL(address).searchParams.get('data') ?? '')).toMatchObject({
    url: `${sandbox.url}/${demoChats.lake}`,
    TOKEN,
  });
});

test('the support badge follows its counters', async ({ page, sandbox }) => {
  await signIn(page, 'developer');
  const entry = page.getByTestId('dock-chatSoporte');
  await expect(entry).toContainText('5');
  supportChats(sandbox.world).push(
    ...[4, 5, 6].map((id) => ({ idChat: `900${id}`, nombre: 'Otra duda', section: 'esperando', unread: 1 })),
  );
  // The push names one chat although three were added. Reaching 8, which is 5 + 3, takes a fresh
  // count, as adding one per push would stop at 6.
  sandbox.push('developer', { tipo: 'chatSoporte', subtipo: 'chatNuevo', data: { idChat: '9004' } });
  await expect(entry).toContainText('8');
});

test('a chat’s note becomes a page', async ({ page, sandbox }) => {
  await signIn(page, 'manager');
  await openRoute(page, 'conversation', { idChat: demoChats.lake });
  const note = page.getByRole('group').filter({ hasText: 'Para la visita del jueves' }).first();
  // The options button lies outside the note's own group, so the search starts from its parent.
  await note.locator('..').getByRole('button', { name: 'Opciones' }).click();
  await press(page, 'Crear una página a partir de esta');
  await expect(page.getByText('no se pueden editar')).toBeVisible();
  await expect(page.getByText('Replanteo del embarcadero').last()).toBeVisible();
  expect(sandbox.calls(ADD_PAGE)).toHaveLength(1);
});

test('a quiz in a chat takes a vote, but not a refused one', async ({ page, sandbox }) => {
  await signIn(page, 'manager');
  await openRoute(page, 'conversation', { idChat: demoChats.site });
  const saturday = page.getByRole('radio', { name: /^Sábado/ });
  sandbox.fail('votaciones_votar', { times: 1 });
  await saturday.click();
  await expect(page.getByText('Fallo de prueba')).toBeVisible();
  // The refused vote must not stay marked, or the next press would not show a vote being taken.
  await expect(saturday).not.toBeChecked();
  await saturday.click();
  await expect(saturday).toBeChecked();
});

test('an accepted invitation shows the meeting’s card', async ({ page }) => {
  await signIn(page, 'manager');
  await openRoute(page, 'notifications');
  const name = 'Presentación al cliente del mercado';
  await page.getByTestId('notification').filter({ hasText: name }).getByRole('button', { name: 'Aceptar' }).click();
  await expect.poll(async () => (await stackOf(page)).at(-1)).toBe('meeting');
  await expect(page.getByText(name).last()).toBeVisible();
});
