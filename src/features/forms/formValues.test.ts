/*
 * Checks what a filled form shows, demands and sends, by building small forms in memory and
 * calling the functions of `formValues` on them. The builders at the top make a component and a
 * filling with a fixed opening time, so that date and hour defaults have a known result. The cases
 * then cover untouched forms, choices filtered by other choices, required fields, records of a
 * table and options that share a text. The shared choices are never altered: a test that needs a
 * variant spreads one into a new object.
 */
import { expect, test } from 'vitest';
import {
  columnsOf,
  type Edit,
  getRequiredComponents,
  getValuesChanged,
  optionsOf,
  recordValues,
  shownText,
} from './formValues';
import type { FormComponentRecord as Component } from './records';

const [TEXT, DATE, CHOICE, TABLE, CHECK, MAP, FILES, HOUR] = [4, 6, 8, 9, 12, 16, 15, 17];
/**
 * Keys of properties, apart from the kinds above. The two sets overlap, as 17 is both HOUR and
 * REQUIRED, so the argument position in `component` tells them apart.
 */
const [REQUIRED, FILTER, TODAY, NOW] = [17, 18, 22, 40];

/**
 * The one id fills both id fields, so a FILTER property of 1 finds the component built with id 1.
 * `fields` is spread last and can override anything, `isEditable` included.
 */
function component(
  id: number,
  kind: number,
  properties: Record<number, number> = {},
  fields: Partial<Component> = {},
): Component {
  // Property values are stored as text, so `{ [TODAY]: 1 }` becomes an entry whose `Valor` is '1'.
  const propiedades = Object.fromEntries(
    Object.entries(properties).map(([key, value]) => [key, { Valor: String(value) }]),
  );
  return {
    idActividadFormularioComponente: id,
    idFormularioPlantillaComponente: id,
    idFormularioComponente: kind,
    isEditable: true,
    propiedades,
    ...fields,
  };
}

/**
 * `Object.entries` gives the ids as text, and the map is asked by number, so they are turned back.
 * Months count from zero: 2026, 4, 3 is 3 May 2026, in local time like the formatting under test.
 */
const filling = (components: Component[], edits: Record<number, Edit> = {}) => ({
  components,
  edits: new Map(Object.entries(edits).map(([id, edit]) => [Number(id), edit])),
  openedAt: Number(new Date(2026, 4, 3, 9, 30)),
});

/**
 * Gives the new values alone. Integer keys are walked in ascending order, so the result follows
 * the ids.
 */
const sent = (form: ReturnType<typeof filling>) =>
  Object.values(getValuesChanged(form, [])).map(({ nuevo }) => nuevo.valor);

/**
 * The ids are a number and a text on purpose: options must match their parent whichever way an id
 * is written.
 */
const [north, south] = [
  { Id: 1, Valor: 'Norte' },
  { Id: '2', Valor: 'Sur' },
];
const province = component(1, CHOICE, {}, { valor: 'Norte', multivalores: { 1: north, 2: south } });
/**
 * Toro belongs to option 1 of the province and Ronda to option 2, so the stored pair Norte and
 * Toro is consistent.
 */
const town = component(
  2,
  CHOICE,
  { [FILTER]: 1 },
  {
    valor: 'Toro',
    multivalores: { 5: { Id: 5, Valor: 'Toro', IdFiltro: '1' }, 6: { Id: 6, Valor: 'Ronda', IdFiltro: 2 } },
  },
);
/**
 * Third link of the chain: Vega is offered only while option 5, Toro, is chosen in the town.
 */
const district = component(
  3,
  CHOICE,
  { [FILTER]: 2 },
  { valor: 'Vega', multivalores: { 9: { Id: 9, Valor: 'Vega', IdFiltro: 5 } } },
);

// Each case lists the new values expected in the save. An empty list means that nothing is sent,
// while `['']` means that one field is sent as emptied. The read-only case repeats two earlier
// ones to show that neither a reset nor a default applies there.
test.each<[string, Component[], string[]]>([
  ['without defaults', [component(4, TEXT, {}, { valor: 'x' }), component(5, DATE), province, town, district], []],
  [
    'with a date and an hour by default',
    [component(1, DATE, { [TODAY]: 1 }), component(2, HOUR, { [NOW]: 1 })],
    ['03/05/2026', '09:30:00'],
  ],
  ['with a stored date', [component(1, DATE, { [TODAY]: 1 }, { valor: '01/01/2020' })], []],
  ['with a choice whose option is gone', [{ ...province, valor: 'Este' }], ['']],
  [
    'that is read-only',
    [{ ...province, valor: 'Este', isEditable: false }, component(2, DATE, { [TODAY]: 1 }, { isEditable: false })],
    [],
  ],
])('an untouched form %s', (_, components, values) => {
  expect(sent(filling(components))).toEqual(values);
});

