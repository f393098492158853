/*
 * Checks chronometers from the server calls to the names and sections that are shown. The tests
 * that call the server use a sandbox with its own demo records, which the ids below refer to; they
 * hold answers, mute pushes and make methods fail, so that late answers and refusals come at a
 * chosen moment. One test feeds messages straight to the push handler under fake timers, and the
 * last ones call the helpers for sections and names with plain data.
 */
import { appOnSandbox } from '@test/sandbox';
import { expect, test, vi } from 'vitest';
import * as alerts from '@/components/ui/overlays/showAlert';
import type { AppStore } from '@/core/store/store';
import { leaveSession } from '@/service/leaveSession';
import { addTimeInterval, getTimes, getTimesByView, runTime, stopTimesActives } from './actions';
import type { ChronometerRecord, TimesView } from './records';
import { manageTimesMessages } from './socket';
import { startMeasuring } from './startMeasuring';
import { generateTimeName } from './TimesUtils';
import { timeSections } from './timeSections';
import { runningTimeOf, runningTimes } from './timesSlice';

// Alerts and names are compared as Spanish text, so the language must not depend on the machine.
// Vitest hoists this call above the imports, so the app loads with the mock in place.
vi.mock('@/platform/languages', () => ({ preferredLanguages: () => ['es'] }));

const { sandbox, signIn } = await appOnSandbox();

const USE = 'tiempo_usarCronometro';
/**
 * With no arguments this reads the first page of the person's own list. No screen is left here, so
 * the reading is wanted throughout.
 */
const list = (view: TimesView = {}, mark?: number) => getTimesByView({ mark, stillWanted: () => true }, view);
const running = ({ getState }: AppStore) => runningTimes(getState()).map(({ idCronometro }) => idCronometro);
const lastParams = (method: string) => sandbox.calls(method).at(-1)?.params;

test("a colleague's chronometer is nobody else's, and a task is not the activity with its number", async () => {
  const store = await signIn('manager');
  await store.dispatch(list({ idActividad: 2, allUsers: true }));
  // The colleague's record is held and active, yet `runningTimes` does not count it.
  expect(store.getState().times.timesObj[201]?.activo).toBe(true);
  expect(running(store)).toEqual([]);

  await store.dispatch(startMeasuring({ activity: { idActividad: 2 } }));
  const of = (measured: Parameters<typeof runningTimeOf>[1]) => runningTimeOf(store.getState(), measured)?.idCronometro;
  // The number 2 is asked for as an activity, as a task and as the activity of a comment. Only the
  // first finds chronometer 3.
  expect([of({ idActividad: 2 }), of({ idTarea: 2 }), of({ idActividad: 2, idComentario: '2:1' })]).toEqual([
    3,
    undefined,
    undefined,
  ]);
  // The person already had a chronometer for the activity, so none was added. None of the person's
  // own was running, so there was nothing to ask and no `stopOthers` to send.
  expect(sandbox.calls('tiempo_addCronometro')).toEqual([]);
  expect(lastParams(USE)).not.toHaveProperty('stopOthers');
});

test('one that was stopped elsewhere, unheard, stops with the next reading of the running ones', async () => {
  const store = await signIn('manager');
  // Without pushes, the stop can show only by the chronometer's absence from the second reading.
  sandbox.mutePushes();
  await store.dispatch(getTimes({ activos: true }));
  const [stopped, other] = running(store);
  await sandbox.callAs('manager', USE, { idCronometro: stopped, stop: true });
  await store.dispatch(getTimes({ activos: true }));
  expect(running(store)).toEqual([other]);
});

// Each row has the index of the pressed button, how many run afterwards and the `stopOthers` that
// was sent. Two run at first: keeping them gives 3, stopping them leaves the new one, and
// cancelling leaves 2 with no call made.
test.each([
  ['keeps them', 0, 3, 0],
  ['stops them, also without pushes', 1, 1, '1'],
  ['cancels', 2, 2, undefined],
])('with two running, a new one asks, and the person %s', async (_, pressed, count, stopOthers) => {
  const store = await signIn('manager');
  sandbox.mutePushes();
  const asked = vi.spyOn(alerts, 'showAlert').mockResolvedValueOnce(pressed);
  await store.dispatch(getTimes({ activos: true }));
  await store.dispatch(startMeasuring({ activity: { idActividad: 3, titulo: 'Planos' } }));
  expect(asked.mock.lastCall?.[1]).toMatch(/^Tienes 2 cronómetros .* \n ¿Qué/);
  expect(running(store)).toHaveLength(count);
  expect(lastParams(USE)?.stopOthers).toBe(stopOthers);
  // The activity has no network, so the place is empty and the name ends in a space. On
  // cancelling, no chronometer is added.
  expect(lastParams('tiempo_addCronometro')?.nombre).toBe(pressed < 2 ? 'Actividad "Planos", red ' : undefined);
});

