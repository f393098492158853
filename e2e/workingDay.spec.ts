/*
 * Plays one long story on two phones, Diego's and Marta's, against the same sandbox: an activity
 * is published, leads to a task, a chat and an event, and is found again by search and in a pinned
 * list. Each step starts from the screens that the earlier ones left open on both pages, so the
 * steps cannot be reordered or run alone. The helpers leave and openFromDock confirm the route on
 * top of the stack after each change of screen, which keeps the next press off a screen that is
 * still leaving. What one phone does is often checked on the other, without a reload.
 */
import type { Page } from '@playwright/test';
import { MINUTE } from '../sandbox/core/clock';
import { allActivities } from '../sandbox/features/activities/model';
import { card, openEditor } from './support/activities';
import { acceptEditor } from './support/editor';
import { pickDocuments } from './support/files';
import { expect, signIn, test } from './support/fixtures';
import { openTab, stackOf } from './support/home';
import { field, shown, topButton } from './support/locators';
import { choose, narrowPicker, press, select } from './support/presses';

/** No demo event lies at this hour, so the new one clashes with nothing. */
const AFTERNOON = new Date('2041-05-06T15:00:00+02:00');

/**
 * The word "andamio" occurs in all three titles, so the search for it near the end can find both
 * the activity and the task, and the full title tells the hits apart.
 */
const ACTIVITY = 'Andamio de la fachada norte';
const TASK = 'Reponer la barandilla del andamio';
const EVENT = 'Revisión del andamio';

/**
 * A part of the text is enough, so a notification can be found by a few words of what it is about.
 */
const notification = (page: Page, about: string) => page.getByTestId('notification').filter({ hasText: about });

/**
 * Polled, because the stack changes some time after the press. An empty stack gives undefined and
 * simply keeps it waiting.
 */
const isOn = (page: Page, route: string) => expect.poll(async () => (await stackOf(page)).at(-1)).toBe(route);

/** The screen that leaves has buttons of the same names as the one that it uncovers. */
async function leave(page: Page, name: 'Volver' | 'Cerrar', to: string) {
  await press(page, name);
  await isOn(page, to);
}

async function openFromDock(page: Page, element: string, route: string) {
  // The dock belongs to the bottom screen. With more than one screen on the stack the way there
  // leads through the main menu; with just one, that press is left out.
  if ((await stackOf(page)).length > 1) await press(page, 'Menú principal');
  await page.getByTestId(`dock-${element}`).click();
  await isOn(page, route);
}

/**
 * The button can be another than "Aceptar", as with "Ver tarea" after a task is created. Waiting
 * until the alert is hidden keeps the next press from meeting it.
 */
async function acknowledge(page: Page, news: string, answer = 'Aceptar') {
  const alert = page.getByRole('alertdialog', { name: news });
  await alert.getByRole('button', { name: answer }).click();
  await expect(alert).toBeHidden();
}

/**
 * Expects the conversation to be open already, since it has no say in who receives the words.
 */
async function say(page: Page, words: string) {
  await field(page, 'Escribe tu mensaje aquí').fill(words);
  await press(page, 'Enviar');
}

// The private link is copied by the app and read back by the test, which takes both permissions.
test.use({ permissions: ['clipboard-read', 'clipboard-write'] });

