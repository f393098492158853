/*
 * Runs the sandboxed app through a table of form-related server calls that change something, one
 * case per server method. In each case `open` lists the actions that bring the needed records into
 * the store, `press` builds the action under test, from the state where it needs one, and `held`
 * reads what the sandbox holds. `held` goes through `callAs` or the sandbox world and not through
 * the store, so it shows the server's side whatever the app believes. The cases share one app and
 * one demo group.
 */
import { testLostAnswers } from '@test/lostAnswers';
import { appOnSandbox } from '@test/sandbox';
import type { RootState } from '@/core/store/store';
import { getActividad } from '@/features/activities/actions/reads';
import type { ActivityRecord } from '@/features/activities/records';
import type { ServerAction } from '@/service/callServer';
import { demoActivities } from '../../../sandbox/features/activities/demoActivities';
import { allActivities } from '../../../sandbox/features/activities/model';
import { instanceOfActivity } from '../../../sandbox/features/forms/instances';
import { demoGroups, demoNets } from '../../../sandbox/features/nets/demoNets';
import { showSavedForm, toggleLockForm } from './actions/activityForms';
import {
  addFormWitoutActivity,
  getGroupForm,
  registerForm,
  saveGroupFormData,
  savePDFLikeComment,
} from './actions/forms';
import { deleteMetaForm, getMetaForms } from './actions/metaforms';
import { addRegisterTableToForm, removeRegisterTableToForm, updateRegisterTableToForm } from './actions/rowsAndFiles';
import { filterTableRegisters, GROUP_FORM, idOf, isKind } from './FormsUtils';
import { componentsOf } from './formsSlice';
import type { FormComponentRecord } from './records';

const app = await appOnSandbox();
const { callAs } = app.sandbox;

const group = demoGroups.withForms;
/**
 * With `GROUP_FORM` as the form id, `componentsOf` reads the group's own component list and not
 * one of the lists kept per activity form.
 */
const place = { ...group, idActividadFormulario: GROUP_FORM, idActividad: GROUP_FORM };
const open = () => [getGroupForm(group)];

/**
 * Throws when nothing fits, so a changed demo form stops the case here and no `undefined` reaches
 * the action under test. `fits` may return any truthy value, which lets `materials` pick the first
 * component that has a table.
 */
const component = (state: Pick<RootState, 'forms'>, fits: (one: FormComponentRecord) => unknown) => {
  const found = componentsOf(state.forms, GROUP_FORM)?.find(fits);
  if (!found) throw new Error('The demo form lacks it');
  return found;
};
const materials = (state: RootState) => component(state, ({ tabla }) => tabla);
/**
 * Fills just the first column the table defines. The key is that column's key in `componentes`, so
 * the table must come from a loaded form.
 */
const cell = (table: FormComponentRecord, valor: string) => ({
  [Object.keys(table.tabla?.componentes ?? {})[0] ?? '']: { id: -1, valor },
});

/**
 * Asks the sandbox afresh on each call, so a change the store has missed still shows.
 */
const components = async () =>
  (
    await callAs<{ componentesFormularioGrupo: FormComponentRecord[] }>(
      'regular',
      'gruposFormularios_getFormularioDeRedGrupo',
      group,
    )
  ).componentesFormularioGrupo;
/**
 * Without `valor` this gives the rows of all tables in the form. With one, it gives those rows
 * where some column holds exactly that text: `rows('Cal')` skips a row that holds 'Teja'.
 */
const rows = async (valor?: string) =>
  (await components())
    .flatMap((one) => filterTableRegisters(one))
    .filter(({ columnas }) => !valor || Object.values(columnas ?? {}).some((one) => one?.Valor === valor));

/**
 * Reads the table from the state when it runs, so the group form must be in the store by then, or
 * `materials` throws.
 */
const addTile: ServerAction = (dispatch, getState) => {
  const table = materials(getState());
  return dispatch(addRegisterTableToForm(place, table, cell(table, 'Teja')));
};
/**
 * The order matters: the form is loaded first, then the row is added that the update and delete
 * cases work on.
 */
const withRow = () => [getGroupForm(group), addTile];
const rowOf = (state: RootState) => filterTableRegisters(materials(state))[0]?.idTablaFormularioRegistro ?? 0;

const idActividad = demoActivities.withForm;
const activity = async () => {
  const params = { idsActividades: idActividad, cerradas: true };
  const method = 'actividades_getActividadesDeIdsActividades';
  return (await callAs<ActivityRecord[]>('manager', method, params))[0];
};