test('one that is started before the late answer that the others were stopped goes on', async () => {
  const store = await signIn('manager');
  await store.dispatch(list());
  // Only the answer for 3 is held, so the start of 5 can finish in between.
  const answer = sandbox.holdAnswer(USE, { when: ({ idCronometro }) => Number(idCronometro) === 3 });
  const first = store.dispatch(runTime({ idCronometro: 3, start: true, stopOthers: 1 }));
  await expect.poll(() => sandbox.calls(USE)).toHaveLength(1);
  await store.dispatch(runTime({ idCronometro: 5, start: true, stopOthers: 0 }));
  answer();
  await first;
  // The late answer stops those that were running when 3 was started, and 5 was not yet one of
  // them.
  expect(running(store)).toEqual([3, 5]);
});

test('one that is stopped while the running ones are read stays stopped', async () => {
  const store = await signIn('manager');
  await store.dispatch(getTimes({ activos: true }));
  const [first = 0, ...others] = running(store);
  const release = sandbox.holdAnswer('tiempo_getCronometros', { times: 1 });
  const reading = store.dispatch(getTimes({ activos: true }));
  // The reading must have been sent before the stop, so that its answer can still list the
  // chronometer as running.
  await expect.poll(() => sandbox.calls('tiempo_getCronometros')).toHaveLength(2);
  // The stop's own answer is held as well and pushes are muted, so only the change shown locally
  // can keep the chronometer stopped when the reading is released.
  const answer = sandbox.holdAnswer(USE);
  sandbox.mutePushes();
  const stopping = store.dispatch(runTime({ idCronometro: first, stop: true }));
  release();
  await reading;
  expect(running(store)).toEqual(others);
  answer();
  await stopping;
});

test('a start shows at once, and a refusal puts back the record as it was', async () => {
  const { dispatch, getState } = await signIn('manager');
  await dispatch(list());
  const before = getState().times.timesObj[3];
  sandbox.fail(USE);
  const outcome = dispatch(runTime({ idCronometro: 3, start: true }));
  // Checked before the outcome is awaited. A precision of -4 allows a difference of up to 5,000
  // ms.
  expect(getState().times.timesObj[3]).toMatchObject({ activo: true, startedAt: expect.closeTo(Date.now(), -4) });
  await outcome;
  // `toEqual` ignores undefined properties, so fields that the undo writes back as undefined do
  // not count as a difference.
  expect(getState().times.timesObj[3]).toEqual(before);
});

test("the home's reading leaves the pages of an open list, and stopping all counts the runs without pushes", async () => {
  const store = await signIn('manager');
  sandbox.mutePushes();
  await store.dispatch(list());
  await store.dispatch(list({}, 20));
  await store.dispatch(getTimes({ activos: true }));
  // Two pages make 40 records. The reading of the running ones must not cut the list down to them.
  expect(store.getState().times.times).toHaveLength(40);

  const duration = () => store.getState().times.timesObj[1]?.duration ?? 0;
  const before = duration();
  await store.dispatch(stopTimesActives());
  expect(running(store)).toEqual([]);
  // The run of 25 minutes is 1,500 s, and a precision of -2 leaves a margin of 50 s for the time
  // the test takes.
  expect(duration() - before).toBeCloseTo(25 * 60, -2);
});

test("an interval added on another device arrives with the chronometer's new total", async () => {
  const { dispatch, getState } = await signIn('manager');
  await dispatch(list());
  // The same half hour is added twice, here and elsewhere. Two make 3,600 s, a total that is
  // reached only once the second has been pushed.
  const span = { idCronometro: 61, startedAt: '05/03/2026 09:00:00', stoppedAt: '05/03/2026 09:30:00' };
  await dispatch(addTimeInterval(span));
  await sandbox.callAs('manager', 'tiempo_addIntervalCronometro', span);
  await expect.poll(() => getState().times.timesObj[61]?.duration).toBe(3600);
});

