/*
 * Takes the calendar from creating events to importing, reporting and alarms, with the sandbox
 * acting as server and as the other people involved. Most tests begin in `openCalendar`, which
 * fixes the date, or in `openRoute` when the date is of no matter. Changes from elsewhere are made
 * by editing the sandbox's event directly; the page learns of them only by a push, a new
 * connection or another read. Where pushes are muted or reads fail, the tests check that the page
 * still ends up right or says that it couldn't load.
 */
import type { Locator, Page } from '@playwright/test';
import { DAY } from '../sandbox/core/clock';
import { DEMO_PASSWORD } from '../sandbox/directory/accounts';
import { demoActivities } from '../sandbox/features/activities/demoActivities';
import { soundAlarm } from '../sandbox/features/calendar/events';
import { allEvents, type Event, firstOccurrence } from '../sandbox/features/calendar/model';
import { expect, signIn, test } from './support/fixtures';
import { narrowPicker, press, select } from './support/presses';
import { openRoute } from './support/walk';

/** A Monday, far from the demo's own events but for those that repeat. */
const NOW = new Date('2041-05-06T10:00:00+02:00');
const JOAO = 27;

// Written hours depend on it: `NOW` is 10:00 in Madrid and 09:00 in Lisbon.
test.use({ timezoneId: 'Europe/Madrid' });

async function openCalendar(page: Page, who: Parameters<typeof signIn>[1] = 'secondFactor') {
  // Set before signing in, so the app starts on this date. The clock still runs on from there,
  // which is why hours are matched as `10:0`, good for 10:00 to 10:09.
  await page.clock.setSystemTime(NOW);
  await signIn(page, who);
  await openRoute(page, 'calendar');
  await expect(page.getByRole('heading', { name: 'Eventos de hoy' })).toBeVisible();
}

/**
 * The comma and space keep day 7 from also matching 27. Only days of May can be found this way.
 */
const day = (page: Page, date: number) => page.getByRole('radio', { name: new RegExp(`, ${date} de mayo`) });
const card = (page: Page, name: string) => page.getByRole('button', { name });
const title = (page: Page) => page.getByRole('textbox', { name: 'Título del evento' });

