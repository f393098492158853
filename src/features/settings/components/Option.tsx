/*
 * The common row of the settings list: an icon, a title, and a chevron or a spinner. A busy row
 * swaps its chevron for the spinner and can't be pressed, so an action isn't started twice.
 */
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { Icon } from '@/components/ui/icons/Icon';
import { ListRow } from '@/components/ui/screen/ListRow';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';

interface Props {
  name: string;
  icon: GlyphName;
  /**
   * Of the icon only; the title isn't affected.
   */
  color?: string;
  action: () => void;
  /** False for a row that acts on the spot and opens no screen. */
  chevron?: boolean;
  /**
   * Left out by rows whose action has nothing to wait for.
   */
  busy?: boolean;
}

export function Option({ name, icon, color = AppColors.highlight, action, chevron = true, busy }: Props) {
  return (
    <ListRow
      left={
        <View style={styles.icon}>
          <Icon name={icon} size={23} color={color} />
        </View>
      }
      title={name}
      numberOfLines={2}
      right={busy && <ActivityIndicator aria-label={t('MVL_cargando')} color={AppColors.primary} />}
      chevron={chevron && !busy}
      disabled={busy}
      onPress={action}
    />
  );
}

/**
 * Wider than the icon's 23, and the same for each row, so the titles start at one line.
 */
const styles = StyleSheet.create({ icon: { alignItems: 'center', width: 28 } });
