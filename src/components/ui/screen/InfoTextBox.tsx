/*
 * Draws a blue note with a title, a message and a component, in that order, each left out when
 * absent.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';

interface Props {
  title?: string;
  /**
   * Drawn inside a `Text`, so it suits words and nested text; blocks with a layout of their own
   * belong in `component`.
   */
  message?: ReactNode;
  component?: ReactNode;
  style?: StyleProp<ViewStyle>;
}

/**
 * `style` is applied last, so a caller can override the box's margins.
 */
export function InfoTextBox({ title, message, component, style }: Props) {
  return (
    <View role="note" style={[styles.box, style]}>
      {!!title && <Text style={[styles.text, styles.title]}>{title}</Text>}
      {!!message && <Text style={styles.text}>{message}</Text>}
      {component}
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    margin: 10,
    marginBottom: 20,
    paddingHorizontal: 14,
    paddingVertical: 10,
    borderRadius: 5,
    borderLeftWidth: 8,
    borderLeftColor: '#9ec5fe',
    backgroundColor: '#CFE2FF',
  },
  text: { fontSize: 16, lineHeight: 22, color: '#052C65' },
  title: { marginBottom: 4, fontWeight: 'bold', textAlign: 'center' },
});
