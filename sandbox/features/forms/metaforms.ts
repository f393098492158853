/*
 * Lists saved queries over the answers to one form template and runs them page by page. A run
 * gathers the answers in answersTo, which joins live forms with invented archived ones in order of
 * activity id, cuts a page, filters it by date and conditions, and shapes the rest with rowRecord.
 * Lookups start from myMetaforms, so they reach only the queries placed in the caller's groups.
 * columnsOf fixes which fields appear, both in a query's description and in its rows.
 */
import { DAY, formatTime, readTime } from '../../core/clock';
import { type Call, type Feature, method } from '../../core/feature';
import { int, optional, text } from '../../core/params';
import { demand, refuse } from '../../core/refusal';
import { defineState, type World } from '../../core/world';
import { personRecord } from '../../directory/personRecord';
import { personById } from '../../directory/persons';
import { textPdf } from '../../drawing/textPdf';
import { fileRecord } from '../files/fileRecords';
import { storeFile } from '../files/storedFiles';
import { demandPassword, groupById, isInGroup, netById } from '../nets/access';
import { demoGroups, demoNets } from '../nets/demoNets';
import { groupCircle } from '../nets/model';
import { allInstances, isOpenTo, named, type Values, valuesOf } from './instances';
import { type Component, KINDS, templateById } from './templates';

const PAGE_SIZE = 50;
/**
 * Stands for a value to be asked for when the query is run. If it comes back unfilled, holds
 * treats the condition as met.
 */
const ASKED = '#****#';

const fold = (value: string) => value.toLowerCase();
/**
 * Noon is used because condition 601 compares with the wanted midnight plus half a day. The wanted
 * day itself then gives equal times and fails, while the next day passes. An unreadable date
 * becomes NaN, for which the comparison is false.
 */
const dayOf = (value: string) => readTime(`${value} 12:00:00`, 'UTC') ?? Number.NaN;

/**
 * Both sides are text as stored and sent. For a tick box '1' means ticked and all else unticked,
 * so 'No' also finds an empty value. Hours are compared as text: '08:00' becomes '08:00:00' and
 * meets a wanted '08:00:00'.
 */
type Test = (value: string, wanted: string) => boolean;

/** A condition's id is its component's kind, followed by two digits. */
const CONDITIONS: Record<number, [nombre: string, holds: Test]> = {
  401: ['contiene', (value, wanted) => fold(value).includes(fold(wanted))],
  402: ['es mayor que', (value, wanted) => Number(value) > Number(wanted)],
  601: ['es posterior a', (value, wanted) => dayOf(value) > Date.parse(wanted) + DAY / 2],
  801: ['es', (value, wanted) => value === wanted],
  1201: ['está marcado', (value, wanted) => (value === '1') === (wanted === 'Sí')],
  1701: ['es a partir de', (value, wanted) => `${value}:00` >= wanted],
};

type Metaform = {
  id: number;
  nombre: string;
  descripcion: string;
  template: number;
  place: { idRed: number; idGrupo: number };
  creator: number;
  editors: number[];
  /**
   * The inner list is one group whose conditions must all hold; the outer list needs only one
   * group to hold. Each condition names its component by name, and without a valor it is sent out
   * as ASKED.
   */
  groups: [component: string, condition: number, valor?: string][][];
  /** How many answers of earlier years it finds besides the live ones. Their activities are gone. */
  archived: number;
};

export const demoMetaforms = { twelve: 1, many: 2, threeGroups: 3, encrypted: 4, empty: 5 };

/**
 * more is spread last, so it can replace the default place, creator, editors and groups.
 */
function metaform(
  id: number,
  nombre: string,
  template: number,
  archived: number,
  more: Partial<Metaform> = {},
): Metaform {
  const descripcion = 'Reúne en una tabla las respuestas del estudio.';
  return {
    id,
    nombre,
    descripcion,
    template,
    archived,
    place: demoGroups.withForms,
    creator: 1,
    editors: [1, 12],
    groups: [],
    ...more,
  };
}

