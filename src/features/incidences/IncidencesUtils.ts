/*
 * Gathers the ticket rules that need no call to the server: how a state looks, which filters go
 * together and what parameters they yield, what a person may do, and how items are sorted or
 * recast for other features. Chosen filter ids pass through `filtersOf`, either to be merged into
 * one set of parameters or to name the filters that clash. Rights are read from the `permisos` of
 * the records, and a missing one counts as not granted.
 */
import { AppColors } from '@/components/ui/theme';
import type { PersonRecord } from '@/core/records';
import type { RootState } from '@/core/store/store';
import { sortByKeys } from '@/core/utils/sortByKeys';
import { type TextKey, t } from '@/i18n';
import type { IncidenceRecord, IncidenceScopeRecord, IncidenceSectionRecord } from './records';

const { secondary, white } = AppColors;

/**
 * Keeps the text's key and leaves translating to whoever shows it, as the table is built once, at
 * load.
 */
const state = (id: number, texto: TextKey, color: string, textColor: string) => ({ id, texto, color, textColor });

/**
 * These ids are also written out in `isOpen` and in the `idsEstados` of the filters, so a change
 * of numbers must reach all three.
 */
export const incidenceState = [
  state(1, 'MSG_pendiente__TAREAS', AppColors.incidenceStateWaiting, secondary),
  state(2, 'MSG_en_curso__TAREAS', AppColors.incidenceStateDoing, secondary),
  state(3, 'MSG_cerrada_no_resuelta__TAREAS', AppColors.taskStateNotDone, secondary),
  state(4, 'MSG_cerrada_resuelta__TAREAS', AppColors.incidenceStateDone, secondary),
  state(5, 'MSG_cancelada__TAREAS', AppColors.incidenceStateCanceled, white),
  state(6, 'MSG_cerrada', AppColors.incidenceStateCloseForzed, white),
];

/**
 * An absent or unlisted state gives the unknown one with id 0, so callers can count on a text and
 * colours.
 */
export const stateOf = ({ estado }: IncidenceRecord) =>
  incidenceState.find(({ id }) => id === estado?.idEstado) ??
  state(0, 'MSG_desconocido', AppColors.lightGray, secondary);

/**
 * The same two states that the filter `sin-resolver` asks for. A ticket without a state is not
 * open.
 */
export const isOpen = ({ estado }: IncidenceRecord) => estado?.idEstado === 1 || estado?.idEstado === 2;

export const visibility = { publica: 0, privada: 1, spam: 2 } as const;

export type ListParams = Record<string, string | number | null | undefined>;

/**
 * `Id` is generic to keep each literal id, from which `FilterId` is derived; with a plain string
 * the compiler would accept a misspelt filter.
 */
const filter = <Id extends string>(id: Id, name: TextKey, color: string, sets: (idPersona?: number) => ListParams) => ({
  id,
  name,
  color,
  sets,
  icon: id === 'spam' ? ('trash' as const) : ('circle' as const),
});

/**
 * `sets` is a function because `mis-asignaciones` needs the person, who is known only when the
 * request is made.
 */
export const filtersToPanel = [
  filter('sin-resolver', 'MSG_no_resueltos__INCIDENCIAS', '#ffab91', () => ({ idsEstados: '1, 2' })),
  filter('sin-asignar', 'MSG_sin_asignar__INCIDENCIAS', '#d0d0d0', () => ({ sinAsignar: 1 })),
  filter('mis-asignaciones', 'MSG_mis_asignaciones__INCIDENCIAS', '#FFEB3B', (me) => ({ idPersonaAsignada: me })),
  filter('cerrados', 'MSG_cerrados__INCIDENCIAS', '#b3fcb8', () => ({ idsEstados: '3, 4' })),
  filter('cierreForzado', 'MSG_cierre_forzado__INCIDENCIAS', '#ea4f85', () => ({ idsEstados: 6 })),
  filter('duplicados', 'MSG_duplicados__INCIDENCIAS', '#ffa3a3', () => ({
    saltarDuplicadosNoMios: undefined,
    soloDuplicados: 1,
  })),
  filter('mis-tickets', 'MSG_mis_tickets__INCIDENCIAS', '#BBDEFB', () => ({ soloMisTickets: 1 })),
  filter('mis-reportes', 'MSG_mis_reportes__INCIDENCIAS', '#e1f5fe', () => ({ soloMisReportes: 1 })),
  filter('spam', 'MSG_spam__INCIDENCIAS', '#e6b9f5', () => ({ idsVisibilidades: visibility.spam })),
];

export type FilterId = (typeof filtersToPanel)[number]['id'];

/**
 * Keeps the order of the given ids, not that of the panel, because the merge of parameters depends
 * on it.
 */
export const filtersOf = (ids: readonly FilterId[]) =>
  ids.flatMap((id) => filtersToPanel.filter((own) => own.id === id));

/**
 * `||` and not `??`, so that 0 and NaN become -1 too; the search for a lost ticket can pass NaN.
 */
export const getDefaultParams = ({ idEntorno }: { idEntorno?: number } = {}): ListParams => ({
  filtro: null,
  gravedad: -1,
  idAmbito: -1,
  idEntorno: idEntorno || -1,
  idSeccion: -1,
  incluirComentarios: 1,
  soloDuplicados: 0,
  soloMisTickets: 1,
  soloMisReportes: 1,
  ticketCompleto: 0,
});

