/*
 * Tests ticket actions, filters and scope editing, the actions against a sandboxed server that the
 * whole file shares. A typical test signs somebody in, makes the sandbox misbehave by failing,
 * hanging, muting or altering it, dispatches an action, and then checks the store or the calls
 * received. The pure helpers are tested without signing in. In the sandbox tests the order of
 * steps carries the meaning, since a disturbance affects only what comes after it.
 */
import { appOnSandbox } from '@test/sandbox';
import { expect, test } from 'vitest';
import { demoScopes, demoTickets } from '../../../sandbox/features/incidences/demoTickets';
import { getScopeById, getScopes } from './actions/scopes';
import {
  addIncidenceComment,
  addTicket,
  assignWithTask,
  cloneIncidence,
  forceCloseIncidence,
  getIncidenceById,
  getIncidences,
  NO_ACCESS,
  voteIncidence,
} from './actions/tickets';
import {
  canResoveIncidences,
  type FilterId,
  getDefaultParamsByFilterSupervisorMode,
  hasIncompatibilitiesBetweenFilters,
  sortByUse,
} from './IncidencesUtils';
import { classificationName, sectionChanges, writeClassifications } from './scopeEditing';

const { sandbox, signIn } = await appOnSandbox();

const idTicket = demoTickets.printer;
/**
 * Reads a list as a screen would with these filters. stillWanted is constantly true, so no answer
 * is dropped as outdated.
 */
const firstPage = (currentFilters: FilterId[]) =>
  getIncidences({ stillWanted: () => true }, getDefaultParamsByFilterSupervisorMode({ currentFilters }));

// The expected value is the full message, or false for filters that go together. The second row
// checks that several clashing filters are gathered into one plural sentence.
test.each<[FilterId[], string | false]>([
  [['cerrados', 'sin-resolver'], `The filter "Unresolved" can't be combined with the filter "Closed"`],
  [
    ['cerrados', 'sin-asignar', 'cierreForzado'],
    `The filter "Closed" can't be combined with the filters "Unresolved" and "Not handled"`,
  ],
  [['sin-resolver', 'cierreForzado'], false],
])('the filters %j clash: %s', (filters, message) => expect(hasIncompatibilitiesBetweenFilters(filters)).toBe(message));

test('duplicates are asked for without skipping those of others, and the later filter wins', async () => {
  const { dispatch } = await signIn('manager');
  // The order of the array is part of the test: cierreForzado follows sin-resolver, and the state
  // that is sent has to be that of the later one.
  await dispatch(firstPage(['sin-resolver', 'cierreForzado', 'duplicados']));
  const sent = sandbox.calls('incidencias_getTickets')[0]?.params;
  expect(sent).toMatchObject({ idsEstados: '6', soloDuplicados: '1', soloDeSupervisor: '1' });
  expect(sent).not.toHaveProperty('saltarDuplicadosNoMios');
});

// The full reading has to come first, as the test is about what a shorter record does to a
// complete one already in the store. toMatchObject compares array lengths, so [{}, {}] demands
// exactly two comments whatever they contain.
test('a list’s entry leaves an open ticket its comments', async () => {
  const { dispatch, getState } = await signIn('manager');
  await dispatch(getIncidenceById({ idTicket }));
  sandbox.shortenLists();
  await dispatch(firstPage([]));
  expect(getState().incidences.incidences[idTicket]).toMatchObject({
    _completo: true,
    comentarios: [{}, {}],
    ambito: { nombre: 'Informática' },
  });
});

test('a vote shows without any push', async () => {
  const { dispatch, getState } = await signIn('developer');
  // With pushes muted, the new flag and count can only come from the action itself.
  sandbox.mutePushes();
  await dispatch(voteIncidence({ idTicket, addVote: true }));
  expect(getState().incidences.incidences[idTicket]).toMatchObject({ heVotado: true, contadores: { numVotos: 5 } });
});

test('a new comment shows although the reading after it gets no answer, also without pushes', async () => {
  const { dispatch, getState } = await signIn('manager');
  sandbox.mutePushes();
  // Only one reading fails, while the write itself succeeds. The 3 expected below are the demo
  // ticket's two comments plus the new one.
  sandbox.fail('incidencias_getTickets', { http: 502, error: null, times: 1 });
  await dispatch(addIncidenceComment({ idTicket, texto: 'Lo miro' }));
  expect(getState().incidences.incidences[idTicket]?.comentarios).toHaveLength(3);
});

test('a burst of changes to one ticket costs two reads', async () => {
  const { getState } = await signIn('manager');
  // Holding the first reading open makes all the pushes arrive while it is under way. They must
  // then be gathered into one further reading: 20 pushes, 2 reads.
  const release = sandbox.hang('incidencias_getTickets');
  for (let count = 0; count < 20; count++)
    sandbox.push('manager', { tipo: 'incidencias', subtipo: 'updateTicket', data: { idTicket } });
  // Serves as a marker: it is pushed last, so once hasNewContent is true the twenty before it have
  // been delivered as well, and the held reading can be released.
  sandbox.push('manager', { tipo: 'incidencias', subtipo: 'addTicket', data: {} });
  await expect.poll(() => getState().incidences.hasNewContent).toBe(true);
  release();
  await expect.poll(() => sandbox.calls('incidencias_getTickets')).toHaveLength(2);
  await expect.poll(() => getState().incidences.incidences[idTicket]?._completo).toBe(true);
});