/**
 * Looks the instance up at the time of the call, from the world as it then stands. An instance
 * with id 12 gives 'af-12'.
 */
const publicId = () => `af-${instanceOfActivity(app.sandbox.world, idActividad)?.id}`;

/**
 * Carries the id of the form made in `open` over to `press`, which is why `press` builds its
 * parameters inside a function.
 */
let loose = 0;
const addLooseForm: ServerAction = async (dispatch) => {
  const form = { idActividad: -2, ...demoGroups.withForms, idFormularioPlantilla: 4 };
  const added = await dispatch(addFormWitoutActivity(form));
  if (added.ok) loose = added.data;
  return added;
};

testLostAnswers(app, [
  {
    method: 'actividades_addActividad',
    name: 'of a form that had none',
    open: () => [addLooseForm],
    press: () => showSavedForm({ ...group, idActividadFormulario: loose, idActividad: -2, idFormularioPlantilla: 4 }),
    held: async () => allActivities(app.sandbox.world).size,
  },
  {
    method: 'formularios_guardarPDFComoComentario',
    makes: true,
    who: 'manager',
    open: () => [getActividad({ idActividad })],
    press: () => savePDFLikeComment({ idActividad, idActividadFormulario: publicId() }),
    held: async () => (await activity())?.comentarios,
  },
  {
    method: 'formularios_bloquearFormularioDeActividad',
    who: 32,
    open: () => [getActividad({ idActividad })],
    press: () => toggleLockForm({ idActividad, idActividadFormulario: publicId(), lock: true }),
    // Turns the lock into 0 or 1. An activity or form that is absent counts as 0.
    held: async () => Number(!!(await activity())?.formulario?.bloqueo),
  },
  {
    method: 'gruposFormularios_addRegistroDeTablaFormularioDeRedGrupo',
    open,
    press: (state) => addRegisterTableToForm(place, materials(state), cell(materials(state), 'Cal')),
    held: rows,
  },
  {
    method: 'gruposFormularios_updateRegistroDeTablaFormularioDeRedGrupo',
    open: withRow,
    press: (state) => updateRegisterTableToForm(place, materials(state), rowOf(state), cell(materials(state), 'Cal')),
    // An update leaves the number of rows as it was, so the new text is looked for: the row goes
    // from 'Teja' to 'Cal'.
    held: () => rows('Cal'),
  },
  {
    method: 'gruposFormularios_delRegistrosDeTablaFormularioDeRedGrupo',
    open: withRow,
    press: (state) => removeRegisterTableToForm(place, materials(state), rowOf(state)),
    held: rows,
  },
  {
    method: 'gruposFormularios_guardarDatosFormularioDeRedGrupo',
    open,
    // Changes are keyed by the component's id and carry both the old and the new value.
    press(state) {
      const text = component(state, (one) => isKind(one, 'AREA_DE_TEXTO'));
      const nuevo = { id: -1, valor: 'Cubierta' };
      const { idFormularioComponente } = text;
      return saveGroupFormData({
        ...place,
        changes: { [idOf(text)]: { idFormularioComponente, anterior: { id: -1, valor: '' }, nuevo } },
      });
    },
    held: async () => (await components()).filter(({ valor }) => valor === 'Cubierta'),
  },
  {
    method: 'registros_registrar',
    open,
    press(state) {
      const { idFormularioPlantillaComponente } = component(state, (one) => isKind(one, 'REGISTRO'));
      return registerForm({ ...group, idRedRegistro: demoNets.register, idFormularioPlantillaComponente });
    },
    // Takes the digits at the end of the register component's value, so one ending in '/148' gives
    // 148. With no value or no digits at the end the result is 147.
    held: async () =>
      Number(
        (await components())
          .find((one) => isKind(one, 'REGISTRO'))
          ?.valor?.toString()
          .match(/\d+$/)?.[0] ?? 147,
      ),
  },
  {
    method: 'metaformularios_deleteMetaformulario',
    who: 'manager',
    open: () => [getMetaForms()],
    // The slice sorts by `nombre`, so this deletes the first metaform in that order.
    press: ({ metaForms }) => deleteMetaForm({ idMetaformulario: metaForms.metaForms?.[0]?._id ?? '' }),
    held: async () =>
      (await callAs<{ metaformularios: unknown[] }>('manager', 'metaformularios_getMetaformulariosDeIdPersona'))
        .metaformularios,
  },
]);
