/*
 * Checks what becomes of a calendar change when the server's answer goes missing. The table given
 * to `testLostAnswers` names a server method for each change and pairs it with `press`, which
 * makes the action to send, and `held`, which reads what the sandbox has afterwards; most rows
 * also have `open`, the loads that come first. Two tests of their own follow, for an edit that is
 * refused after a lost request and for an event that no agenda shows. All of them share one
 * sandboxed app, and the ids refer to its demo data.
 */
import { testLostAnswers } from '@test/lostAnswers';
import { appOnSandbox } from '@test/sandbox';
import { expect, test } from 'vitest';
import { getActividad } from '@/features/activities/actions/reads';
import { patience } from '@/service/echoes';
import { demoActivities } from '../../../sandbox/features/activities/demoActivities';
import { allEvents } from '../../../sandbox/features/calendar/model';
import * as calendars from './actions/calendars';
import * as events from './actions/events';
import { getParamsToGetEvents } from './CalendarUtils';
import { eventParameters, newDraft, ownerOf } from './components/editor/eventDraft';
import type { CalendarRecord, CalendarsById } from './records';

const app = await appOnSandbox();
const { callAs } = app.sandbox;

const idActividad = demoActivities.six;
const MINE = 1_000_021;
const MADRID = 'Europe/Madrid';
/**
 * Months count from zero here as in `Date.UTC`, so 5 is June, the month in which `event` starts.
 */
const june = getParamsToGetEvents({ year: 2041, month: 5, timeZone: MADRID, numPreviousMonths: 0, numLaterMonths: 0 });
/**
 * The fields after the spread override those of the draft. `titled` finds the event by this very
 * title, so the two must change together.
 */
const event = {
  ...eventParameters(newDraft(undefined, Date.UTC(2041, 5, 3, 10)), 0),
  titulo: 'Replanteo',
  timezone: MADRID,
  idCalendario: MINE,
};

/**
 * Asks the sandbox directly as the regular member instead of reading the app's store, which may
 * not know what was saved. Only truthiness counts in `fits`, so a flag can be returned as it is.
 */
const owned = (fits: (look: CalendarRecord) => unknown) => async () => {
  const answer = await callAs<{ CalendariosPorId: CalendarsById }>('regular', 'calendar_listOwnCalendars');
  return Object.values(answer.CalendariosPorId).filter(fits);
};
const stored = () => [...allEvents(app.sandbox.world).values()];
const titled = async () => stored().filter(({ titulo }) => titulo === 'Replanteo');
/** The regular member's own event of that kind. */
const mine = (repeats: boolean) => {
  // Searched anew at each call, so that `held` sees the present state of the event. A missing
  // event throws here, before an id could be built from `undefined`.
  const found = stored().find((one) => one.idCalendario === MINE && !!one.repeat === repeats);
  if (!found) throw new Error('The demo agenda has none');
  return found;
};

const look = { nombre: 'Obra', color: '#25B174' };
const open = () => [calendars.getOwnCalendars(), events.getEventsCalendars(june)];