// The same story twice. Without pushes, the phone that makes the changes must still show them by
// itself, and the other phone's updates aren't checked.
for (const pushes of [true, false]) {
  test(`a weekly event is created, answered in another zone, changed from one day on and cancelled, ${pushes ? 'with' : 'without'} pushes`, async ({
    page,
    sandbox,
    newPhone,
  }) => {
    test.slow();
    if (!pushes) {
      sandbox.mutePushes();
      sandbox.shortenLists();
    }
    await openCalendar(page);
    await press(page, 'Nuevo evento');
    await title(page).fill('Comité');
    await select(page, '¿Repetir', 'Semanalmente');
    // Weekly from Monday the 6th until the 27th gives four occurrences: 6, 13, 20 and 27 May. The
    // later steps rely on these days.
    await press(page, /^Hasta/);
    await page
      .getByRole('dialog')
      .getByRole('radio', { name: /^27 de mayo/ })
      .click();
    await press(page, 'Aceptar');

    await page.getByRole('tab', { name: 'Invitados' }).click();
    await press(page, 'Seleccionar integrantes');
    await narrowPicker(page, 'Teixeira');
    await page.getByRole('checkbox', { name: /João/ }).click();
    await press(page, 'Aceptar');

    await page.getByRole('tab', { name: 'Avisos' }).click();
    await page.getByRole('switch', { name: 'Avisos' }).click();
    await select(page, 'Método', 'Email');
    await select(page, 'Cantidad', '2');
    await select(page, 'Unidad', 'horas');
    await press(page, 'Enviar');
    await expect(card(page, 'Comité, 10:0')).toBeVisible();

    // The newest key is the event just sent. João accepts through the server, without a screen of
    // his own, so the answer must reach the first phone from there.
    const idEvento = [...allEvents(sandbox.world).keys()].at(-1);
    await sandbox.callAs(JOAO, 'calendar_aceptarInvitacionAEvento', { idEvento });
    const lisbon = await newPhone();
    await openCalendar(lisbon, JOAO);
    await expect(card(lisbon, 'Comité, 09:0')).toBeVisible();

    // Edited while the month shows another zone, it keeps its hour.
    await press(page, 'Panel lateral');
    await page.getByRole('checkbox', { name: 'Europe/Madrid' }).click();
    await narrowPicker(page, 'Lisbon');
    await page.getByRole('radio', { name: 'Europe/Lisbon' }).click();
    await day(page, 20).click();
    await card(page, 'Comité').click();
    await expect(page.getByText('Email (2 horas antes)')).toBeVisible();
    await expect(page.getByRole('img', { name: /João.*aceptada/ }).filter({ visible: true })).toBeVisible();
    await press(page, 'Editar');
    await title(page).fill('Consejo');
    await press(page, 'Enviar');
    // Splits the series: the 6th and 13th remain `Comité`, the 20th and 27th become `Consejo`.
    await press(page, 'Cambiar este evento y los siguientes');
    await expect(card(page, 'Consejo, 09:0')).toBeVisible();
    // Only the title was edited, yet the reminder, the repetition and the guest must be sent along
    // unchanged. The 2 hours by email chosen earlier appear as `EMAIL:H:2`.
    expect(sandbox.calls('calendar_updateEvent')[0]?.params).toMatchObject({
      avisos: 'EMAIL:H:2',
      repeticionFreq: 'SEMANAL',
      invitados: String(JOAO),
    });

    if (pushes) {
      // João's phone isn't reloaded, so the new title can only have reached it by itself.
      await day(lisbon, 27).click();
      await expect(card(lisbon, 'Consejo')).toBeVisible();
    }
    await card(page, 'Consejo').click();
    await press(page, 'Opciones');
    await page.getByRole('menuitem', { name: 'Eliminar' }).click();
    await press(page, 'Borrar este evento y los siguientes');
    await expect(page.getByText('No hay eventos')).toBeVisible();
    // The 20th is already empty; the 27th shows that the following occurrence went too, and the
    // 13th that the earlier ones stayed.
    await expect(day(page, 27)).not.toHaveAccessibleName(/Eventos/);
    await expect(day(page, 13)).toHaveAccessibleName(/Eventos/);
    if (pushes) await expect(card(lisbon, 'Consejo')).toBeHidden();
  });
}

test('nothing else can be asked of an event while its editor is on the way', async ({ page, sandbox }) => {
  await signIn(page);
  await openRoute(page, 'calendar');
  await card(page, 'Revisión de la semana').click();
  // Held after the event is open, so what waits is the read that `Editar` asks for.
  const release = sandbox.holdAnswer('calendar_listEvents');
  await press(page, 'Editar');
  // A deletion, once confirmed, would be dropped without a word.
  await expect(page.getByRole('button', { name: 'Opciones' }).last()).toBeDisabled();
  release();
  await expect(title(page)).toHaveValue('Revisión de la semana');
});

test('a long link wraps in an event and on its card', async ({ page, sandbox }) => {
  // The repeated word gives 26 letters in a row without a space or hyphen, so the line has no
  // ordinary place to break.
  const link = `https://salas.example.com/${'ReunionDeObra'.repeat(2)}`;
  const own = [...allEvents(sandbox.world).values()].find(({ titulo }) => titulo === 'Revisión de la semana');
  // Changed in the sandbox before signing in, so the page reads the long text at its first load.
  // The owner then signs in, whoever that is in the demo data.
  if (own) Object.assign(own, { titulo: link, descripcion: link });
  await signIn(page, own?.idPersona);
  await openRoute(page, 'calendar');
  const rightOf = (part: Locator) => part.evaluate((element) => element.getBoundingClientRect().right);
  const lines = card(page, link).getByText(link);
  // The first and last match are both measured, as the card may show the link more than once. Text
  // that didn't wrap would end beyond the card's right edge.
  for (const line of [lines.first(), lines.last()])
    expect(await rightOf(line)).toBeLessThan(await rightOf(card(page, link)));
  await card(page, link).click();
  await expect(page.getByRole('heading', { name: link })).toBeInViewport({ ratio: 1 });
});

