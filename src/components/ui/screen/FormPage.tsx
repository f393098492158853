import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { pageColumn } from '../theme';
import { PlatformAwareKeyboardSpacer } from './PlatformAwareKeyboardSpacer';

/** A screen of form rows that scroll, with a footer that stays above the keyboard. */
export function FormPage({ footer, children }: { footer?: ReactNode; children: ReactNode }) {
  return (
    <>
      <ScrollView keyboardShouldPersistTaps="handled">
        <View style={styles.form}>{children}</View>
      </ScrollView>
      {footer}
      <PlatformAwareKeyboardSpacer />
    </>
  );
}

const styles = StyleSheet.create({ form: { ...pageColumn, padding: 10, paddingTop: 16 } });