// Choosing Sur leaves Ronda as the only town, so the stored Toro is reset. With no town chosen, no
// district matches either. The 7 stands for a changed table, sent although no component has that
// id.
test('another parent empties the choices below it, on the screen and in the save', () => {
  const form = filling([province, town, district], { 1: south });
  expect(optionsOf(form, town).map(({ Valor }) => Valor)).toEqual(['Ronda']);
  expect(form.components.map((one) => shownText(form, one))).toEqual(['Sur', '', '']);
  expect(getValuesChanged(form, [7])).toMatchObject({
    1: { anterior: { id: 1, valor: 'Norte' }, nuevo: { id: '2', valor: 'Sur' } },
    2: { anterior: { id: 5, valor: 'Toro' }, nuevo: { id: '-1', valor: '' } },
    3: { nuevo: { id: '-1', valor: '' } },
    7: { idFormularioComponente: TABLE, nuevo: { id: -1, valor: '' } },
  });
});

// The town asks for the province's choice, which asks for the town's, where the chain is cut and
// Toro is found. No province has `IdFiltro` 5, so none is chosen and no town is left.
test('two choices that filter each other do not hang the form', () => {
  const looped = { ...province, propiedades: { [FILTER]: { Valor: '2' } } };
  expect(optionsOf(filling([looped, town]), town)).toEqual([]);
});

/**
 * A table with a single row. The cases below expect a row with `estado` 1 to count as content and
 * one with 2 not to.
 */
const table = (estado: number) => ({
  tabla: { idTablaFormulario: 1, registros: { 1: { idTablaFormularioRegistro: 1, estado } } },
});

// An edit of '' outweighs the stored 'x', whereas '0' is a text and counts as an answer. A map is
// never missing, because its kind isn't among those that can be filled here.
test.each<[number, Partial<Component>, Edit | undefined, boolean]>([
  [TEXT, { valor: 'x' }, '', true],
  [CHECK, {}, undefined, true],
  [CHECK, {}, '0', false],
  [CHOICE, { valor: 'gone' }, undefined, true],
  [FILES, { valor: [] }, undefined, true],
  [TABLE, table(2), undefined, true],
  [TABLE, table(1), undefined, false],
  [MAP, {}, undefined, false],
])('a required field of kind %i with %j and the edit %j is missing: %s', (kind, fields, edit, missing) => {
  // No edit and an empty edit differ: undefined must leave the map without an entry, or the stored
  // value would not be used.
  const form = filling([component(1, kind, { [REQUIRED]: 1 }, fields)], edit === undefined ? {} : { 1: edit });
  expect(getRequiredComponents(form).length > 0).toBe(missing);
});

test('a record is sent with the defaults that it shows, and a cleared column stays empty', () => {
  // The record's values are expected under `idTablaFormularioComponente`, so the activity id is
  // left at 0.
  const column = (id: number, ...rest: [number, Record<number, number>?, Partial<Component>?]) => ({
    ...component(0, ...rest),
    idTablaFormularioComponente: id,
  });
  const componentes = {
    1: column(1, TEXT, {}, { valor: '1' }),
    2: column(2, TEXT, {}, { valor: '7' }),
    3: column(3, DATE, { [TODAY]: 1 }),
    4: column(4, CHOICE),
  };
  const owner = component(9, TABLE, {}, { tabla: { idTablaFormulario: 1, componentes } });
  // Column 2 has the default '7' but was cleared, and '' has to survive. Column 4 has no options,
  // so its id is the empty `noChoice` and not the -1 of plain fields.
  expect(recordValues(filling(columnsOf(owner), { 2: '' }))).toEqual({
    1: { id: -1, valor: '1' },
    2: { id: -1, valor: '' },
    3: { id: -1, valor: '03/05/2026' },
    4: { id: '', valor: '' },
  });
  // Here the emptiness comes from the stored cell: its '' takes precedence over the column's
  // default '1'.
  expect(
    recordValues(filling(columnsOf(owner, { idTablaFormularioRegistro: 1, columnas: { 1: { Valor: '' } } })))[1]?.valor,
  ).toBe('');
});

test('of two options with one text, the one that was stored or chosen is sent', () => {
  const [first, second] = [
    { Id: 1, Valor: 'Centro' },
    { Id: 2, Valor: 'Centro' },
  ];
  const choice = component(1, CHOICE, {}, { multivalores: { 1: first, 2: second } });
  const table = component(9, TABLE, {}, { tabla: { idTablaFormulario: 1, componentes: { 1: choice } } });
  // The cell's text fits both options, so only its `Id` '2' can tell that the second one was
  // stored.
  const columns = columnsOf(table, { idTablaFormularioRegistro: 1, columnas: { 1: { Valor: 'Centro', Id: '2' } } });
  expect(recordValues(filling(columns))[1]?.id).toBe(2);
  expect(recordValues(filling(columns, { 1: first }))[1]?.id).toBe(1);
  // A form that is read again has options that are equal to the chosen one, but not the same object.
  expect(getValuesChanged(filling([choice], { 1: { ...second } }), [])[1]?.nuevo.id).toBe(2);
});
