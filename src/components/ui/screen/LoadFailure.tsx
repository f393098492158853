import { t } from '@/i18n';
import { EmptyState } from './EmptyState';

/** In the place of a part whose code could not be fetched. */
export function LoadFailure({ retry }: { retry: () => void }) {
  const action = { label: t('MVL_volver_a_intentar'), onPress: retry };
  return <EmptyState icon="wifi-slash" title={t('MVL_error_de_red')} action={action} />;
}
