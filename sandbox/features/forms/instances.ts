/*
 * Keeps the filled-in forms and turns them into the records that calls return. attachForm adds an
 * instance to the shared map, adoptForm moves a draft to its activity and deleteForm takes an
 * instance out. Values are stored as entered, and computed adds the formula results whenever they
 * are read, so records and prints go through valuesOf. Template component ids are used for storage
 * and ids made by componentId for the outside, with componentIn leading back.
 */
import type { Call } from '../../core/feature';
import { refuse } from '../../core/refusal';
import { defineState, type World } from '../../core/world';
import { textPdf } from '../../drawing/textPdf';
import { fileRecord } from '../files/fileRecords';
import { fileById, type StoredFile, storeFile } from '../files/storedFiles';
import { netById } from '../nets/access';
import { groupCircle } from '../nets/model';
import {
  type Component,
  KINDS,
  PROPERTIES,
  publicIdOf,
  type Template,
  templateById,
  templateRecord,
} from './templates';

/** In place of an activity's id: the form is its group's own. */
export const OF_GROUP = 0;

/** Values go by the template component's id. */
export type Values = Record<number, string | undefined>;
/**
 * A removed row stays with live set to false. table is the id of the table's component, and values
 * go by column id.
 */
export type Row = { id: number; table: number; live: boolean; values: Values };
export type Change = { idPersona: number; component: Component; before: string; after: string; fecha: number };

/** `idActividad` is negative until an activity carries it. */
type Place = { idActividad: number; idRed: number; idGrupo: number };
/**
 * idActividad tells three states apart: negative for a draft, OF_GROUP for a group's own form and
 * positive for one carried by an activity. pdf is missing until the first print and then points to
 * the latest one.
 */
export type Instance = Place & {
  id: number;
  template: Template;
  idPersona: number;
  createdAt: number;
  values: Values;
  rows: Row[];
  files: { component: number; idFichero: number }[];
  history: Change[];
  locked: boolean;
  registered: boolean;
  pdf?: StoredFile;
};

type Asking = Pick<Call, 'world' | 'me' | 'origin'>;

export const allInstances = defineState(() => new Map<number, Instance>());

/**
 * Meant for positive ids, which belong to one activity. Group forms all share 0 and a person's
 * drafts share one negative id, so for those it would return whichever was attached first.
 */
export const instanceOfActivity = (world: World, idActividad: number) =>
  [...allInstances(world).values()].find((instance) => instance.idActividad === idActividad);

/** By its number or its public id. */
export const instanceById = (world: World, id: number | string) =>
  allInstances(world).get(Number(String(id).replace('af-', ''))) ?? refuse('No existe el formulario', { http: 404 });

export const named = (components: Component[] = [], name: string) => components.find((one) => one.name === name);

/** `answers` go by the components' names. */
export function attachForm(
  world: World,
  { idActividad, idRed, idGrupo, idPersona }: Place & { idPersona: number },
  idTemplate: number | string,
  answers: Record<string, string> = {},
): Instance {
  const template = templateById(world, idTemplate);
  // An answer of '' still wins over the template's default, because ?? gives way only to null and
  // undefined.
  const values = Object.fromEntries(template.components.map(({ id, name, valor }) => [id, answers[name] ?? valor]));
  // Built anew on each call, so no two instances share an array of rows, files or history.
  const state = { values, rows: [], files: [], history: [], locked: false, registered: false };
  const instance = {
    idActividad,
    idRed,
    idGrupo,
    idPersona,
    ...state,
    id: world.newId(),
    template,
    createdAt: world.clock.now(),
  };
  allInstances(world).set(instance.id, instance);
  return instance;
}

/** Hands a form that was filled in first to the activity that is published with it. */
export function adoptForm(world: World, idActividadFormulario: number | string, idActividad: number) {
  const instance = instanceById(world, idActividadFormulario);
  // Only a draft can be adopted: 0 is a group's own form, and a positive id already belongs to an
  // activity.
  if (instance.idActividad >= 0) refuse('El formulario ya pertenece a una actividad');
  instance.idActividad = idActividad;
}

