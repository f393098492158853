/*
 * Runs the disconnection actions and the handler of pushed warnings against a sandbox server,
 * reading the results from the store. The tests cover which warnings count, what a refused change
 * goes back to and how weekdays are normalised. Refusals are set up in the sandbox before the
 * dispatch. The promise is awaited only after a first check, so that both the immediate result and
 * the undone one are seen.
 */
import { appOnSandbox } from '@test/sandbox';
import { expect, test } from 'vitest';
import { addSchedule, assignSchedule, getSchedules, noDigitalDisconnectionToday, unassignSchedule } from './actions';
import { manageDigitalDisconnectionMessages } from './socket';

const { sandbox, signIn } = await appOnSandbox();

/**
 * Signs in as the manager, whose id is 1 in these tests, and delivers the given warnings in order.
 */
async function warned(...warnings: [idPersona: number, minutosFaltan: number][]) {
  const { dispatch, getState } = await signIn('manager');
  const warn = (idPersona: number, minutosFaltan: number) =>
    manageDigitalDisconnectionMessages(
      { tipo: '', subtipo: 'avisoDesconectado', data: { idPersona, minutosFaltan } },
      getState(),
      dispatch,
    );
  for (const warning of warnings) warn(...warning);
  // Gives false when no warning is showing and its minutes otherwise, so one value tells both.
  const shown = () =>
    getState().digitalDisconnection.showMessage && getState().digitalDisconnection.minutesToDisconnecction;
  return { dispatch, warn, shown };
}

test('only the own warnings of every fifth and of the last minute count', async () => {
  const { warn, shown } = await warned();
  // Traced: 15 is for person 2 and 12 is no fifth minute, so nothing shows. 10 opens the warning,
  // 4 is ignored and leaves 10 standing, 1 replaces it, and 0 closes it.
  const after = (
    [
      [2, 15],
      [1, 12],
      [1, 10],
      [1, 4],
      [1, 1],
      [1, 0],
    ] as const
  ).map(([who, minutes]) => {
    warn(who, minutes);
    return shown();
  });
  expect(after).toEqual([false, false, 10, 10, 1, false]);
});

test('a refused postponement brings the warning back; after one that holds, the next warning opens without any push', async () => {
  const { dispatch, warn, shown } = await warned([1, 10]);
  // With pushes muted, whatever the store shows comes from the actions themselves and from the
  // warnings delivered by hand.
  sandbox.mutePushes();
  // Only the first call fails, so the second postponement below goes through.
  sandbox.fail('desconexionDigital_posponerHorario', { times: 1 });
  const refused = dispatch(noDigitalDisconnectionToday({ tiempo: 30 }));
  // Checked before awaiting: the warning closes without waiting for the server.
  expect(shown()).toBe(false);
  await refused;
  expect(shown()).toBe(10);

  await dispatch(noDigitalDisconnectionToday());
  expect(shown()).toBe(false);
  warn(1, 5);
  expect(shown()).toBe(5);
});

test('a refused switch goes back to the schedule in force', async () => {
  const { dispatch, getState } = await signIn('regular');
  // The empty list makes flatMap drop a schedule that doesn't match, so one helper gives all names
  // or only those in force.
  const names = (only = (_: { esHorarioSeleccionado?: unknown }): unknown => true) =>
    getState().digitalDisconnection.schedules?.flatMap((schedule) => (only(schedule) ? schedule.nombre : []));
  const inForce = () => names((schedule) => schedule.esHorarioSeleccionado);
  await dispatch(getSchedules());
  await dispatch(addSchedule({ nombre: 'pruebas', diasSemana: '0', horaInicio: '09:00', horaFin: '10:00' }));
  // Sorting ignores case. By character code 'Siempre disponible' would come before 'pruebas', as
  // capitals precede small letters.
  expect(names()).toEqual(['Oficina', 'pruebas', 'Siempre disponible']);

  sandbox.fail('desconexionDigital_asignarHorario');
  const refused = dispatch(assignSchedule({ idDDHorario: 2 }));
  // The choice shows at once, and after the refusal the earlier schedule is back.
  expect(inForce()).toEqual(['Oficina']);
  await refused;
  expect(inForce()).toEqual(['Siempre disponible']);

  await dispatch(unassignSchedule());
  expect(inForce()).toEqual([]);
  // The person's record is read again after the switch and may arrive later than the dispatch
  // ends, hence the polling.
  await expect.poll(() => getState().user.user?.desconexionDigital?.idDDHorario).toBeUndefined();
});

test('weekdays that come as texts are the same days', async () => {
  // Replaces the sandbox's answer with one whose days are texts, to show that the store holds them
  // as numbers.
  sandbox.alter('desconexionDigital_getHorarios', () => ({
    arrayHorarios: [{ idDDHorario: 1, diasSemana: ['0', '4'] }],
  }));
  const { dispatch, getState } = await signIn('regular');
  await dispatch(getSchedules());
  expect(getState().digitalDisconnection.schedules?.[0]?.diasSemana).toEqual([0, 4]);
});
