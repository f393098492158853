import { defineSlice } from '@/core/store/defineSlice';

export interface IncidencesState {
  incidences: Record<string, unknown>;
  scopes: Record<string, unknown[]> | null;
  environments: unknown[];
  incidencesArray: number[] | null;
  finishIncidences: boolean;
  paginacionClaveFecha: unknown;
  paginacionSiguienteNumero: number;
  incidencesArraySupervisorMode: number[] | null;
  finishIncidencesSupervisorMode: boolean;
  paginacionClaveFechaSupervisorMode: unknown;
  paginacionSiguienteNumeroSupervisorMode: number;
  hasNewContent: boolean;
  canResoveIncidences: boolean | null;
}

const initial: IncidencesState = {
  incidences: {},
  scopes: null,
  environments: [],
  incidencesArray: null,
  finishIncidences: false,
  paginacionClaveFecha: null,
  paginacionSiguienteNumero: 1,
  incidencesArraySupervisorMode: null,
  finishIncidencesSupervisorMode: false,
  paginacionClaveFechaSupervisorMode: null,
  paginacionSiguienteNumeroSupervisorMode: 1,
  hasNewContent: false,
  canResoveIncidences: null,
};

export const incidencesSlice = defineSlice(initial, 'INCIDENCES_RESET', {});
