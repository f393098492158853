/*
 * Runs the form actions against the sandbox's server: a read that needs a net's password, a save
 * that ends after another form was opened, and the writes on a group's table. The table tests read
 * the store again after the writes, so they check what the reducers left and not just the
 * outcomes.
 */
import { appOnSandbox } from '@test/sandbox';
import { expect, test } from 'vitest';
import { setDesencryptNetPassword } from '@/features/nets/passwords';
import { demoActivities } from '../../../../sandbox/features/activities/demoActivities';
import { activityById } from '../../../../sandbox/features/activities/model';
import { attachForm } from '../../../../sandbox/features/forms/instances';
import { DEMO_NET_KEY, demoGroups } from '../../../../sandbox/features/nets/demoNets';
import { filterTableRegisters, GROUP_FORM, idOf } from '../FormsUtils';
import { componentsOf, formsSlice } from '../formsSlice';
import { clearState, getFormsFromActivities, getGroupForm } from './forms';
import { addRegisterTableToForm, removeRegisterTableToForm, updateRegisterTableToForm } from './rowsAndFiles';

const { sandbox, signIn } = await appOnSandbox();

test("the form of an encrypted net is read with the net's password", async () => {
  const { dispatch } = await signIn('manager');
  const { id, idRed, idActividad } = attachForm(
    sandbox.world,
    activityById(sandbox.world, demoActivities.encrypted),
    4,
  );
  // A function, so that the same read can be sent before and after the password is known.
  // `idActivity` and `idNet` serve to find the header and are not sent as params.
  const read = () =>
    dispatch(
      getFormsFromActivities({
        idEntornoFormularios: 1,
        idsActividadesFormularios: id,
        idActivity: idActividad,
        idNet: idRed,
      }),
    );
  // The store holds no password for the net yet, so the read has to fail.
  expect(await read()).toMatchObject({ ok: false });
  dispatch(setDesencryptNetPassword({ idRed, password: DEMO_NET_KEY }));
  expect(await read()).toMatchObject({ ok: true });
});

test('a record that is saved late changes its own form, not the one that was opened above it', async () => {
  const { dispatch, getState } = await signIn('manager');
  const place = { ...demoGroups.withForms, idActividadFormulario: GROUP_FORM };
  await dispatch(getGroupForm(demoGroups.withForms));
  // Looks in the store on each call, because the form and its records change between steps. The
  // fallback has no `tabla`, and so counts as a table without records.
  const table = () =>
    componentsOf(getState().forms, GROUP_FORM)?.find(({ tabla }) => tabla) ?? { idFormularioComponente: 0 };
  // Counted before the write, so the check at the end does not depend on how many records the demo
  // has.
  const records = filterTableRegisters(table()).length;
  // Holds back the server's answer until release is called, which leaves the save under way while
  // another form opens.
  const release = sandbox.hang('gruposFormularios_addRegistroDeTablaFormularioDeRedGrupo');
  const saving = dispatch(addRegisterTableToForm(place, table(), {}));
  // Puts the group's form aside, as happens when another form opens above it.
  dispatch(formsSlice.actions.FORMS_SET_ASIDE({ isSame: false }));
  const { id } = attachForm(sandbox.world, activityById(sandbox.world, demoActivities.none), 4);
  await dispatch(getFormsFromActivities({ idEntornoFormularios: 1, idsActividadesFormularios: id }));
  release();
  expect(await saving).toMatchObject({ ok: true });
  // These are the tables of the form on top, which the late save must not touch.
  expect(getState().forms.changedTables).toEqual([]);
  // Clearing the upper form brings the group's one back, now with the saved record and its table
  // marked as changed.
  dispatch(clearState());
  expect(filterTableRegisters(table())).toHaveLength(records + 1);
  expect(getState().forms.changedTables).toEqual([idOf(table())]);
});

test("the records of a group's table are added, changed and removed through the group's calls", async () => {
  const { dispatch, getState } = await signIn('regular');
  const place = { ...demoGroups.withForms, idActividadFormulario: GROUP_FORM, idActividad: GROUP_FORM };
  await dispatch(getGroupForm(demoGroups.withForms));
  const table = () =>
    componentsOf(getState().forms, GROUP_FORM)?.find(({ tabla }) => tabla) ?? { idFormularioComponente: 0 };
  const [column = ''] = Object.keys(table().tabla?.componentes ?? {});
  const rows = () => filterTableRegisters(table());

  // One at a time, so that 'Teja' gets its place before 'Cal'.
  for (const valor of ['Teja', 'Cal'])
    await dispatch(addRegisterTableToForm(place, table(), { [column]: { id: -1, valor } }));
  // The records' ids are known only after saving, so they are read from the store. The table
  // starts empty, which makes these two the ones just added.
  const [first = 0, second = 0] = rows().map(({ idTablaFormularioRegistro }) => idTablaFormularioRegistro);
  await dispatch(updateRegisterTableToForm(place, table(), second, { [column]: { id: -1, valor: 'Yeso' } }));
  await dispatch(removeRegisterTableToForm(place, table(), first));

  // 'Teja' was removed and 'Cal' became 'Yeso', so one record is left.
  expect(rows().map(({ columnas }) => columnas?.[column]?.Valor)).toEqual(['Yeso']);
  // Four writes on the same table list its id just once.
  expect(getState().forms.changedTables).toEqual([idOf(table())]);
  expect(sandbox.calls('gruposFormularios_delRegistrosDeTablaFormularioDeRedGrupo')).toHaveLength(1);
});
