/*
 * Describes form templates as short drafts and turns them into numbered components. The drafts
 * refer to each other by name: a choice names the one that filters it, and a formula names the
 * fields it reads. newTemplate gives out the ids and replaces a filtering choice's name with its
 * id, so the names must agree before it runs. The demo templates are then kept by number in the
 * world's state, where templateById finds one or refuses with a 404.
 */
import { refuse } from '../../core/refusal';
import { defineState, type World } from '../../core/world';

// biome-ignore format: a table
export const KINDS = {
  page: 2, label: 3, text: 4, area: 5, date: 6, separator: 7, choice: 8, table: 9, paragraph: 10, image: 11, check: 12,
  register: 13, files: 15, map: 16, hour: 17, signature: 19,
} as const;

// biome-ignore format: a table
export const PROPERTIES = {
  page: 1, height: 2, width: 3, text: 7, name: 8, required: 17, filterBy: 18, fixedImage: 21, today: 22, format: 29, url: 33,
  html: 35, now: 40,
} as const;

const FORMATS = { numeric: 16, money: 17, email: 25 };

/**
 * IdFiltro holds the Id of an option in the filtering choice, so Astorga with IdFiltro 2 belongs
 * to León, the second Provincia.
 */
export type Option = { Id: number; Valor: string; IdFiltro?: number };
/** Reads a value by its component's name, as a number, and the sum of a table's column. */
export type Formula = (value: (name: string) => number, sum: (table: string, column: string) => number) => number;

type Settings = Partial<Record<keyof typeof PROPERTIES, string | number>> & {
  /** What people call it, where its name is a technical one. */
  title?: string;
  options?: Option[];
  /** The name of the choice that filters this one. */
  under?: string;
  /**
   * Names are matched as plain text, so renaming a field means changing the formulas that read it.
   * In the demo, 8 Horas at 32 with Importe cells adding up to 50 make a Total of 306.
   */
  formula?: Formula;
  columns?: Draft[];
  valor?: string;
};
export type Draft = Settings & { kind: keyof typeof KINDS };

/**
 * A draft without a name, such as a label, becomes a component with an empty one.
 */
export type Component = Omit<Draft, 'columns'> & { id: number; name: string; columns?: Component[] };
export type Template = {
  id: number;
  nombre: string;
  components: Component[];
  /**
   * The demo lists titles here, not names: Responsable is the title of the component named
   * _persona_nombre.
   */
  rgpd?: { textoRGPD: string; componentesAfectados: string[] };
};

export const publicIdOf = (component: Component) => `pc-${component.id}`;

/** A template has room for 999 components and columns. */
export function newTemplate(id: number, nombre: string, drafts: Draft[], rgpd?: Template['rgpd']): Template {
  // Ids start just after the template's number times 1000, so template 2 begins at 2001. The
  // counter is shared with the nested calls, which keeps column ids apart from component ids.
  let last = id * 1000;
  const number = (list: Draft[]): Component[] => {
    // The whole list is numbered before any of its columns, so a table's columns come after the
    // last top-level component.
    const numbered = list.map((draft) => ({ ...draft, id: ++last, name: String(draft.name ?? '') }));
    // A second pass, because filterBy needs the ids given in the first. The filtering choice is
    // looked up in the same list, so a column can't be filtered by a component outside its table.
    // Of two with the same name, the first wins.
    return numbered.map((one) => ({
      ...one,
      filterBy: one.under && numbered.find(({ name }) => name === one.under)?.id,
      columns: one.columns && number(one.columns),
    }));
  };
  return { id, nombre, components: number(drafts), rgpd };
}

/**
 * Settings are spread last, so a name among them replaces the one passed in, while the label made
 * by field keeps the title.
 */
const column = (kind: Draft['kind'], name: string, settings?: Settings): Draft => ({ kind, name, ...settings });

/** On a form, a field's title is a component of its own. */
export const field = (kind: Draft['kind'], title: string, settings?: Settings): Draft[] => [
  { kind: 'label', text: title },
  column(kind, title, settings),
];

/**
 * Ids count from 1, so in the satisfaction survey "0 de 10" has Id 1 and "10 de 10" has Id 11.
 */
const choices = (...names: string[]) => names.map((Valor, index) => ({ Id: index + 1, Valor }));
/**
 * Keys are the parent options' Ids, and a child's Id is the parent's times ten plus its place:
 * Toro, second under 1, is 12, and La Vega under 12 is 121. Ten children fit under a parent; an
 * eleventh under 1 would be 21, the first child of 2.
 */
const under = (table: Record<number, string[]>) =>
  Object.entries(table).flatMap(([parent, names]) =>
    names.map((Valor, index) => ({ Id: Number(parent) * 10 + index + 1, Valor, IdFiltro: Number(parent) })),
  );

