/*
 * Has two people write at once through most kinds of screen while the sandbox cuts and loses
 * traffic, then compares what they were told with what the platform holds. The writers go through
 * `send`, which relies on `insist` to press until the app shows that it is done; `chat` instead
 * presses once per message and waits for the delivery marks. Both add to `sent`, and `held` counts
 * each of those texts in the sandbox: 0 is a loss, 1 is right, more is a double. Signing in and
 * reading the form's activity come before the faults begin.
 */
import type { Locator, Page } from '@playwright/test';
import { DAY } from '../sandbox/core/clock';
import { demoActivities } from '../sandbox/features/activities/demoActivities';
import { allActivities } from '../sandbox/features/activities/model';
import { allEvents } from '../sandbox/features/calendar/model';
import { demoChats } from '../sandbox/features/chats/demoChats';
import { chatById } from '../sandbox/features/chats/model';
import { instanceOfActivity } from '../sandbox/features/forms/instances';
import { allTickets } from '../sandbox/features/incidences/model';
import { allThreads } from '../sandbox/features/messages/mailboxes';
import { allTasks } from '../sandbox/features/tasks/model';
import type { Sandbox } from '../sandbox/server';
import { card, write } from './support/activities';
import { pickDocuments } from './support/files';
import { expect, signIn, test } from './support/fixtures';
import { button, field, topButton } from './support/locators';
import { alertWith } from './support/login';
import { narrowPicker, press } from './support/presses';
import { openRoute, spinners } from './support/walk';

/** Another one at each run, printed with the figures: `SEED=…` brings a run's faults back. */
const seed = Number(process.env.SEED ?? Date.now() % 100_000);

/** Every text that the platform holds, whatever it belongs to. */
function heldTexts({ world, mails }: Sandbox) {
  // Activities and comments both carry `texto` and `files`, so they are read alike. Each becomes
  // one string, such as `Texto de la actividad,fachada-este.txt`, in which the text and the file's
  // name can be looked for separately.
  const posts = [...allActivities(world).values()].flatMap((activity) => [activity, ...activity.comments]);
  // Repeated entries must stay in this list: a set would hide the doubles that the test looks for.
  // A form without an instance yet adds nothing.
  return [
    ...posts.map(({ texto, files }) => [texto, ...files.map(({ name }) => name)].join()),
    ...chatById(world, demoChats.pair).messages.map(({ texto }) => texto),
    ...[...allTasks(world).values()].flatMap(({ titulo, followUps }) => [
      titulo,
      ...followUps.map(({ texto }) => texto),
    ]),
    ...[...allEvents(world).values()].map(({ titulo }) => titulo),
    ...[...allTickets(world).values()].map(({ texto }) => texto),
    ...allThreads(world).map(({ texto }) => texto),
    ...Object.values(instanceOfActivity(world, demoActivities.withForm)?.values ?? {}).map(String),
    ...mails().map(({ to }) => to),
  ];
}

declare global {
  interface Window {
    noticesShown: number;
  }
}

/** Counts them in the page, since a toast can come and go between two looks of the test. */
const countNotices = (page: Page) =>
  page.addInitScript(() => {
    // Runs anew at each page load, so the count starts over with a new document. Comparisons hold
    // only within one load.
    window.noticesShown = 0;
    const notice = '[role=status], [role=alertdialog]';
    // A toast may be added by itself or inside a wrapper, so descendants are searched too. Text
    // nodes have no `matches` and are left out first. An added subtree counts once, however many
    // notices it contains.
    const isNotice = (node: Node) => node instanceof Element && (node.matches(notice) || !!node.querySelector(notice));
    new MutationObserver((records) => {
      window.noticesShown += records.flatMap(({ addedNodes }) => [...addedNodes]).filter(isNotice).length;
    }).observe(document, { subtree: true, childList: true });
  });

// A screen may need several tries to read what it shows.
test.use({ actionTimeout: 40_000 });

