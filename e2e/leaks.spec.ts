/*
 * Looks for traces that one person leaves on a phone for the next. The first test fills the store,
 * the disk, the notices and the cookies as the manager, then switches to a linked account and
 * searches them for the manager's words, and finally signs out and compares the state with that of
 * a new phone. The second test covers the exception: a text not yet sent is kept, but shown only
 * to its writer.
 */
import type { Page } from '@playwright/test';
import { demoChats } from '../sandbox/features/chats/demoChats';
import type { Sandbox } from '../sandbox/server';
import { stepsTo, stops } from '../test/walk/stops';
import { leaveFiles, storedFiles, storedKeys } from './support/disk';
import { accounts, expect, signIn, test } from './support/fixtures';
import { field } from './support/locators';
import { typeLogin } from './support/login';
import { answerAlert, choose, press } from './support/presses';
import { openRoute, spinners } from './support/walk';

const TYPED = 'Sin enviar todavía';

/** One screen of each feature that holds records of the manager's first organisation. */
const USED = `timeline activityNote conversation-media calendar timelineMessages carouselFiles form incidence links
  search-hits infoMembersNet newTask workAreaBoard times certificates organization`.split(/\s+/);

/**
 * The g flag makes test() remember its position between texts. The filter below uses match(),
 * which starts from the beginning each time.
 */
const OF_THE_MANAGER = /Casa del Lago|almendral\.example|Vista desde el lago|Reunión de equipo|Parte de obra/gi;

/**
 * The trip through JSON leaves plain data only, without functions or undefined values, so two
 * states can be compared and searched as text.
 */
const wholeState = (page: Page) =>
  page.evaluate(() => JSON.parse(JSON.stringify(window.quelva.store.getState())) as Record<string, unknown>);

/** But for the keychain's stand-in. */
const plainStorage = (page: Page) =>
  page.evaluate(() => Object.entries(localStorage).filter(([key]) => !key.startsWith('quelva-secure:')));

/**
 * Scheduled notices count too: they would show the old person's words later on.
 */
const notices = (page: Page) =>
  page.evaluate(() => [...window.quelva.notices.shown, ...window.quelva.notices.scheduled]);
const chatField = (page: Page) => field(page, 'Escribe tu mensaje aquí');

async function openChat(page: Page) {
  await openRoute(page, 'conversation', { idChat: String(demoChats.lake) });
  await expect(chatField(page)).toBeEditable();
}

/** Leaves the screens on the stack, the last of them with a text that is not sent. */
async function useEverything(page: Page, sandbox: Sandbox) {
  // Each round starts again from home, walks to the screen and waits until no spinner is left, so
  // that its records are in the store before the next round.
  for (const row of USED) {
    const stop = stops.find(({ name }) => name === row);
    // A renamed row must stop the test. Skipping it would quietly leave a feature unchecked.
    if (!stop) throw new Error(`No row is called ${row}`);
    await page.evaluate(() => window.quelva.navigation.resetTo(...(['home'] as never)));
    for (const { route, params } of await stepsTo(stop, sandbox)) await openRoute(page, route, params);
    await expect(spinners(page)).toHaveCount(0);
  }
  // These two screens are not reset, so the switch has to deal with open screens that hold typed
  // text.
  await openRoute(page, 'newTeam');
  await field(page, 'Nombre').fill(TYPED);
  await openChat(page);
  await chatField(page).fill(TYPED);
  await leaveFiles(page, ['plano.pdf'], 'documents/copies/downloads');
  // Puts in a shown notice and a cookie, so that the empty lists expected after the switch mean
  // something.
  await page.evaluate(() => {
    window.quelva.notices.shown.push({ id: 'chat', title: 'Casa del Lago', data: {}, shownAt: 1 } as never);
    // biome-ignore lint/suspicious/noDocumentCookie: stands for the web mail's
    document.cookie = 'correo=abierto; path=/';
  });
}