export const deleteForm = (world: World, id: number | string) => allInstances(world).delete(instanceById(world, id).id);

/**
 * Without a table the id compared is undefined, which matches no row, so a sum over an unknown
 * table comes to 0.
 */
export const liveRows = (instance: Instance, table?: Component) =>
  instance.rows.filter((row) => row.live && row.table === table?.id);

/** The values with the results of their formulas. Columns have no instance, and so no tables to sum. */
export function computed(components: Component[] = [], values: Values, instance?: Instance): Values {
  // A blank, or text that Number can't read such as '2,5', counts as 0, so one bad cell can't turn
  // a whole total into NaN.
  const read = (from: Values, list: Component[] | undefined, name: string) =>
    Number(from[named(list, name)?.id ?? 0]) || 0;
  const sum = (tableName: string, name: string) => {
    const table = named(components, tableName);
    return (instance ? liveRows(instance, table) : []).reduce(
      (total, row) => total + read(row.values, table?.columns, name),
      0,
    );
  };
  // Each formula gets two functions, one to read a field and one to sum a table's column. Both
  // work from the values passed in, not from results of this pass, so formulas don't see each
  // other's new results. Results are rounded to cents and kept as text: 10 / 3 becomes 333.33,
  // then 333, then '3.33'.
  const results = components.flatMap(({ id, formula }) =>
    formula ? [[id, String(Math.round(formula((name) => read(values, components, name), sum) * 100) / 100)]] : [],
  );
  return { ...values, ...Object.fromEntries(results) };
}

export const valuesOf = (instance: Instance) => computed(instance.template.components, instance.values, instance);

/** The id of a template's component within one instance. */
export const componentId = (instance: Instance, component: Component) => instance.id * 1000 + (component.id % 1000);

/**
 * Undoes componentId by making the id of each component and comparing. In instance 12, component
 * 4003 has the id 12 * 1000 + 3 = 12003. This works as long as a template's components differ in
 * their last three digits.
 */
export const componentIn = (instance: Instance, id: number | string) =>
  instance.template.components.find((component) => componentId(instance, component) === Number(id)) ??
  refuse('No existe el componente', { http: 404 });

export const isOpenTo = ({ me }: Pick<Call, 'me'>, { locked, registered }: Instance) =>
  !me.soloLectura && !locked && !registered;

function common(component: Component) {
  const { id, kind, options, formula } = component;
  // Only undefined is left out; false, 0 and '' are real settings and are sent as text.
  const properties = Object.entries(PROPERTIES).flatMap(([name, key]) => {
    const value = component[name as keyof typeof PROPERTIES];
    return value === undefined ? [] : [[key, { Valor: String(value) }]];
  });
  return {
    idFormularioComponente: KINDS[kind],
    idFormularioPlantillaComponente: id,
    propiedades: Object.fromEntries(properties),
    multivalores: options && Object.fromEntries(options.map((option) => [option.Id, option])),
    ...(formula && { formula: 'calculado' }),
  };
}

function tableRecord(instance: Instance, table: Component) {
  const { id, columns = [] } = table;
  const byId = <Value>(value: (column: Component) => Value) =>
    Object.fromEntries(columns.map((one) => [one.id, value(one)]));
  // Removed rows are reported too, with estado 2, unlike in sums and prints. Id is -1 when the
  // cell matches no option, which includes columns that have none.
  const rowRecord = ({ id: idTablaFormularioRegistro, live, values }: Row) => ({
    idTablaFormularioRegistro,
    estado: live ? 1 : 2,
    columnas: byId((one) => ({
      Valor: values[one.id] ?? '',
      Id: one.options?.find(({ Valor }) => Valor === values[one.id])?.Id ?? -1,
    })),
  });
  return {
    idTablaFormulario: id,
    componentes: byId((one) => ({
      ...common(one),
      _id: publicIdOf(one),
      idTablaFormularioComponente: one.id,
      valor: one.valor ?? '',
    })),
    registros: Object.fromEntries(
      instance.rows.filter((row) => row.table === id).map((row) => [row.id, rowRecord(row)]),
    ),
  };
}

