/*
 * Holds the state of the sidebar: category, relationship filter, organisation and chart. The store
 * supplies the starting organisation and the list of charts, and the two loads depend on the
 * category and on the chosen chart. The list has to arrive first, because its principal chart is
 * the one fetched until another is chosen.
 */
import { useEffect, useLayoutEffect, useState } from 'react';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useAppSelector } from '@/core/store/hooks';
import { getOrganizationChart, getOrganizationCharts } from '../../actions/organizations';
import { principalChart } from '../../organizationChartSlice';
import type { ChartEntry, OrganizationRecord } from '../../records';
import type { Relationship } from './groupUsers';

export type Category = 'persons' | 'organigrama' | 'myTeams';
export type Choices = ReturnType<typeof useChoices>;

/** What the sidebar chooses, and the fetching of the charts that follows from it. */
export function useChoices() {
  const own = useAppSelector(({ user }) => user.user?.entorno);
  const charts = useAppSelector(({ organizationChart }) => organizationChart.organigramas);
  const [category, setCategory] = useState<Category>('persons');
  const [filter, chooseFilter] = useState<Relationship>('members');
  const [organization, chooseOrganization] = useState<OrganizationRecord | undefined>(own);
  const [chart, setChart] = useState<ChartEntry>();

  // Replaces any organisation chosen by hand whenever the person's own one changes in the store.
  useEffect(() => chooseOrganization(own), [own]);
  // Before the paint, so that a fresh list never shows without its principal chart.
  useLayoutEffect(() => setChart(principalChart(charts)), [charts]);

  const showsCharts = category === 'organigrama';
  const chartsLoad = useLoad(showsCharts ? getOrganizationCharts : undefined);
  // Without a chart there is no id to ask for, so nothing is requested until the list has given
  // one.
  const chartLoad = useLoad(showsCharts && chart ? getOrganizationChart : undefined, {
    idOrganigrama: chart?.idOrganigrama,
  });

  // While `charts` is null, `chartLoad` stands for the load of the list, so the screen has one
  // load to show for both steps.
  return {
    category,
    filter,
    organization,
    chart,
    chartLoad: charts ? chartLoad : chartsLoad,
    chooseFilter,
    chooseOrganization,
    chooseCategory(chosen: Category) {
      setCategory(chosen);
      if (chosen === 'organigrama') chartsLoad.retry();
    },
    chooseChart(chosen: ChartEntry) {
      setChart(chosen);
      chartLoad.retry();
    },
  };
}
