/*
 * A large, labelled spinner, which `PagedList` shows in its footer while it asks for anything but
 * a reread of the list.
 */
import { ActivityIndicator, StyleSheet } from 'react-native';
import { t } from '@/i18n';
import { AppColors } from '../theme';

export function LoadingMore() {
  return (
    <ActivityIndicator
      aria-label={t('MSG_cargando_datos_TRESPUNTOS')}
      size="large"
      color={AppColors.primary}
      style={styles.frame}
    />
  );
}

const styles = StyleSheet.create({ frame: { padding: 16 } });
