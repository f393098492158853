/*
 * Frames a piece of gallery content with a heading and groups both under the same accessible name,
 * so a sample can be found by its title.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { AppColors } from '@/components/ui/theme';

interface Props {
  title: string;
  /** Lays the content side by side, wrapping. */
  row?: boolean;
  /**
   * Applied last, so it overrides the padding and row layout where they overlap.
   */
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** One component in one state, under a caption. */
export function Specimen({ title, row, style, children }: Props) {
  return (
    <View role="group" aria-label={title}>
      <Text role="heading" style={styles.title}>
        {title}
      </Text>
      <View style={[styles.content, row && styles.row, style]}>{children}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  title: {
    paddingHorizontal: 12,
    paddingVertical: 6,
    fontSize: 12,
    fontWeight: '500',
    color: AppColors.closeIconColor,
    backgroundColor: AppColors.lightGray,
  },
  content: { paddingVertical: 12 },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12, paddingHorizontal: 12 },
});
