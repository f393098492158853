/*
 * Runs the task actions against a sandbox server and checks both what they leave in the store and
 * which calls they send. `withPanel` signs in and loads the panel, then hands back `dispatch` and
 * readers of the state. From there a test mutes pushes, makes a method fail or calls the server
 * directly, so that a single way of updating the store is left to explain the result.
 */
import { appOnSandbox } from '@test/sandbox';
import { expect, test } from 'vitest';
import { demoTasks } from '../../../../sandbox/features/tasks/demoTasks';
import { columnOf, STATES_IN_ORDER } from '../columns';
import { newTaskFields, newValues } from '../editor/formValues';
import { liveItems } from '../rules/checklist';
import { sortChecklist, tickChecklistItem } from './checklist';
import { getTasksByPerson } from './panel';
import { addTask, changeStateTask, editTask, getTaskById, postponeTask } from './tasks';

const { sandbox, signIn } = await appOnSandbox();

const idTarea = String(demoTasks.long);
/**
 * A failure with an HTTP status and no error from the server itself. It strikes once unless a test
 * overrides `times`.
 */
const GATEWAY = { http: 502, error: null, times: 1 };

async function withPanel() {
  const { dispatch, getState } = await signIn('manager');
  await dispatch(
    getTasksByPerson({ idsEstados: STATES_IN_ORDER, filtros: { idPersonaAsignada: 1 }, orden: ['-fecha'] }),
  );
  // These are functions because the state is replaced on each change; a value read here would go
  // stale after the next dispatch.
  const tasks = () => getState().tasks;
  const task = () => tasks().tasks[idTarea] ?? { idTarea };
  // The unticked items of the task, each paired with its task id as the checklist actions expect.
  // The cast promises two of them, so the demo task must keep at least two open items.
  const open = liveItems(task()).flatMap((item) => (item.checked ? [] : { idTarea, item }));
  return { dispatch, tasks, task, open: open as [(typeof open)[number], (typeof open)[number]] };
}

// State 6 has no column, hence `undefined`; the count of state 1, where the task starts, drops by
// one either way.
test.each([
  ['own', 5, 5],
  ['own', 6, undefined],
  ['pushed', 5, 5],
  ['pushed', 6, undefined],
])('an %s change to state %i moves the card and its count', async (whose, idNuevoEstado, column) => {
  const { dispatch, tasks } = await withPanel();
  const before = tasks().countTasksByState[1] ?? 0;
  // With pushes muted, an own change can only show through the action itself. The other branch
  // bypasses `dispatch`, so there the store can only learn of the change from the server.
  if (whose === 'own') {
    sandbox.mutePushes();
    await dispatch(changeStateTask({ idTarea, idNuevoEstado }));
  } else await sandbox.callAs('manager', 'tareas_changeEstadoTarea', { version: 4, idTarea, idNuevoEstado });
  await expect.poll(() => columnOf(tasks(), idTarea)).toBe(column);
  expect(tasks().countTasksByState[1]).toBe(before - 1);
});

test('what was saved shows although the task cannot be read again', async () => {
  const { dispatch, task } = await withPanel();
  sandbox.mutePushes();
  // Each write below succeeds, but the reading after it fails, so the values expected at the end
  // can only come from the `store` of each change.
  sandbox.fail('tareas_getTareas');
  await dispatch(changeStateTask({ idTarea, idNuevoEstadoPersona: 2 }));
  await dispatch(postponeTask({ idTarea, dias: 7 }));
  await dispatch(changeStateTask({ idTarea, idNuevoEstado: 4 }));
  const own = task().personasAsignadas?.find(({ idPersona }) => idPersona === 1);
  expect([own?.idEstado, task().aplazada, task().estado?.idEstado]).toEqual([2, 7, 4]);
});

test('a task whose lists and records came as texts keeps the rest', async () => {
  const { dispatch, getState } = await signIn('manager');
  sandbox.oddRecords('texts');
  expect(await dispatch(getTaskById({ idTarea, paraVer: 1 }))).toMatchObject({ ok: true });
  // Lists and records that arrive as texts are dropped as `undefined`, while the plain text
  // `titulo` stays.
  const { titulo, red, seguimientos } = getState().tasks.tasks[idTarea] ?? {};
  expect([typeof titulo, red, seguimientos]).toEqual(['string', undefined, undefined]);
});

