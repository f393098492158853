/*
 * Runs the task panel against a sandboxed app and checks both what it asks of the server and what
 * it leaves in the store. The first two tests call filtrosOf and storedSorts directly; the others
 * sign in, build a panel with createPanel and read the requests that the sandbox has recorded
 * under LOAD. Failures and held answers are set up before the action they are meant for, because
 * they apply to requests made afterwards. The cards are observed in tasks.tasksByState, which all
 * panels on one store share.
 */
import { appOnSandbox } from '@test/sandbox';
import { expect, test } from 'vitest';
import { getUserDefaults } from '@/features/session/actions/preferences';
import { changeStateTask } from '../../actions/tasks';
import type { ByState, TaskRecord } from '../../records';
import { createPanel, type Panel } from './createPanel';
import { type Comparator, type FilterTypeId, filtrosOf, newEntry } from './filterTypes';
import { storedSorts } from './panelQuery';

const { sandbox, signIn } = await appOnSandbox();

const LOAD = 'tareas_getTareasDeIdPersona';
const chosen = (type: FilterTypeId, comparator: Comparator, id: number) => newEntry(type, comparator, { id, name: '' });
/**
 * Reads the recorded calls anew each time, so it gives the params of the latest request at that
 * moment, or undefined before the first one.
 */
const lastLoad = () => sandbox.calls(LOAD).at(-1)?.params;

// Some filters add nothing by design: a lower bound of 1 on prioridad, a retraso of 0, and estado,
// which panelQuery puts in idsEstados instead. Repeated ids collapse, so 7, 7 and an excluded 8
// give idsRedes [7] and idsRedesExcluidas [8]. A retraso is read from its text, where '3 días'
// becomes 3, and the person 2 and the team members 3 and 4 merge into one list.
test.each([
  [
    [chosen('dificultad', 'ge', 3), chosen('dificultad', 'le', 4), chosen('dificultad', 'eq', 1)],
    { idsDificultades: [3, 4, 1] },
  ],
  [[chosen('prioridad', 'ge', 1)], {}],
  [
    [chosen('ubicacion', 'eq', 7), chosen('ubicacion', 'eq', 7), chosen('ubicacion', 'ne', 8)],
    { idsRedes: [7], idsRedesExcluidas: [8] },
  ],
  [[newEntry('retraso', 'le', { name: '0' }), newEntry('retraso', 'ge', { name: '3 días' })], { conRetrasoMayor: 3 }],
  [[chosen('visibilidad', 'eq', 2), chosen('estado', 'eq', 1)], { publica: false }],
  [
    [chosen('asignado', 'eq', 2), newEntry('asignadoEnEquipo', 'eq', { name: '', members: [3, 4] })],
    { idPersonaAsignada: [2, 3, 4], ANDasignados: false },
  ],
  [
    [newEntry('fechaFin', 'eq', { name: '01/02/2027' }, { name: '03/02/2027' })],
    { fechaFinDesde: '01/02/2027', fechaFinHasta: '03/02/2027' },
  ],
])('what filter list %# adds to the request', (entries, filtros) => {
  expect(filtrosOf(entries)).toEqual(filtros);
});

test('a stored sort counts only when it names a column and a known key', () => {
  const sort = { idOrden: 'prioridad', sentido: 'asc' };
  // Only the first of these may survive: 6 is not among the panel's states, and 'color' is not an
  // id in SORTS.
  const columnas = { 'estado-3': sort, 'estado-6': sort, 'estado-1': { ...sort, idOrden: 'color' } };
  expect(storedSorts({ columnas })).toEqual({ 3: sort });
});

/**
 * Gives the tests a loaded panel together with the pager of its first column, that of state 1. The
 * pending function reads the store on each call, so it can be polled and compared before and after
 * a step.
 */
async function openPanel() {
  const store = await signIn('manager');
  const panel = createPanel(store);
  await panel.reload();
  const [{ pager }] = panel.columns as [(typeof panel.columns)[number]];
  // The tests call more() next, which needs a column that is known to have a further page.
  await expect.poll(() => pager.getState().hasMore).toBe(true);
  return { ...store, panel, pager, pending: () => store.getState().tasks.tasksByState[1] };
}

