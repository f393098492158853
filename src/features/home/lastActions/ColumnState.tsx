import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { LoadingMore } from '@/components/ui/screen/LoadingMore';
import type { Load } from '@/components/ui/screen/useLoad';
import { t } from '@/i18n';
import { columnStyles } from './ColumnWrapper';

/** Stands in for a block without rows: it is empty, on its way, or could not be loaded. */
export function ColumnState({ load, loaded, empty }: { load: Load; loaded: boolean; empty: string }) {
  if (loaded) return <Text style={columnStyles.empty}>{empty}</Text>;
  if (!load.failure) return <LoadingMore />;
  return (
    <View style={styles.failure}>
      <Text style={columnStyles.empty}>{t('MVL_no_se_ha_podido_cargar_la_lista')}</Text>
      <Button title={t('MVL_volver_a_intentar')} onPress={load.retry} />
    </View>
  );
}

const styles = StyleSheet.create({ failure: { alignItems: 'center', gap: 10 } });
