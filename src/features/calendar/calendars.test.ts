/*
 * Drives the calendar actions through the app's store against the sandbox server, and checks what
 * the store then holds or which requests were sent. Usually the regular person watches one month
 * of 2041 while the manager or another device changes something. Pushes are muted where a reading
 * alone has to bring the result. Titles that begin with a star mark the events a test made itself,
 * since the watched list shows no others.
 */
import { appOnSandbox } from '@test/sandbox';
import { expect, test } from 'vitest';
import { demoActivities } from '../../../sandbox/features/activities/demoActivities';
import { allEvents } from '../../../sandbox/features/calendar/model';
import { demoNets } from '../../../sandbox/features/nets/demoNets';
import { getActividad } from '../activities/actions/reads';
import { findActivity } from '../activities/activitiesSlice';
import { addCalendar, deleteCalendar, editCalendar, getFrequencyCalendar, getOwnCalendars } from './actions/calendars';
import { addEventCalendar, getEventByEventId, getEventsCalendars } from './actions/events';
import { chooseGroupCalendars } from './actions/groupCalendars';
import { getParamsToGetEvents } from './CalendarUtils';
import { calendarsSlice } from './calendarsSlice';
import { eventParameters, newDraft, ownerOf } from './components/editor/eventDraft';
import { removeEvent } from './components/event/removeEvent';
import { readEvent } from './openEvent';
import type { MappedCalendarEvent } from './records';

const { sandbox, signIn } = await appOnSandbox();

const MADRID = 'Europe/Madrid';
const COURSES = { nombre: 'Cursos', color: '#000000' };
const PERSONAL = { manager: 1_000_011, regular: 1_000_021 };

/**
 * Months count from zero, so 4 is May, and the window is that one month.
 */
const months = (month: number, timeZone = MADRID, year = 2041) =>
  getParamsToGetEvents({ year, month, timeZone, numPreviousMonths: 0, numLaterMonths: 0 });

/**
 * Date.UTC carries a wall-clock time here: month 4 gives 03/05/2041 10:00, and `timezone` makes
 * that Madrid's hour. `fields` comes last, so a test can replace any of the values.
 */
const event = (titulo: string, month: number, fields: object = {}) => ({
  ...eventParameters(newDraft(undefined, Date.UTC(2041, month, 3, 10)), 0),
  titulo,
  timezone: MADRID,
  idCalendario: PERSONAL.regular,
  marcarReciente: true,
  ...fields,
});

/**
 * Guest 2 is the regular person, so the event shows up in the months that `watching` reads.
 */
const invite = (titulo: string, month: number) =>
  sandbox.callAs<{ idEvento: string }>(
    'manager',
    'calendar_addEvent',
    event(titulo, month, { idCalendario: PERSONAL.manager, invitados: '2' }),
  );

async function watching(month: number, timeZone?: string) {
  const { dispatch, getState } = await signIn('regular');
  await dispatch(getEventsCalendars(months(month, timeZone)));
  // Title and start are joined, so one comparison checks both which events are held and at what
  // hour they show. It is undefined as long as no events have been mapped.
  const held = () =>
    getState().calendars.mappedEvents?.flatMap(({ text, fechaInicioStr }) =>
      text?.startsWith('*') ? `${text} ${fechaInicioStr}` : [],
    );
  return { dispatch, getState, held };
}

test('a month that is read again loses its cancelled events, and other months stay', async () => {
  // With pushes on, the deletion would be told at once, and the second reading of May would have
  // nothing left to remove.
  sandbox.mutePushes();
  const [{ idEvento }] = await Promise.all([invite('*mayo', 4), invite('*junio', 5)]);
  const { dispatch, getState, held } = await watching(4);
  await dispatch(getEventsCalendars(months(5)));
  expect(held()).toHaveLength(2);
  expect(getState().calendars.calendars?.Invitaciones?.idCalendario).toBe('Invitaciones');
  await sandbox.callAs('manager', 'calendar_delEvent', { idEvento });
  // Only May is read again. Its answer replaces May's events, and June's must outlive it although
  // the answer doesn't mention them.
  await dispatch(getEventsCalendars(months(4)));
  expect(held()).toEqual(['*junio 03/06/2041 10:00']);
});

