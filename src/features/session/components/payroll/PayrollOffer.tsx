import type { ReactNode } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { t } from '@/i18n';

/** The question about the payroll upload, with room under it for the means to answer. */
export function PayrollOffer({ question, children }: { question: string; children?: ReactNode }) {
  return (
    <ScrollView contentContainerStyle={styles.page}>
      <EmptyState icon="coins" title={t('MSG_mi_nomina')} message={question} style={styles.offer} />
      {children}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', paddingBottom: 48 },
  offer: { flexGrow: 0 },
});