test('starts wait for the end of their burst, lose to a later event, and end with the session', async () => {
  const store = await signIn('manager');
  vi.useFakeTimers();
  const hear = (subtipo: string, cronometro: ChronometerRecord) =>
    manageTimesMessages({ tipo: 'tiempo', subtipo, data: { cronometro } }, store.getState(), store.dispatch);
  // Each start comes 200 ms after the one before and prolongs the wait. After the third, 200 ms
  // pass in the loop and 50 more below; at 250 ms the waiting starts take effect.
  for (const idCronometro of [1, 2, 3]) {
    hear('usarCronometro', { idCronometro, activo: true });
    vi.advanceTimersByTime(200);
  }
  // Newer than the waiting start of 2, so that start is dropped and 2 is missing from the result.
  hear('addIntervalCronometro', { idCronometro: 2, activo: false });
  expect(running(store)).toEqual([]);
  vi.advanceTimersByTime(50);
  expect(running(store)).toEqual([1, 3]);

  hear('usarCronometro', { idCronometro: 4, activo: true });
  // The start of 4 is still waiting when the session ends and never takes effect. That of 5 is
  // heard afterwards and comes through after its own 250 ms.
  leaveSession('switch');
  hear('usarCronometro', { idCronometro: 5, activo: true });
  vi.advanceTimersByTime(250);
  expect(running(store)).toEqual([1, 3, 5]);
});

test('the running ones lead, and days follow as the list first names them', () => {
  // Months count from 0, so 2 is March, the month of the text date below.
  const at = (date: number, hour: number) => new Date(2026, 2, date, hour).getTime();
  const stopped = (idCronometro: number, time: number | string) => ({
    idCronometro,
    lastActivity: time,
    lastStopAt: time,
  });
  // Of the running ones, 5 leads 2 by its later activity. 4 March comes before 5 March because
  // chronometer 1 names it first; within it, 4 at 23:00 goes before 1 at 09:00.
  expect(
    timeSections(
      [
        stopped(1, at(4, 9)),
        { idCronometro: 2, activo: true, lastActivity: at(5, 8) },
        stopped(3, at(5, 0)),
        stopped(4, '04/03/2026 23:00:00'),
        { idCronometro: 5, activo: true, lastActivity: at(5, 9) },
      ],
      at(6, 0),
    ),
  ).toEqual(['running', 'time:5', 'time:2', `day:${at(4, 0)}`, 'time:4', 'time:1', `day:${at(5, 0)}`, 'time:3']);
});

test("one that has just been stopped comes under today's heading, above the other days", () => {
  const [today, before] = [new Date(2026, 2, 5).getTime(), new Date(2026, 2, 3).getTime()];
  // The older day is named first in the list, so the order of naming alone would put it on top;
  // today's heading goes above it all the same.
  expect(
    timeSections(
      [
        { idCronometro: 1, lastActivity: before },
        { idCronometro: 2, lastActivity: today },
      ],
      today,
    ),
  ).toEqual([`day:${today}`, 'time:2', `day:${before}`, 'time:1']);
});

const activity = {
  idActividad: 1,
  fecha_str: '05/03',
  red: { nombre: 'Obra' },
  grupo: { nombre: 'General' },
  comentarios: [{ idComentario: 'a' }, { idComentario: 'b' }],
};

// Comment "b" is the second, hence "#2", while "z" is not among the comments and gets no number.
// The three spaces in the title shrink to one, and without a title the date takes its place.
test.each([
  [{ activity }, 'Actividad con fecha 05/03, red Obra › General'],
  [
    { activity: { ...activity, titulo: 'Dos   vigas' }, comment: { idComentario: 'b' } },
    'Comentario #2 en la actividad "Dos vigas", red Obra › General',
  ],
  [{ activity, comment: { idComentario: 'z' } }, 'Comentario en la actividad con fecha 05/03, red Obra › General'],
])('the name of a new chronometer: %#', (post, name) => {
  expect(generateTimeName(post)).toBe(name);
});
