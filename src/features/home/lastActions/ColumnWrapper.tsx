import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { AppColors } from '@/components/ui/theme';

/** A column of the last actions. It fills its page. */
export function ColumnWrapper({ children }: { children: ReactNode }) {
  return <View style={styles.column}>{children}</View>;
}

const styles = StyleSheet.create({ column: { flex: 1, paddingTop: 10, paddingBottom: 20, paddingHorizontal: 20 } });

/** The panel that a column draws its content on, its title, and the text of an empty one. */
export const columnStyles = StyleSheet.create({
  content: { flexShrink: 1, minHeight: 65, padding: 10, borderRadius: 5, backgroundColor: 'rgba(255, 255, 255, 0.6)' },
  title: { marginBottom: 10, fontSize: 18, fontWeight: 'bold', color: AppColors.secondary },
  empty: { fontSize: 14, lineHeight: 20, color: AppColors.textPrimary },
});
