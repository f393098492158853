/*
 * Decides what the chart area shows from two things in the store: the list of charts, and the data
 * of each chart by its id. The data wins if it is there, and whatever the other cases do not
 * explain is left to the loading or failure view.
 */
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import type { Load } from '@/components/ui/screen/useLoad';
import { useAppSelector } from '@/core/store/hooks';
import { t } from '@/i18n';
import type { ChartEntry } from '../../records';
import { ChartLevel } from '../chart/ChartLevel';

interface Props {
  chart: ChartEntry | undefined;
  load: Load;
  openSidebar: () => void;
}

/** The top level of the chart that is chosen in the sidebar, or why there is none. */
export function ChosenChart({ chart, load, openSidebar }: Props) {
  const { organigramas, dataOrganigramas } = useAppSelector(({ organizationChart }) => organizationChart);
  const data = chart && dataOrganigramas[chart.idOrganigrama];
  // The key makes React mount a new level for another chart, so no state of the previous one is
  // carried over.
  if (data) return <ChartLevel key={chart.idOrganigrama} dataOrganigrama={data} infoOrganigrama={chart} />;
  if (organigramas?.length === 0)
    return <EmptyState icon="sitemap" title={t('MVL_tu_organizacion_no_tiene_organigramas')} />;
  // A chart that is chosen but whose data has not arrived skips this and reaches the last return.
  if (organigramas && !chart) {
    const choose = { label: t('MSG_organigramas'), onPress: openSidebar };
    return <EmptyState icon="sitemap" title={t('MVL_elige_un_organigrama')} action={choose} />;
  }
  return <NotLoaded load={load} icon="sitemap" failureText={t('MVL_no_se_ha_podido_cargar_el_organigrama')} />;
}