test('an event that cannot be read costs only itself, and is reported', async () => {
  await Promise.all([invite('*una', 4), invite('*otra', 4)]);
  // The reviver visits each value of a copy of the answer, null ones too, hence the `?.`. Only the
  // start of "*una" is spoilt.
  const spoil = (data: unknown) =>
    JSON.parse(JSON.stringify(data), (_, value) =>
      value?.titulo === '*una' ? { ...value, fechaInicioObj: 'mañana' } : value,
    );
  sandbox.alter('calendar_listEvents', spoil);
  const { held } = await watching(4);
  expect(held()).toEqual(['*otra 03/05/2041 10:00']);
  // The report goes out apart from the reading, so it is polled for. The text is that of the
  // RangeError which JavaScript throws when an invalid date is formatted.
  await expect
    .poll(() => sandbox.calls('error_enviarInformeDeError').map(({ params }) => params.errorStr))
    .toEqual(['Invalid time value']);
});

test('every one of several pushes is acted on, and a late answer brings no deleted event back', async () => {
  const { dispatch, held } = await watching(4);
  // Both invitations are made at once, so their pushes come close together, and neither may
  // displace the other.
  const [{ idEvento }] = await Promise.all([invite('*una', 4), invite('*otra', 4)]);
  await expect.poll(held).toHaveLength(2);

  const answer = sandbox.holdAnswer('calendar_listEvents');
  const asked = sandbox.calls('calendar_listEvents').length;
  const reading = dispatch(getEventsCalendars(months(4)));
  // The reading has to be under way before the event is deleted. Otherwise its answer could simply
  // lack the event, and would not be a late one.
  await expect.poll(() => sandbox.calls('calendar_listEvents').length).toBe(asked + 1);
  await sandbox.callAs('manager', 'calendar_delEvent', { idEvento });
  await expect.poll(held).toHaveLength(1);
  // The push has already removed the event when the older answer is let go. `keepPushed` in
  // getEventsCalendars is what has to hold that change against it.
  answer();
  await reading;
  expect(held()).toEqual(['*otra 03/05/2041 10:00']);
});

// Opening and deleting both meet an event that the server no longer has. Each has to end as a
// failure and still take the event out of the month.
test.each([
  ['opened', readEvent],
  ['deleted', (event: MappedCalendarEvent) => removeEvent(event, {})],
])('an event that is gone leaves the month when it is %s, also without pushes', async (_, press) => {
  sandbox.mutePushes();
  const { idEvento } = await invite('*una', 4);
  const { dispatch, getState, held } = await watching(4);
  await sandbox.callAs('manager', 'calendar_delEvent', { idEvento });
  const [event] = getState().calendars.mappedEvents?.filter(({ text }) => text === '*una') ?? [];
  if (event) expect(await dispatch(press(event))).toMatchObject({ ok: false });
  await expect.poll(held).toEqual([]);
});

test('an event never shows at the hour of another zone than its month, also without pushes', async () => {
  sandbox.mutePushes();
  const { dispatch, held } = await watching(4, 'America/Bogota');
  // The months were read in another zone than the person's, so refreshEvent reads the months again
  // instead of the single event.
  const added = await dispatch(addEventCalendar(event('*lejos', 4)));
  // In May Madrid is two hours ahead of UTC and Bogotá five behind, so 10:00 in Madrid is 03:00 in
  // Bogotá.
  await expect.poll(held).toEqual(['*lejos 03/05/2041 03:00']);
  // The single event is read in the person's own zone, hence 10:00. The held one must stay at
  // 03:00, like the rest of its month.
  const read = await dispatch(getEventByEventId({ idEvento: (added.ok && added.data.idEvento) || '' }));
  expect(read).toMatchObject({ data: { fechaInicioStr: '03/05/2041 10:00' } });
  expect(held()).toEqual(['*lejos 03/05/2041 03:00']);
});

