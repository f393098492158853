import { EmptyState } from '@/components/ui/screen/EmptyState';
import { goBack } from '@/core/navigation/navigation';
import { t } from '@/i18n';

/** It has a way back of its own, since some routes draw no back button or no header at all. */
export function NotAvailable() {
  return (
    <EmptyState
      icon="ban"
      title={t('MVL_seccion_no_disponible')}
      message={t('MVL_seccion_no_disponible_DESC')}
      action={{ label: t('MVL_volver'), onPress: goBack }}
    />
  );
}