const required = 1;
/**
 * Shared by two templates, which works because newTemplate copies each draft and so numbers it
 * separately in each.
 */
const signer = [
  ...field('text', 'Responsable', { name: '_persona_nombre', title: 'Responsable', required }),
  ...field('text', 'Correo electrónico', { format: FORMATS.email }),
];

// biome-ignore format: a table
const demoTemplates = () => [
  newTemplate(1, 'Parte de obra', [
    { kind: 'page', page: 1 },
    { kind: 'paragraph', html: '<p>Rellena el parte <b>al terminar la jornada</b>.</p><p>&nbsp;</p>' },
    ...signer,
    ...field('date', 'Fecha', { today: 1, required }), ...field('hour', 'Hora de entrada'),
    ...field('choice', 'Provincia', { options: choices('Zamora', 'León') }),
    ...field('choice', 'Municipio', { under: 'Provincia', options: under({ 1: ['Sanabria', 'Toro'], 2: ['Astorga', 'Ponferrada'] }) }),
    ...field('choice', 'Barrio', { under: 'Municipio', options: under({ 11: ['El Lago', 'Casco antiguo'], 12: ['La Vega'], 21: ['Casco antiguo'] }) }),
    ...field('area', 'Trabajos realizados'), ...field('check', 'Sin incidencias de seguridad'),
    { kind: 'label', text: 'Normas de seguridad', url: 'www.example.org/seguridad' },
    { kind: 'separator' }, { kind: 'map' }, { kind: 'page', page: 2 },
    ...field('text', 'Horas', { format: FORMATS.numeric }), ...field('text', 'Precio por hora', { format: FORMATS.money, valor: '32' }),
    ...field('table', 'Materiales', { columns: [
      column('text', 'Material', { required }), column('text', 'Cantidad', { format: FORMATS.numeric, valor: '1' }),
      column('text', 'Precio', { format: FORMATS.money }),
      column('text', 'Importe', { format: FORMATS.money, formula: (value) => value('Cantidad') * value('Precio') }),
      column('choice', 'Proveedor', { options: choices('Taller Rivas', 'Luz Norte') }),
      column('date', 'Entrega', { today: 1 }), column('check', 'Recibido'), column('hour', 'Hora'),
    ] }),
    ...field('text', 'Total', { format: FORMATS.money, formula: (value, sum) => value('Horas') * value('Precio por hora') + sum('Materiales', 'Importe') }),
    ...field('image', 'Fotografía', { fixedImage: 0, width: 200, height: 120 }),
    ...field('files', 'Albaranes', { text: 'Albaranes' }),
    { kind: 'signature', name: 'Firma' },
    ...field('register', 'Registro'),
  ]),
  newTemplate(2, 'Consentimiento de imagen', [
    ...signer, ...field('check', 'Autorizo el uso de mi imagen', { required }), { kind: 'signature', name: 'Firma', required },
  ], {
    textoRGPD: '<p><b>Estudio Almendral</b> tratará tus datos para difundir sus proyectos. Puedes retirar tu consentimiento cuando quieras.</p>',
    componentesAfectados: ['Responsable', 'Correo electrónico'],
  }),
  newTemplate(3, 'Encuesta de satisfacción', [
    ...field('choice', 'Puntuación', { required, options: choices(...Array.from({ length: 11 }, (_, points) => `${points} de 10`)) }),
    ...field('area', 'Comentarios'),
  ]),
  newTemplate(4, 'Solicitud de material', [
    ...field('text', 'Responsable', { required }), ...field('date', 'Fecha'), ...field('text', 'Importe', { format: FORMATS.money }),
    ...field('choice', 'Urgencia', { options: choices('Baja', 'Normal', 'Alta') }), ...field('check', 'Aprobada'),
  ]),
  newTemplate(5, 'Acta de reunión', [...field('date', 'Fecha', { today: 1 }), ...field('hour', 'Hora', { now: 1 }), ...field('area', 'Acuerdos', { required })]),
  newTemplate(6, 'Inventario', field('table', 'Equipos', { required, columns: [column('text', 'Equipo', { required }), column('area', 'Estado')] })),
];

export const allTemplates = defineState(() => new Map(demoTemplates().map((template) => [template.id, template])));

/** By its number or its public id. */
export const templateById = (world: World, id: number | string) =>
  allTemplates(world).get(Number(String(id).replace('pf-', ''))) ?? refuse('No existe la plantilla', { http: 404 });

/**
 * The pf- prefix is the one templateById strips, so 3 and pf-3 find the same template.
 */
export const templateRecord = ({ id, nombre }: Template) => ({ _id: `pf-${id}`, idFormularioPlantilla: id, nombre });
