/*
 * Draws a text beside an info glyph in an outlined pill, centred and at most 94% as wide as its
 * container.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { AppColors } from '@/components/ui/theme';

/** Tells that the list below is filtered. */
export function FilterInfo({ text }: { text: string }) {
  return (
    <View style={styles.pill}>
      <Icon name="info-circle" light size={18} color={AppColors.highlightWithOpacity} />
      <Text style={styles.text}>{text}</Text>
    </View>
  );
}

/**
 * The text may shrink, so a long one wraps inside the pill instead of pushing the glyph or itself
 * past the border.
 */
const styles = StyleSheet.create({
  pill: {
    alignSelf: 'center',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    maxWidth: '94%',
    marginVertical: 6,
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderWidth: 1,
    borderRadius: 10,
    borderColor: AppColors.highlightWithOpacity,
  },
  text: { flexShrink: 1, fontSize: 14, color: AppColors.highlightWithOpacity },
});
