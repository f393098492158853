/*
 * Holds the colour tables from which the interface picks by key, by position or by numeric code. A
 * key means something only together with its table: "blue" is one colour in palette, another in
 * workAreas and a third in checklistPalette. String keys keep the order they are written in, so
 * inserting or moving an entry shifts the position of those after it, and renaming one orphans the
 * values stored under the old key. Most tables are literals; timers is derived from pasteles when
 * the module loads.
 */
import { typeEntities } from '../EntitiesUtils';
import { AppColors } from '../theme';

/** The server stores these keys, pickers list them in this order, and texts get their colour by position. */
export type Palette = Readonly<Record<string, string>>;

/** Folders and nets. */
export const palette = {
  blue: '#3b6ff4',
  cyan: '#23cbf4',
  green: '#62de82',
  yellow: '#ffbd00',
  pink: '#ff7f92',
  purple: '#9f79ee',
  gray: '#829aa8',
  wheat: '#8b7e66',
};

/**
 * Pale shades under keys that partly repeat those of palette: "cyan" is #a9edf1 here and #23cbf4
 * there, so a stored key must be looked up in the table it was picked from.
 */
export const notebookPagesPalette = {
  green: '#d0f4de',
  aqua: '#cbf3f0',
  lightblue: '#a9def9',
  cyan: '#a9edf1',
  purple: '#e6e6fa',
  pink: '#ffb8cd',
  orange: '#ffd670',
  lightyellow: '#fcf6bd',
  arena: '#f5ebe0',
  lightgrey: '#eeeeee',
  white: '#ffffff',
};

/**
 * Shares its ten keys with checklistPalette, yet "blue" and "black" differ between the two, so
 * neither table can stand in for the other.
 */
export const workAreas = {
  blue: '#0a5789',
  cyan: '#23cbf4',
  green: '#008744',
  red: '#d62d20',
  yellow: '#ffa700',
  pink: '#ff65be',
  purple: '#ac40d6',
  gray: '#829aa8',
  violet: '#483d8b',
  black: '#333333',
};

/** `white` means no colour. */
export const checklistPalette = {
  white: '#ffffff',
  blue: '#0057e7',
  cyan: '#23cbf4',
  green: '#008744',
  red: '#d62d20',
  yellow: '#ffa700',
  pink: '#ff65be',
  purple: '#ac40d6',
  gray: '#829aa8',
  violet: '#483d8b',
  black: '#000000',
};

/**
 * Two pairs are the same colour in different letter case: wisteria and studio, midnight-blue and
 * madison. A colour therefore doesn't lead back to a single key, and comparing the strings as they
 * are would miss the match.
 */
export const pasteles = {
  'green-sea': '#16a085',
  'midnight-blue': '#2c3e50',
  pumpkin: '#d35400',
  nephritis: '#27ae60',
  wisteria: '#8e44ad',
  silver: '#bdc3c7',
  orange: '#f39c12',
  pomegranate: '#c0392b',
  'peter-river': '#3498db',
  'belize-hole': '#2980b9',
  asbestos: '#7f8c8d',
  scarlet: '#ac1d39',
  lava: '#ff834d',
  lake: '#1687a9',
  moss: '#748247',
  beet: '#985396',
  emerald: '#0a4d3c',
  gold: '#a69162',
  eggplant: '#55295c',
  'iron-gray': '#75706b',
  'curious-blue': '#3d8eb9',
  sun: '#f37934',
  'blue-gem': '#553982',
  'chateau-green': '#41a85f',
  'mountain-meadow': '#1abc9c',
  mariner: '#2c82c9',
  chinabar: '#e14938',
  chambray: '#475577',
  'flat-teal-dark': '#356272',
  'flat-forest-green-dark': '#2d5036',
  'flat-blue-dark': '#394c81',
  'flat-coffee-dark': '#8e725e',
  'flat-powder-blue-dark': '#99abd5',
  'flat-maroon-dark': '#662621',
  studio: '#8E44AD',
  madison: '#2C3E50',
  'fountain-blue': '#5C97BF',
  salem: '#1E824C',
  zest: '#E67E22',
  linch: '#6C7A89',
  'old-brick': '#96281B',
  'caribbean-green': '#03C9A9',
};

/**
 * Some keys also occur in pasteles. "studio", "madison" and "zest" are equal in both, while "gold"
 * and "orange" are not.
 */
