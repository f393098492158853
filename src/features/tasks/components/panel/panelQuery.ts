/*
 * Turns what a person has chosen in the task panel into the request that loads its columns. A
 * PanelView holds the choice; storedSorts recovers its sorts from saved preferences, sortOf fills
 * in the default for a state without one, and panelQuery joins panel, filters, tags and sorts into
 * a PanelRequest. Nothing here keeps state or calls the server.
 */
import { type TextKey, t } from '@/i18n';
import type { PanelRequest } from '../../actions/panel';
import { STATES_IN_ORDER } from '../../columns';
import type { ByState, PanelId } from '../../records';
import { filtrosOf, type TaskFilterEntry } from './filterTypes';

/**
 * With satisfies, a PanelId without a title fails to compile, while the keys keep their literal
 * types.
 */
export const PANELS = {
  'for-me': 'MVL_tareas_para_mi',
  assigned: 'MVL_tareas_asignadas_por_mi',
  'my-community': 'MVL_tareas_de_mi_entorno',
  following: 'MVL_tareas_que_estoy_siguiendo',
} satisfies Record<PanelId, TextKey>;

const sort = (id: string, name: TextKey, short = name) => ({ id, name: t(name), nameShort: t(short) });

/**
 * The ids are sent as they stand in orden and saved as idOrden, so renaming one makes storedSorts
 * drop the sorts already saved under it.
 */
export const SORTS = [
  sort('dificultad', 'MSG_dificultad__TAREAS'),
  sort('cambioEstado', 'MSG_fecha_cambio_estado__TAREAS', 'MSG_fecha_cambio_estado__SHORT__TAREAS'),
  sort('fecha', 'MSG_fecha_creacion__TAREAS', 'MSG_fecha_creacion__SHORT__TAREAS'),
  sort('fechaInicio', 'MSG_fecha_inicio__TAREAS', 'MSG_fecha_inicio__SHORT__TAREAS'),
  sort('fechaFin', 'MSG_fecha_fin__TAREAS', 'MSG_fecha_fin__SHORT__TAREAS'),
  sort('prioridad', 'MSG_prioridad__TAREAS'),
];

/** As the person's preferences keep it. */
export type Sort = { idOrden: string; sentido: 'asc' | 'desc' };

/** All that decides what the columns hold. */
export type PanelView = {
  panel: PanelId;
  filters: readonly TaskFilterEntry[];
  tags: readonly string[];
  sorts: ByState<Sort>;
};

/**
 * Without a sort of their own, states 1 and 2 show the newest tasks first and the higher ones the
 * latest change of state.
 */
export const sortOf = ({ sorts }: PanelView, state: number): Sort =>
  sorts[state] ?? { idOrden: state <= 2 ? 'fecha' : 'cambioEstado', sentido: 'desc' };

export function storedSorts(preference: unknown): ByState<Sort> {
  const { columnas } = (preference ?? {}) as { columnas?: Partial<Record<string, Sort>> };
  return Object.fromEntries(
    STATES_IN_ORDER.flatMap((state) => {
      // A sort for state 3 is kept under 'estado-3'. An unknown idOrden yields an empty list,
      // which flatMap removes, so that state falls back on sortOf's default.
      const stored = columnas?.[`estado-${state}`];
      return stored && SORTS.some(({ id }) => id === stored.idOrden) ? [[state, stored]] : [];
    }),
  );
}

/** The request for all columns, or for that of one state. */
export function panelQuery(view: PanelView, idUser: number | undefined, column?: number): PanelRequest {
  const { panel, filters, tags } = view;
  // Other filter types, and state filters without an id, give an empty list and vanish. If none
  // remain, all states are asked for.
  const states = filters.flatMap(({ type, value }) => (type === 'estado' && value.id) || []);
  const ofPanel = {
    'for-me': { idPersonaAsignada: idUser },
    assigned: { idPersonaAsigna: idUser, noAutoasignadas: 1 },
  };
  // A given column takes precedence over the state filters. In filtros the later spread wins, so a
  // filter replaces a key that the panel has set itself.
  return {
    idsEstados: column ? [column] : states.length ? [...new Set(states)] : STATES_IN_ORDER,
    filtros: {
      ...((panel === 'for-me' || panel === 'assigned') && ofPanel[panel]),
      ...filtrosOf(filters),
      ...(tags.length > 0 && { ANDtags: 1, tags }),
    },
    orden: (column ? [column] : STATES_IN_ORDER).map((state) => {
      // A descending sort by fecha becomes '-fecha', an ascending one plain 'fecha'.
      const { idOrden, sentido } = sortOf(view, state);
      return (sentido === 'desc' ? '-' : '') + idOrden;
    }),
    soloFollower: panel === 'following' || undefined,
    gettingOneColumn: !!column,
  };
}
