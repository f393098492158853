import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { pageColumn } from '../theme';

/** A screen of form rows that scroll, with a footer that stays above the keyboard. */
export function FormPage({ footer, children }: { footer?: ReactNode; children: ReactNode }) {
  return (
    <>
      <ScrollView keyboardShouldPersistTaps="handled">
        <View style={styles.form}>{children}</View>
      </ScrollView>
      {footer}
    </>
  );
}

const styles = StyleSheet.create({ form: { ...pageColumn, padding: 10, paddingTop: 16 } });
