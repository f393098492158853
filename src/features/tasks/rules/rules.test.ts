/*
 * Checks the task rules through small tables of cases: timing, offered states, visible files,
 * checklist moves, faces on a card and menu options. The helpers build a minimal task around user
 * 1, and each row overrides just the fields that its case is about. Dates are offsets from the
 * moment of the run, so the cases do not age.
 */
import dayjs from 'dayjs';
import { expect, test } from 'vitest';
import { taskOptions } from '../components/taskOptions';
import type { TaskRecord } from '../records';
import { getTaskStates, taskAnalysis } from './analysis';
import { moverCompletados } from './checklist';
import { shownPeople } from './people';

const me = { idPersona: 1 };
/**
 * The spread comes last and is shallow: a row that gives `estado` replaces the default state
 * whole.
 */
const task = (fields: Partial<TaskRecord>): TaskRecord => ({ idTarea: '1', estado: { idEstado: 1 }, ...fields });
const assigned = (...ids: number[]) => ids.map((idPersona) => ({ idPersona, idEstado: 1 }));
/**
 * The time of day is that of the call, so offset 0 means now and not midnight. A null offset
 * leaves the date undefined.
 */
const day = (offset: number | null) => (offset === null ? undefined : dayjs().add(offset, 'day').toISOString());

// After the name come the state, then start, end and last state change as day offsets, then the
// expected timing. The two rows that close at -2 and at -1 against an end at -2 mark the border
// between in time and late.
test.each([
  ['open, due yesterday', 1, -3, -1, null, 'fueraDePlazo'],
  ['cancelled, due yesterday', 5, -3, -1, -2, 'fueraDePlazo'],
  ['closed on its last day', 4, -5, -2, -2, 'cerradaEnPlazo'],
  ['closed the day after', 3, -5, -2, -1, 'fueraDePlazo'],
  ['closed without an end', 4, -5, null, -1, 'cerradaEnPlazo'],
  ['started yesterday, due today', 2, -1, 0, null, 'fechaInicioPasada'],
  ['starting tomorrow', 1, 1, 3, null, 'fechaInicioPronto'],
  ['starting in two days', 1, 2, 3, null, undefined],
  ['starting and ending today', 1, 0, 0, null, undefined],
  ['without dates', 4, null, null, 0, undefined],
])('the timing of a task %s', (_, idEstado, start, end, changed, timing) => {
  // These dates are made one after another, so equal offsets may differ by a moment. 'closed on
  // its last day' has to count as in time even so.
  const dates = { fechaInicio: day(start), fechaFin: day(end), fechaUltimoCambioEstado: day(changed) };
  expect(taskAnalysis(task({ estado: { idEstado }, ...dates }), me).timing).toBe(timing);
});

const permisos = { puedeCambiarEstadoGlobal: true, puedeCambiarEstadoPersonal: true, puedeCancelarTarea: true };

// After the fields come the general state ids, the personal ones and the user's own state. The
// task carries all three rights in each row, so what differs between the results comes from
// assignment and state.
test.each<[string, Partial<TaskRecord>, number[], number[], number | undefined]>([
  ['shared', { personasAsignadas: assigned(1, 2) }, [4, 3, 5], [1, 2, 4, 3], 1],
  ['one’s own', { personaAsigna: me, personasAsignadas: assigned(1) }, [5], [1, 2, 4, 3], 1],
  ['taken on by another', { personasAsignadas: assigned(1, 2), idPersonaEncargada: 2 }, [4, 3, 5], [1], 1],
  ['cancelled', { personasAsignadas: assigned(1), estado: { idEstado: 5 } }, [4, 3, 5], [], undefined],
  ['no longer assigned', { personasAsignadas: [{ idPersona: 1, fechaFin: day(-1) }] }, [4, 3, 5], [], undefined],
])('the states offered for a task that is %s', (_, fields, general, personal, own) => {
  const states = getTaskStates(task({ permisos, ...fields }), me);
  // The general options start with -1 in all these cases, so the rows leave it out.
  expect(states.generalStateOptions.map(({ id }) => id)).toEqual([-1, ...general]);
  expect([states.personalStateOptions.map(({ id }) => id), states.personalState?.id]).toEqual([personal, own]);
});

