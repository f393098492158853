/*
 * Builds the server calls that read organisations, their charts and the persons in a node of a
 * chart. Each hands its answer to a slice through `store`, and the calls for lists first turn a
 * missing answer into an empty list. The list of charts has to be read before a single chart,
 * because the slice holds a chart only once that list is there.
 */
import { listOrEmpty } from '@/core/utils/listOrEmpty';
import { callServer } from '@/service/callServer';
import { organizationChartSlice } from '../organizationChartSlice';
import { organizationsSlice } from '../organizationsSlice';
import type { ChartData, ChartEntry, NodePerson, OrganizationRecord } from '../records';

const { actions } = organizationChartSlice;

export const getOrganizationsDataByUser = () =>
  callServer(
    'entornos_getDatosEntornosDePersona',
    {},
    {
      pick: listOrEmpty<OrganizationRecord>,
      store: (organizations) => organizationsSlice.actions.ORGANIZATIONS_GET_SUCCESS({ organizations }),
    },
  );

export const getOrganizationCharts = () =>
  callServer(
    'organigramas_getOrganigramasDePersona',
    {},
    {
      pick: (data?: { arrayOrganigramas?: ChartEntry[] }) => ({ organigramas: data?.arrayOrganigramas ?? [] }),
      store: actions.ORGANIZATION_CHART_GET_ALL_SUCCESS,
    },
  );

/** Without an id, the principal chart. */
export const getOrganizationChart = ({ idOrganigrama }: { idOrganigrama?: string } = {}) =>
  callServer<ChartData>('organigramas_getOrganigramaDePersona', idOrganigrama === undefined ? {} : { idOrganigrama }, {
    // The id comes after the spread so that the requested one wins over any in the answer. When it
    // is undefined, the slice files the chart under the principal one.
    store: (chart) => actions.ORGANIZATION_CHART_GET_SUCCESS({ ...chart, idOrganigrama }),
  });

export const getUsersNodeOrganizationChart = ({ idNodo }: { idNodo: string }) =>
  callServer(
    'organigramas_getPersonasNodo',
    { idNodo },
    {
      pick: (data?: { arrayPersonas?: NodePerson[] }) => data?.arrayPersonas ?? [],
      // The picked answer is a bare list of persons, so the node's id is added from the request.
      store: (users) => actions.ORGANIZATION_CHART_GET_NODE_USERS_SUCCESS({ idNode: idNodo, users }),
    },
  );