testLostAnswers(app, [
  {
    method: 'calendar_addCalendar',
    makes: true,
    open,
    press: () => calendars.addCalendar(look),
    held: owned(() => true),
  },
  {
    method: 'calendar_updateCalendar',
    open,
    press: () => calendars.editCalendar({ ...look, idCalendario: MINE }),
    held: owned(({ nombre }) => nombre === 'Obra'),
  },
  {
    method: 'calendar_delCalendar',
    open,
    // The row lists all calendars afterwards, because a deleted one shows only by its absence.
    press: () => calendars.deleteCalendar({ idCalendario: 1_000_024 }),
    held: owned(() => true),
  },
  {
    method: 'calendar_ocultarCalendario',
    open,
    press: () => calendars.toggleShowCalendar({ idCalendario: MINE, show: false }),
    held: owned(({ oculto }) => oculto),
  },
  { method: 'calendar_addEvent', makes: true, open, press: () => events.addEventCalendar(event), held: titled },
  {
    method: 'calendar_addEvent',
    name: 'before any month has been read',
    makes: true,
    // There is no `open` in this row: the event is sent while the store has no calendars or events
    // to compare with.
    press: () => events.addEventCalendar(event),
    held: titled,
  },
  {
    method: 'calendar_addEvent',
    name: 'a series in another time zone',
    makes: true,
    open,
    // Only the zone's name and the repetition differ from `event`; the start and end are passed on
    // as they were written for Madrid.
    press: () =>
      events.addEventCalendar({
        ...event,
        timezone: 'America/Bogota',
        repeticionFreq: 'SEMANAL',
        repeticionFin: '30/06/2041',
      }),
    held: titled,
  },
  {
    method: 'calendar_addEvent',
    name: 'of a comment, in its group’s calendar',
    makes: true,
    open: () => [getActividad({ idActividad })],
    // Takes the activity from the state that `open` has filled, and its last comment as the owner.
    // `idCalendario: null` must come after both spreads, or `MINE` would stay as the calendar.
    press: ({ activities }) => {
      const activity = activities.activities[idActividad];
      const owner = ownerOf({ activity, comment: activity?.comentarios?.at(-1) }, true);
      return events.addEventCalendar({ ...event, ...owner, idCalendario: null });
    },
    held: titled,
  },
  {
    method: 'calendar_updateEvent',
    open,
    press: () => events.editEventCalendar({ ...event, idEvento: String(mine(false).id) }),
    held: titled,
  },
  {
    method: 'calendar_updateEvent',
    name: 'one of a series',
    open,
    // An occurrence is addressed by the id of its series, an underscore and a number, so series 7
    // would give `7_3`. `soloEsteEvento` confines the change to that one.
    press: () => events.editEventCalendar({ ...event, idEvento: `${mine(true).id}_3`, soloEsteEvento: 1 }),
    held: titled,
  },
  {
    method: 'calendar_delEvent',
    vanishes: true,
    // The order matters: the event is added first, so that there is one with this title to find
    // and delete.
    open: () => [events.addEventCalendar(event), events.getEventsCalendars(june)],
    press: ({ calendars: { mappedEvents } }) =>
      events.deleteEventCalendar({ idEvento: mappedEvents?.find(({ text }) => text === 'Replanteo')?.idEvento ?? '' }),
    held: titled,
  },
  {
    method: 'calendar_delEvent',
    name: 'one of a series',
    open,
    press: () => events.deleteEventCalendar({ idEvento: `${mine(true).id}_3`, soloEsteEvento: 1 }),
    // The series itself remains when one occurrence is deleted, so the number of skipped ones is
    // what tells the change.
    held: async () => mine(true).repeat?.skipped.size,
  },
]);

// Each row gives the test's name, whether the event repeats beforehand, and the fields that the
// edit changes.
test.each([
  ['the series of an event', false, { repeticionFreq: 'SEMANAL', repeticionFin: '30/06/2041' }],
  ['the meeting of an event', false, { idReunion: 1 as const }],
  ['the place of one in a series', true, { ubicacion: 'Muelle', soloEsteEvento: 1 as const }],
])('%s is not saved when it never arrived and is then refused', async (_, repeats, change) => {
  const { sandbox, signIn } = app;
  const { dispatch } = await signIn('regular');
  const before = { ...event, ...(repeats && { repeticionFreq: 'SEMANAL', repeticionFin: '30/06/2041' }) };
  await dispatch(events.addEventCalendar(before));
  // The id is known only once the event has been added. For a series the suffix picks a single
  // occurrence, as `soloEsteEvento` in that row needs.
  const idEvento = `${(await titled())[0]?.id}${repeats ? '_0' : ''}`;
  sandbox.fail('calendar_updateEvent');
  // Limited to one call, this failure plays the request that never arrived; the one set above has
  // no such limit and plays the refusal.
  sandbox.fail('calendar_updateEvent', { http: 502, error: null, times: 1 });
  // The event is still there with its old values, and that must not pass for a successful edit.
  expect(await dispatch(events.editEventCalendar({ ...before, ...change, idEvento }))).toMatchObject({ ok: false });
});

test('an event in a hidden calendar may be there, though no agenda shows it', async () => {
  const { dispatch } = await app.signIn('regular');
  // The agenda is loaded while the calendar still shows; it is hidden only afterwards.
  for (const load of open()) await dispatch<Promise<unknown>>(load);
  await dispatch(calendars.toggleShowCalendar({ idCalendario: MINE, show: false }));
  patience.ms = 50;
  app.sandbox.mutePushes();
  app.sandbox.loseAnswer('calendar_addEvent');
  // With pushes muted and the answer lost, nothing confirms the event, so the result has to admit
  // both outcomes: not `ok`, yet possibly done.
  expect(await dispatch(events.addEventCalendar(event))).toMatchObject({ ok: false, failure: { mayBeDone: true } });
});
