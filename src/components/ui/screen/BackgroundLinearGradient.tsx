/*
 * Fills the room it gets with a left-to-right gradient and centres its children.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { linearGradient } from '@/platform/linearGradient';
import { AppColors } from '../theme';

export function BackgroundLinearGradient({ children }: { children?: ReactNode }) {
  return <View style={styles.screen}>{children}</View>;
}

/**
 * The plain colour stands before the spread, so what `linearGradient` returns can add to it or
 * replace it.
 */
const styles = StyleSheet.create({
  screen: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: AppColors.primary,
    ...linearGradient(`to right, #1586ff, ${AppColors.primary}`),
  },
});