/** A later filter overwrites what an earlier one has set. */
export function getDefaultParamsByFilterSupervisorMode(chosen: {
  currentFilters: readonly FilterId[];
  idPersona?: number;
}): ListParams {
  // The later keys win, so here the 1 that the general defaults give to `soloMisTickets` and
  // `soloMisReportes` becomes 0, and a filter may set it to 1 again.
  const base = {
    ...getDefaultParams(),
    saltarDuplicadosNoMios: 1,
    soloDeSupervisor: 1,
    soloMisTickets: 0,
    soloMisReportes: 0,
  };
  // `sin-resolver` followed by `cierreForzado` sets `idsEstados` to '1, 2' and then to 6, so 6 is
  // sent. `Object.assign` copies undefined as well, which is how `duplicados` clears the 1 of
  // `saltarDuplicadosNoMios`.
  return Object.assign(base, ...filtersOf(chosen.currentFilters).map(({ sets }) => sets(chosen.idPersona)));
}

/**
 * `anyOf` decides whether there is a clash, `named` what the message lists. They differ for
 * `cerrados`, which clashes here with `sin-asignar` but also names `sin-resolver`. A pair needs
 * only one entry, as the order of choosing doesn't matter.
 */
const CLASHES: { one: FilterId; anyOf: FilterId[]; named: FilterId[] }[] = [
  { one: 'sin-resolver', anyOf: ['cerrados'], named: ['cerrados'] },
  { one: 'mis-asignaciones', anyOf: ['sin-asignar'], named: ['sin-asignar'] },
  { one: 'cerrados', anyOf: ['sin-asignar'], named: ['sin-resolver', 'sin-asignar'] },
  { one: 'cierreForzado', anyOf: ['cerrados', 'sin-asignar'], named: ['cerrados', 'sin-asignar'] },
];

/**
 * Gives the translated message for the first clash in table order, or false when the filters go
 * together.
 */
export function hasIncompatibilitiesBetweenFilters(chosen: readonly FilterId[]): string | false {
  const clash = CLASHES.find(({ one, anyOf }) => chosen.includes(one) && anyOf.some((id) => chosen.includes(id)));
  if (!clash) return false;
  const [first, ...others] = filtersOf([clash.one, ...clash.named]).map(({ name }) => `"${t(name)}"`);
  // `cierreForzado` with `cerrados` names two others, so it takes the plural key and joins them
  // with the translated "and"; `sin-resolver` with `cerrados` names one and takes the singular.
  const key = others.length > 1 ? 'MVL_incompatible_con_los_filtros' : 'MVL_incompatible_con_el_filtro';
  return t(key, { filtro: first, otros: others.join(` ${t('MSG_y')} `) });
}

/**
 * Builds the check for one right. A missing ticket or `permisos` gives false, so callers can ask
 * before the ticket is loaded.
 */
const may = (right: keyof NonNullable<IncidenceRecord['permisos']>) => (ticket?: IncidenceRecord) =>
  !!ticket?.permisos?.[right];

export const canCreateComments = may('puedoComentar');
export const canSupervise = may('puedoSupervisar');
export const canAssign = may('puedoAsignar');
export const canUnassign = may('puedoDesasignar');
export const canChangeVisibility0 = may('puedeCambiarVisibilidad0');
export const canChangeVisibility1 = may('puedeCambiarVisibilidad1');
export const canChangeVisibility2 = may('puedeCambiarVisibilidad2');

export const puedeCrearAmbitos = (person?: PersonRecord | null) => !!person?.permisos?.puedeCrearAmbitos;

/** The scopes of the person's own environment, once they have been read. */
export const ownScopes = ({ incidences, user }: RootState) =>
  incidences.scopes?.[String(user.user?.entorno?.idEntorno)];

/** Undefined until the scopes have been read. */
export const canResoveIncidences = (root: RootState) =>
  ownScopes(root)?.some((scope) => scope.permisos?.puedeResolverIncidencias);

/** The most used first. Until anything of the kind has been used on this phone, the server's order stays. */
export function sortByUse<Item>(
  items: readonly Item[],
  counts: Record<string, number>,
  idOf: (item: Item) => number,
  prefix = '',
) {
  if (Object.keys(counts).length === 0) return items;
  // Negated so that 5 uses, as -5, come before 2, as -2. Items never used count as 0 and come
  // last, and equal counts are ordered by id. The prefix lets several kinds of item share one
  // record of counts.
  return sortByKeys(items, (item) => -(counts[prefix + idOf(item)] ?? 0), idOf);
}

/** Files and tasks of a ticket travel with its scope as their net, and its section as their group. */
export const asNet = (scope: IncidenceScopeRecord) => ({ ...scope, idRed: scope.idAmbito });

/**
 * `Number` makes `idGrupo` numeric even when the section's id is held as text.
 */
export const asGroup = ({ idAmbito }: IncidenceScopeRecord, { idSeccion, nombre }: IncidenceSectionRecord) => ({
  idRed: idAmbito,
  idGrupo: Number(idSeccion),
  nombre,
});
