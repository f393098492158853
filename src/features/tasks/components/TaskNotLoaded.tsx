import { EmptyState } from '@/components/ui/screen/EmptyState';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import type { useLoad } from '@/components/ui/screen/useLoad';
import { t } from '@/i18n';

/** Stands in for what a short record lacks: the task is on its way, could not be read, or is gone. */
export function TaskNotLoaded({ load }: { load: ReturnType<typeof useLoad> }) {
  if (!load.loading && !load.failure) {
    return <EmptyState icon="check" title={t('MSG_la_entidad_ya_no_existe_o_no_tiene_acceso_a_ella')} />;
  }
  return <NotLoaded load={load} icon="check" failureText={t('MSG_se_ha_producido_un_error')} />;
}