test('a burst of events reads the task once, and none that is not held', async () => {
  const { task } = await withPanel();
  // The store does not hold this id, so the event must cause no reading; it would otherwise add to
  // the single call counted below.
  sandbox.push('manager', { tipo: 'tareas', subtipo: 'editada', data: { idTarea: '99999' } });
  for (const titulo of ['Uno', 'Dos'])
    await sandbox.callAs('manager', 'tareas_editTarea', { version: 4, marcarReciente: true, idTarea, titulo });
  await expect.poll(() => task().titulo, { timeout: 5000 }).toBe('Dos');
  expect(sandbox.calls('tareas_getTareas')).toHaveLength(1);
});

test('an edit sends an emptied description and the generic topic, and no call when nothing changed', async () => {
  const { dispatch } = await withPanel();
  // With only undefined fields `changedParams` comes out empty, and `editTask` returns before any
  // call. The next edit shows that just `undefined` is filtered out: an empty text and a 0 are
  // sent, and `publica: false` turns into `unsetPublica`.
  await dispatch(editTask({ idTarea, titulo: undefined, publica: undefined }));
  await dispatch(editTask({ idTarea, titulo: undefined, texto: '', idTemaTarea: 0, publica: false }));
  const sent = sandbox.calls('tareas_editTarea').map(({ params }) => params);
  expect(sent).toMatchObject([{ texto: '', idTemaTarea: 0, unsetPublica: '1' }]);
  expect(sent[0]).not.toHaveProperty('titulo');
});

test('a waiting tick outlives a fresh record, and only its last state is sent', async () => {
  const {
    dispatch,
    tasks,
    task,
    open: [first, second],
  } = await withPanel();
  // Three changes within the 300 wait must end as one call for the last state, which is ticked.
  // The task is read again meanwhile, and that record, still unticked on the server, must not undo
  // the tick.
  for (const checked of [true, false, true]) dispatch(tickChecklistItem(first, checked, 300));
  await dispatch(getTaskById({ idTarea }));
  sandbox.fail('tareas_checkOpcionAChecklist', {
    ...GATEWAY,
    times: 2,
    // Limits the failures to the second item, so the waiting tick of the first one still gets
    // through.
    when: ({ idOpcion }) => idOpcion === String(second.item.idOpcion),
  });
  dispatch(tickChecklistItem(second, true));
  // Settled ticks leave their keys behind with `undefined` as value, so two such entries mean that
  // nothing is waiting for either item.
  await expect
    .poll(() => Object.values(tasks().waitingTicks[idTarea] ?? {}), { timeout: 5000 })
    .toEqual([undefined, undefined]);
  const isTicked = ({ item }: typeof first) =>
    task().checklist?.find(({ idOpcion }) => idOpcion === item.idOpcion)?.checked;
  expect([isTicked(first), isTicked(second)]).toEqual([true, false]);
  // One call for the first item and two failed ones for the second make 3. No uncheck is sent, as
  // the `false` in between was overtaken.
  expect([
    sandbox.calls('tareas_checkOpcionAChecklist').length,
    sandbox.calls('tareas_uncheckOpcionAChecklist').length,
  ]).toEqual([3, 0]);
});

test('a dragged item takes its place at once, and goes back when that fails', async () => {
  const {
    dispatch,
    task,
    open: [, moved],
  } = await withPanel();
  const order = () => task().checklist?.map(({ idOpcion }) => idOpcion);
  const before = order();
  sandbox.fail('tareas_reordenarChecklist', { ...GATEWAY, times: 2 });
  // Not awaited yet, so that the next line sees the new order before the server has answered.
  const sending = dispatch(sortChecklist(moved, 0.5));
  expect(order()?.[0]).toBe(moved.item.idOpcion);
  await sending;
  expect(order()).toEqual(before);
});

test('a task that was never made is not taken for an older one with its words', async () => {
  const task = { ...newTaskFields(newValues('Llamar a la obra', '')), idRed: 1, idGrupo: 4, idsPersonasAsignadas: '1' };
  // The same task is first made an hour earlier, which leaves an older one with identical words on
  // the server.
  sandbox.clock.advance(-3_600_000);
  expect(await (await signIn('manager')).dispatch(addTask(task))).toMatchObject({ ok: true });
  sandbox.clock.advance(3_600_000);
  const { dispatch } = await signIn('manager');
  const send = () => dispatch(addTask(task));
  sandbox.fail('tareas_addTarea', GATEWAY);
  // The call fails before a task is made, and finding the older one must not turn that into a
  // success. The failure strikes once, so sending again works.
  expect(await send()).toMatchObject({ ok: false });
  expect(await send()).toMatchObject({ ok: true });
});
