import { t } from '@/i18n';
import { useOnReconnect } from '@/service/socket/useOnReconnect';
import type { GlyphName } from '../icons/glyphs';
import { Loading } from '../Loading';
import { EmptyState } from './EmptyState';
import type { Load } from './useLoad';

/** Stands in for data that has not come: a spinner while it may, and a way to try again when it has failed. */
export function NotLoaded({ load, icon, failureText }: { load: Load; icon: GlyphName; failureText: string }) {
  // What a lost connection kept away comes with the next one.
  useOnReconnect(() => load.failure?.kind === 'noAnswer' && load.retry());
  if (!load.failure) return <Loading />;
  return (
    <EmptyState icon={icon} title={failureText} action={{ label: t('MVL_volver_a_intentar'), onPress: load.retry }} />
  );
}
