import { defineSlice } from '@/core/store/defineSlice';
import { type Id, sameId } from '@/core/utils/sameId';
import type { FileRecord, UploadedFileRecord } from '@/features/files/records';
import { filesOf, GROUP_FORM, idOf } from './FormsUtils';
import type { FormComponentRecord, FormInstanceRecord, GroupFormRecord, PushedValues, TableRecord } from './records';

interface HeldForm {
  /** An activity's or a group's. */
  currentFormData: (FormInstanceRecord & GroupFormRecord) | null;
  /** Its tables whose records have changed since it was opened. The next save names them. */
  changedTables: number[];
  /** The form above which this one was opened, through a link. */
  below: HeldForm | null;
}

/** The one form on show, and those that lie below it. */
export interface FormsState extends HeldForm {
  /** Results of a table's formulas that the record editor has not taken yet. */
  updatedComponentsTable: PushedValues | null;
  copyValuesIdActividadFormulario: Id | null;
  updatedFiles: UploadedFileRecord[] | null;
}

const initial: FormsState = {
  currentFormData: null,
  changedTables: [],
  below: null,
  updatedComponentsTable: null,
  copyValuesIdActividadFormulario: null,
  updatedFiles: null,
};

export const headerOf = ({ currentFormData: form }: HeldForm, idActividadFormulario: number) =>
  idActividadFormulario === GROUP_FORM ? form?.grupoFormulario : form?.actividadesFormularios?.[idActividadFormulario];

export const componentsOf = ({ currentFormData: form }: HeldForm, idActividadFormulario: number) =>
  idActividadFormulario === GROUP_FORM
    ? form?.componentesFormularioGrupo
    : form?.componentesFormulariosActividades?.[idActividadFormulario];

type ComponentRef = { idActividadFormulario: number; idComponent: number };

export const componentOf = (state: HeldForm, { idActividadFormulario, idComponent }: ComponentRef) =>
  componentsOf(state, idActividadFormulario)?.find((component) => idOf(component) === idComponent);

/** Wherever the form lies: what is saved in it may be answered once another one covers it. */
const changeHeld = (
  state: HeldForm,
  ref: ComponentRef,
  changed: (held: HeldForm) => Partial<HeldForm>,
): Partial<HeldForm> => ({
  ...(componentOf(state, ref) && changed(state)),
  ...(state.below && { below: { ...state.below, ...changeHeld(state.below, ref, changed) } }),
});

function change(
  state: HeldForm,
  ref: ComponentRef,
  changes: (held: FormComponentRecord) => Partial<FormComponentRecord>,
): Partial<HeldForm> {
  const { idActividadFormulario, idComponent } = ref;
  const form = state.currentFormData;
  const list = componentsOf(state, idActividadFormulario)?.map((one) =>
    idOf(one) === idComponent ? { ...one, ...changes(one) } : one,
  );
  if (!list) return state;
  const changed =
    idActividadFormulario === GROUP_FORM
      ? { componentesFormularioGrupo: list }
      : {
          componentesFormulariosActividades: {
            ...form?.componentesFormulariosActividades,
            [idActividadFormulario]: list,
          },
        };
  return { currentFormData: { ...form, ...changed } };
}

export const formsSlice = defineSlice(initial, 'FORMS_RESET', {
  FORMS_GET_FORMS_SUCCESS: (_, currentFormData: FormInstanceRecord) => ({ currentFormData }),
  FORMS_GROUP_GET_FORM: (_, currentFormData: GroupFormRecord) => ({ currentFormData }),

  FORMS_UPDATE_FORM_COMPONENT: (state, batch: PushedValues) => {
    const lists = state.currentFormData?.componentesFormulariosActividades;
    if (!lists) return state;
    const withPushed = (component: FormComponentRecord) => {
      const pushed = batch[component._idFormularioPlantillaComponente ?? ''];
      return pushed ? { ...component, valor: pushed.nuevoValor } : component;
    };
    const changed = Object.fromEntries(Object.entries(lists).map(([id, list]) => [id, list.map(withPushed)]));
    return { currentFormData: { ...state.currentFormData, componentesFormulariosActividades: changed } };
  },
  FORMS_UPDATE_TABLE_FORM_COMPONENT: (_, updatedComponentsTable: PushedValues) => ({ updatedComponentsTable }),
  FORMS_CLEAR_FORM_TABLE: () => ({ updatedComponentsTable: null }),

  /** Without a `file`, the one of that id is removed. */
  FORMS_UPDATE_FILE_FORM_SUCCESS: (
    state,
    { idFichero, file, ...ref }: ComponentRef & { idFichero: Id; file?: FileRecord },
  ) =>
    changeHeld(state, ref, (form) =>
      change(form, ref, (held) => ({
        valor: [...filesOf(held).filter((one) => !sameId(one.idFichero, idFichero)), ...(file ? [file] : [])],
      })),
    ),

  /** A removed row may still be listed in the answer, and the answer may lack the table. */
  FORMS_UPDATE_TABLE_FORM_SUCCESS: (
    state,
    { tabla, removed, ...ref }: ComponentRef & { tabla?: TableRecord; removed?: number },
  ) =>
    changeHeld(state, ref, (form) => ({
      ...change(form, ref, (held) => {
        const table = tabla ?? held.tabla;
        const rows = Object.entries(table?.registros ?? {}).filter(([id]) => Number(id) !== removed);
        return { tabla: table && { ...table, registros: Object.fromEntries(rows) } };
      }),
      changedTables: [...new Set([...form.changedTables, ref.idComponent])],
    })),

  FORMS_COPY_VALUES_FORM: (_, { idActividadFormulario }: { idActividadFormulario: Id }) => ({
    copyValuesIdActividadFormulario: idActividadFormulario,
  }),
  FORMS_UPDATE_FORM_SUCCESS: (_, { files }: { files: UploadedFileRecord[] | null }) => ({ updatedFiles: files }),
  /** Another form opens. If it is the same, what is saved above must not be undone below, which reads it again. */
  FORMS_SET_ASIDE: ({ currentFormData, changedTables, below }, { isSame }: { isSame: boolean }) => ({
    changedTables: [],
    below: { currentFormData: isSame ? null : currentFormData, changedTables, below },
  }),
  /** It closes. The one below it gets back what it held. */
  FORMS_CLEAR_STATES: ({ below }) => ({ ...initial, ...below }),
});
