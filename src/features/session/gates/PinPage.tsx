/*
 * Lays out a heading, an optional subtitle, the caller's content and a closing link, whose text
 * and action also come from the caller. The text is white, so it relies on the coloured background
 * that PINCodeModal sets.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { AppColors } from '@/components/ui/theme';

type Props = { title: string; subtitle?: string; link: string; onLink: () => void; children: ReactNode };

/** The frame of each view of the PIN modal. */
export function PinPage({ title, subtitle, link, onLink, children }: Props) {
  return (
    <View style={styles.page}>
      <Text role="heading" style={[styles.text, styles.title]}>
        {title}
      </Text>
      {!!subtitle && <Text style={styles.text}>{subtitle}</Text>}
      {children}
      <Button type="clear" color={AppColors.white} title={link} onPress={onLink} />
    </View>
  );
}

/**
 * `flexGrow` lets the page fill the modal's scroll area, so short content is centred and tall
 * content can scroll.
 */
const styles = StyleSheet.create({
  page: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: 12, padding: 20 },
  text: { fontSize: 16, lineHeight: 23, textAlign: 'center', color: AppColors.white },
  title: { fontSize: 22, lineHeight: 28, fontWeight: '500' },
});