// biome-ignore format: a table
export const allMetaforms = defineState(() => [
  metaform(demoMetaforms.twelve, 'Solicitudes de material', 4, 12),
  metaform(demoMetaforms.many, 'Partes de obra del año', 1, 640),
  metaform(demoMetaforms.threeGroups, 'Partes por responsable', 1, 60, { groups: [
    [['_persona_nombre', 401], ['Provincia', 801]],
    [['Fecha', 601], ['Hora de entrada', 1701], ['Provincia', 801, 'León']],
    [['Horas', 402, '8'], ['Sin incidencias de seguridad', 1201, 'No']],
  ] }),
  metaform(demoMetaforms.encrypted, 'Actas de dirección', 5, 8, { place: { idRed: demoNets.encrypted, idGrupo: 1 } }),
  metaform(demoMetaforms.empty, 'Inventario de equipos', 6, 0, { place: { idRed: demoNets.lake, idGrupo: 1 } }),
  metaform(6, 'Satisfacción de clientes', 3, 35, { creator: 12, editors: [12] }),
  metaform(7, 'Compras urgentes', 4, 30, { groups: [[['Urgencia', 801, 'Alta']]], editors: [] }),
  metaform(8, 'Consentimientos de imagen', 2, 20, { creator: 12, editors: [] }),
]);

/**
 * A query in a group that the caller isn't in can't be told from one that doesn't exist, because
 * find searches this list alone.
 */
const myMetaforms = ({ world, me }: Call) =>
  allMetaforms(world).filter(({ place }) => isInGroup(world, place, me.idPersona));

/** By its number or its public id. */
const find = (call: Call, id: string) => myMetaforms(call).find((own) => own.id === Number(id.replace('mf-', '')));

const SHOWN_KINDS = ['text', 'area', 'date', 'hour', 'choice', 'check', 'files'];

const columnsOf = (world: World, { template }: Metaform) =>
  templateById(world, template).components.filter(({ kind }) => SHOWN_KINDS.includes(kind));

const titleOf = (name: string) => name.replace('_persona_nombre', 'Responsable');

function metaformRecord(call: Call, own: Metaform) {
  const { world } = call;
  const { id, nombre, descripcion, place } = own;
  const template = templateById(world, own.template);
  const net = netById(world, place.idRed);
  // The publication date isn't a template component, so it takes the id -1, under which rowRecord
  // puts its value. Each column also carries its index, since an object lists whole-number keys in
  // ascending order and puts '-1' after them, which would lose the order of the columns.
  const columns = [{ id: -1, name: 'Fecha de publicación' }, ...columnsOf(world, own)];
  return {
    _id: `mf-${id}`,
    idMetaformulario: id,
    nombre,
    descripcion,
    editores: own.editors,
    personaCreador: personRecord(call, personById(world, own.creator)),
    filtros: own.groups.map((group) =>
      group.map(([name, condition, valor = ASKED]) => ({
        idComponente: named(template.components, name)?.id,
        idCondicional: String(condition),
        nombre: titleOf(name),
        valor,
      })),
    ),
    entornosRedesGrupos: [
      {
        red: { idRed: net.idRed, nombre: net.nombre, estaCifrada: net.idRed === demoNets.encrypted },
        grupo: { idGrupo: place.idGrupo, nombre: groupById(world, place.idRed, place.idGrupo).nombre },
      },
    ],
    plantillaFormulario: {
      nombre: template.nombre,
      componentes: Object.fromEntries(
        template.components.map(({ id, options = [] }) => [
          id,
          { multivalores: Object.fromEntries(options.map((option) => [option.Id, option])) },
        ]),
      ),
    },
    campos: Object.fromEntries(
      columns.map(({ id, name }, index) => [id, { _id: String(id), nombre: titleOf(name), index }]),
    ),
  };
}

const NAMES = [
  'Nuria Esteve',
  'Carlos Ibáñez',
  'Amina Haddad',
  'Iñaki Urrutia',
  'Francisco Herrero',
  'Claudia Moreno',
  'Diego Navarro',
];
const REMARKS = [
  'Todo según lo previsto',
  'Retraso por la lluvia',
  'Falta revisar la cubierta',
  'Pendiente del proveedor',
];

