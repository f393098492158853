import dayjs from 'dayjs';
import { sameId } from '@/core/utils/sameId';
import type { RowValues } from './actions/rowsAndFiles';
import {
  filesOf,
  filterTableRegisters,
  formComponents,
  hasFormat,
  idOf,
  isKind,
  isRequired,
  numberProperty,
  textProperty,
} from './FormsUtils';
import type {
  FormComponentRecord as Component,
  FieldValue,
  FormValuesChange,
  OptionRecord,
  TableRowRecord,
} from './records';

export type Edit = string | OptionRecord;

/** Fields are drawn, tested and sent from this alone, so what is shown is what is saved. */
export type Filling = { components: Component[]; edits: ReadonlyMap<number, Edit>; openedAt: number };

const NO_OPTION = -1;
/** A choice whose value is no longer among its options. */
const RESET: FieldValue = { id: '-1', valor: '' };

const storedText = ({ valor }: Component) => (Array.isArray(valor) ? '' : String(valor ?? ''));
const allOptions = ({ multivalores }: Component) => Object.values(multivalores ?? {});

/** A choice may be filtered by the option chosen in another. `below` ends a chain that leads back to itself. */
export function optionsOf(form: Filling, select: Component, below: Component[] = []): OptionRecord[] {
  const filterBy = numberProperty(select, 'FILTRAR_POR');
  const parent =
    filterBy !== -1 && form.components.find((one) => sameId(one.idFormularioPlantillaComponente, filterBy));
  if (!parent || below.includes(select)) return allOptions(select);
  const chosen = chosenOption(form, parent, [...below, select]);
  return allOptions(select).filter(({ IdFiltro }) => sameId(IdFiltro, chosen?.Id));
}

function chosenOption(form: Filling, select: Component, below?: Component[]) {
  const edit = form.edits.get(idOf(select));
  const offered = select.isEditable ? optionsOf(form, select, below) : allOptions(select);
  const text = typeof edit === 'object' ? edit.Valor : (edit ?? storedText(select));
  const id = typeof edit === 'object' ? edit.Id : select.storedOption;
  const named = offered.filter((option) => option === edit || (!!text && String(option.Valor) === text));
  return named.find(({ Id }) => sameId(Id, id)) ?? named[0];
}

function defaultOf({ openedAt }: Filling, component: Component) {
  if (!component.isEditable || storedText(component)) return undefined;
  if (isKind(component, 'FECHA') && numberProperty(component, 'FECHA_ACTUAL') === 1)
    return dayjs(openedAt).format('DD/MM/YYYY');
  return isKind(component, 'HORA') && numberProperty(component, 'HORA_ACTUAL') === 1
    ? dayjs(openedAt).format('HH:mm:ss')
    : undefined;
}

/** What the field shows in place of its stored value: an edit, a default, or the reset of a choice. */
export function heldValue(form: Filling, component: Component): FieldValue | undefined {
  const edit = form.edits.get(idOf(component));
  if (isKind(component, 'MULTIVALOR') && (edit !== undefined || component.isEditable)) {
    const chosen = chosenOption(form, component);
    if (chosen) return edit === undefined ? undefined : { id: chosen.Id, valor: chosen.Valor };
    return edit || storedText(component) ? RESET : undefined;
  }
  const valor = edit ?? defaultOf(form, component);
  return valor === undefined ? undefined : { id: NO_OPTION, valor };
}

export const shownText = (form: Filling, component: Component) =>
  String(heldValue(form, component)?.valor ?? storedText(component));

export function getValuesChanged(form: Filling, changedTables: number[]): FormValuesChange {
  const changes: FormValuesChange = {};
  for (const component of form.components) {
    const { idFormularioComponente, valor } = component;
    const nuevo = heldValue(form, component);
    const id = allOptions(component).find(({ Valor }) => Valor === valor)?.Id ?? NO_OPTION;
    if (nuevo) changes[idOf(component)] = { idFormularioComponente, anterior: { id, valor: valor ?? null }, nuevo };
  }
  const blank = { id: NO_OPTION, valor: '' };
  for (const id of changedTables)
    changes[id] = { idFormularioComponente: formComponents.FORMULARIO_COMPONENTE_TABLA, anterior: blank, nuevo: blank };
  return changes;
}

const FILLABLE = [
  'CAJA_DE_TEXTO',
  'AREA_DE_TEXTO',
  'FECHA',
  'HORA',
  'MULTIVALOR',
  'CHECK',
  'IMAGEN',
  'FIRMA_GRAFOMETRICA',
] as const;

function isEmpty(form: Filling, component: Component) {
  if (isKind(component, 'FICHEROS')) return filesOf(component).length === 0;
  if (isKind(component, 'TABLA')) return filterTableRegisters(component).length === 0;
  // What the app doesn't draw, or what only registering fills, could never be mended here.
  return isKind(component, ...FILLABLE) && shownText(form, component) === '';
}

/** The required components that have no value. */
export const getRequiredComponents = (form: Filling) =>
  form.components.filter((one) => isRequired(one) && isEmpty(form, one));

/** The name and address that the form already holds of whoever is to sign it. */
export function signerOf(form: Filling) {
  const boxes = form.components.filter((one) => isKind(one, 'CAJA_DE_TEXTO'));
  const read = (box?: Component) => (box && shownText(form, box).trim()) ?? '';
  return {
    userName: read(boxes.find((box) => textProperty(box, 'NOMBRE') === '_persona_nombre')),
    email: read(boxes.find((box) => hasFormat(box, 'EMAIL'))),
  };
}

/** A table's columns as the components of a form whose stored values are the record's cells, or the defaults. */
export const columnsOf = (table: Component, record?: TableRowRecord): Component[] =>
  Object.entries(table.tabla?.componentes ?? {}).map(([key, column]) => ({
    ...column,
    valor: record?.columnas?.[key]?.Valor ?? column.valor,
    storedOption: record?.columnas?.[key]?.Id,
    isEditable: !('formula' in column),
  }));

export const isEditedInRecord = (column: Component) =>
  isKind(column, 'CAJA_DE_TEXTO', 'AREA_DE_TEXTO', 'FECHA', 'MULTIVALOR', 'CHECK');

/** The value of every column. `noChoice` is the id of a choice that never had an option. */
export function recordValues(form: Filling, noChoice = ''): RowValues {
  const stored = (column: Component) => ({
    id: isKind(column, 'MULTIVALOR') ? (chosenOption(form, column)?.Id ?? noChoice) : NO_OPTION,
    valor: storedText(column),
  });
  return Object.fromEntries(form.components.map((column) => [idOf(column), heldValue(form, column) ?? stored(column)]));
}