test('a working day: an activity becomes a task, a talk and an event, and is found again', async ({
  page: diego,
  newPhone,
  sandbox,
}) => {
  // The whole day counts as a single test, far longer than a usual one.
  test.setTimeout(300_000);
  const marta = await newPhone();
  sandbox.clock.set(AFTERNOON);
  // The sandbox and both browsers are set to the same hour before anyone signs in, so that dates
  // agree on the two sides. Only the date is shifted; timers in the pages run on as usual.
  for (const page of [diego, marta]) await page.clock.setSystemTime(AFTERNOON);
  await signIn(diego, 'regular');
  await signIn(marta, 'manager');
  // Worked out at each call, so it follows the activity that Diego publishes in the first step. It
  // rests on that one having the highest id: another activity published later in the story would
  // take its place in `counter`.
  const newest = () => Math.max(...allActivities(sandbox.world).keys());
  const counter = (page: Page, name: string) => card(page, newest()).getByRole('button', { name, exact: true });

  await test.step('Diego publishes an activity with a file and a form, and fills the form in', async () => {
    await press(diego, 'Crear');
    await diego.getByRole('menuitem', { name: 'Nueva actividad' }).click();
    await select(diego, 'Seleccionar red', 'Obra Mercado');
    await select(diego, 'Seleccionar grupo', 'Seguridad y salud');
    await select(diego, 'Seleccione plantilla de formulario', 'Parte de obra');
    await press(diego, 'Continuar');
    await field(diego, 'Escribe un título (opcional)').fill(ACTIVITY);
    await openEditor(diego);
    await diego.keyboard.type('Falta un tramo, @mart');
    await diego.getByRole('group', { name: 'Menciones' }).getByRole('button', { name: /Marta/ }).click();
    await acceptEditor(diego);
    await press(diego, 'Adjuntar archivos');
    await pickDocuments(diego, { 'anclajes.txt': 'Doce anclajes' });
    await expect(topButton(diego, '1 archivo adjunto')).toBeVisible();
    await press(diego, 'Publicar');
    await isOn(diego, 'home');

    await openTab(diego, 'Últimas acciones');
    // Read from the home's list before the activity is opened, which shows that the mention was
    // published with its full name.
    await expect(topButton(diego, ACTIVITY)).toContainText('Falta un tramo, @Marta_Soler_Vidal');
    await press(diego, ACTIVITY);
    await choose(diego, 'Formulario', 'Rellenar formulario');
    await field(diego, 'Responsable').fill('Diego Navarro');
    await press(diego, 'Guardar');
    await acknowledge(diego, 'Formulario guardado correctamente');
    await isOn(diego, 'activities');
  });

  await test.step('Marta follows the mention, sees the file and the form, and gives Diego a task', async () => {
    await openFromDock(marta, 'avisos', 'notifications');
    await notification(marta, 'Falta un tramo').getByText('Diego Navarro').click();
    await counter(marta, 'Archivos: 1').click();
    await expect(topButton(marta, 'anclajes.txt')).toBeVisible();
    await leave(marta, 'Volver', 'activities');
    await choose(marta, 'Formulario', 'Rellenar formulario');
    // The value that Diego saved must appear in Marta's form, so it has travelled through the
    // server.
    await expect(field(marta, 'Responsable')).toHaveValue('Diego Navarro');
    await leave(marta, 'Volver', 'activities');

    await choose(marta, 'Opciones', 'Tarea');
    await field(marta, 'Tarea').fill(TASK);
    await press(marta, 'Cambiar');
    await marta.getByRole('checkbox', { name: /^Diego Navarro/ }).click();
    await press(marta, 'Aceptar');
    await press(marta, 'Enviar');
    // Instead of closing the news, Marta goes on to the task. Her page stays there during the next
    // step, which relies on it.
    await acknowledge(marta, 'Tarea creada correctamente', 'Ver tarea');
    await expect(topButton(marta, 'Estado general: Pendiente')).toBeVisible();
    // Diego's thread has been open since the first step, so the counter must rise on it by itself.
    await expect(counter(diego, 'Tareas: 1')).toBeVisible();
  });

  await test.step('Diego is notified of the task, and measures his time on it', async () => {
    await leave(diego, 'Volver', 'home');
    await openTab(diego, 'Inicio');
    await openFromDock(diego, 'avisos', 'notifications');
    await notification(diego, TASK).getByText('Marta Soler').click();
    await press(diego, 'Medir');
    await expect(topButton(diego, 'Midiendo')).toBeVisible();
    // Marta's open task has to follow as soon as Diego starts measuring.
    await expect(topButton(marta, 'Estado general: En curso')).toBeVisible();
    // The 40 minutes pass on the sandbox's clock alone. The pattern below accepts 00:40:00 to
    // 00:49:59, which leaves room for the real seconds that the steps take.
    sandbox.clock.advance(40 * MINUTE);
    await press(diego, 'Midiendo');
    await expect(topButton(diego, 'Medir')).toBeVisible();
    await press(diego, 'Ver cronómetros');
    await expect(diego.getByTestId('chronometer').filter({ hasText: TASK })).toContainText(/00:4\d:\d\d/);
    await leave(diego, 'Volver', 'taskInfo');
  });

  await test.step('he sends its link through the chat, and Marta answers and opens it', async () => {
    await press(diego, 'Opciones');
    await diego.getByRole('menuitem', { name: 'Obtener un enlace' }).click();
    await select(diego, 'Tipo de enlace', 'Enlace privado');
    await press(diego, 'Crear enlace');
    await acknowledge(diego, 'Enlace copiado en el portapapeles');
    // The address differs from run to run, so it is read from the clipboard; the same text later
    // finds the link in Marta's chat.
    const address = await diego.evaluate(() => navigator.clipboard.readText());
    await isOn(diego, 'taskInfo');
    await leave(diego, 'Cerrar', 'notifications');
    await openFromDock(diego, 'chat', 'chat');
    await press(diego, /^Marta Soler/);
    await say(diego, `Ya está puesta: ${address}`);

    await leave(marta, 'Cerrar', 'activities');
    await leave(marta, 'Volver', 'notifications');
    await openFromDock(marta, 'chat', 'chat');
    // The name includes the unread count, so this press also proves that exactly one message from
    // Diego is waiting.
    await press(marta, 'Diego Navarro Gil, 1 sin leer');
    await say(marta, 'La revisamos juntos');
    // Diego has stayed in the conversation, so the reply must reach his screen without any action
    // of his.
    await expect(shown(diego, 'La revisamos juntos')).toBeVisible();
    await marta.getByRole('link', { name: address }).click();
    await expect(shown(marta, TASK)).toBeVisible();
  });

  await test.step('from the task Marta reaches the activity, gives it an event and pins it', async () => {
    await marta.getByRole('link', { name: 'Obra Mercado > Seguridad y salud' }).click();
    await counter(marta, 'Eventos: 0').click();
    await press(marta, 'Nuevo evento');
    await select(marta, 'Calendario', 'Compartido de grupo');
    await field(marta, 'Título del evento').fill(EVENT);
    await press(marta, /^Fecha de inicio/);
    // The day after the one both clocks are set to, which is why the event is listed with
    // 07/05/2041 below.
    await marta
      .getByRole('dialog')
      .getByRole('radio', { name: /^7 de mayo/ })
      .click();
    await press(marta, 'Aceptar');
    await openTab(marta, 'Invitados');
    // Diego has to be among the guests, since the next step accepts the invitation from his
    // notifications.
    await press(marta, 'Seleccionar integrantes');
    await narrowPicker(marta, 'Navarro');
    await marta.getByRole('checkbox', { name: /^Diego Navarro/ }).click();
    await press(marta, 'Aceptar');
    await press(marta, 'Enviar');
    // The label goes on after the date, so just its beginning is matched. The title holds no
    // characters that are special in a pattern and can be put in as it is.
    await expect(topButton(marta, new RegExp(`^${EVENT}, 07/05/2041`))).toBeVisible();
    await leave(marta, 'Volver', 'activities');
    await expect(counter(marta, 'Eventos: 1')).toBeVisible();
    await choose(marta, 'Opciones', 'Anclar a Lista Rápida');
    await acknowledge(marta, 'Añadido a Lista Rápida');
  });

  await test.step('Diego accepts the invitation', async () => {
    await leave(diego, 'Volver', 'chat');
    await openFromDock(diego, 'avisos', 'notifications');
    // Accepting from the notification also opens the event, so that screen is closed again before
    // the next step.
    await notification(diego, EVENT).getByRole('button', { name: 'Aceptar' }).click();
    await isOn(diego, 'calendarEvent');
    await leave(diego, 'Cerrar', 'notifications');
  });

  await test.step('he finds the activity and the task by search, and the event on his home', async () => {
    await openFromDock(diego, 'buscador', 'search');
    await diego.getByRole('searchbox').fill('andamio');
    await press(diego, 'Buscar');
    const hit = (title: string) => diego.getByTestId('search-hit').filter({ hasText: title });
    await hit(TASK).click();
    await expect(topButton(diego, 'Estado personal: En curso')).toBeVisible();
    await leave(diego, 'Cerrar', 'search');
    await hit(ACTIVITY).click();
    // The three counters gather the day on one card: Diego's file, and the task and the event that
    // Marta added.
    for (const name of ['Archivos: 1', 'Tareas: 1', 'Eventos: 1']) await expect(counter(diego, name)).toBeVisible();
    await leave(diego, 'Volver', 'search');
    await leave(diego, 'Cerrar', 'home');
    await openTab(diego, 'Últimas acciones');
    await expect(topButton(diego, EVENT)).toBeVisible();
  });

  await test.step('after a new start Marta has it in her fast list', async () => {
    // A reload drops what the page held in memory, so the pin must come back from storage or the
    // server. There is no second sign-in: the session outlives the reload.
    await marta.reload();
    await openTab(marta, 'Últimas acciones');
    await openTab(marta, 'Lista rápida');
    await marta.getByTestId('fast-list').getByRole('button', { name: ACTIVITY, exact: true }).click();
    await counter(marta, 'Tareas: 1').click();
    await expect(shown(marta, TASK)).toBeVisible();
  });
});