export const luminosos = {
  crimson: '#dc143c',
  orangered: '#ff4500',
  gold: '#ffd700',
  fuchsia: '#ff00ff',
  indigo: '#4b0082',
  limegreen: '#32cd32',
  lightseagreen: '#20b2aa',
  turquoise: '#40e0d0',
  dodgerblue: '#1e90ff',
  darkblue: '#00008b',
  chocolate: '#d2691e',
  coral: '#ff7f50',
  'deep-pink': '#ff1493',
  'royal-blue': '#4169e1',
  purple: '#800080',
  firebrick: '#b22222',
  lightskyblue: '#87cefa',
  mediumseagreen: '#3cb371',
  mediumvioletred: '#c71585',
  darkcyan: '#008b8b',
  goldenrod: '#daa520',
  hotpink: '#ff69b4',
  red: '#ff0000',
  slateblue: '#6a5acd',
  darkorange: '#ff8c00',
  yellowgreen: '#9acd32',
  sandybrown: '#f4a460',
  madison: '#2C3E50',
  orange: '#ffa500',
  'flat-powder-blue-dark': '#99abd5',
  'medium-orchid': '#ba55d3',
  'blue-violet': '#8a2be2',
  seagreen: '#2e8b57',
  powderblue: '#b0e0e6',
  studio: '#8E44AD',
  tomato: '#ff6347',
  khaki: '#f0e68c',
  'dark-slate-blue': '#483d8b',
  zest: '#E67E22',
  'caribbean-green': '#03C9A9',
  lightgreen: '#90ee90',
  orchid: '#da70d6',
};

/**
 * Leaves out three muted colours and keeps the order of the rest, so positions differ from those
 * in pasteles: "orange" is at index 6 there and at 5 here, once "silver" is gone. A colour added
 * to pasteles turns up here as well.
 */
export const timers: Palette = Object.fromEntries(
  Object.entries(pasteles).filter(([key]) => !['silver', 'asbestos', 'flat-powder-blue-dark'].includes(key)),
);

/** By flag level of a desktop icon. */
export const flagsColors: Readonly<Record<number, string>> = {
  0: AppColors.gray,
  1: AppColors.success,
  2: AppColors.warning,
  3: AppColors.error,
};

/**
 * Pairs a pale background with a stronger colour for what is drawn on it; the two belong together.
 */
export const pollColors = {
  noIniciada: { backgroundColor: '#e4f2fb', color: '#4f96db' },
  enCurso: { backgroundColor: '#f7f4e1', color: '#e9b859' },
  finalizada: { backgroundColor: '#e1fbf2', color: '#3fb9b3' },
};

/**
 * Keyed by the numeric codes of typeEntities, not by name. A type without an entry gives
 * undefined, so callers need a colour to fall back on. Some related types share one colour, such
 * as a person and the request named solicitudBajaPersona, so the colour alone doesn't identify the
 * type.
 */
export const entitiesPalette: Readonly<Record<number, string>> = {
  [typeEntities.red]: '#1f5f8f',
  [typeEntities.persona]: '#e91e63',
  [typeEntities.actividad]: '#2196f3',
  [typeEntities.comentario]: '#2196f3',
  [typeEntities.fichero]: '#44ADA1',
  [typeEntities.mensaje]: '#E65C5C',
  [typeEntities.calendario]: '#607d8b',
  [typeEntities.tarea]: '#8ACC47',
  [typeEntities.conversacion]: '#ef6c00',
  [typeEntities.pagina]: '#ffd670',
  [typeEntities.almacen]: '#79a600',
  [typeEntities.evento]: '#40B2FF',
  [typeEntities.recursoAlmacen]: '#a1c935',
  [typeEntities.url]: '#a1887f',
  [typeEntities.llamadaTelefono]: '#5e3020',
  [typeEntities.temporizador]: '#A05DB1',
  [typeEntities.reunion]: '#cbac06',
  [typeEntities.ambitoIncidencia]: '#e001d5',
  [typeEntities.ticketIncidencia]: '#e00187',
  [typeEntities.bovedaAlmacenClaves]: '#88a4a8',
  [typeEntities.secretoAlmacenClaves]: '#88a4a8',
  [typeEntities.reservaRecurso]: '#178f2f',
  [typeEntities.solicitudBajaPersona]: '#e91e63',
};