test('a switch and a sign-out leave nothing of the person, and no secret was ever stored', async ({
  page,
  sandbox,
  newPhone,
}) => {
  // Four minutes, because sixteen screens are opened one after the other before the real checks
  // begin.
  test.setTimeout(240_000);
  const { TOKEN, SESSION_ID } = await signIn(page, 'manager');
  await useEverything(page, sandbox);
  const copies = async () => (await storedFiles(page)).filter((name) => !name.startsWith('FONDO_QUELVA'));
  // The counterpart of the later searches: if the pattern found nothing here, finding nothing
  // after the switch would prove nothing.
  expect(JSON.stringify(await wholeState(page))).toMatch(OF_THE_MANAGER);
  expect(JSON.stringify([await plainStorage(page), page.url()])).not.toMatch(new RegExp(`${TOKEN}|${SESSION_ID}`));

  await test.step('the switch', async () => {
    await openRoute(page, 'configuration');
    await press(page, 'Cuentas vinculadas');
    await choose(page, new RegExp(`, ${accounts.linked.email}`), 'Aceptar');
    await answerAlert(page, 'Cambio de cuenta realizado correctamente');
    await expect
      .poll(() => page.evaluate(() => window.quelva.navigation.getStackRoutes().map(({ name }) => name)))
      .toEqual(['home', 'configuration']);
    // The new person's own record names the accounts that are linked to it.
    const { user, ...slices } = await wholeState(page);
    // The stored copy of the person is left out for the same reason as the user slice.
    const stored = (await plainStorage(page)).filter(([key]) => key !== 'quelva:user');
    const leaking = [...Object.entries(slices), ...stored].filter((entry) =>
      JSON.stringify(entry).match(OF_THE_MANAGER),
    );
    // Compares the names only, so a failure tells at once which slice or storage key still holds
    // something.
    expect(leaking.map(([name]) => name)).toEqual([]);
    expect(await storedKeys(page)).not.toContain(`quelva:chat.${demoChats.lake}`);
    expect(await page.locator('body').textContent()).not.toMatch(OF_THE_MANAGER);
    expect([await copies(), await notices(page), await page.context().cookies()]).toEqual([[], [], []]);
  });

  await test.step('the sign-out', async () => {
    await choose(page, 'Cerrar sesión', 'Aceptar');
    // A phone that was never signed in serves as the measure, so a slice added later is covered
    // without a change here.
    const fresh = await newPhone();
    await fresh.goto(sandbox.url);
    await expect(field(fresh, 'Email')).toBeVisible();
    // These two may differ between the phones, so they only have to exist. The user slice is
    // compared this time.
    const { app, router, ...slices } = await wholeState(fresh);
    await expect.poll(() => wholeState(page)).toEqual({ ...slices, app: expect.anything(), router: expect.anything() });
    // No exception for the background files here: after a sign-out, keys and files must both be
    // gone.
    expect([await storedKeys(page), await storedFiles(page)]).toEqual([[], []]);
  });
});

test('a text typed in a chat waits for its writer, past a closing and an expired session', async ({
  page,
  sandbox,
}) => {
  test.slow();
  // Ends the session on the server only. The app finds out when it reloads, says so, and the next
  // person signs in on the same phone and opens the same chat.
  async function expireAndSignIn(leaving: 'manager' | 'regular', next: 'manager' | 'regular') {
    sandbox.expireSessions(leaving);
    await page.reload();
    await answerAlert(page, 'caducad', 'Continuar');
    await typeLogin(page, accounts[next].email);
    await expect(page.getByTestId('home')).toBeVisible();
    await openChat(page);
  }
  await signIn(page, 'manager');
  await openChat(page);
  await chatField(page).fill(TYPED);
  await press(page, 'Volver');
  await openChat(page);
  await expect(chatField(page)).toHaveValue(TYPED);

  await expireAndSignIn('manager', 'regular');
  // Same phone and same chat, but another person: the manager's text must not show.
  await expect(chatField(page)).toHaveValue('');
  await expireAndSignIn('regular', 'manager');
  await expect(chatField(page)).toHaveValue(TYPED);
  await press(page, 'Enviar');
  // Once the text is sent, its stored copy has to go, or it would come back as a draft.
  await expect.poll(() => storedKeys(page)).not.toContainEqual(expect.stringContaining('unsent.'));
});
