import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { t } from '@/i18n';
import { useOnReconnect } from '@/service/socket/useOnReconnect';
import { Button } from '../controls/Button';
import { AppColors } from '../theme';
import { FailureNotice } from './FailureNotice';
import type { Load } from './useLoad';

/** Tells, inside a form that stays usable, that some of its lists to choose from are on their way or did not come. */
export function LoadHint({ loads }: { loads: readonly Load[] }) {
  useOnReconnect(() => loads.map(({ failure, retry }) => failure?.kind === 'noAnswer' && retry()));
  const failed = loads.filter(({ failure }) => failure);
  if (!failed.length) {
    return (
      loads.some(({ loading }) => loading) && (
        <View style={styles.place}>
          <ActivityIndicator size={14} aria-label={t('MVL_cargando')} color={AppColors.primary} style={styles.sign} />
        </View>
      )
    );
  }
  const retry = () => failed.map((load) => load.retry());
  return (
    <>
      <FailureNotice text={t('MVL_no_se_ha_podido_cargar_la_lista')} />
      <Button type="clear" title={t('MVL_volver_a_intentar')} onPress={retry} />
    </>
  );
}

// In the gap that a form row leaves below itself, so that the rows stand still when it goes.
const styles = StyleSheet.create({ place: { height: 0 }, sign: { position: 'absolute', right: 10, bottom: 2 } });