test('a saved event that could not be read is not silently missing', async ({ page, sandbox }) => {
  await openCalendar(page);
  // With pushes on, the saved event might reach the page that way and hide the failed read.
  sandbox.mutePushes();
  await press(page, 'Nuevo evento');
  await title(page).fill('Visita');
  // Set once the calendar has loaded. Saving still works and only the read that follows fails, so
  // the event exists on the server but not on the screen.
  const lift = sandbox.fail('calendar_listEvents', { http: 502, error: null });
  await press(page, 'Enviar');
  await expect(page.getByText('No se han podido cargar los eventos')).toBeVisible();
  await press(page, 'Volver a intentar');
  // The first retry meets the same failure, and the message must still be there after it. Only
  // after `lift` can a retry bring the event.
  await expect(page.getByText('No se han podido cargar los eventos')).toBeVisible();
  lift();
  await press(page, 'Volver a intentar');
  await expect(card(page, 'Visita')).toBeVisible();
  await expect(page.getByText('No se han podido cargar los eventos')).toBeHidden();
});

test("a turned phone reaches the month's last week", async ({ page }) => {
  await page.setViewportSize({ width: 640, height: 360 });
  await openCalendar(page);
  // The wheel scrolls whatever lies under the mouse, so the pointer must be over the month first.
  await day(page, 20).hover();
  await page.mouse.wheel(0, 400);
  // In weeks that begin on Monday, the sixth row runs from 3 to 9 June, so this is the last day of
  // a six-row month. The ratio of 1 asks for the whole cell.
  await expect(page.getByRole('radio', { name: /, 9 de junio/ })).toBeInViewport({ ratio: 1 });
});

test('an open event shows what was changed elsewhere, also while the phone was away', async ({ page, sandbox }) => {
  await openCalendar(page);
  await press(page, 'Nuevo evento');
  await title(page).fill('Visita');
  await press(page, 'Enviar');
  await card(page, 'Visita').click();
  const event = [...allEvents(sandbox.world).values()].find(({ titulo }) => titulo === 'Visita') as Event;
  const data = { idCalendario: event.idCalendario, idEvento: firstOccurrence(event).idEvento, recurrente: false };
  const tell = () => sandbox.push('secondFactor', { tipo: 'calendar', subtipo: 'updateEvent', data });
  // Two ways to learn of a change: `Aplazada` is announced by a push, while `Anulada` comes
  // without one and must be read again after the connection drops. The title is changed before
  // either, or the page would read the old one.
  for (const [titulo, hear] of Object.entries({ Aplazada: tell, Anulada: () => sandbox.dropSockets('server') })) {
    event.titulo = titulo;
    hear();
    await expect(page.getByRole('heading', { name: titulo })).toBeVisible();
  }
  sandbox.push('secondFactor', { tipo: 'calendar', subtipo: 'deleteEvent', data });
  // One match is left: the card has gone from the calendar, while the open event keeps its
  // heading. The sandbox's own record isn't deleted; the push alone causes this.
  await expect(page.getByText('Anulada')).toHaveCount(1);
  await expect(page.getByRole('heading', { name: 'Anulada' })).toBeVisible();
});