test('one request fills all columns, and a page that failed is asked for again', async () => {
  const { pager, pending } = await openPanel();
  expect(sandbox.calls(LOAD)).toHaveLength(1);
  // The positions correspond: states 1 and 2 sort by -fecha, the other three by -cambioEstado, as
  // sortOf gives them when nothing is stored.
  expect(lastLoad()).toMatchObject({
    idsEstados: '1,2,4,3,5',
    orden: '-fecha,-fecha,-cambioEstado,-cambioEstado,-cambioEstado',
  });
  // With times: 1 only the next request fails. The column therefore stays at its 20 tasks after
  // more(), and retry() brings it to 40.
  sandbox.fail(LOAD, { http: 502, error: null, times: 1 });
  await pager.more();
  expect(pending()).toHaveLength(20);
  await pager.retry();
  expect(pending()).toHaveLength(40);
});

test('no task is skipped when others have left the column, whichever page is the last', async () => {
  const { dispatch, getState, pager, pending } = await openPanel();
  // Each round closes a task among those loaded last, first from index 0 and then from index 20,
  // and only afterwards asks for a page. The column on the server has become one shorter by then,
  // so an offset that ignored the departure would jump over a task.
  for (const from of [0, 20]) {
    const mayClose = (id: string) => getState().tasks.tasks[id]?.permisos?.puedeCambiarEstadoGlobal;
    const idTarea = pending()?.slice(from).find(mayClose) ?? '';
    expect(await dispatch(changeStateTask({ idTarea, idNuevoEstado: 4 }))).toMatchObject({ ok: true });
    // The task has to be gone from the store before the next page is asked for, as that is the
    // situation under test.
    await expect.poll(pending).not.toContain(idTarea);
    await pager.more();
  }
  // Asks for the same column in one piece, from offset 0 and as long as the list now held, to have
  // an unpaged order to compare with.
  const query = { ...lastLoad(), idsEstados: 1, numTareas: pending()?.length, idOffset: 0 };
  const column = await sandbox.callAs<{ arrayTareasPorEstado: ByState<TaskRecord[]> }>('manager', LOAD, query);
  // The store holds ids as strings, so those of the answer are converted before comparing.
  expect(pending()).toEqual(column.arrayTareasPorEstado[1]?.map(({ idTarea }) => String(idTarea)));
  expect(pending()?.length).toBeGreaterThan(40);
});

test('a late page of the former panel is dropped', async () => {
  const { dispatch, panel, pager, pending } = await openPanel();
  const release = sandbox.holdAnswer(LOAD, { times: 1 });
  const late = pager.more();
  // The page must have reached the sandbox before the panel changes; otherwise the single hold
  // could catch the request of the new panel instead.
  await expect.poll(() => sandbox.calls(LOAD)).toHaveLength(2);
  await dispatch(panel.show({ panel: 'following' }));
  const followed = pending();
  release();
  await late;
  // toBe compares the reference, so even rewriting the column with equal contents would fail here.
  expect(pending()).toBe(followed);
});

test('a view that cannot be loaded is not taken, and can be asked for again', async () => {
  const { dispatch, getState, panel } = await openPanel();
  const filters = [chosen('estado', 'eq', 2), chosen('asigna', 'eq', 2)];
  sandbox.fail(LOAD, { http: 502, error: null, times: 1 });
  await dispatch(panel.show({ panel: 'assigned', filters }));
  // The view only changes once its load succeeds: after the 502 the panel still reports 'for-me'
  // without filters.
  expect(panel.getView()).toMatchObject({ panel: 'for-me', filters: [] });

  await dispatch(panel.show({ panel: 'assigned', filters }));
  // The state filter turns into idsEstados '2'. In this panel idPersonaAsigna stays the signed-in
  // user, 1, although the asigna filter names 2.
  expect(lastLoad()).toMatchObject({ idsEstados: '2', filtros: '{"idPersonaAsigna":1,"noAutoasignadas":1}' });
  expect(getState().tasks).toMatchObject({ currentTasksPanel: 'assigned', countTasksByState: { 1: 0 } });
  // Showing the filters already in force costs no request: the three calls are the opening, the
  // failed attempt and the repeated one.
  await dispatch(panel.show({ filters }));
  expect(sandbox.calls(LOAD)).toHaveLength(3);
});

