/*
 * Checks the notification list, the system notices, the announcements and the alert settings as a
 * signed-in user meets them. The tests prepare the sandbox world or its next answers, act on the
 * page, and then compare rows, the navigation stack and recorded calls. App state is switched
 * between background and active to reach behaviour that depends on it. Where a failure or a held
 * answer is meant for the first request of a screen, it is set before that screen opens.
 */
import type { Page } from '@playwright/test';
import { allEvents } from '../sandbox/features/calendar/model';
import { demoChats } from '../sandbox/features/chats/demoChats';
import { notify } from '../sandbox/features/notifications/ledger';
import { pushDevices } from '../sandbox/features/notifications/pushService';
import { accounts, expect, signIn, test } from './support/fixtures';
import { setAppState, stackOf } from './support/home';
import { answerAlert, choose, press } from './support/presses';
import { openRoute } from './support/walk';

const LIST = 'notificaciones_getTodasLasNotificacionesDeIdPersona';

/**
 * Locators are looked up anew at each use, so a row kept in a variable follows the list as it
 * changes.
 */
const rows = (page: Page) => page.getByTestId('notification');
const row = (page: Page, text: string) => rows(page).filter({ hasText: text }).first();

async function filterBy(page: Page, type: string) {
  await page
    .getByRole('button', { name: /filtros|panel/i })
    .first()
    .click();
  await page.getByRole('checkbox', { name: type, exact: true }).click();
}

test('the list opens a mention, takes back a failed deletion, and answers an invitation', async ({ page, sandbox }) => {
  sandbox.mutePushes();
  await signIn(page, 'manager');
  await page.getByTestId('dock-avisos').click();
  const mention = row(page, 'muestras de piedra');
  await mention.getByText('Elena Robles').click();
  await expect.poll(() => stackOf(page)).toEqual(['home', 'notifications', 'activities']);
  await press(page, 'Volver');

  sandbox.fail('notificaciones_deleteNotificacionesByIdNotificacion', { error: 'Ahora no', times: 1 });
  // The first pass meets the refused deletion and expects the row back, count 1. The second
  // succeeds and expects 0.
  for (const left of [1, 0]) {
    // The position is measured again in each pass, since the row may have moved after the failed
    // deletion.
    const { y = 0 } = (await mention.boundingBox()) ?? {};
    // A drag of 170 pixels to the left, 60 below the row's top edge, uncovers the delete button.
    // The steps produce moves in between, as a real swipe does.
    await page.mouse.move(320, y + 60);
    await page.mouse.down();
    await page.mouse.move(150, y + 60, { steps: 8 });
    await page.mouse.up();
    await press(page, 'Eliminar');
    if (left) await expect(page.getByText('Ahora no')).toBeVisible();
    // All matching rows are counted here, because the row helper keeps just the first and would
    // hide a duplicate.
    await expect(rows(page).filter({ hasText: 'muestras de piedra' })).toHaveCount(left);
  }

  const invitation = row(page, 'Evaluación anual');
  await invitation.getByRole('textbox').fill('Allí estaré');
  await invitation.getByRole('button', { name: 'Aceptar' }).click();
  // Accepting raises two questions in turn, one about the alerts and one about the clash with a
  // confirmed event. The event opens after both are answered.
  await press(page, 'Mantener los avisos');
  await expect(page.getByRole('alertdialog')).toContainText('Ya ha confirmado otro evento');
  await press(page, 'Aceptar invitación');
  await expect.poll(() => stackOf(page)).toEqual(['home', 'notifications', 'calendarEvent']);
});

test('a press on the notice of a cancelled event says that it is gone', async ({ page, sandbox }) => {
  const event = [...allEvents(sandbox.world).values()].find(({ titulo }) => titulo === 'Bienvenida a Alba');
  // The event is deleted before the manager signs in, so the notice is in the list while the event
  // it points to no longer exists.
  await sandbox.callAs(12, 'calendar_delEvent', { idEvento: String(event?.id) });
  await signIn(page, 'manager');
  await openRoute(page, 'notifications');
  await row(page, 'Bienvenida a Alba').getByText('Beatriz Lozano').click();
  await answerAlert(page, 'ya no existe');
});

test('a late page of an earlier filter is dropped, and an encrypted net asks for a password', async ({
  page,
  sandbox,
}) => {
  await signIn(page, 'manager');
  // The hold covers one answer, that of the unfiltered list, so it must be set before the route
  // opens. The filtered request that follows is answered at once.
  const lift = sandbox.holdAnswer(LIST, { times: 1 });
  await openRoute(page, 'notifications');
  await filterBy(page, 'Invitación a red');
  await expect(rows(page)).toHaveCount(2);
  // The unfiltered page arrives now, after the filtered rows are drawn, and must not replace them.
  lift();
  await expect(page.getByText('Hay filtros aplicados')).toBeVisible();

  await row(page, 'Selección de personal').getByRole('button', { name: 'Aceptar' }).click();
  const inputs = page.getByRole('dialog').locator('input');
  // Listing the inputs does not wait for them, so without this line the loop could run over none.
  await inputs.first().waitFor();
  for (const field of await inputs.all()) await field.fill('Mi.clave.2026');
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /Aceptar|Confirmar/ })
    .click();
  // Until the call is recorded the value is undefined and the poll goes on. The password is
  // expected in Base64.
  await expect
    .poll(() => sandbox.calls('invitaciones_aceptarInvitacionARed')[0]?.params.nuevoPasswordDeCifrado)
    .toBe(btoa('Mi.clave.2026'));
  await expect.poll(() => stackOf(page)).toHaveLength(3);
  await page.evaluate('quelva.navigation.goBack()');
  // The accepted invitation has left the filtered list, 2 - 1 = 1, and refusing the other empties
  // it.
  await expect(rows(page)).toHaveCount(1);
  await choose(page, 'Rechazar', 'Aceptar');
  await expect(page.getByText('No hay notificaciones')).toBeVisible();
});

