/*
 * Keeps the list of charts, the data of each chart by its id and the people of each node. The list
 * must be stored before a chart's data, which is ignored without it.
 */
import { defineSlice } from '@/core/store/defineSlice';
import type { ChartData, ChartEntry, NodePerson } from './records';

export interface OrganizationChartState {
  organigramas: ChartEntry[] | null;
  dataOrganigramas: Partial<Record<string, ChartData>>;
  usersByNode: Partial<Record<string, NodePerson[]>>;
}

const initial: OrganizationChartState = { organigramas: null, dataOrganigramas: {}, usersByNode: {} };

export const principalChart = (charts: ChartEntry[] | null) => charts?.find(({ principal }) => principal);

export const organizationChartSlice = defineSlice(initial, 'ORGANIZATION_CHART_RESET', {
  ORGANIZATION_CHART_GET_ALL_SUCCESS: (_, { organigramas }: { organigramas: ChartEntry[] }) => ({ organigramas }),
  ORGANIZATION_CHART_GET_SUCCESS: (state, chart: ChartData & { idOrganigrama?: string }) => {
    // An answer without an id is filed under the principal chart. With neither id there is no key
    // to store it by, and the state stays as it was.
    const id = chart.idOrganigrama ?? principalChart(state.organigramas)?.idOrganigrama;
    if (!state.organigramas || id === undefined) return state;
    const { organigrama, organizacion, permisos } = chart;
    // Copies the map, so charts fetched earlier stay and only the entry of this id is replaced.
    return { dataOrganigramas: { ...state.dataOrganigramas, [id]: { organigrama, organizacion, permisos } } };
  },
  ORGANIZATION_CHART_GET_NODE_USERS_SUCCESS: (state, { idNode, users }: { idNode: string; users: NodePerson[] }) => ({
    usersByNode: { ...state.usersByNode, [idNode]: users },
  }),
});
