/*
 * Defines the filters a person can add, the texts that name them and the request parameters they
 * become. The tables drive both the composer and the request.
 */
import type { Params } from '@/service/records';

/** Days are written "DD/MM/YYYY". */
export type Filter =
  | { id: 'tareas'; value: keyof typeof TASK_VALUES }
  | { id: 'fechaCreacionHilo'; value: string; until: string }
  | { id: 'fechaUltimaNovedad'; value: string };

export type AppliedFilters = { filters: readonly Filter[]; showClosed: boolean };

/**
 * Showing closed activities is the neutral state, so this counts as having no filters.
 */
export const NO_FILTERS: AppliedFilters = { filters: [], showClosed: true };

export const FILTER_KINDS = {
  tareas: { name: 'MSG_contiene_tareas__ACTIVIDADES', comparator: 'MSG_comparador_es' },
  fechaCreacionHilo: { name: 'MSG_fecha_creacion__ACTIVIDADES', comparator: 'MSG_comparador_entre' },
  fechaUltimaNovedad: { name: 'MSG_fecha_ultima_novedad__ACTIVIDADES', comparator: 'MSG_comparador_anterior_a' },
} as const;

/**
 * `param` is the name of the request parameter that is sent as 1.
 */
export const TASK_VALUES = {
  si: { name: 'MSG_si', param: 'conTareas' },
  no: { name: 'MSG_no', param: 'sinTareas' },
  soloParaMi: { name: 'MSG_solo_para_mi', param: 'soloTareasParaMi' },
} as const;

export const hasAddedFilters = (applied?: AppliedFilters) =>
  !!applied && (applied.filters.length > 0 || !applied.showClosed);

function paramsOf(filter: Filter): Params {
  if (filter.id === 'tareas') return { [TASK_VALUES[filter.value].param]: 1 };
  if (filter.id === 'fechaUltimaNovedad') return { maxFechaHasta: filter.value };
  return { fechaCreacionDesde: filter.value, fechaCreacionHasta: filter.until };
}

/**
 * Merged from left to right: a hidden-closed set with task value "no" gives `cerradas` false and
 * `sinTareas` 1. Without a set nothing is sent, and the caller's defaults stand.
 */
export const filterParams = (applied?: AppliedFilters): Params =>
  applied ? Object.assign({ cerradas: applied.showClosed }, ...applied.filters.map(paramsOf)) : {};