function inventedValue({ kind, name, options, format }: Component, number: number, time: number) {
  // Choices repeat in a cycle by the answer's number, so the same answer shows the same value on
  // each run, and paging and filters agree with each other.
  const oneOf = (values: string[]) => values[number % values.length];
  // Options are tested before the kind, so a component that has them gets one of its own choices.
  if (options) return oneOf(options.map(({ Valor }) => Valor));
  if (kind === 'date') return formatTime(time, 'UTC').slice(0, 10);
  if (kind === 'hour') return oneOf(['07:30', '08:00', '09:15']);
  if (kind === 'check') return number % 4 ? '1' : '0';
  if (kind === 'area') return oneOf(REMARKS);
  if (name.startsWith('Correo')) return 'obra@almendral.example';
  // With a format the value is a number from 4 to 12: for answer 3, 21 % 9 is 3, which gives '7'.
  // Without one it falls back to a name.
  return format ? String(4 + ((number * 7) % 9)) : oneOf(NAMES);
}

/**
 * Kept as state so that archived answers share these three files and none are stored anew for each
 * row.
 */
const deliveryNotes = defineState((world) =>
  [1, 2, 3].map((number) =>
    storeFile(world, {
      idPersona: 1,
      name: `Albarán ${number}.pdf`,
      bytes: textPdf(`Albarán ${number}`, ['Cemento, 20 sacos']),
      tipoFichero: 7,
      audience: groupCircle(demoGroups.withForms),
    }),
  ),
);

/**
 * The common shape of live and archived answers, so that sorting, filtering and rowRecord needn't
 * know which is which.
 */
type Answer = { idActividad: number; id: number; time: number; values: Values; editable: boolean; files: number };

function answersTo(call: Call, own: Metaform): Answer[] {
  const { world } = call;
  const columns = columnsOf(world, own);
  // Drafts and group forms drop out through the test for a positive idActividad. Formula results
  // are included, since valuesOf computes them.
  const live = [...allInstances(world).values()]
    .filter(
      ({ template, idRed, idActividad }) =>
        template.id === own.template && idRed === own.place.idRed && idActividad > 0,
    )
    .map((form) => ({
      idActividad: form.idActividad,
      id: form.id,
      time: form.createdAt,
      values: valuesOf(form),
      editable: isOpenTo(call, form),
      files: 0,
    }));
  const archived = Array.from({ length: own.archived }, (_, number) => {
    // Answers go back half a day at a time: number 0 lies 30 days before the world's creation and
    // number 10 lies 35 days before it.
    const time = world.createdAt - (30 + number / 2) * DAY;
    // The oldest version of the template lacked its last field.
    const present = number % 5 === 4 ? columns.slice(0, -1) : columns;
    const values = Object.fromEntries(present.map((column) => [column.id, inventedValue(column, number, time)]));
    // The ids follow from the number alone, so an offset handed out with one page still fits on
    // the next call. files runs from 0 to 3, which matches the three delivery notes.
    return {
      idActividad: 7_000_000 + number,
      id: 7_000_000 + number,
      time,
      values,
      editable: false,
      files: number % 4,
    };
  });
  // Paging depends on this order: the offset is the activity id at which the next page starts, and
  // all lower ids count as already shown.
  return [...live, ...archived].sort((a, b) => a.idActividad - b.idActividad);
}

function rowRecord(call: Call, columns: Component[], { id, time, values, editable, files }: Answer) {
  // Tick boxes become booleans. A files cell has an empty valor and lists its files in ficheros,
  // taking as many delivery notes as the answer counts.
  const cell = ({ id, kind }: Component) => ({
    idFormularioComponente: KINDS[kind],
    valor: kind === 'check' ? values[id] === '1' : kind === 'files' ? '' : values[id],
    ficheros:
      kind === 'files'
        ? deliveryNotes(call.world)
            .slice(0, files)
            .map((file) => fileRecord(call, file))
        : undefined,
  });
  // A column whose id isn't in values gets no entry at all, which sets a field the answer never
  // had apart from one left blank.
  return {
    idActividadFormulario: id,
    idActividadFormulario_: `af-${id}`,
    permisos: { puedeEditarFormulario: editable },
    datos: {
      '-1': { idFormularioComponente: KINDS.date, valor: formatTime(time, call.me.timeZone).slice(0, 10) },
      ...Object.fromEntries(columns.filter(({ id }) => id in values).map((column) => [column.id, cell(column)])),
    },
  };
}

