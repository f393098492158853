import dayjs from 'dayjs';
import type { PersonRecord } from '@/core/records';
import { bestUserName } from '@/core/utils/UserUtils';
import { nextLocalId } from '@/core/utils/uniqueID';
import type { TeamRecord } from '@/features/people/records';
import { type TextKey, t } from '@/i18n';
import type { PanelId, TaskFilterNetRecord } from '../../records';
import * as rules from '../../TasksUtils';

export type Comparator = 'eq' | 'ne' | 'contains' | 'le' | 'ge';

/** A typed text and a date have only their name. */
export type FilterValue = { id?: number; name: string; members?: number[]; groups?: FilterValue[] };

/** `value2` is a net's group or a range's end. */
export type TaskFilterEntry = {
  id: number;
  type: FilterTypeId;
  comparator: Comparator;
  value: FilterValue;
  value2?: FilterValue;
};

export type Filtros = Record<string, unknown>;

export type FilterLists = { users?: PersonRecord[]; nets?: TaskFilterNetRecord[]; teams?: TeamRecord[] };

export type TaskFilterType = {
  name: string;
  /** Only "eq" when absent. */
  comparators?: Comparator[];
  /** With `options` the value is chosen; with `format` it is a range of dates; otherwise it is typed. */
  options?: (lists: FilterLists) => FilterValue[];
  format?: string;
  /** What all the entries of the type add to the request. */
  adds: (entries: TaskFilterEntry[]) => Filtros;
};

const DAY = 'DD/MM/YYYY';
const MINUTE = 'DD/MM/YYYY HH:mm';

const idsOf = (entries: TaskFilterEntry[]) => entries.flatMap(({ value }) => value.id ?? []);
const lastId = (entries: TaskFilterEntry[]) => entries.at(-1)?.value.id;
const using = (comparator: Comparator, entries: TaskFilterEntry[]) =>
  entries.filter((entry) => entry.comparator === comparator);
const unique = (ids: number[]) => [...new Set(ids)];

const persons = ({ users = [] }: FilterLists) =>
  users.map((user) => ({ id: user.idPersona, name: bestUserName(user) }));
const fixed = (catalogue: rules.Catalogue) => () => rules.optionsOf(catalogue);

const yesOrNo = (name: string, key: string): TaskFilterType => ({
  name,
  options: () => [
    { id: 1, name: t('MSG_si') },
    { id: 0, name: t('MSG_no') },
  ],
  adds: (entries) => ({ [key]: lastId(entries) === 1 }),
});

const range = (name: TextKey, key: string, format: string): TaskFilterType => ({
  name: t(name),
  format,
  adds: (entries) => ({ [`${key}Desde`]: entries.at(-1)?.value.name, [`${key}Hasta`]: entries.at(-1)?.value2?.name }),
});

/** The bounds narrow one range together, and exact levels are added to it. */
const level = (name: TextKey, catalogue: rules.Catalogue, key: string): TaskFilterType => ({
  name: t(name),
  comparators: ['le', 'eq', 'ge'],
  options: fixed(catalogue),
  adds(entries) {
    const [least, most] = [idsOf(using('ge', entries)), idsOf(using('le', entries))];
    const within = [1, 2, 3, 4, 5].filter((id) => id >= Math.max(...least) && id <= Math.min(...most));
    const levels = unique([...(least.length + most.length ? within : []), ...idsOf(using('eq', entries))]);
    return { [key]: levels.length < 5 ? levels : undefined };
  },
});

const lastDelay = (entries: TaskFilterEntry[]) =>
  entries
    .map(({ value }) => Number.parseInt(value.name, 10))
    .filter((days) => days > 0)
    .at(-1);

export type FilterTypeId =
  | 'asigna'
  | 'asignado'
  | 'asignadoEnEquipo'
  | 'condicionCompletada'
  | 'dificultad'
  | 'de-incidencias'
  | 'estado'
  | 'fechaCambioEstado'
  | 'fecha'
  | 'intervaloDefinido'
  | 'fechaInicio'
  | 'fechaFin'
  | 'prioridad'
  | 'titulo'
  | 'retraso'
  | 'ubicacion'
  | 'visibilidad';

