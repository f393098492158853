/*
 * Turns a category, which is a plain text key, into the query that loads its activities. The same
 * keys serve as ids of the sidebar rows, so both sides must agree on prefixes and format. The
 * filters are merged over the defaults, and the category has the last word where it needs a fixed
 * value.
 */
import type { RootState } from '@/core/store/store';
import {
  type ActivityQuery,
  getActividadDePersonaQuelvaHoy,
  getActividadesBloqueadasPorPersona,
  getActividadesConPersonaMencionada,
  getActividadesDePersonaRedGrupo,
} from '@/features/activities/actions/reads';
import { groupType, visitIdsGroups } from '@/features/nets/GroupUtils';
import type { GroupRecord, NetRecord } from '@/features/nets/records';
import { type AppliedFilters, filterParams } from './filters';

export const UNREAD = 'sin-leer';
export const HISTORY = 'historial';
export const TAG_PREFIX = 'etiqueta_';

const PAGE = 10;
const ONLY_OPEN = 0;
const ONLY_CLOSED = 2;

/**
 * Unread is 0, so a lookup must be compared with undefined and not tested for truth.
 */
export const FLAG_OF: Partial<Record<string, number>> = {
  [UNREAD]: 0,
  bandera_siguiendo: 1,
  bandera_urgente: 2,
  'bandera_muy-urgente': 3,
  difundidos: 4,
};

/**
 * Group 2 of type 165 gives "grupo_2_165"; `groupIdOf` reads the 2 and `categoryQuery` both
 * numbers.
 */
export const groupCategory = (group: GroupRecord) => `grupo_${group.idGrupo}_${groupType(group)}`;

/** 0 for a category that is no group. */
export const groupIdOf = (category: string) => (category.startsWith('grupo_') ? Number(category.split('_')[1]) : 0);

/** The unread ones, unless it is known that there are none. */
export function defaultCategory({ notifications: slice }: RootState, net?: Pick<NetRecord, 'idRed'>) {
  // Missing counters lead to the history here, but to the unread ones in a net. In a net whose
  // counters are loaded, no entry or a zero means the history.
  if (!net) return slice.numNotificationsByNotifications?.activities ? UNREAD : HISTORY;
  const byNet = slice.notifications?.numNotificacionesPorRed;
  return byNet && !byNet[net.idRed] ? HISTORY : UNREAD;
}

type Context = { net?: NetRecord; idPersona?: number; applied?: AppliedFilters };

export function categoryQuery(category: string, { net: red, idPersona, applied }: Context): ActivityQuery {
  // Applied filters come after the default, so their `cerradas` replaces the 1.
  const common = { red, cerradas: 1, ...filterParams(applied) };
  // This and the next category return before the page size is added.
  if (category === 'menciones')
    return getActividadesConPersonaMencionada({ ...common, idPersonaMencionada: idPersona });
  if (category === 'testigos-tomados')
    return getActividadesBloqueadasPorPersona({ ...common, idPersonaBloquea: idPersona });

  const paged = { ...common, numActividades: PAGE };
  const idBandera = FLAG_OF[category];
  if (idBandera !== undefined) return getActividadDePersonaQuelvaHoy({ ...paged, idBandera });
  // Cut by the prefix's length and not split at "_", so "etiqueta_por_hacer" keeps "por_hacer"
  // whole.
  if (category.startsWith(TAG_PREFIX))
    return getActividadesDePersonaRedGrupo({ ...paged, tags: [category.slice(TAG_PREFIX.length)] });
  // The history ends here, as does any key not recognised above.
  if (!groupIdOf(category)) return getActividadesDePersonaRedGrupo(paged);

  // A visit is a thread that is closed when it ends, so the history of visits is the closed threads of all groups.
  const [, idGrupo, type] = category.split('_');
  const { visitasProgramadas, visitasNoProgramadas, historicoVisitas } = visitIdsGroups;
  if (Number(type) === historicoVisitas)
    return getActividadesDePersonaRedGrupo({ ...paged, idsGrupos: [], cerradas: ONLY_CLOSED });
  // Scheduled and unscheduled visits are asked for as open ones even when the filters show closed
  // activities.
  const isPending = Number(type) === visitasProgramadas || Number(type) === visitasNoProgramadas;
  return getActividadesDePersonaRedGrupo({ ...paged, idsGrupos: [idGrupo], ...(isPending && { cerradas: ONLY_OPEN }) });
}
