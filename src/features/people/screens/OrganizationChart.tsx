/*
 * Shows one lower level of the chart, drawing the data in the route params until a load of that
 * chart brings its own.
 */
import { useLoad } from '@/components/ui/screen/useLoad';
import type { ScreenProps } from '@/core/navigation/params';
import { getOrganizationChart } from '../actions/organizations';
import { ChartLevel, type ChartLevelProps } from '../components/chart/ChartLevel';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    organizationChart: ChartLevelProps;
  }
}

/** A level below the top one, which is part of the organisation screen. */
export function OrganizationChart({ route }: ScreenProps<'organizationChart'>) {
  const { dataOrganigrama, infoOrganigrama } = route.params;
  // The default applies while `data` is undefined, which lets the level appear before the load
  // answers.
  const { data = dataOrganigrama } = useLoad(getOrganizationChart, { idOrganigrama: infoOrganigrama?.idOrganigrama });
  // `dataOrganigrama` must follow the spread, or the older data in the params would replace the
  // loaded one.
  return <ChartLevel {...route.params} dataOrganigrama={data} />;
}
