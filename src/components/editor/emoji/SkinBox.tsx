/*
 * Shows the tones of one emoji in a scrolling row, with the space below it acting as a close
 * button. The cells are the same `EmojiIcon` as in the grid, only larger, and a choice goes to the
 * picker's handler, which also closes the box.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';
import { isIOS } from '@/platform/os';
import { type EmojiHandler, EmojiIcon } from './EmojiIcon';
import type { EmojiEntry } from './EmojisUtils';

interface Props {
  category: string;
  emojis: readonly EmojiEntry[];
  onPress: EmojiHandler;
  closeSkinBox: () => void;
}

/** The variants of one emoji, over the whole picker. Those of a couple are 25, so the row scrolls. */
export function SkinBox({ category, emojis, onPress, closeSkinBox }: Props) {
  // A long press chooses like a press, since a tone has no further tones to open. On iOS a cell is
  // 1.5 * 35 + 10 = 62.5 wide, so 25 of them take 1562.5.
  return (
    <View role="group" aria-label={t('MVL_tono_de_piel')} style={StyleSheet.absoluteFill}>
      <ScrollView horizontal keyboardShouldPersistTaps="always" style={styles.row} contentContainerStyle={styles.cells}>
        {emojis.map((emoji) => (
          <EmojiIcon
            key={emoji.code}
            category={category}
            emoji={emoji}
            size={isIOS ? 35 : 30}
            onPress={onPress}
            onLongPress={onPress}
          />
        ))}
      </ScrollView>
      <Touchable plain label={t('MSG_cerrar')} style={styles.outside} onPress={closeSkinBox} />
    </View>
  );
}

/**
 * The row keeps its fixed height, and `outside` takes the rest. `flexGrow` on the cells centres a
 * short row and still lets a long one scroll.
 */
const styles = StyleSheet.create({
  row: { flexGrow: 0, height: 60, backgroundColor: AppColors.lightGray },
  cells: { flexGrow: 1, alignItems: 'center', justifyContent: 'center' },
  outside: { flex: 1, backgroundColor: 'rgba(153, 153, 153, 0.3)' },
});
