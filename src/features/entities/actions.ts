/*
 * Makes the actions that read the fixed lists from the server and store them in the entities
 * slice. `catalogue` ties a server method to the slice action that takes its answer, with an
 * optional `pick` in between. Only the moods need one, to turn three lists into a single sorted
 * one.
 */
import type { MoodPhraseRecord } from '@/core/records';
import type { Action } from '@/core/store/store';
import { callServer } from '@/service/callServer';
import { shareRunning } from '@/service/shareRunning';
import { entitiesSlice } from './entitiesSlice';
import type { MoodCatalogueRecord } from './records';

const { actions } = entitiesSlice;

/**
 * The read is built once, as the module loads, and every call of the returned function hands out
 * that same one. Built per call, `shareRunning` would get a new action each time.
 */
function catalogue<List, Data = List>(method: string, store: (list: List) => Action, pick?: (data: Data) => List) {
  const read = shareRunning(callServer<List, Data>(method, {}, { pick, store }));
  return () => read;
}

/**
 * Missing lists count as empty and a missing `frase` as "". `flatMap` makes a new array, so
 * sorting leaves the answer's own lists alone.
 */
function sortedPhrases(answer: MoodCatalogueRecord | undefined): MoodPhraseRecord[] {
  const lists = answer?.estadosAnimo;
  return [lists?.frasesEstadosAnimoBueno, lists?.frasesEstadosAnimoMalo, lists?.frasesEstadosAnimoRegular]
    .flatMap((list) => list ?? [])
    .sort(({ frase: a = '' }, { frase: b = '' }) => Number(a > b) - Number(a < b));
}

export const getTimeZones = catalogue('entidades_timeZones_get', actions.ENTITIES_GET_TIMEZONES_SUCCESS);
export const getLangs = catalogue('entidades_lenguajes_get', actions.ENTITIES_GET_LAG_SUCCESS);
export const getPhoneCodes = catalogue(
  'entidades_codigosPaisesTelefonos_get',
  actions.ENTITIES_GET_PHONE_CODES_SUCCESS,
);
export const getTypesOfGroups = catalogue('entidades_tiposGrupos_get', actions.ENTITIES_GET_TYPES_GROUPS_SUCCESS);
export const getTypesOfNets = catalogue('entidades_tiposRedes_get', actions.ENTITIES_GET_TYPES_NETS_SUCCESS);
export const getTypesOwners = catalogue('entidades_propietarios_get', actions.ENTITIES_GET_TYPES_OWNERS_SUCCESS);
export const getUserMoods = catalogue(
  'entidades_frasesEstadosAnimo_get',
  actions.ENTITIES_USE_MOODS_SUCCESS,
  sortedPhrases,
);