test('a new event shows although its own reading gets no answer, also without pushes', async () => {
  sandbox.mutePushes();
  const { dispatch, held } = await watching(4);
  // Only the next reading fails, which is that of the single event after the save. refreshEvent
  // then falls back on reading the months again, and that brings the event.
  sandbox.fail('calendar_listEvents', { http: 502, error: null, times: 1 });
  await dispatch(addEventCalendar(event('*nuevo', 4)));
  await expect.poll(held).toEqual(['*nuevo 03/05/2041 10:00']);
});

test('an all-day event is sent with the day after its last', async () => {
  const { dispatch } = await signIn('regular');
  await dispatch(addEventCalendar(event('Feria', 4, { diaCompleto: 1, fechaFin: '31/05/2041', latitud: 4 })));
  const { params } = sandbox.calls('calendar_addEvent')[0] ?? {};
  // The last day is 31 May, so the day after crosses into June. A latitude without a longitude is
  // left out, because the two are sent only as a pair.
  expect(params).toMatchObject({ fechaFin: '01/06/2041', comprobarColisiones: '1' });
  expect(params).not.toHaveProperty('latitud');
});

test("an event made from a comment shows among that comment's events", async () => {
  const { dispatch, getState } = await signIn('regular');
  const idActividad = demoActivities.sixty;
  // Looks in the store anew on each call, since the comment found before a reading doesn't show
  // what the reading brought.
  const comment = () => findActivity(getState(), idActividad)?.comentarios?.[0];
  await dispatch(getActividad({ idActividad }));
  const owner = ownerOf({ activity: { idActividad }, comment: comment() }, false);
  await dispatch(addEventCalendar(event('Visita', 4, owner)));
  // Saving brings the calendar's events in line, so the activity is read again to see what its
  // comment lists.
  await dispatch(getActividad({ idActividad }));
  expect(comment()?.eventos?.map(({ titulo }) => titulo)).toContain('Visita');
});

test('a catalogue that several screens ask for is read once, and again by the next person', async () => {
  const first = await signIn('regular');
  const answer = sandbox.holdAnswer('calendar_getFreqs');
  // Both are dispatched while the answer is held back, so the second joins the first and the
  // sandbox sees one call.
  const reads = [first.dispatch(getFrequencyCalendar()), first.dispatch(getFrequencyCalendar())];
  await expect.poll(() => sandbox.calls('calendar_getFreqs')).toHaveLength(1);
  // The catalogue's thunk is the same for the whole module, so the manager could join the reading
  // that the regular person began. A second call shows that this doesn't happen, and the first two
  // reads end as failures.
  const next = await signIn('manager');
  const read = next.dispatch(getFrequencyCalendar());
  await expect.poll(() => sandbox.calls('calendar_getFreqs')).toHaveLength(2);
  answer();
  expect(await Promise.all([...reads, read])).toMatchObject([{ ok: false }, { ok: false }, { ok: true }]);
  expect(next.getState().calendars.frequency).not.toHaveLength(0);
});

test('the tasks calendar stays one when it is recoloured', async () => {
  const { dispatch, getState } = await signIn('regular');
  await dispatch(getOwnCalendars());
  await dispatch(editCalendar({ idCalendario: 1_000_022, nombre: 'Tareas', color: '#000000' }));
  // The edit sends no type, so finding it here shows that the held calendar was changed and not
  // replaced.
  expect(getState().calendars.calendars?.[1_000_022]).toMatchObject({
    color: '#000000',
    tipoCalendario: { idTipoCalendario: 2 },
  });
});

test('held events take the new colour of their calendar, but for those with one of their own', async () => {
  const { dispatch, getState } = await watching(4);
  await Promise.all([dispatch(getOwnCalendars()), dispatch(addEventCalendar(event('*nuevo', 4)))]);
  const colors = () =>
    getState().calendars.mappedEvents?.flatMap(({ text, color }) => (text?.startsWith('*') ? [color] : []));
  // The event has no colour of its own yet and shows that of its calendar.
  await expect.poll(colors).toEqual(['#1479bb']);
  const repaint = (color: string) =>
    dispatch(editCalendar({ idCalendario: PERSONAL.regular, nombre: 'Personal', color }));
  await repaint('#32cd32');
  expect(colors()).toEqual(['#32cd32']);
  // Writes straight into the sandbox's data, so the store learns of the event's own colour only
  // through the reading that follows. After that, repainting the calendar must leave the event as
  // it is.
  for (const one of allEvents(sandbox.world).values()) if (one.titulo === '*nuevo') one.color = '#daa520';
  await dispatch(getEventsCalendars(months(4)));
  await repaint('#000000');
  expect(colors()).toEqual(['#daa520']);
});

