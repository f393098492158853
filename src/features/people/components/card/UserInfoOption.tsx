/*
 * Draws one row of a person's details: an icon, a title and below it the value, which can be
 * selected for copying.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { Icon } from '@/components/ui/icons/Icon';
import { AppColors } from '@/components/ui/theme';

interface Props {
  iconName: GlyphName;
  /**
   * Given without a colon, which is added when it is drawn.
   */
  title: string;
  /**
   * Undefined and an empty string both leave the line out; the minimum height keeps such a row
   * from collapsing.
   */
  value?: string;
}

export function UserInfoOption({ iconName, title, value }: Props) {
  return (
    <View style={styles.row}>
      <Icon name={iconName} light size={24} color={AppColors.highlight} />
      <View style={styles.texts}>
        <Text style={styles.title}>{`${title}:`}</Text>
        {!!value && (
          <Text selectable style={styles.value}>
            {value}
          </Text>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    minHeight: 58,
    paddingHorizontal: 16,
    paddingVertical: 9,
  },
  texts: { flex: 1, gap: 2 },
  title: { fontSize: 13, fontWeight: 'bold', color: AppColors.closeIconColor },
  value: { fontSize: 16, color: AppColors.textPrimary },
});