export function componentRecords(call: Asking, instance: Instance) {
  const values = valuesOf(instance);
  // Links go by the template component's id, so each files component gets its own files only.
  // Their records stand in valor, where other kinds have text.
  const filesOf = ({ id }: Component) =>
    instance.files
      .filter(({ component }) => component === id)
      .map(({ idFichero }) => fileRecord(call, fileById(call.world, idFichero)));
  return instance.template.components.map((component) => ({
    ...common(component),
    [instance.idActividad === OF_GROUP ? 'idGrupoFormularioComponente' : 'idActividadFormularioComponente']:
      componentId(instance, component),
    _idFormularioPlantillaComponente: publicIdOf(component),
    isEditable: isOpenTo(call, instance) && !component.formula,
    valor: component.kind === 'files' ? filesOf(component) : (values[component.id] ?? ''),
    tabla: component.columns && tableRecord(instance, component),
  }));
}

export function headerRecord(call: Asking, instance: Instance) {
  const { id, idActividad, idRed, idGrupo, template } = instance;
  const { idEntorno } = netById(call.world, idRed);
  return {
    _id: `af-${id}`,
    idActividad,
    idRed,
    idGrupo,
    idEntorno,
    idEntornoRed: idEntorno,
    idFormularioPlantilla: template.id,
    botones: { mostrarBotonGuardar: isOpenTo(call, instance), mostrarBotonFacturaE: false },
    rgpd: template.rgpd ?? null,
  };
}

export function printForm(world: World, instance: Instance) {
  const { template, idPersona } = instance;
  const values = valuesOf(instance);
  // A table gives its name and one indented line for each live row, with blanks dropped: cells
  // 'Cemento', '' and '20' print as 'Cemento · 20'. Images, signatures and components without a
  // name are left out.
  const lines = template.components.flatMap((one) =>
    one.columns
      ? [
          one.name,
          ...liveRows(instance, one).map((row) => `   ${Object.values(row.values).filter(Boolean).join(' · ')}`),
        ]
      : one.name && one.kind !== 'image' && one.kind !== 'signature'
        ? `${one.name.replace('_persona_nombre', 'Responsable')}: ${values[one.id] ?? ''}`
        : [],
  );
  const bytes = textPdf(template.nombre, lines);
  // Each print stores a new file and moves the pointer on the object passed in. Files printed
  // earlier aren't changed.
  instance.pdf = storeFile(world, {
    idPersona,
    name: `${template.nombre}.pdf`,
    bytes,
    tipoFichero: 7,
    audience: groupCircle(instance),
  });
  return instance.pdf;
}

/** An activity's `formulario`, if it has one. */
export function formOfActivity(call: Asking, idActividad: number) {
  const instance = instanceOfActivity(call.world, idActividad);
  if (!instance) return undefined;
  const { id, template, locked, pdf } = instance;
  const open = isOpenTo(call, instance);
  const writes = !call.me.soloLectura;
  // Ownership also needs the right to write, so a read-only owner can neither lock nor delete.
  const owns = writes && instance.idPersona === call.me.idPersona;
  // puedeRellenar looks at the lock but not at registration, while pasting and deleting need the
  // form fully open. Locking doesn't need that, or a locked form couldn't be unlocked.
  return {
    idActividadFormulario: id,
    _idActividadFormulario: `af-${id}`,
    serverFileName: pdf?.serverFileName,
    preview: pdf?.serverFileName,
    bloqueo: locked,
    plantillaFormulario: templateRecord(template),
    permisos: {
      puedeVer: true,
      puedeCopiarValores: true,
      puedeVerHistorialFormulario: true,
      puedeRellenar: writes && !locked,
      puedePegarValores: open,
      puedeBloquear: owns,
      puedeEliminar: owns && open,
      puedeFirmarFormulario: writes,
      puedeCompartir: writes,
      puedeActualizarPDF: writes,
      puedeCompartirPDF: writes,
    },
  };
}
