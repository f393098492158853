/*
 * Runs the work area actions against a sandbox server, with a freshly signed-in store in each test
 * that needs one, and checks what the store holds afterwards. Answers are held back, pushes muted
 * and methods made to fail, so that an answer, a push and a second reading meet in a chosen order.
 * The last two tests need no server: they check the helpers for member changes and column order.
 */
import { appOnSandbox } from '@test/sandbox';
import { expect, test } from 'vitest';
import type { AppStore } from '@/core/store/store';
import { getUsersInNetGroupToChat } from '@/features/people/actions/users';
import { demoWorkAreas } from '../../../sandbox/features/workareas/model';
import {
  addColumnWorkArea,
  deleteColumnWorkArea,
  getWorkArea,
  getWorkAreas,
  moveColumnWorkArea,
  renameColumnWorkArea,
  saveWorkArea,
  setFavoriteWorkArea,
} from './actions';
import { memberChanges, withPicked } from './members';
import { orderAt, shownColumns } from './WorkAreasUtils';
import { findWorkArea } from './workAreasSlice';

const { sandbox, signIn } = await appOnSandbox();

const idAreaTrabajo = demoWorkAreas.lake;
const area = ({ getState }: AppStore, id = idAreaTrabajo) => findWorkArea(getState().workAreas, id);
const lists = (store: AppStore) => shownColumns(area(store)).map(({ nombre }) => nombre);

test('areas of tasks are listed, favourites first and then by name without accents', async () => {
  const { dispatch, getState } = await signIn('manager');
  await dispatch(getWorkAreas());
  await dispatch(setFavoriteWorkArea({ idAreaTrabajo: demoWorkAreas.market, favorita: true }));
  const names = getState().workAreas.workAreas?.map(({ nombre }) => nombre);
  // The area just marked as a favourite comes second. "Área común" goes before "Concursos", though
  // by character code "Á" comes after "C".
  expect(names?.slice(0, 4)).toEqual(['Casa del lago', 'Mercado central', 'Área común', 'Concursos']);
  expect(names).not.toContain('Agenda de ferias');
});

test('an older list does not undo what was pushed meanwhile', async () => {
  const store = await signIn('regular');
  await store.dispatch(getWorkAreas());
  const release = sandbox.holdAnswer('areasTrabajo_getAreasTrabajoDeIdPersona', { times: 1 });
  const late = store.dispatch(getWorkAreas());
  // The second call is the held reading. The manager's changes must come after it was sent, or its
  // answer might already contain them.
  await expect.poll(() => sandbox.calls('areasTrabajo_getAreasTrabajoDeIdPersona')).toHaveLength(2);
  await sandbox.callAs('manager', 'areasTrabajo_updateAreaTrabajo', { idAreaTrabajo, archivada: 1 });
  await sandbox.callAs('manager', 'areasTrabajo_addColumna', { idAreaTrabajo, nombre: 'Nueva' });
  // The pushed column has to be in the store before the late answer is let go, or the test would
  // not show which of the two wins.
  await expect.poll(() => lists(store)).toContain('Nueva');
  release();
  await late;
  expect([area(store)?.archivada, lists(store).at(-1)]).toEqual([true, 'Nueva']);
});

test('changes of lists show without pushes or re-readings, and a refused name goes back', async () => {
  const store = await signIn('manager');
  await store.dispatch(getWorkAreas());
  // With pushes muted and the list reading failing, the columns can come only from the calls' own
  // answers and the changes made locally.
  sandbox.mutePushes();
  sandbox.fail('areasTrabajo_getAreasTrabajoDeIdPersona');
  await store.dispatch(addColumnWorkArea({ idAreaTrabajo, nombre: 'Nueva' }));
  await store.dispatch(deleteColumnWorkArea({ idAreaTrabajo, idColumna: 11 }));
  await store.dispatch(moveColumnWorkArea({ idAreaTrabajo, idColumna: 14, orden: 32_768, ordenAnterior: 327_680 }));
  sandbox.fail('areasTrabajo_updateColumna');
  const refused = store.dispatch(renameColumnWorkArea({ idAreaTrabajo, idColumna: 10, nombre: 'Otro' }));
  // Checked before the call is awaited: the new name shows at once, and the refusal then takes it
  // away.
  expect(lists(store)).toContain('Otro');
  await refused;
  expect(lists(store)).toEqual(['Hecho', 'Ideas', 'En curso', 'En revisión', 'Nueva']);
});

