/*
 * Fills a home tab with an empty-state card: the caller's glyph and title over a fixed message
 * that the tab is not available.
 */
import { StyleSheet, View } from 'react-native';
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { t } from '@/i18n';

/** A tab that this version does not have says so. */
export function ComingTab({ icon, title }: { icon: GlyphName; title: string }) {
  return (
    <View style={styles.tab}>
      <EmptyState icon={icon} title={title} message={t('MVL_pestana_no_disponible')} style={styles.card} />
    </View>
  );
}

/**
 * The bottom padding exceeds the top by 50, which centres the card 25 above the middle of the tab.
 */
const styles = StyleSheet.create({
  tab: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 32, paddingBottom: 82 },
  card: { flexGrow: 0, maxWidth: 300, borderRadius: 20, backgroundColor: 'rgba(255, 255, 255, 0.94)' },
});