test('on a bad network, what two people write arrives once, and they are told the truth', async ({
  page: marta,
  newPhone,
  sandbox,
}) => {
  test.slow();
  const diego = await newPhone();
  // Must come before signing in, since an init script only takes effect at the next page load.
  await Promise.all([marta, diego].map(countNotices));
  await Promise.all([signIn(marta, 'manager'), signIn(diego, 'regular')]);
  const [withForm] = await sandbox.callAs<unknown[]>('manager', 'actividades_getActividadesDeIdsActividades', {
    idsActividades: demoActivities.withForm,
    cerradas: true,
  });
  const struck = sandbox.weakNetwork(seed, { cut: 0.1, lost: 0.3 });
  // Texts that have to be held exactly once at the end. A full run gathers 17: 9 from Marta, with
  // her attachment, and 8 from Diego.
  const sent: string[] = [];
  let presses = 0;

  // Whatever couldn't be read or uploaded is tried again as soon as the app offers it.
  for (const page of [marta, diego]) {
    // Playwright runs such a handler when its target shows up while another action or check is
    // waiting, so the writers below needn't deal with these offers. With `noWaitAfter` it doesn't
    // wait for the target to vanish, which would stall when a retry fails and the same offer
    // stays.
    const pressAway = (target: Locator) =>
      page.addLocatorHandler(
        target.filter({ visible: true }).last(),
        // An alert may cover it, and the press that waits behind this one has 2 seconds.
        (one) => one.click({ timeout: 300 }).catch(() => {}),
        { noWaitAfter: true },
      );
    await pressAway(page.getByRole('alertdialog').filter({ hasText: 'Inténtelo de nuevo' }).getByRole('button'));
    await pressAway(page.getByRole('button', { name: 'Volver a intentar' }));
  }

  // Counts the entries that contain the text, not the times it occurs. A new text must therefore
  // not be part of another one, or both would be counted together.
  const held = (text: string) => heldTexts(sandbox).filter((one) => one.includes(text)).length;

  const option = (page: Page, name: string) =>
    page.getByRole('dialog').getByRole('button', { name, exact: true }).last();

  /** Chooses from a list that a press opens. It may have to be read again first, and may open late. */
  async function take(page: Page, opener: string | RegExp, choice: Locator) {
    // The opener is pressed only while the choice isn't in sight, so a list that opened late isn't
    // pressed again. A try gives the list 2 seconds, and tries go on for 30. The choice itself is
    // clicked once, outside the retries, since a second click could undo it.
    await expect(async () => {
      if (!(await choice.isVisible())) await topButton(page, opener).click({ timeout: 5000 });
      await expect(choice).toBeVisible({ timeout: 2000 });
    }).toPass({ timeout: 30_000 });
    await choice.click();
  }

  /**
   * Presses until the app takes it for done. Each time before, it must have told why it isn't, or that it may be. An
   * alert can come after that, and lie over the button.
   */
  async function insist(page: Page, name: string, isDone: () => Promise<boolean>) {
    const ok = page.getByRole('alertdialog').getByRole('button', { name: 'Aceptar' }).last();
    const notices = () => page.evaluate(() => window.noticesShown);
    // `isDone` is asked first, so what shows completion must not already be true when this is
    // called. A button that hasn't appeared yet would pass for one that is gone.
    while (!(await isDone())) {
      // The same words again would only stay for longer.
      await expect(page.getByRole('status')).toBeHidden();
      // Read before the press, so only notices that follow it count as an outcome. If 3 were shown
      // before, the button may be pressed again once there are 4 and it is enabled.
      const before = await notices();
      await expect(async () => {
        if (await ok.isVisible()) await ok.click({ timeout: 2000 });
        // The earlier press may have taken effect in the meantime. Without this look, a further
        // press could send the text twice or wait for a button that has gone.
        if (await isDone()) return;
        await topButton(page, name).click({ timeout: 2000 });
        presses++;
      }).toPass({ timeout: 40_000 });
      // A notice alone isn't enough: while the button is disabled, the app is still busy. A button
      // that has gone reads as false here and is left to `isDone`.
      const mayGoOn = async () =>
        (await notices()) > before &&
        (await topButton(page, name)
          .isEnabled({ timeout: 100 })
          .catch(() => false));
      const outcome = async () => (await isDone()) || mayGoOn();
      await expect.poll(outcome, { message: `${name}: an outcome`, timeout: 40_000 }).toBe(true);
    }
    if (await ok.isVisible()) await ok.click();
  }

  /** `insist` on something that sends a text: by then it must have arrived. */
  async function send(page: Page, name: string, text: string, isDone: () => Promise<boolean>) {
    await insist(page, name, isDone);
    sent.push(text);
    // Checked at once, since a later arrival would mean that the app claimed success too early. It
    // is soft so that the remaining writers still run and the figures cover them.
    expect.soft(held(text), `${text}: told as done`).toBe(1);
  }

  // Both return a function, because `insist` has to look again after each press. `isVisible`
  // answers at once, without waiting for the target.
  const gone = (target: Locator) => async () => !(await target.isVisible());
  const emptied = (target: Locator) => async () => (await target.inputValue()) === '';

  // The messages are sent one after the other without waiting for delivery, so several can be on
  // their way together. They enter `sent` before the press: unlike the other texts, they count
  // even if the wait for their mark fails.
  async function chat(page: Page, ...texts: string[]) {
    await openRoute(page, 'conversation', { idChat: String(demoChats.pair) });
    for (const text of texts) {
      sent.push(text);
      await field(page, 'Escribe tu mensaje aquí').fill(text);
      await press(page, 'Enviar');
      presses++;
    }
    for (const text of texts) {
      const bubble = page.getByRole('group').filter({ hasText: text });
      await expect(bubble.getByRole('img', { name: /^(Enviado|Leído|Recibido)/ })).toBeVisible({ timeout: 60_000 });
    }
  }

  async function publishActivity(page: Page) {
    await openRoute(page, 'newActivityConfiguration');
    await take(page, /^Seleccionar red/, option(page, 'Casa del Lago'));
    await take(page, /^Seleccionar grupo/, option(page, 'Paisajismo'));
    await press(page, 'Continuar');
    await write(page, 'Texto de la actividad');
    await press(page, 'Adjuntar archivos');
    await pickDocuments(page, { 'fachada-este.txt': '3,20 m' });
    await send(page, 'Publicar', 'Texto de la actividad', gone(button(page, 'Publicar')));
    // `send` has checked only the activity's text. The attachment is added by hand so that the
    // last check looks for it too.
    sent.push('fachada-este');
  }

  async function comment(page: Page) {
    await openRoute(page, 'activities', { idActivity: demoActivities.none });
    await button(card(page, demoActivities.none), 'Responder').click();
    await press(page, 'Continuar');
    await write(page, 'Un comentario');
    await send(page, 'Publicar', 'Un comentario', gone(button(page, 'Publicar')));
  }

  async function makeTask(page: Page) {
    await openRoute(page, 'newTask');
    await take(page, /^Red: /, option(page, 'Casa del Lago'));
    await take(page, /^Grupo: /, option(page, 'Estructura'));
    await field(page, 'Tarea').fill('Una tarea');
    await take(page, 'Cambiar', page.getByRole('dialog').getByRole('checkbox').first());
    await press(page, 'Aceptar');
    // The alert offers to open the task, if that could be read. Else a toast tells, and the screen closes.
    const alert = alertWith(page, 'Tarea creada');
    const closed = gone(button(page, 'Enviar'));
    // Either sign will do, as the alert depends on a further read that may fail.
    await send(page, 'Enviar', 'Una tarea', async () => (await alert.isVisible()) || (await closed()));
    if (await alert.isVisible()) await press(page, 'Volver');
    // A map keeps its order of insertion, so the last key is the task just made; Diego makes none
    // meanwhile. Taking it from the sandbox works whether or not the alert could offer the task.
    await openRoute(page, 'newTask', { task: { idTarea: String([...allTasks(sandbox.world).keys()].at(-1)) } });
    await page.getByRole('tab', { name: 'Discusión' }).last().click();
    const input = field(page, 'Dejar un comentario');
    // This screen stays open after a comment, so the emptied field is the sign of success, not a
    // vanished button. The second text is typed only once the first is done, or it would overwrite
    // it.
    for (const text of ['Primer seguimiento', 'Segundo seguimiento']) {
      await input.fill(text);
      await send(page, 'Publicar', text, emptied(input));
    }
  }

  async function makeEvent(page: Page) {
    // On a day without engagements: the app would ask about an event at the same time.
    await openRoute(page, 'newCalendarEvent', { idTypeCalendar: 1, currentDay: Date.now() + 400 * DAY });
    await field(page, 'Título del evento').fill('Un evento');
    await send(page, 'Enviar', 'Un evento', gone(button(page, 'Enviar')));
  }

  async function fileTicket(page: Page) {
    await openRoute(page, 'newIncidence', { text: 'La impresora' });
    await page.getByRole('alertdialog').getByRole('button').click();
    // The colon tells apart two labels that begin alike: `^Ámbito: ` doesn't match `Ámbito del
    // ticket: `.
    const ask = (label: string) => page.getByRole('button', { name: new RegExp(`^${label}: `) }).click();
    const choose = (name: string) => page.getByRole('radio', { name, exact: true }).click();
    await ask('Ámbito del ticket');
    await press(page, 'Estudio Almendral');
    await ask('Ámbito');
    await choose('Informática');
    await choose('Programas');
    await press(page, 'Aceptar');
    await ask('Clasificación');
    await choose('Urgente');
    await press(page, 'Aceptar');
    await field(page, 'Descripción').fill('Un ticket');
    await send(page, 'Guardar', 'Un ticket', gone(button(page, 'Guardar')));
  }

  async function fillForm(page: Page) {
    await openRoute(page, 'form', { activity: withForm });
    await field(page, 'Responsable').fill('Un responsable');
    await send(page, 'Guardar', 'Un responsable', gone(button(page, 'Guardar')));
  }

  async function sendMessage(page: Page) {
    await openRoute(page, 'newMessage');
    await press(page, 'Destinatarios');
    await narrowPicker(page, 'Irene');
    await page.getByRole('checkbox', { name: /Irene/ }).click();
    await press(page, 'Aceptar');
    await field(page, 'Asunto').fill('Un asunto');
    await write(page, 'Un mensaje interno');
    // The body is what gets counted; the subject isn't among the texts that `heldTexts` gathers.
    await send(page, 'Publicar', 'Un mensaje interno', gone(button(page, 'Publicar')));
  }

  async function invite(page: Page) {
    await openRoute(page, 'newInvitationChat');
    for (const name of ['Correo electrónico', 'Repita el correo electrónico'])
      await page.getByRole('textbox', { name, exact: true }).fill('rosa@example.org');
    // An invitation leaves a mail, which `heldTexts` lists by its recipient. One mail to this
    // address is one arrival.
    await send(page, 'Enviar invitación', 'rosa@example.org', gone(button(page, 'Enviar invitación')));
  }

  async function writeAsMarta() {
    await publishActivity(marta);
    await chat(marta, 'Marta uno', 'Marta dos', 'Marta tres');
    await makeTask(marta);
    await fillForm(marta);
  }

  async function writeAsDiego() {
    await comment(diego);
    await chat(diego, 'Diego uno', 'Diego dos', 'Diego tres');
    await makeEvent(diego);
    await fileTicket(diego);
    await sendMessage(diego);
    await invite(diego);
  }

  try {
    // The two people write at the same time, but each one's steps follow one another, because they
    // share a single page.
    await Promise.all([writeAsMarta(), writeAsDiego()]);
    for (const page of [marta, diego]) await expect(spinners(page)).toHaveCount(0);
    // Filtered rather than counted, so that a failure names the texts that were lost or doubled.
    expect(sent.filter((text) => held(text) !== 1)).toEqual([]);
  } finally {
    // In `finally`, so the seed and figures are printed for a failed run as well. A text held
    // three times still counts as one double.
    const doubles = sent.filter((text) => held(text) > 1).length;
    const losses = sent.filter((text) => held(text) === 0).length;
    const figures = { ...struck, presses, texts: sent.length, doubles, losses };
    console.log(`Bad network, SEED=${seed}: ${JSON.stringify(figures)}`);
  }
});
