import { Children, isValidElement, type ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { AppColors, pageColumn } from '../theme';
import { GuardedRow } from './GuardedRow';

/** A scrolling page of row groups, which keep a readable width on a tablet. `header` takes the whole width. */
export function GroupedPage({ header, children }: { header?: ReactNode; children: ReactNode }) {
  return (
    <ScrollView keyboardShouldPersistTaps="handled" style={styles.page}>
      {header}
      <View style={styles.column}>{children}</View>
    </ScrollView>
  );
}

/** Rows that belong together, on one card with a line between them. */
export function RowGroup({ children }: { children: ReactNode }) {
  return (
    <View style={styles.group}>
      {Children.toArray(children)
        .filter(isValidElement)
        .map((row, index) => (
          <View key={row.key} style={index > 0 && styles.separated}>
            <GuardedRow item={row}>{row}</GuardedRow>
          </View>
        ))}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: AppColors.lightGray },
  column: { ...pageColumn, gap: 14, padding: 14, paddingBottom: 24 },
  group: { overflow: 'hidden', borderRadius: 12, backgroundColor: AppColors.white },
  separated: { borderTopWidth: 1, borderTopColor: AppColors.lightGray },
});
