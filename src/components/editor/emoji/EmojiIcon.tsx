/*
 * Draws one emoji as a pressable cell and defines the cell's measures. The grid takes its column
 * width and row height from the same `cellBox` that sizes the cell here, so the two cannot drift
 * apart. A small corner mark shows that an emoji has tones to choose from.
 */
import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { isIOS } from '@/platform/os';
import type { EmojiEntry } from './EmojisUtils';
import { MORE_USED } from './emojiPages';

export type EmojiHandler = (category: string, emoji: EmojiEntry) => void;

export const CELL_PADDING = isIOS ? 5 : 7;
const CELL_MARGIN = isIOS ? 5 : 6;

/**
 * Shared by the text and `cellBox`, so that the row's height fits the glyph: size 30 gives a line
 * of 39 and, on iOS, a cell 55 wide and 49 high.
 */
const lineHeightOf = (size: number) => Math.round(size * 1.3);

/** The room that a cell takes, margins included. */
export const cellBox = (size: number) => ({
  width: 1.5 * size + 2 * CELL_MARGIN,
  height: lineHeightOf(size) + 2 * CELL_PADDING,
});

interface Props {
  category: string;
  emoji: EmojiEntry;
  size: number;
  onPress: EmojiHandler;
  onLongPress: EmojiHandler;
}

/**
 * The memo holds only while the parent passes the same `emoji` object and handlers. Font scaling
 * is off because the cell has a fixed size. On the most used page the mark is left out, though a
 * long press still passes the emoji on with its tones.
 */
export const EmojiIcon = memo(function EmojiIcon({ category, emoji, size, onPress, onLongPress }: Props) {
  return (
    <Touchable
      label={emoji.code}
      style={cellBox(size)}
      onPress={() => onPress(category, emoji)}
      onLongPress={() => onLongPress(category, emoji)}
    >
      <Text allowFontScaling={false} style={[styles.emoji, { fontSize: size, lineHeight: lineHeightOf(size) }]}>
        {emoji.code}
      </Text>
      {!!emoji.skins && category !== MORE_USED && <EmojiMarkSkins />}
    </Touchable>
  );
});

/**
 * An empty view: its borders alone make the visible shape.
 */
const EmojiMarkSkins = () => <View testID="skinsMark" style={styles.mark} />;

/**
 * For `mark`, a transparent left border meets a grey bottom border, which leaves a small triangle
 * in the cell's lower right corner.
 */
const styles = StyleSheet.create({
  emoji: { color: AppColors.black, textAlign: 'center', userSelect: 'none' },
  mark: {
    position: 'absolute',
    right: CELL_MARGIN + 2,
    bottom: 2,
    borderLeftWidth: 10,
    borderBottomWidth: 10,
    borderLeftColor: 'transparent',
    borderBottomColor: '#e6e6e6',
  },
});