export const typeOfFiltres: Record<FilterTypeId, TaskFilterType> = {
  asigna: { name: t('MSG_asigna__TAREAS'), options: persons, adds: (entries) => ({ idPersonaAsigna: idsOf(entries) }) },
  asignado: {
    name: t('MSG_asignado__TAREAS'),
    options: persons,
    adds: (entries) => ({ idPersonaAsignada: idsOf(entries), ANDasignados: false }),
  },
  asignadoEnEquipo: {
    name: t('MVL_asignado_en_equipo'),
    options: ({ teams = [] }) =>
      teams.map(({ idEquipo, nombre = '', integrantes }) => ({
        id: idEquipo,
        name: nombre,
        members: integrantes?.flatMap(({ idPersona }) => idPersona ?? []),
      })),
    adds: (entries) => ({ idPersonaAsignada: entries.flatMap(({ value }) => value.members ?? []) }),
  },
  condicionCompletada: {
    name: t('MSG_condicion_de_finalizacion__TAREAS'),
    options: fixed(rules.tasksFinishConditions),
    adds: (entries) => ({ idCondicionCompletada: lastId(entries) }),
  },
  dificultad: level('MSG_dificultad__TAREAS', rules.tasksDifficulty, 'idsDificultades'),
  'de-incidencias': yesOrNo(t('MVL_de_incidencias'), 'deIncidencias'),
  estado: {
    name: t('MSG_estado_de_la_tarea__TAREAS'),
    options: () => rules.optionsOf(rules.tasksStateValue).filter(({ id }) => id !== rules.tasksState.eliminada),
    // It chooses the columns instead.
    adds: () => ({}),
  },
  fechaCambioEstado: range('MSG_fecha_del_ultimo_cambio_estado__TAREAS', 'fechaCambioEstado', MINUTE),
  fecha: range('MSG_fecha_creacion__TAREAS', 'fecha', MINUTE),
  intervaloDefinido: yesOrNo(t('MSG_intervalo_definido__TAREAS'), 'intervaloDefinido'),
  fechaInicio: range('MSG_fecha_inicio__TAREAS', 'fechaInicio', DAY),
  fechaFin: range('MSG_fecha_fin__TAREAS', 'fechaFin', DAY),
  prioridad: level('MSG_prioridad__TAREAS', rules.tasksPriority, 'idsPrioridades'),
  titulo: {
    name: t('MSG_titulo'),
    comparators: ['contains'],
    adds: (entries) => ({ titulo: entries.map(({ value }) => value.name) }),
  },
  retraso: {
    name: t('MVL_retraso_dias'),
    comparators: ['le', 'ge'],
    adds: (entries) => ({
      conRetrasoMenor: lastDelay(using('le', entries)),
      conRetrasoMayor: lastDelay(using('ge', entries)),
    }),
  },
  ubicacion: {
    name: t('MSG_red'),
    comparators: ['eq', 'ne'],
    options: ({ nets = [] }) =>
      nets.map(({ idRed, nombre = '', grupos }) => ({
        id: idRed,
        name: nombre,
        groups: (grupos ?? []).map((group) => ({ id: group.idGrupo, name: group.nombre ?? '' })),
      })),
    adds: (entries) => ({
      idsRedes: unique(idsOf(using('eq', entries))),
      idsGrupos: unique(using('eq', entries).flatMap(({ value2 }) => value2?.id ?? [])),
      idsRedesExcluidas: unique(idsOf(using('ne', entries))),
    }),
  },
  visibilidad: {
    name: t('MSG_visibilidad'),
    options: fixed(rules.tasksVisibility),
    adds: (entries) => ({ publica: lastId(entries) === 1 }),
  },
};

const FILTER_TYPE_IDS = Object.keys(typeOfFiltres) as FilterTypeId[];

