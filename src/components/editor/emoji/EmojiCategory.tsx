/*
 * Draws the emojis of one category as a grid whose column count follows the screen's width.
 * Presses go straight to the picker's handlers, with the category attached by each cell. It is
 * memoized, so it is drawn again only when a prop changes, which relies on the picker keeping its
 * handlers the same.
 */
import { memo } from 'react';
import { List } from '@/components/ui/screen/List';
import { useInsets } from '@/components/ui/screen/useInsets';
import { isIOS } from '@/platform/os';
import { CELL_PADDING, cellBox, type EmojiHandler, EmojiIcon } from './EmojiIcon';
import type { EmojiEntry } from './EmojisUtils';

const SIZE = isIOS ? 30 : 25;
const CELL = cellBox(SIZE);
/**
 * Rows drawn at first; further ones follow as the list scrolls.
 */
const VISIBLE_ROWS = 7;

interface Props {
  category: string;
  emojis: readonly EmojiEntry[];
  widthScreen: number;
  onPress: EmojiHandler;
  onLongPress: EmojiHandler;
}

/** One page of the picker: a centred grid. */
export const EmojiCategory = memo(function EmojiCategory({ emojis, widthScreen, ...cell }: Props) {
  const { bottom } = useInsets();
  // On iOS a cell needs 1.5 * 30 + 2 * 5 = 55, so a width of 390 gives 7 columns and a centred
  // grid of 385. At least one column remains on a very narrow screen.
  const columns = Math.max(1, Math.trunc(widthScreen / (1.5 * SIZE + 2 * CELL_PADDING)));
  return (
    <List
      // A list cannot change its number of columns.
      key={columns}
      data={emojis}
      numColumns={columns}
      keyExtractor={({ code }) => code}
      renderItem={({ item }) => <EmojiIcon {...cell} emoji={item} size={SIZE} />}
      getItemLayout={(_, index) => ({ index, length: CELL.height, offset: index * CELL.height })}
      initialNumToRender={VISIBLE_ROWS}
      windowSize={5}
      keyboardShouldPersistTaps="always"
      contentContainerStyle={{ alignSelf: 'center', width: columns * CELL.width, paddingBottom: isIOS ? bottom : 0 }}
    />
  );
});