test('a deleted calendar takes its events along, also those that the person takes part in', async () => {
  sandbox.mutePushes();
  const { dispatch, held } = await watching(4);
  const idCalendario = 1_000_024;
  await dispatch(getOwnCalendars());
  // The person is also a guest who accepts, which must not keep the event in the month once its
  // calendar is deleted.
  await dispatch(addEventCalendar(event('*clase', 4, { idCalendario, invitados: '2', aceptarInvitacionPropia: true })));
  await expect.poll(held).toHaveLength(1);
  await dispatch(deleteCalendar({ idCalendario }));
  expect(held()).toEqual([]);
});

test('a calendar that was deleted on another device goes with its events, and one just made stays', async () => {
  const { dispatch, getState, held } = await watching(4);
  const names = () => Object.values(getState().calendars.calendars ?? {}).map(({ nombre }) => nombre);
  await dispatch(addCalendar({ nombre: 'Ensayos', color: '#32cd32' }));
  const rehearsals = Object.values(getState().calendars.calendars ?? {}).find(({ nombre }) => nombre === 'Ensayos');
  const idCalendario = rehearsals?.idCalendario;
  await dispatch(addEventCalendar(event('*ensayo', 4, { idCalendario })));
  await expect.poll(held).toHaveLength(1);
  // The sandbox is called directly, as another device would, so this store gets no action of its
  // own for the deletion.
  await sandbox.callAs('regular', 'calendar_delCalendar', { idCalendario });

  const answer = sandbox.holdAnswer('calendar_listOwnCalendars');
  const late = dispatch(getOwnCalendars());
  // addCalendar has already read the list once, so more than one call means that the late reading
  // has gone out.
  await expect.poll(() => sandbox.calls('calendar_listOwnCalendars').length).toBeGreaterThan(1);
  const made = await sandbox.callAs<{ idCalendario: string }>('regular', 'calendar_addCalendar', COURSES);
  // "Cursos" is added while the older list is still on its way. That list lacks both calendars:
  // "Ensayos" has to go because it was deleted, "Cursos" has to stay because it was added after
  // the reading began.
  dispatch(calendarsSlice.actions.CALENDARS_ADD_CALENDAR({ ...COURSES, ...made }));
  answer();
  await late;
  expect(held()).toEqual([]);
  expect(names()).not.toContain('Ensayos');
  expect(names()).toContain('Cursos');
});

test('a chosen group calendar gets its events, and one refusal among the changes is a failure', async () => {
  const { dispatch, getState } = await signIn('regular');
  // The months around today are read here, not those of 2041, because the group's demo event is
  // expected among them.
  const today = new Date();
  await dispatch(getOwnCalendars());
  await dispatch(
    getEventsCalendars(
      getParamsToGetEvents({
        year: today.getFullYear(),
        month: today.getMonth(),
        numPreviousMonths: 1,
        numLaterMonths: 1,
      }),
    ),
  );
  // Hiding group 2 fails once while showing group 4 succeeds, so the outcome is a failure and yet
  // the events are read again.
  sandbox.fail('calendar_ocultarCalendario', { times: 1 });
  const choose = () => dispatch(chooseGroupCalendars(demoNets.lake, { 2: false, 4: true }));
  expect(await choose()).toMatchObject({ ok: false });
  await expect
    .poll(() => getState().calendars.mappedEvents?.map(({ text }) => text))
    .toContain('Cálculo de la cubierta');
  expect(await choose()).toMatchObject({ ok: true });
  // The second choice finds group 4 shown and has only group 2 left to hide, so the group's
  // calendars were fetched just once.
  expect(sandbox.calls('calendar_listCalendarRedGrupo')).toHaveLength(1);
});
