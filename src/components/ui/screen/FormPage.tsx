import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { FormScroll } from '../form/FormScroll';
import { pageColumn } from '../theme';

/** A screen of form rows that scroll, with a footer that stays above the keyboard. */
export function FormPage({ footer, children }: { footer?: ReactNode; children: ReactNode }) {
  return (
    <>
      <FormScroll>
        <View style={styles.form}>{children}</View>
      </FormScroll>
      {footer}
    </>
  );
}

const styles = StyleSheet.create({ form: { ...pageColumn, padding: 10, paddingTop: 16 } });