test('bare file ids and deleted files hide no other file', () => {
  const files = (idSeguimiento: number, ...ids: number[]) => ({
    idSeguimiento,
    ficheros: ids.map((idFichero) => ({ idFichero, nombre: '' })),
  });
  // '9' is a bare id with no record, and must not break the reading of the other comments. File 6
  // is listed as deleted under the text id '6', so the match has to bridge number and text; 5 and
  // 7 remain.
  const seguimientos = [{ idSeguimiento: 1, ficheros: ['9'] }, files(2, 5, 6), files(3, 7)];
  const { ficherosSeguimientos } = taskAnalysis(task({ seguimientos, ficherosEliminados: [{ idFichero: '6' }] }), me);
  expect(ficherosSeguimientos.map(({ idFichero }) => idFichero)).toEqual([5, 7]);
});

test.each([
  ['xx-x-x', 'alInicio', { idsOpciones: [3, 5], alInicio: false, alFinal: false, despuesDe: 1 }],
  ['-x', 'alInicio', { idsOpciones: [1], alInicio: true, alFinal: false }],
  ['xx-xx', 'alFinal', { idsOpciones: [0, 1], alInicio: false, alFinal: false, antesDe: 3 }],
  ['xx--', 'alInicio', undefined],
  ['xx', 'alFinal', undefined],
] as const)('moving the ticked items of %s %s', (ticks, end, request) => {
  // Each character becomes an item whose id is its position. Ids therefore start at 0, which also
  // checks that a falsy id is not dropped.
  const items = [...ticks].map((tick, index) => ({ idOpcion: index, orden: index, checked: tick === 'x' }));
  expect(moverCompletados(items, end)).toEqual(request);
});

// The last two columns are the expected ids in order and how many more are assigned. In the last
// row the assignment that ended yesterday is neither shown nor counted, so the rest is 0.
test.each<[string, Partial<TaskRecord>, number[], number]>([
  ['who is in charge, then me', { personasAsignadas: assigned(2, 3, 4, 1, 5), idPersonaEncargada: 5 }, [5, 1, 2], 2],
  [
    'who finished it for all',
    { idCondicionCompletada: 1, personasAsignadas: [...assigned(1, 2), { idPersona: 3, idEstado: 4 }] },
    [3],
    2,
  ],
  [
    'who forced its state',
    { personasAsignadas: assigned(1, 2), estado: { idEstado: 4, manual: true, persona: { idPersona: 9 } } },
    [9],
    1,
  ],
  ['nobody who was removed', { personasAsignadas: [...assigned(2), { idPersona: 3, fechaFin: day(-1) }] }, [2], 0],
])('a small card shows %s', (_, fields, ids, more) => {
  const shown = shownPeople(task(fields), me.idPersona, 3);
  expect([shown.people.map(({ idPersona }) => idPersona), shown.more]).toEqual([ids, more]);
});

/**
 * The options are compared by id and not run, so empty operations are enough.
 */
const operations = { submit() {}, changeState() {}, toggleMeasuring() {} };

// The rights are the same in all rows; place and assigned people alone change what is offered.
// 'new-task' and 'addFastList' close each list and are added in the assertion.
test.each([
  ['panel', [1, 2], ['restore', 'doTask', 'follow', 'postpone']],
  ['list', [1], ['restore', 'follow']],
  ['drawer', [1, 2], ['doTask']],
] as const)('the options in the %s, with %j assigned', (place, ids, offered) => {
  const rights = { puedeRecuperarTarea: true, puedeYoMeEncargo: true, puedeSerFollower: true, puedeAplazar: true };
  const options = taskOptions(task({ permisos: rights, personasAsignadas: assigned(...ids) }), {
    user: { ...me, soloLectura: true },
    place,
    operations,
  });
  expect(options.map(({ id }) => id)).toEqual([...offered, 'new-task', 'addFastList']);
});

test('a ticket’s task offers no task beside it, whatever the rights', () => {
  const rights = { puedeCrearSubtareas: true, puedeDuplicarTarea: true };
  const ids = (esIncidencia: boolean) =>
    taskOptions(task({ permisos: rights, esIncidencia }), { user: me, place: 'panel', operations }).map(({ id }) => id);
  // Comparing the two menus shows just what `esIncidencia` takes away, so options common to both
  // need no listing here.
  const missing = ids(false).filter((id) => !ids(true).includes(id));
  expect(missing).toEqual(['new-sub-task', 'duplicate-task', 'duplicate-new-activity-task', 'new-task']);
});