/** A panel has already chosen who assigns, or who is assigned. */
const TAKEN: Partial<Record<PanelId, FilterTypeId[]>> = {
  'for-me': ['asignado', 'asignadoEnEquipo'],
  assigned: ['asigna'],
};

export const isOfferedIn = (panel: PanelId, type: FilterTypeId) => !TAKEN[panel]?.includes(type);

export const getTypeOfFiltresByPanel = (panel: PanelId) =>
  FILTER_TYPE_IDS.filter((id) => isOfferedIn(panel, id))
    .map((id) => ({ id, name: typeOfFiltres[id].name }))
    .sort((a, b) => Number(a.name > b.name) - Number(a.name < b.name));

const COMPARATOR_TEXTS: Record<Comparator, TextKey> = {
  eq: 'MSG_comparador_es',
  ne: 'MSG_comparador_no_es',
  contains: 'MSG_comparador_contiene',
  le: 'MSG_comparador_le',
  ge: 'MSG_comparador_ge',
};

export const comparatorName = (type: FilterTypeId, id: Comparator) =>
  t(typeOfFiltres[type].format ? 'MSG_comparador_entre' : COMPARATOR_TEXTS[id]);

export const filtersComparators = (type: FilterTypeId) =>
  (typeOfFiltres[type].comparators ?? (['eq'] as const)).map((id) => ({ id, name: comparatorName(type, id) }));

/** Only what got a value is sent. Two types may add to one list. */
export function filtrosOf(filters: readonly TaskFilterEntry[]): Filtros {
  const filtros: Filtros = {};
  for (const type of FILTER_TYPE_IDS) {
    const entries = filters.filter((entry) => entry.type === type);
    for (const [key, value] of Object.entries(entries.length ? typeOfFiltres[type].adds(entries) : {})) {
      if (Array.isArray(value)) {
        if (value.length) filtros[key] = [filtros[key] ?? [], value].flat();
      } else if (value !== undefined) filtros[key] = value;
    }
  }
  return filtros;
}

export function newEntry(
  type: FilterTypeId,
  comparator: Comparator,
  value: FilterValue,
  value2?: FilterValue,
): TaskFilterEntry {
  return { id: nextLocalId(), type, comparator, value, value2 };
}

export function getGruposDeFiltros(person: rules.Person) {
  const now = dayjs();
  const monthAgo = now.subtract(1, 'month');
  const state = (id: number) => newEntry('estado', 'eq', { id, name: rules.tasksStateValue[id] ?? '' });
  const late = () => newEntry('retraso', 'ge', { name: '1' });
  const urgent = () => newEntry('prioridad', 'ge', { id: 4, name: rules.tasksPriority[4] ?? '' });
  const between = (type: FilterTypeId, from: dayjs.Dayjs, to: dayjs.Dayjs, format: string) =>
    newEntry(type, 'eq', { name: from.format(format) }, { name: to.format(format) });
  const at = (hour: number) => now.hour(hour).minute(0);
  // biome-ignore format: a table
  const presets: [string, TaskFilterEntry[]][] = [
    [t('MVL_tareas_que_deberian_haber_comenzado'), [between('fechaInicio', monthAgo, now, DAY), state(1)]],
    [t('MVL_tareas_sin_cerrar_que_van_con_retraso'), [late(), state(1), state(2)]],
    [t('MVL_tareas_resueltas_con_retraso_en_el_ultimo'), [between('fechaCambioEstado', monthAgo, now, MINUTE), late(), state(4)]],
    [t('MVL_tareas_urgentes_cerradas_hoy'), [urgent(), state(4), between('fechaCambioEstado', now, now, DAY)]],
    [t('MVL_tareas_urgentes_cerradas_informe_diario_kvt'), [urgent(), state(4), between('fechaCambioEstado', at(8), at(11), MINUTE)]],
  ];
  // The last one is the daily report of the first organisation alone.
  return presets
    .slice(0, person?.entorno?.idEntorno === 1 ? 5 : 4)
    .map(([name, entries], id) => ({ id, name, entries }));
}
