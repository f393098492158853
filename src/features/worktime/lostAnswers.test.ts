/*
 * Checks what the server ends up holding when the answer to a change gets lost. Each row pairs a
 * server method with `press`, the action that calls it, and `held`, a reading of the sandbox's
 * data, and testLostAnswers receives the rows with a user and the loads to open with. The last
 * test drives the same app by hand, cutting one call and counting the intervals. The rows rely on
 * chronometers 1 and 5 and schedule 4 of the sandbox.
 */
import { type LostAnswer, testLostAnswers } from '@test/lostAnswers';
import { appOnSandbox } from '@test/sandbox';
import { expect, test } from 'vitest';
import { patience } from '@/service/echoes';
import { chronometerTable } from '../../../sandbox/features/worktime/chronometerTable';
import * as times from './actions';
import * as disconnection from './disconnection/actions';
import type { DisconnectionScheduleRecord } from './disconnection/digitalDisconnectionSlice';
import { MAIN_NOTE } from './records';

const app = await appOnSandbox();
const { callAs } = app.sandbox;

/**
 * The ids of two sandbox chronometers. The first gets the stop, and the second is started,
 * deleted, annotated and given hours.
 */
const [RUNNING, STOPPED] = [1, 5];
/**
 * Reads the sandbox's table and not the app's store, so a row compares what the server holds. The
 * table is looked up anew at each call.
 */
const all = () => [...chronometerTable(app.sandbox.world).values()];
const running = async () => all().filter(({ idPersona, startedAt }) => idPersona === 1 && startedAt);
const stopped = () => chronometerTable(app.sandbox.world).get(STOPPED);
const hours = { idCronometro: STOPPED, startedAt: '01/12/2026 10:00:00', stoppedAt: '01/12/2026 11:00:00' };

/**
 * Builds a reader that asks the sandbox for the schedules as the manager and keeps those for which
 * `fits` is truthy.
 */
const schedules = (fits: (schedule: DisconnectionScheduleRecord) => unknown) => async () =>
  (
    await callAs<{ arrayHorarios: DisconnectionScheduleRecord[] }>('manager', 'desconexionDigital_getHorarios')
  ).arrayHorarios.filter(fits);
const schedule = { nombre: 'Verano', diasSemana: '0,1,2', horaInicio: '08:00', horaFin: '15:00' };

const ofTimes: LostAnswer[] = [
  {
    method: 'tiempo_addCronometro',
    makes: true,
    mayComeTwice: true,
    press: () => times.addTime({ nombre: 'Mediciones nuevas', nombreCustom: true }),
    held: async () => all(),
  },
  {
    method: 'tiempo_usarCronometro',
    press: () => times.runTime({ idCronometro: STOPPED, start: true }),
    held: running,
  },
  {
    method: 'tiempo_usarCronometro',
    name: 'a stop',
    press: () => times.runTime({ idCronometro: RUNNING, stop: true }),
    held: running,
  },
  {
    method: 'tiempo_stopCronometros',
    press: () => times.stopTimesActives(),
    // Reduced to 1 or 0, because what matters is whether anything still runs, not how many do.
    held: async () => Number((await running()).length > 0),
  },
  {
    method: 'tiempo_editCronometro',
    press: () => times.deleteTime({ idCronometro: STOPPED }),
    held: async () => all(),
  },
  {
    method: 'tiempo_addIntervalCronometro',
    press: () => times.addTimeInterval(hours),
    held: async () => stopped()?.intervals,
  },
  {
    method: 'tiempo_editIntervalCronometro',
    // The interval's id is read when the row is pressed, so it is that of the first interval at
    // that moment, or 0 when there is none.
    press: () => times.editTimeInterval({ ...hours, idInterval: stopped()?.intervals[0]?.id ?? 0 }),
    // 3,600,000 ms is one hour, the span from 10:00 to 11:00 in `hours`, so this counts the
    // intervals that last as long as the edited one.
    held: async () => stopped()?.intervals.filter((one) => one.stoppedAt - one.startedAt === 3_600_000),
  },
  {
    method: 'tiempo_setNotaCronometro',
    press: () => times.setTimeNote({ idCronometro: STOPPED, idNota: MAIN_NOTE, text: 'Facturable' }),
    held: async () => Number(stopped()?.notes.get(MAIN_NOTE)?.text === 'Facturable'),
  },
];

const ofSchedules: LostAnswer[] = [
  {
    method: 'desconexionDigital_addHorario',
    makes: true,
    // The trailing space keeps this name different from the exact 'Verano' that the update row
    // looks for.
    press: () => disconnection.addSchedule({ ...schedule, nombre: 'Verano ' }),
    held: schedules(() => true),
  },
  {
    method: 'desconexionDigital_updateHorario',
    press: () => disconnection.updateSchedule(4, schedule),
    held: schedules(({ nombre }) => nombre === 'Verano'),
  },
  {
    method: 'desconexionDigital_delHorario',
    press: () => disconnection.deleteSchedule({ idDDHorario: 4 }),
    held: schedules(() => true),
  },
  {
    method: 'desconexionDigital_asignarHorario',
    press: () => disconnection.assignSchedule({ idDDHorario: 4 }),
    held: schedules(({ esHorarioSeleccionado }) => esHorarioSeleccionado),
  },
];

const page = { stillWanted: () => true };
const openTimes = () => [times.getTimesByView(page, {})];

// The row is spread last, so one that brought its own `who` or `open` would override these
// defaults.
testLostAnswers(app, [
  ...ofTimes.map((row) => ({ who: 'manager' as const, open: openTimes, ...row })),
  ...ofSchedules.map((row) => ({ who: 'manager' as const, open: () => [disconnection.getSchedules()], ...row })),
]);

test('the afternoon’s hours do not pass for the morning’s, which never left', async () => {
  const { dispatch } = await app.signIn('manager');
  for (const load of openTimes()) await dispatch(load);
  const before = stopped()?.intervals.length ?? 0;
  const afternoon = { ...hours, startedAt: '01/12/2026 16:00:00', stoppedAt: '01/12/2026 17:00:00' };
  patience.ms = 50;
  app.sandbox.cut('tiempo_addIntervalCronometro', { times: 1 });
  const sent = [];
  // Sent one after another, since the cut hits the first call only: the morning fails, the
  // afternoon passes, and the repeated morning passes.
  for (const interval of [hours, afternoon, hours]) sent.push((await dispatch(times.addTimeInterval(interval))).ok);
  expect(sent).toEqual([false, true, true]);
  // Three sends leave two more intervals, one for the morning and one for the afternoon. One more
  // would mean a duplicate, one fewer that the afternoon was taken for the repeated morning.
  expect(stopped()?.intervals).toHaveLength(before + 2);
});