test('an area that its owner deleted leaves a member’s grid once the server says so, and not before', async () => {
  const store = await signIn('regular');
  await store.dispatch(getWorkAreas());
  const favour = () => store.dispatch(setFavoriteWorkArea({ idAreaTrabajo, favorita: true }));
  // Until these are lifted the favourite call fails and the list answer names no areas. Neither
  // may be taken for a deletion.
  const lift = [
    sandbox.fail('areasTrabajo_setAreaTrabajoFavorita'),
    sandbox.alter('areasTrabajo_getAreasTrabajoDeIdPersona', () => ({})),
  ];
  expect(await favour()).toMatchObject({ ok: false });
  await expect.poll(() => sandbox.calls('areasTrabajo_getAreasTrabajoDeIdPersona')).toHaveLength(2);
  await store.dispatch(getWorkArea({ idAreaTrabajo }));
  expect(area(store)).toBeDefined();
  for (const end of lift) end();
  await sandbox.callAs('manager', 'areasTrabajo_delAreaTrabajo', { idAreaTrabajo });
  // A refusal by the server, unlike the failure above, leads to the area's removal. That may come
  // after the call has settled, hence the poll.
  expect(await favour()).toMatchObject({ ok: false, failure: { kind: 'refused' } });
  await expect.poll(() => area(store)).toBeUndefined();
});

test('a member whom the picker could not list is not expelled, and roles are kept', async () => {
  const store = await signIn('regular');
  await Promise.all([store.dispatch(getWorkAreas()), store.dispatch(getUsersInNetGroupToChat())]);
  const former = area(store, demoWorkAreas.withStranger)?.personasAsociadas ?? [];
  const listed = store.getState().users.users ?? [];
  expect(listed.map(({ idPersona }) => idPersona)).not.toContain(103);

  // Passing the listed users beside the picked ones lets `withPicked` tell a person who was left
  // out from one who could not be chosen, here 103.
  const members = withPicked(
    former,
    listed.filter(({ idPersona }) => idPersona === 1 || idPersona === 20),
    listed,
  );
  await store.dispatch(saveWorkArea({ idAreaTrabajo: demoWorkAreas.withStranger, ...memberChanges(former, members) }));
  expect(area(store, demoWorkAreas.withStranger)?.personasAsociadas).toMatchObject([
    { idPersona: 1, supervisor: true },
    { idPersona: 103 },
    { idPersona: 20, supervisor: false },
  ]);
});

test('changed roles are sent before new members', () => {
  const former = [{ idPersona: 12, supervisor: 1 }, { idPersona: 34 }, { idPersona: 40, supervisor: 1 }];
  // Person 12 loses the supervisor role and goes first as "12:0", then the new supervisor as
  // "56:1". Person 34 is removed, and 40 is not sent, since 1 and true mean the same role.
  expect(
    memberChanges(former, [
      { idPersona: 56, supervisor: true },
      { idPersona: 12 },
      { idPersona: 40, supervisor: true },
    ]),
  ).toEqual({
    idsPersonasAsociadasAdd: ['12:0', '56:1'],
    idsPersonasAsociadasDel: [34],
  });
});

test.each([
  [[], 0, 65_536],
  [[65_536], 0, 32_768],
  [[196_608], 1, 262_144],
  [[1, 2], 1, 1.5],
])('among %j, place %i has the order %d', (orders, index, orden) => {
  // An empty list starts at 65,536. A place before the first takes half of its order, one after
  // the last adds 65,536 (196,608 gives 262,144), and one between two takes their mean (1 and 2
  // give 1.5).
  expect(
    orderAt(
      orders.map((orden) => ({ orden })),
      index,
    ),
  ).toBe(orden);
});
