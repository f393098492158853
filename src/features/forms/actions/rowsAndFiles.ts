/*
 * Saves a form's attached files and table rows on the server and passes each change on to the form
 * slice. The exported calls take a FormPlace, which decides both the server method and the fields
 * that identify the form, for an activity or for a group. File calls use saveOnServer directly,
 * while row calls share changeRows, which stores the table found in the answer. Adding a file and
 * adding or removing a row also give a look-up, which judges from the form's current components
 * whether the write took effect.
 */
import { type Id, sameId } from '@/core/utils/sameId';
import { describeFile } from '@/features/files/attach/describeFile';
import { getFilesById } from '@/features/files/getFilesById';
import type { UploadedFileRecord } from '@/features/files/records';
import { type LookUp, type ServerAction, saveOnServer } from '@/service/callServer';
import { newSince } from '@/service/found';
import type { Params } from '@/service/records';
import { filesOf, filterTableRegisters, GROUP_FORM, idOf } from '../FormsUtils';
import { formsSlice } from '../formsSlice';
import type { FieldValue, FormComponentRecord, FormPlace, TableRowRecord } from '../records';
import { componentIn, foundInForm } from './foundInForm';

const { actions } = formsSlice;

/** Each call has a twin for the form of a group. */
const METHODS = {
  addFile: ['formularios_addArchivoAFormulario', 'gruposFormularios_addArchivoAFormulario'],
  removeFile: ['formularios_delArchivoAFormulario', 'gruposFormularios_delArchivoAFormulario'],
  addRow: [
    'formularios_addRegistroDeTablaFormularioActividad',
    'gruposFormularios_addRegistroDeTablaFormularioDeRedGrupo',
  ],
  updateRow: [
    'formularios_updateRegistroDeTablaFormularioActividad',
    'gruposFormularios_updateRegistroDeTablaFormularioDeRedGrupo',
  ],
  removeRow: [
    'formularios_delRegistrosDeTablaFormularioActividad',
    'gruposFormularios_delRegistrosDeTablaFormularioDeRedGrupo',
  ],
} as const;

/**
 * A group's form is recognised by the GROUP_FORM marker in idActividadFormulario, not by the
 * presence of idGrupo.
 */
const isGroup = ({ idActividadFormulario }: FormPlace) => idActividadFormulario === GROUP_FORM;
/**
 * Position 0 of each pair in METHODS is the activity's method and position 1 the group's, so the
 * order within a pair matters.
 */
const methodOf = (name: keyof typeof METHODS, place: FormPlace) => METHODS[name][isGroup(place) ? 1 : 0];

/**
 * The component's id goes under a different name for each kind of form, and a group also needs
 * idRed and idGrupo. Row calls do not use this: they send the fields of the place itself.
 */
function filesField(place: FormPlace, idComponent: number) {
  const { idRed, idGrupo, idActividadFormulario } = place;
  return isGroup(place)
    ? { idRed, idGrupo, idGrupoFormularioComponente: idComponent }
    : { idActividadFormulario, idActividadFormularioComponente: idComponent };
}

/**
 * A component that is not in the form counts as having no files, so the look-up can compare the
 * lists without a guard.
 */
const filesIn = (components: FormComponentRecord[], idComponent: number) => {
  const component = componentIn(components, idComponent);
  return component ? filesOf(component) : [];
};

/**
 * Attaches an uploaded file, then reads its record and puts it in the store. The result returned
 * is that of the attaching, so a failed read of the record does not reach the caller as a failure.
 */
export const addFileToForm =
  (place: FormPlace, idComponent: number, upload: UploadedFileRecord): ServerAction =>
  async (dispatch) => {
    const { extension, originalFileName: nombre, size } = upload;
    const fichero = JSON.stringify(describeFile(upload, 'form'));
    // The look-up goes by file name, but only among what newSince gives for the earlier and the
    // current list. A file of the same name that was already attached is thus not what it searches
    // for.
    const added = await dispatch(
      saveOnServer<{ idFichero?: Id } | undefined>(
        methodOf('addFile', place),
        { ...filesField(place, idComponent), fichero },
        {
          lookUp: foundInForm(place, (components, before) =>
            newSince(filesIn(before, idComponent), filesIn(components, idComponent), 'idFichero').find(
              (file) => file.nombre === nombre,
            ),
          ),
        },
      ),
    );
    // False after a failure and undefined when the answer carries no id. Both return before the
    // store is touched, since there is no id to read or to store by.
    const idFichero = added.ok && added.data?.idFichero;
    if (!idFichero) return added;
    const read = await dispatch(getFilesById({ idFichero }));
    // It is attached even when its record cannot be read: left out of the list, it would be attached again.
    const file = (read.ok && read.data) || { idFichero, nombre, extension, size };
    dispatch(
      actions.FORMS_UPDATE_FILE_FORM_SUCCESS({
        idActividadFormulario: place.idActividadFormulario,
        idComponent,
        idFichero,
        file,
      }),
    );
    return added;
  };