test('a refused assignment gets no task', async () => {
  const { dispatch } = await signIn('manager');
  // Another person takes the ticket first, which is what makes the manager's assignment fail. The
  // empty list of calls then shows that the second step was not attempted.
  await sandbox.callAs(17, 'incidencias_asignarTicket', { idTicket });
  expect(await dispatch(assignWithTask({ idTicket }))).toMatchObject({ ok: false });
  expect(sandbox.calls('incidencias_addTarea')).toEqual([]);
});

test('a ticket that the person may not see is a refusal', async () => {
  const { dispatch } = await signIn('regular');
  expect(await dispatch(getIncidenceById({ idTicket: 9999 }))).toMatchObject({ failure: { text: NO_ACCESS } });
});

// When the answer to a write is lost, reading the ticket again may show whether it took effect.
// Here that reading returns a bare id, from which neither a closed state nor a removed reporter
// can be concluded, so the action must report failure and not success.
test.each([
  ['incidencias_forzarCerrarTicket', forceCloseIncidence({ idTicket })],
  ['incidencias_clonarTicket', cloneIncidence({ idTicket, idPersonaClonar: 2 })],
])('a ticket without its state and reporters is no proof that %s was done', async (method, write) => {
  const { dispatch } = await signIn('manager');
  sandbox.fail(method, { http: 502, error: null });
  sandbox.alter('incidencias_getTickets', () => ({ arrayTickets: [{ idTicket }] }));
  expect(await dispatch(write)).toMatchObject({ ok: false });
});

// The manager's own scopes are loaded first, then one from elsewhere, and the supervisor's rights
// must survive the second reading.
test('news of another organisation’s scope leave a supervisor a supervisor', async () => {
  const { dispatch, getState } = await signIn('manager');
  await dispatch(getScopes());
  await dispatch(getScopeById({ idAmbito: demoScopes.marea }));
  expect(canResoveIncidences(getState())).toBe(true);
});

// Counts are looked up by prefix and id. No counts at all leave the given order. One use of '1-7'
// puts 7 first and the rest in ascending order. '2-9' has another prefix, so its 5 uses do not
// lift 9, which ends up last.
test.each([
  [{}, [9, 3, 7]],
  [{ '1-7': 1 }, [7, 3, 9]],
  [{ '2-9': 5 }, [3, 7, 9]],
])('with the uses %j the choices stand as %j', (counts, order) =>
  expect(sortByUse([9, 3, 7], counts, Number, '1-')).toEqual(order),
);

// The old values are 5, 3 and 1, yet the result depends on place alone: three names get 3, 2 and
// 1. Media is missing from the new list and is written with -1. Colon and comma separate the
// entries of the result, so classificationName replaces them with spaces and trims the end.
test('classifications are weighed by their place, and those that are gone are removed', () => {
  const before = ['Grave', 'Media', 'Leve'].map((nombre, place) => ({ nombre, valor: 5 - 2 * place }));
  expect(writeClassifications(['Grave', classificationName('Ya: hoy,'), 'Leve'], before)).toBe(
    'Grave:3,Ya  hoy:2,Leve:1,Media:-1',
  );
});

// All three outcomes in one call: section 1 is edited and sent without its flag, section 2 is
// absent and so removed by id, and '_1' is a provisional id, so its section is added by name alone
// despite being marked as edited.
test('a new section that was edited is still only added', () => {
  const [a, b] = [
    { idSeccion: 1, nombre: 'A' },
    { idSeccion: 2, nombre: 'B' },
  ];
  expect(
    sectionChanges(
      [a, b],
      [
        { ...a, edited: true },
        { idSeccion: '_1', nombre: 'C', edited: true },
      ],
    ),
  ).toEqual({
    seccionesParaAnadir: [{ nombre: 'C' }],
    seccionesParaEditar: [a],
    seccionesParaEliminar: [2],
  });
});

test('after a lost answer a new ticket is found in a short list, and no older one of the same title', async () => {
  const { dispatch } = await signIn('regular');
  sandbox.shortenLists();
  const idAmbito = demoScopes.computing;
  const moment = { fechaHora: '01/12/2026 10:00', gravedad: 1 };
  const ticket = { idAmbito, idSeccion: idAmbito * 10, titulo: 'No hay tóner', texto: 'En la segunda', ...moment };
  // An older ticket with the same title but another text. A search by title alone would take it
  // for the new one.
  await sandbox.callAs('regular', 'incidencias_addTicket', {
    ...ticket,
    texto: 'En la primera',
    transactionID: 'web-1',
  });
  // This first attempt is refused outright, so nothing was created and the older ticket must not
  // pass for a success.
  sandbox.fail('incidencias_addTicket', { http: 502, error: null, times: 1 });
  const send = () => dispatch(addTicket(ticket));
  expect(await send()).toMatchObject({ ok: false });
  // Now the ticket is created but its answer is lost. The action has to find it by reading, and
  // the returned text proves that it found the right one.
  sandbox.loseAnswer('incidencias_addTicket', { times: 1 });
  expect(await send()).toMatchObject({ ok: true, data: { texto: '<p>En la segunda</p>' } });
  // One call made the older ticket and two came from send, so the lost answer did not lead to a
  // second creation.
  expect(sandbox.calls('incidencias_addTicket')).toHaveLength(3);
});