type Sent = { idComponente: number; idCondicional: string; valor: string | null };

/**
 * A condition with no value, or with ASKED still in place, doesn't restrict anything. An unknown
 * condition id finds no test and fails, and a missing field is tested as ''.
 */
const holds = ({ values }: Answer, { idComponente, idCondicional, valor }: Sent) =>
  !valor || valor === ASKED || !!CONDITIONS[Number(idCondicional)]?.[1](values[idComponente] ?? '', valor);

export const metaforms: Feature = {
  methods: {
    metaformularios_getMetaformulariosDeIdPersona: method({}, (call) => {
      const filtros: Record<number, { condicionales: object[] }> = {};
      for (const [id, [nombre]] of Object.entries(CONDITIONS)) {
        // Cutting the last two digits gives the kind: 401 and 402 are both listed under 4, and
        // 1201 under 12.
        const kind = Number(id.slice(0, -2));
        filtros[kind] = { condicionales: [...(filtros[kind]?.condicionales ?? []), { id: Number(id), nombre }] };
      }
      return { metaformularios: myMetaforms(call).map((own) => metaformRecord(call, own)), filtros };
    }),

    metaformularios_getMetaformularioDeIdMetaformulario: method({ idMetaformulario_: text }, (call, params) => {
      // An unknown id gives undefined here and no refusal, unlike a run of the query.
      const own = find(call, params.idMetaformulario_);
      return own && metaformRecord(call, own);
    }),

    metaformularios_deleteMetaformulario: method({ idMetaformulario_: text }, (call, params) => {
      const own = find(call, params.idMetaformulario_);
      // This has to come before the splice: for a query that wasn't found indexOf would give -1,
      // and splice would then take out the last one.
      demand(own && [own.creator, ...own.editors].includes(call.me.idPersona));
      allMetaforms(call.world).splice(allMetaforms(call.world).indexOf(own), 1);
      return { idMetaformulario: own.id };
    }),

    metaformularios_ejecutarMetaformulario: method(
      {
        idMetaformulario_: text,
        idEjecucionMetaformulario: text,
        filtros: text,
        fechaInicio: optional(text),
        fechaFin: optional(text),
        idActividadOffset: optional(int),
      },
      (call, { fechaInicio, fechaFin, idActividadOffset, ...params }) => {
        const own = find(call, params.idMetaformulario_) ?? refuse('No existe el metaformulario');
        if (!idActividadOffset) demandPassword(call, netById(call.world, own.place.idRed));
        // The conditions arrive as JSON in base64, in groups like those of a Metaform but with
        // component ids in place of names.
        const groups: Sent[][] = JSON.parse(Buffer.from(params.filtros, 'base64').toString());
        const rest = answersTo(call, own).filter(({ idActividad }) => idActividad >= (idActividadOffset ?? 0));
        // The page is cut before filtering, so it may hold fewer than 50 rows or none while more
        // answers follow. With 60 archived answers and no live ones, the first call tests numbers
        // 0 to 49 and returns 7000050 as the next offset.
        const passed = rest.slice(0, PAGE_SIZE).filter((answer) => {
          const day = new Date(answer.time).toISOString().slice(0, 10);
          // Both ends are included, and a missing bound is replaced by the answer's own day, which
          // always passes. Days are compared as ISO text in UTC.
          const inRange = day >= (fechaInicio ?? day) && day <= (fechaFin ?? day);
          // With no groups every answer in range passes; otherwise one group is enough, and all
          // its conditions must hold.
          return inRange && (groups.length === 0 || groups.some((group) => group.every((sent) => holds(answer, sent))));
        });
        const columns = columnsOf(call.world, own);
        const datosPorActividades = Object.fromEntries(
          passed.map((answer) => [answer.idActividad, rowRecord(call, columns, answer)]),
        );
        // The total counts the rows of this page only. A caller goes on until
        // nextIdActividadOffset is missing, which happens once 50 answers or fewer were left.
        return {
          datosPorActividades,
          totalActividadesFormulariosDespuesDeFiltrar: passed.length,
          totalBytesDespuesDeFiltrar: JSON.stringify(datosPorActividades).length,
          nextIdActividadOffset: rest[PAGE_SIZE]?.idActividad,
        };
      },
    ),
  },
};