export const removeFileToForm = (place: FormPlace, idComponent: number, idFichero: Id) =>
  saveOnServer(
    methodOf('removeFile', place),
    { ...filesField(place, idComponent), idFichero },
    {
      // The same action as for an added file, with the same ids; the missing file is the only
      // difference between the two.
      store: () =>
        actions.FORMS_UPDATE_FILE_FORM_SUCCESS({
          idActividadFormulario: place.idActividadFormulario,
          idComponent,
          idFichero,
        }),
      repeatable: true,
    },
  );

/**
 * The components may come as a list or as an object by key. changeRows reads both through
 * Object.values.
 */
type RowAnswer = { componentes?: FormComponentRecord[] | Record<string, FormComponentRecord> } | undefined;

/** Told of the rows as they are now, and as they were on the phone when the write left. */
const foundRows = (
  place: FormPlace,
  table: FormComponentRecord,
  isDone: (rows: TableRowRecord[], before: TableRowRecord[]) => boolean,
) =>
  foundInForm(place, (components, before): RowAnswer | false => {
    // A table that is not in the form gives an empty list, so isDone can count on arrays.
    const rowsOf = (form: FormComponentRecord[]) => {
      const held = componentIn(form, idOf(table));
      return held ? filterTableRegisters(held) : [];
    };
    // False while the change is not seen. Otherwise the components are wrapped in the shape of a
    // server answer, so that the store step in changeRows can take the table from them as it does
    // after an ordinary write.
    return isDone(rowsOf(components), rowsOf(before)) && { componentes: components };
  });

/**
 * The common path of the three row calls. The option removed is split off because it belongs to
 * the store action, while repeatable and lookUp pass on to saveOnServer.
 */
function changeRows(
  name: keyof typeof METHODS,
  place: FormPlace,
  table: FormComponentRecord,
  params: Params,
  { removed, ...proof }: { removed?: number; repeatable?: true; lookUp?: LookUp<RowAnswer> },
) {
  // Drops idActividad from the fields sent with each row call; the update puts it back through
  // params.
  const { idActividad: _, ...form } = place;
  const idComponent = idOf(table);
  return saveOnServer<RowAnswer>(
    methodOf(name, place),
    { ...form, ...params },
    {
      // Only the component with the table's id is taken from the answer. With no answer or no
      // match tabla is undefined, and the action still carries the ids and the removed row.
      store: (answer) =>
        actions.FORMS_UPDATE_TABLE_FORM_SUCCESS({
          idActividadFormulario: form.idActividadFormulario,
          idComponent,
          tabla: Object.values(answer?.componentes ?? {}).find((component) => idOf(component) === idComponent)?.tabla,
          removed,
        }),
      ...proof,
    },
  );
}

/** By the column's id. */
export type RowValues = Record<number, FieldValue>;

/** The server computes some columns itself. */
const holdsRow = (table: FormComponentRecord, row: RowValues) => (record: TableRowRecord) =>
  Object.entries(row).every(
    ([id, { valor }]) =>
      table.tabla?.componentes?.[id]?.formula || String(record.columnas?.[id]?.Valor ?? '') === String(valor ?? ''),
  );

/**
 * Unlike the update and the removal, this call is not marked repeatable and relies on its look-up:
 * one of the new rows must hold the values sent. Columns with a formula are skipped in that
 * comparison. The others are compared as text with null and undefined as empty, so a sent 5
 * matches a stored "5", and a sent null matches a column that is missing.
 */
export const addRegisterTableToForm = (place: FormPlace, table: FormComponentRecord, row: RowValues) =>
  changeRows(
    'addRow',
    place,
    table,
    { idTablaFormulario: table.tabla?.idTablaFormulario, nuevoRegistro: JSON.stringify(row) },
    {
      lookUp: foundRows(place, table, (rows, before) =>
        newSince(before, rows, 'idTablaFormularioRegistro').some(holdsRow(table, row)),
      ),
    },
  );

/**
 * It names the row it writes to, so sending it again aims at the same row. The table's own id is
 * added only for a group's form.
 */
export const updateRegisterTableToForm = (
  place: FormPlace,
  table: FormComponentRecord,
  idRow: number,
  row: RowValues,
) =>
  changeRows(
    'updateRow',
    place,
    table,
    {
      idActividad: place.idActividad,
      idFormularioPlantillaComponente_: table._idFormularioPlantillaComponente,
      idTablaFormularioRegistro: idRow,
      nuevoRegistro: JSON.stringify(row),
      ...(isGroup(place) && { idTablaFormulario: table.tabla?.idTablaFormulario }),
    },
    { repeatable: true },
  );

/**
 * The row's id is used three times: for the server, for the store action as removed, and in the
 * look-up, which holds once no current row has it.
 */
export const removeRegisterTableToForm = (place: FormPlace, table: FormComponentRecord, idRow: number) =>
  changeRows(
    'removeRow',
    place,
    table,
    { idTablaFormulario: table.tabla?.idTablaFormulario, idsTablaFormularioRegistros: idRow },
    {
      removed: idRow,
      repeatable: true,
      lookUp: foundRows(
        place,
        table,
        (rows) => !rows.some((record) => sameId(record.idTablaFormularioRegistro, idRow)),
      ),
    },
  );
