/*
 * Gives the security screens a common scrolling page with an icon and title above their content.
 * Taps always reach the children while the keyboard is open, and they don't close it, so a button
 * under a password field works at the first press.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { Icon } from '@/components/ui/icons/Icon';
import { AppColors, AppStyles, pageColumn } from '@/components/ui/theme';

type Props = { icon: GlyphName; title: string; children: ReactNode };

export function SecurityPage({ icon, title, children }: Props) {
  return (
    <ScrollView keyboardShouldPersistTaps="always" contentContainerStyle={styles.column}>
      <View style={styles.titleRow}>
        <Icon name={icon} size={22} color={AppColors.primary} />
        <Text role="heading" style={[AppStyles.h2, styles.title]}>
          {title}
        </Text>
      </View>
      {children}
    </ScrollView>
  );
}

/**
 * The order in column matters: padding comes after pageColumn and so wins over any padding set
 * there.
 */
const styles = StyleSheet.create({
  column: { flexGrow: 1, ...pageColumn, padding: 8 },
  titleRow: { flexDirection: 'row', alignItems: 'center', gap: 10, paddingHorizontal: 10, paddingVertical: 14 },
  title: { flex: 1, marginBottom: 0, color: AppColors.primary },
});
