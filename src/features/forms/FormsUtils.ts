/*
 * Answers questions about a form's component: its kind, properties, id, files and table records.
 * The codes sit in constant tables, and the types cut the common prefix off their keys, so callers
 * pass a short name such as 'TABLA' and the helpers rebuild the key. Properties are read as text
 * first; the numeric checks parse that text.
 */
import type { FormComponentRecord } from './records';

/** A component's `idFormularioComponente`. Each name is also the key of the kind's text. */
export const formComponents = {
  FORMULARIO_COMPONENTE_PAGINA: 2,
  FORMULARIO_COMPONENTE_ETIQUETA: 3,
  FORMULARIO_COMPONENTE_CAJA_DE_TEXTO: 4,
  FORMULARIO_COMPONENTE_AREA_DE_TEXTO: 5,
  FORMULARIO_COMPONENTE_FECHA: 6,
  FORMULARIO_COMPONENTE_SEPARADOR: 7,
  FORMULARIO_COMPONENTE_MULTIVALOR: 8,
  FORMULARIO_COMPONENTE_TABLA: 9,
  FORMULARIO_COMPONENTE_PARRAFO: 10,
  FORMULARIO_COMPONENTE_IMAGEN: 11,
  FORMULARIO_COMPONENTE_CHECK: 12,
  FORMULARIO_COMPONENTE_REGISTRO: 13,
  FORMULARIO_COMPONENTE_FACTURAE: 14,
  FORMULARIO_COMPONENTE_FICHEROS: 15,
  FORMULARIO_COMPONENTE_MAPA: 16,
  FORMULARIO_COMPONENTE_HORA: 17,
  FORMULARIO_COMPONENTE_FIRMA_GRAFOMETRICA: 19,
} as const;

/** The keys of `propiedades` that the app reads. The others concern the printed page and the web's editor. */
const componentsProperties = {
  COMPONENTE_PROPIEDAD_ORDEN: 1,
  COMPONENTE_PROPIEDAD_ALTO: 2,
  COMPONENTE_PROPIEDAD_ANCHO: 3,
  COMPONENTE_PROPIEDAD_TEXTO: 7,
  COMPONENTE_PROPIEDAD_NOMBRE: 8,
  COMPONENTE_PROPIEDAD_REQUERIDO: 17,
  COMPONENTE_PROPIEDAD_FILTRAR_POR: 18,
  COMPONENTE_PROPIEDAD_PARRAFO: 19,
  COMPONENTE_PROPIEDAD_IMAGEN_FIJA: 21,
  COMPONENTE_PROPIEDAD_FECHA_ACTUAL: 22,
  COMPONENTE_PROPIEDAD_FORMATO_TEXTO: 29,
  COMPONENTE_PROPIEDAD_URL: 33,
  COMPONENTE_PROPIEDAD_HTML: 35,
  COMPONENTE_PROPIEDAD_HORA_ACTUAL: 40,
} as const;

/**
 * Compared only with the FORMATO_TEXTO property. The numbers 15 to 17 also appear among the kinds
 * above, with no relation between them.
 */
const componentsTextFormat = {
  COMPONENTE_FORMATO_TEXTO_ALFANUMERICO: 15,
  COMPONENTE_FORMATO_TEXTO_NUMERICO: 16,
  COMPONENTE_FORMATO_TEXTO_MONEDA: 17,
  COMPONENTE_FORMATO_TEXTO_EMAIL: 25,
} as const;

/** In place of an instance's id, it marks the form of a net's group. */
export const GROUP_FORM = -1;

/**
 * Gives what follows the prefix: 'FORMULARIO_COMPONENTE_TABLA' becomes 'TABLA'. The keys are
 * tested as one union, so a single key without the prefix would turn the whole type into never.
 */
type Suffix<Table, Prefix extends string> = keyof Table extends `${Prefix}${infer Name}` ? Name : never;
export type Kind = Suffix<typeof formComponents, 'FORMULARIO_COMPONENTE_'>;
type Property = Suffix<typeof componentsProperties, 'COMPONENTE_PROPIEDAD_'>;
type Format = Suffix<typeof componentsTextFormat, 'COMPONENTE_FORMATO_TEXTO_'>;

/**
 * True when any of the kinds fits. The id may come as text: '9' fits 'TABLA'.
 */
export const isKind = ({ idFormularioComponente }: FormComponentRecord, ...kinds: Kind[]) =>
  kinds.some((kind) => formComponents[`FORMULARIO_COMPONENTE_${kind}`] === Number(idFormularioComponente));

/**
 * A missing property or a null Valor gives an empty text, while 0 gives '0'.
 */
export const textProperty = ({ propiedades }: FormComponentRecord, name: Property) =>
  String(propiedades?.[componentsProperties[`COMPONENTE_PROPIEDAD_${name}`]]?.Valor ?? '');

/**
 * Parsing stops at the first character that is not a digit, so '120px' gives 120. Text that does
 * not start with a number gives the fallback.
 */
export function numberProperty(component: FormComponentRecord, name: Property, fallback = -1) {
  const value = Number.parseInt(textProperty(component, name), 10);
  return Number.isNaN(value) ? fallback : value;
}

/**
 * Without the property the number is -1, which is no format's code, so the answer is false.
 */
export const hasFormat = (component: FormComponentRecord, ...formats: Format[]) =>
  formats.some(
    (format) =>
      componentsTextFormat[`COMPONENTE_FORMATO_TEXTO_${format}`] === numberProperty(component, 'FORMATO_TEXTO'),
  );

export const isRequired = (component: FormComponentRecord) => numberProperty(component, 'REQUERIDO') === 1;

/** Its id within the activity's form, the group's form or the table. */
export const idOf = (component: FormComponentRecord) =>
  Number(
    component.idTablaFormularioComponente ??
      component.idGrupoFormularioComponente ??
      component.idActividadFormularioComponente,
  );

/**
 * `valor` also holds plain values in other kinds; anything but an array counts as no files.
 */
export const filesOf = ({ valor }: FormComponentRecord) => (Array.isArray(valor) ? valor : []);

/**
 * Keeps the records whose `estado` is 1, as number or text. Object.values puts whole-number keys
 * in ascending order, whatever the order in which they were added.
 */
export const filterTableRegisters = ({ tabla }: FormComponentRecord) =>
  Object.values(tabla?.registros ?? {}).filter(({ estado }) => Number(estado) === 1);
