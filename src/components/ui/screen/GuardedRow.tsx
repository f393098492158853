import type { ReactNode } from 'react';
import { StyleSheet, Text } from 'react-native';
import { t } from '@/i18n';
import { AppColors } from '../theme';
import { ErrorBoundary } from './ErrorBoundary';

const rowFailure = () => <Text style={styles.failure}>{t('MVL_no_se_puede_mostrar_este_elemento')}</Text>;

/** One row of several, which outlive it if it fails to draw. It gets another chance when its `item` changes. */
export const GuardedRow = ({ item, children }: { item: unknown; children: ReactNode }) => (
  <ErrorBoundary resetKey={item} fallback={rowFailure}>
    {children}
  </ErrorBoundary>
);

const styles = StyleSheet.create({
  failure: { padding: 16, fontSize: 14, fontStyle: 'italic', textAlign: 'center', color: AppColors.closeIconColor },
});
