import { t } from '@/i18n';
import { useOnReconnect } from '@/service/socket/useOnReconnect';
import { Button } from '../controls/Button';
import { FailureNotice } from './FailureNotice';
import type { Load } from './useLoad';

/** Tells, inside a form that stays usable, that some of its lists to choose from did not come. */
export function LoadHint({ loads }: { loads: readonly Load[] }) {
  useOnReconnect(() => loads.map(({ failure, retry }) => failure?.kind === 'noAnswer' && retry()));
  const failed = loads.filter(({ failure }) => failure);
  if (!failed.length) return null;
  const retry = () => failed.map((load) => load.retry());
  return (
    <>
      <FailureNotice text={t('MVL_no_se_ha_podido_cargar_la_lista')} />
      <Button type="clear" title={t('MVL_volver_a_intentar')} onPress={retry} />
    </>
  );
}