test('an open event follows its move to another day, also in a month that shows another time zone', async ({
  page,
  sandbox,
}) => {
  await openCalendar(page);
  await press(page, 'Nuevo evento');
  await title(page).fill('Visita');
  await press(page, 'Enviar');
  await press(page, 'Panel lateral');
  await page.getByRole('checkbox', { name: 'Europe/Madrid' }).click();
  await narrowPicker(page, 'Lisbon');
  await page.getByRole('radio', { name: 'Europe/Lisbon' }).click();
  await card(page, 'Visita, 09:0').click();
  const event = [...allEvents(sandbox.world).values()].find(({ titulo }) => titulo === 'Visita') as Event;
  // Start and end move together, so the length stays. From the 6th, three days lead to the 9th,
  // and the hour remains 09:00 because the month is shown in Lisbon's time.
  event.start += 3 * DAY;
  event.end += 3 * DAY;
  const data = { idCalendario: event.idCalendario, idEvento: firstOccurrence(event).idEvento, recurrente: false };
  sandbox.push('secondFactor', { tipo: 'calendar', subtipo: 'updateEvent', data });
  await expect(page.getByText(/^09 may 2041 \(09:0/)).toBeVisible();
});

test('what an event is repeated and announced by can be asked for again where it did not come', async ({
  page,
  sandbox,
}) => {
  // Failed before signing in, so neither list can have been read earlier.
  const lifts = ['calendar_getFreqs', 'calendar_getUnidades'].map((method) =>
    sandbox.fail(method, { http: 502, error: null }),
  );
  await signIn(page);
  await openRoute(page, 'newCalendarEvent', { idTypeCalendar: 1 });
  const retry = page.getByRole('button', { name: 'Volver a intentar' });
  await expect(retry).toBeVisible();
  for (const lift of lifts) lift();
  await retry.click();
  await select(page, '¿Repetir', 'Semanalmente');
  await page.getByRole('tab', { name: 'Avisos' }).click();
  await page.getByRole('switch', { name: 'Avisos' }).click();
  // The same locator now finds the button on the `Avisos` tab. That list has its own retry, which
  // must be pressed although the failure is already lifted.
  await retry.click();
  await select(page, 'Unidad', 'horas');
});

test("an activity's event keeps what was typed through a failure and a collision, and then shows in its list", async ({
  page,
  sandbox,
}) => {
  await signIn(page, 'manager');
  const [activity] = await sandbox.callAs<unknown[]>('manager', 'actividades_getActividadesDeIdsActividades', {
    idsActividades: demoActivities.two,
    cerradas: true,
  });
  await openRoute(page, 'calendarEventsActivity', { activity });
  // Worked out once for both events, so that the second falls on the first and causes the
  // collision.
  const farOff = new Date(Date.now() + 400 * 86_400_000);
  for (const titulo of ['Primero', 'Segundo']) {
    await openRoute(page, 'newCalendarEvent', { idTypeCalendar: 3, activity, currentDay: farOff });
    await title(page).fill(titulo);
    // A title alone isn't enough to send; the calendar is chosen next.
    await expect(page.getByRole('button', { name: 'Enviar' })).toBeDisabled();
    await select(page, 'Calendario', 'Compartido de grupo');
    await page.getByRole('tab', { name: 'Invitados' }).click();
    await page.getByRole('switch', { name: /^Incluirme/ }).click();
    if (titulo === 'Segundo') {
      // Fails a single time, so the next `Enviar` reaches the server with what was typed before.
      // Leaving and choosing `Seguir editando` in between must not lose it. The second answer is
      // the collision, which names `Primero`.
      sandbox.blowUp('calendar_addEvent', { times: 1 });
      await press(page, 'Enviar');
      await expect(page.getByText('Se ha producido un error')).toBeVisible();
      await press(page, 'Volver');
      await press(page, 'Seguir editando');
      await press(page, 'Enviar');
      await expect(page.getByText('- Primero')).toBeVisible();
    }
    await press(page, titulo === 'Primero' ? 'Enviar' : 'Crear el evento de todos modos');
    await expect(card(page, `${titulo}, `)).toBeVisible();
  }
  await card(page, 'Primero').click();
  await press(page, 'Opciones');
  await page.getByRole('menuitem', { name: 'Eliminar' }).click();
  await press(page, 'Eliminar');
  // Two events were made and one deleted, so the list counts 1.
  await expect(page.getByRole('heading', { name: 'Eventos: 1' })).toBeVisible();
});

/**
 * The first event is at 09:00 in New York, which in May is 13:00 UTC and 15:00 in Madrid. Its
 * title is folded: the first space after the line break belongs to the folding and the second to
 * the text, which gives `Nueva York`. The other event has a date without an hour and no end. The
 * format wants CRLF line ends, hence the replacement.
 */
const EXPORTED = `BEGIN:VCALENDAR
PRODID:-//Example//Agenda 7//EN
VERSION:2.0
BEGIN:VEVENT
UID:1@example.org
DTSTART;TZID=America/New_York:20410506T090000
DTEND;TZID=America/New_York:20410506T100000
SUMMARY:Llamada con Nueva
  York
BEGIN:VALARM
ACTION:DISPLAY
TRIGGER:-PT10M
END:VALARM
END:VEVENT
BEGIN:VEVENT
UID:2@example.org
DTSTART;VALUE=DATE:20410507
SUMMARY:Festivo
END:VEVENT
END:VCALENDAR
`.replaceAll('\n', '\r\n');

test('a calendar is made, filled from a file and deleted; a file that is no calendar is turned down', async ({
  page,
}) => {
  async function importFile(content: string) {
    await press(page, 'Panel lateral');
    await press(page, 'Importar un fichero ICS');
    // The wait has to start before the press, or the chooser could open unnoticed. The colon in
    // the name tells this button from the menu entry pressed before it.
    const [chooser] = await Promise.all([page.waitForEvent('filechooser'), press(page, /^Importar un fichero ICS:/)]);
    await chooser.setFiles({ name: 'agenda.ics', mimeType: 'text/calendar', buffer: Buffer.from(content) });
  }
  await openCalendar(page);
  await press(page, 'Panel lateral');
  await press(page, 'Crear calendario');
  await page.getByRole('textbox', { name: 'Nombre del calendario' }).fill('Viajes');
  await press(page, 'Guardar');

  // Name and type both claim a calendar, so it is the content that must be turned down.
  await importFile('%PDF-1.4');
  await expect(page.getByText('No se ha podido leer el fichero')).toBeVisible();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Volver' }).click();

  await importFile(EXPORTED);
  await expect(page.getByText('06/05/2041 15:00 - 06/05/2041 16:00')).toBeVisible();
  await select(page, 'Calendario', 'Viajes');
  await press(page, 'Añadir');
  await expect(page.getByText('Se han creado 2 eventos')).toBeVisible();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Calendario' }).click();
  const imported = page.getByText('Llamada con Nueva York');
  await expect(imported).toBeVisible();

  await press(page, 'Panel lateral');
  // Unticking hides the calendar's events without deleting them; the deletion follows and asks for
  // the password.
  await page.getByRole('checkbox', { name: 'Viajes' }).click();
  await expect(imported).toHaveCount(0);
  await press(page, 'Editar: Viajes');
  await press(page, 'Eliminar calendario');
  await press(page, 'Aceptar');
  await page.getByRole('textbox', { name: /contraseña/i }).fill(DEMO_PASSWORD);
  await press(page, 'Aceptar');
  await press(page, 'Panel lateral');
  // Waits until the panel lists its calendars. Without this, the absence of `Viajes` would also
  // hold for a panel that is still empty.
  await expect(page.getByRole('checkbox', { name: 'Personal' })).toBeVisible();
  await expect(page.getByRole('checkbox', { name: 'Viajes' })).toHaveCount(0);
});

test('a report is announced and opened, an error is not taken for one, and an alarm shows its notice', async ({
  page,
  sandbox,
}) => {
  await signIn(page, 'manager');
  await openRoute(page, 'calendarReportForm', { selectedCalendars: { Invitaciones: {}, 1000011: { selected: true } } });
  await select(page, 'Filtro', 'Sólo aceptados');
  await select(page, 'Valor', 'No');
  await press(page, 'Añadir');
  await press(page, 'Solicitar');
  await press(page, 'Entendido');
  // The latest call is taken, since the calendar reads its events through the same method.
  // Choosing `No` must send an explicit `false`, not leave the filter out.
  expect(sandbox.calls('calendar_listEvents').at(-1)?.params).toMatchObject({
    soloAceptados: false,
    idsCalendariosNoSeleccionados: '-1',
  });

  await press(page, /^Descargar informe/);
  // An error that arrives with status 200, so the status can't give it away. It happens once, and
  // the second press gets the report.
  sandbox.fail('calendar_descargarInforme', { http: 200, times: 1 });
  await press(page, /^informe-/);
  await press(page, 'Aceptar');
  await press(page, /^informe-/);
  // The list must hold this one name; an error opened as if it were the file would add another
  // entry.
  await expect.poll(() => page.evaluate(() => window.quelva.openFile?.opened)).toEqual(['Informe_Eventos.xlsx']);

  const [event] = allEvents(sandbox.world).values();
  // Set off on the server's side, so the notice has to reach the page from there. It is looked for
  // in the serialised list, wherever the title stands in it.
  if (event) soundAlarm(sandbox.world, firstOccurrence(event));
  await expect
    .poll(() => page.evaluate(() => JSON.stringify(window.quelva.notices.shown)))
    .toContain('Reunión de equipo');
});
