/*
 * Shows how many sessions are open and, below that, how many bear each name. Everything is worked
 * out from the `sessions` prop on each render, so an empty list shows a total of 0 and no names.
 */
import { StyleSheet, Text, View } from 'react-native';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { t } from '@/i18n';
import type { SessionRecord } from '../../sessionsSlice';

export function SessionsSummary({ sessions }: { sessions: SessionRecord[] }) {
  // Duplicates stay in, because the filter below counts them, while the set gives one line per
  // name. ['Web', 'Android', 'Web'] becomes "Android: 1" and "Web: 2".
  const names = sessions.map(({ nombre }) => nombre);
  return (
    <View style={styles.card}>
      <Text role="heading" style={[AppStyles.h3, styles.title]}>
        {t('MSG_resumen')}
      </Text>
      <Text style={styles.total}>{t('TEMPLATE_tienes_NUM_sesiones_abiertas', { num: sessions.length })}</Text>
      {[...new Set(names)].sort().map((name) => (
        <Text key={name} style={styles.client}>
          {name}: <Text style={styles.count}>{names.filter((each) => each === name).length}</Text>
        </Text>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { gap: 2, margin: 14, marginBottom: 6, padding: 16, borderRadius: 12, backgroundColor: AppColors.lightGray },
  title: { color: AppColors.primary },
  total: { marginBottom: 4, fontSize: 16, color: AppColors.textPrimary },
  client: { fontSize: 14, lineHeight: 19, color: AppColors.closeIconColor },
  count: { fontWeight: 'bold', color: AppColors.textPrimary },
});