test('a failed registration is repeated at the return, and then a push shows, is answered and opens once', async ({
  page,
  sandbox,
}) => {
  sandbox.cut('android_registerDevice', { times: 1 });
  await signIn(page);
  await expect.poll(() => sandbox.calls('android_registerDevice')).toHaveLength(1);
  // Going to the background and back is what sets off the second registration.
  await setAppState(page, 'background');
  await setAppState(page, 'active');
  await expect.poll(() => pushDevices(sandbox.world).size).toBe(1);

  const polled = sandbox.calls('pushService').length;
  await setAppState(page, 'background');
  // At least two new requests must follow, so from 3 the poll waits for 5. This shows that polling
  // goes on in the background.
  await expect.poll(() => sandbox.calls('pushService').length).toBeGreaterThan(polled + 1);
  await sandbox.callAs('manager', 'chats_nuevoMensajeDeConversacion', { idChat: demoChats.pair, texto: '¿Vienes?' });
  await expect
    .poll(() => page.evaluate('quelva.notices.shown'))
    .toMatchObject([{ body: '¿Vienes?', replyLabel: 'Responder' }]);
  await page.evaluate("quelva.notices.reply(quelva.notices.shown[0], 'a<b\\nc')");
  // The reply is typed as plain text but sent as HTML, with the angle bracket escaped and the line
  // break turned into a tag.
  expect(sandbox.calls('chats_nuevoMensajeDeConversacion').at(-1)?.params.texto).toBe('a&lt;b<br>c');

  // The same notice is pressed twice, yet the stack below may hold one conversation.
  await page.evaluate('{ const [one] = quelva.notices.shown; quelva.notices.press(one); quelva.notices.press(one) }');
  await setAppState(page, 'active');
  await expect.poll(() => stackOf(page)).toEqual(['home', 'conversation']);
  expect(await page.evaluate('quelva.notices.shown')).toEqual([]);
});

test('a pressed notice of something new brings it into the list that is open', async ({ page, sandbox }) => {
  await signIn(page);
  await openRoute(page, 'notifications');
  await expect(rows(page).first()).toBeVisible();
  // Pushes are muted once the list is drawn, so the new row can't arrive by that way and must come
  // from the press.
  sandbox.mutePushes();
  notify(sandbox.world, [accounts.regular.idPersona], { idTipoNotificaciones: 8, id: '1:0', texto: 'Recién llegada' });
  await page.evaluate("quelva.notices.press({ id: 'news', shownAt: 1, data: { category: 'notification' } })");
  await expect(row(page, 'Recién llegada')).toBeInViewport();
  expect(await stackOf(page)).toEqual(['home', 'notifications']);
});

test('an announcement comes back after an interruption, until it is closed', async ({ page, sandbox }) => {
  await signIn(page);
  sandbox.push('regular', {
    tipo: 'comando',
    mensaje: 'userMessage',
    data: { title: 'Corte de luz', html: '<p>El viernes</p>' },
  });
  const message = page.getByRole('dialog').getByText('El viernes');
  await expect(message).toBeVisible();
  await setAppState(page, 'background');
  await expect(message).toBeHidden();
  await setAppState(page, 'active');
  await expect(message).toBeVisible();
  await page.getByRole('dialog').getByRole('button').first().click();
  await expect(message).toBeHidden();
});

test('a switch that the server refuses goes back', async ({ page, sandbox }) => {
  await signIn(page);
  await openRoute(page, 'setupAlerts');
  const option = page.getByRole('switch', { name: 'Nueva tarea' });
  sandbox.fail('personas_unsetOpcionListadoNotificaciones', { error: 'Ahora no', times: 1 });
  await option.click();
  await expect(page.getByText('Ahora no')).toBeVisible();
  // The switch has to be on at the start, as the refused method is the one that turns an option
  // off.
  await expect(option).toBeChecked();
  await option.click();
  await expect.poll(() => sandbox.calls('personas_unsetOpcionListadoNotificaciones')).toHaveLength(2);
  await expect(option).not.toBeChecked();
});

test('a list goes on while the browser has no idle moment', async ({ page }) => {
  // The replacement is in place before the page's own scripts run. It never calls back, so work
  // that waited for an idle moment alone would stop.
  await page.addInitScript(() => {
    window.requestIdleCallback = () => 0;
  });
  await signIn(page, 'manager');
  await openRoute(page, 'notifications');
  await expect.poll(() => rows(page).count()).toBeGreaterThan(6);
});