test('choosing a column’s sort again turns it round, also for the next visit', async () => {
  const store = await signIn('manager');
  const panel = createPanel(store);
  await panel.reload();
  sandbox.fail(LOAD, { http: 502, error: null, times: 1 });
  // This sort fails to load, so it must be neither kept nor saved. That is why one preference call
  // is expected below, and why only column 1 has a sort in the new panel.
  await store.dispatch(panel.sort(2, 'prioridad'));
  // State 1 already sorts by fecha descending by default, so choosing fecha again gives ascending,
  // which is sent without the minus sign.
  await store.dispatch(panel.sort(1, 'fecha'));
  expect(lastLoad()).toMatchObject({ idsEstados: '1', orden: 'fecha' });
  await expect.poll(() => sandbox.calls('userDefaults_setPreferencia')).toHaveLength(1);
  // Fetches the preferences again, so the new panel starts from what was saved and not from the
  // memory of the first one.
  await store.dispatch(getUserDefaults());
  expect(createPanel(store).getView().sorts).toEqual({
    1: expect.objectContaining({ idOrden: 'fecha', sentido: 'asc' }),
  });
});

test.each([
  ['panel', (panel: Panel) => panel.show({ panel: 'following' }), { panel: 'following' }],
  ['sort', (panel: Panel) => panel.sort(1, 'prioridad'), { sorts: { 1: { idOrden: 'prioridad' } } }],
])('a reconnection does not drop the %s that is on its way', async (_, change, view) => {
  const { dispatch, panel } = await openPanel();
  const release = sandbox.holdAnswer(LOAD, { times: 1 });
  const changed = dispatch(change(panel));
  await expect.poll(() => sandbox.calls(LOAD)).toHaveLength(2);
  // The reload starts while the change is still held. It must follow the view being loaded, not
  // the old one, and adds one request: opening, change and reload make three.
  const reloaded = panel.reload();
  release();
  await Promise.all([changed, reloaded]);
  expect(panel.getView()).toMatchObject(view);
  expect(sandbox.calls(LOAD)).toHaveLength(3);
});

test('a reload that is asked for during another one waits for all its pages', async () => {
  const { panel, pager, pending } = await openPanel();
  await pager.more();
  // Holds only requests with an offset other than zero, so the first page of the reload is
  // answered and its second one stays under way.
  const release = sandbox.holdAnswer(LOAD, { when: ({ idOffset }) => !!idOffset });
  const first = panel.reload();
  await expect.poll(() => sandbox.calls(LOAD)).toHaveLength(4);
  const second = panel.reload();
  release();
  await Promise.all([first, second]);
  // Opening and more() make two requests, and each of the two reloads asks for both pages again: 2
  // + 2 + 2 = 6.
  expect(sandbox.calls(LOAD)).toHaveLength(6);
  expect(pending()).toHaveLength(40);
});

test('a panel gets its cards back when another that was opened over it closes', async () => {
  const store = await signIn('manager');
  // Both panels write to the same columns of one store, so only the one on top may fill them.
  const [lower, upper] = [createPanel(store), createPanel(store)];
  const pending = () => store.getState().tasks.tasksByState[1];
  await lower.open();
  const own = pending();
  await upper.open();
  await store.dispatch(upper.show({ panel: 'following' }));
  const followed = pending();
  // Reloading the covered panel must leave the cards of the upper one untouched, down to the
  // reference.
  await lower.reload();
  expect(pending()).toBe(followed);
  upper.close();
  // Closing the upper panel brings the lower one's cards back without a call from the test, hence
  // the poll. Closing the last panel clears the column altogether.
  await expect.poll(pending).toEqual(own);
  lower.close();
  expect(pending()).toBeUndefined();
});
