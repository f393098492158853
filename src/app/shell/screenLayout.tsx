import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { ErrorBoundary, pageFailure } from '@/components/ui/screen/ErrorBoundary';
import { AppStyles } from '@/components/ui/theme';
import { getStackRoutes, goBack } from '@/core/navigation/navigation';
import { t } from '@/i18n';

// It has a way back of its own, since some routes draw no back button or no header at all.
const screenFailure = (retry: () => void) => (
  <View style={AppStyles.container}>
    {pageFailure(retry)}
    {getStackRoutes().length > 1 && (
      <Button type="clear" title={t('MVL_volver')} onPress={goBack} style={styles.back} />
    )}
  </View>
);

export const screenLayout = ({ children }: { children: ReactNode }) => (
  <ErrorBoundary fallback={screenFailure}>{children}</ErrorBoundary>
);

const styles = StyleSheet.create({ back: { alignSelf: 'center', marginBottom: 64 } });
