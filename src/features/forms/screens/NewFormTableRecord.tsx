/*
 * Edits one record of a form table, or adds a new one, through a local draft that is laid over the
 * stored columns. When a field is finished, its value is sent so that formula columns can be
 * recomputed; the results come back through `updatedComponentsTable` in the store and are put into
 * the draft. Saving checks the required columns, sends the record and goes back. The results in
 * the store are shared between records, so they are cleared on entry and on leaving.
 */
import { useEffect, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { BusyCover } from '@/components/ui/BusyCover';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { goBack } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { sameId } from '@/core/utils/sameId';
import { t } from '@/i18n';
import { toldIfFails } from '@/service/callServer';
import { overNewest } from '@/service/overNewest';
import { updateValueComponentForm } from '../actions/forms';
import { componentIn, readForm } from '../actions/foundInForm';
import { addRegisterTableToForm, updateRegisterTableToForm } from '../actions/rowsAndFiles';
import { FieldList, type FieldListHandle } from '../components/FieldList';
import { createDraft, DraftGuard } from '../components/formDraft';
import { filterTableRegisters, idOf } from '../FormsUtils';
import { componentOf, headerOf } from '../formsSlice';
import { columnsOf, getRequiredComponents, heldValue, isEditedInRecord, recordValues } from '../formValues';
import type { FormComponentRecord, FormPlace, TableRowRecord } from '../records';
import { clearFormTable } from '../socket';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    /** Without a `currentRecord`, it adds one to the table. */
    newFormTableRecord: { place: FormPlace; idComponent: number; currentRecord?: TableRowRecord };
  }
}

/**
 * Gives undefined when the table or the row is no longer in the form, so callers need a fallback.
 */
function rowIn(form: FormComponentRecord[], idComponent: number, id: number) {
  const table = componentIn(form, idComponent);
  return table && filterTableRegisters(table).find((row) => sameId(row.idTablaFormularioRegistro, id));
}

export function NewFormTableRecord({ route }: ScreenProps<'newFormTableRecord'>) {
  const { place, idComponent, currentRecord } = route.params;
  const dispatch = useAppDispatch();
  const table = useAppSelector(({ forms }) => componentOf(forms, { ...place, idComponent }));
  const publicId = useAppSelector(({ forms }) => headerOf(forms, place.idActividadFormulario)?._id);
  const results = useAppSelector(({ forms }) => forms.updatedComponentsTable);
  const columns = useMemo(() => (table ? columnsOf(table, currentRecord) : []), [table, currentRecord]);
  // Only these columns are drawn, checked and saved; `columns` keeps the rest too, since a
  // recomputation is sent the whole record.
  const edited = useMemo(() => columns.filter(isEditedInRecord), [columns]);
  // The initializer runs once per mount, so the draft survives every redraw and is not shared with
  // the next record.
  const [draft] = useState(createDraft);
  const hasAsked = useRef(false);
  const list = useRef<FieldListHandle>(null);
  const { busy, submit } = useSubmit();

  // A layout effect runs before the ordinary effect below, so the old results are cleared before
  // that one first looks at them.
  useLayoutEffect(() => {
    dispatch(clearFormTable());
    return () => dispatch(clearFormTable());
  }, [dispatch]);

  useEffect(() => {
    // Whatever comes before this editor has asked for anything is a late result of the record before.
    if (!hasAsked.current) return;
    for (const column of columns) {
      // Results are keyed by the `_id` of the column, while the draft goes by `idOf`. A result
      // without a new value empties the field, and `byPerson: false` keeps it apart from what was
      // typed.
      const result = results?.[column._id ?? ''];
      if (result) draft.keep(idOf(column), String(result.nuevoValor ?? ''), { byPerson: false });
    }
  }, [results, columns, draft]);

  function updateValues(column: FormComponentRecord) {
    const changed = heldValue(draft.over(columns), column);
    const idActividadFormularioComponente = table?.idActividadFormularioComponente;
    if (!changed || !idActividadFormularioComponente) return;
    // This must be set before the request goes out, or the effect above would drop its results as
    // late ones of another record.
    hasAsked.current = true;
    // Every column is sent along, because a formula may depend on others than the one that
    // changed. A cell with key 7, value '12' and id 3 ends up as
    // {"columnas":{"7":{"Valor":"12","Id":3}}}.
    const cells = Object.entries(recordValues(draft.over(columns), '-1')).map(([key, { id, valor }]) => [
      key,
      { Valor: valor, Id: id },
    ]);
    const update = updateValueComponentForm({
      idActividadFormulario: publicId,
      idActividadFormularioComponente,
      idTablaFormularioComponente: idOf(column),
      nuevoValor: changed.valor,
      nuevoId: changed.id,
      cambiosValoresIdsComponentes: JSON.stringify({ columnas: Object.fromEntries(cells) }),
    });
    // The formula columns are saved as they show, so the person must hear that they were not recomputed.
    void dispatch(toldIfFails(update));
  }

  function save() {
    const missing = getRequiredComponents(draft.over(edited));
    // The marks are set on every attempt, also with an empty list, so fields that have been filled
    // in since lose theirs. The first missing one is brought into view, and nothing is sent while
    // there are any.
    draft.markMissing(missing);
    list.current?.reveal(missing[0]);
    if (missing.length > 0 || !table) return;
    // The draft is laid over the given record, so columns that were not touched keep the value of
    // that record. Without one, the row starts from the bare columns.
    const rowOver = (record?: TableRowRecord) =>
      recordValues(draft.over(columnsOf(table, record).filter(isEditedInRecord)));
    const id = currentRecord?.idTablaFormularioRegistro;
    // An update is built on the form as it is read now: if someone else changed column B while A
    // was edited here, B keeps their value. If the row is not found there, the record that was
    // opened serves as the base.
    const saving = id
      ? overNewest(readForm(place), (form) =>
          updateRegisterTableToForm(place, table, id, rowOver(rowIn(form, idComponent, id) ?? currentRecord)),
        )
      : addRegisterTableToForm(place, table, rowOver());
    // The draft is marked as saved before going back, since the guard watches that same draft. If
    // saving fails, the person stays here with the draft as it was.
    void submit(saving, () => {
      draft.setUnsaved(false);
      goBack();
    });
  }

  return (
    <>
      <DraftGuard draft={draft} />
      <FieldList ref={list} host={{ draft, components: edited, onFinished: updateValues }} />
      <FooterScreen confirmBtnText={t(currentRecord ? 'MSG_actualizar' : 'MSG_anadir')} confirmBtnAction={save} />
      {busy && <BusyCover />}
    </>
  );
}
