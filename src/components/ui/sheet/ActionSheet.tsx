/*
 * Shows a sheet of options, with a search bar if asked for and the list is long, and gives one
 * answer path to taps and dismissals. An answer reaches the caller at once and starts the slide;
 * `onHidden` follows when the sheet is gone. The search text changes with each key, but the rows
 * change only once the typing rests. The list writes its scroll offset into a ref that
 * `BottomSheet` reads to tell a drag of the sheet from a scroll.
 */
import { memo, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { SearchQuelva } from '@/components/ui/screen/SearchQuelva';
import { useSearch } from '@/components/ui/select/useSearch';
import { AppColors, AppFonts } from '@/components/ui/theme';
import { t } from '@/i18n';
import { List } from '../screen/List';
import { BottomSheet } from './BottomSheet';
import { findOptions } from './findOptions';
import { ItemIdentity } from './ItemIdentity';
import { OptionRow } from './OptionRow';
import { countChoices, heightOfRows, optionKey, rowHeight } from './optionList';
import type { SheetOption } from './SheetOption';

/**
 * The list counts as long from the next one on: with 10 choices there is no search bar, with 11
 * there can be.
 */
const MOST_IN_SHORT_LIST = 10;
const SCREENFUL = 16;

type Props = {
  options: readonly SheetOption[];
  /**
   * A wish only: a short list gets no search bar even so.
   */
  wantsSearch?: boolean;
  /** At the tap or the dismissal; the sheet then slides away and reports `onHidden`. */
  onAnswer: (chosen?: SheetOption) => void;
  onHidden: () => void;
};

export function ActionSheet({ options, wantsSearch, onAnswer, onHidden }: Props) {
  const [open, setOpen] = useState(true);
  const { text, search, query, found } = useSearch(options, findOptions);
  // Counted over all options, so a search that leaves three of them does not take away its own
  // bar.
  const isLong = useMemo(() => countChoices(options) > MOST_IN_SHORT_LIST, [options]);
  // Of all options, not of those found: the search bar stays under the finger while the list shrinks.
  const listHeight = useMemo(() => heightOfRows(options), [options]);

  const answer = useCallback(
    (chosen?: SheetOption) => {
      // Starts the slide from here, so the sheet leaves whatever the caller does with the answer.
      setOpen(false);
      onAnswer(chosen);
    },
    [onAnswer],
  );
  // A ref, because scrolling reports many times a second and none of that needs a new drawing.
  const scrolled = useRef(0);

  return (
    <BottomSheet
      label={t('MSG_opciones')}
      open={open}
      height={listHeight}
      scrolled={scrolled}
      onDismiss={() => answer()}
      onHidden={onHidden}
    >
      {wantsSearch && isLong && <SearchQuelva searchText={text} handleSearch={search} />}
      <View style={[styles.list, { height: listHeight }]}>
        <Rows
          key={query}
          options={found}
          atOnce={isLong ? SCREENFUL : options.length}
          scrolled={scrolled}
          action={answer}
        />
      </View>
    </BottomSheet>
  );
}

type RowsProps = {
  options: readonly SheetOption[];
  /**
   * A short list draws all its rows in the first pass, a long one just a screenful.
   */
  atOnce: number;
  scrolled: { current: number };
  action: (chosen: SheetOption) => void;
};

/**
 * While the person types, `found`, `query` and `answer` stay the same, so `memo` spares the rows a
 * drawing at each key. This needs a stable `onAnswer` from the caller.
 */
const Rows = memo(({ options, atOnce, scrolled, action }: RowsProps) => {
  // Adds up the heights once, so that the list can place a row without measuring it. Heights of
  // 50, 1 and 50 give offsets 0, 50 and 51. They must agree with what the rows really take up, or
  // the list jumps.
  const layouts = useMemo(() => {
    let end = 0;
    return options.map((option, index) => {
      const length = rowHeight(option);
      end += length;
      return { index, length, offset: end - length };
    });
  }, [options]);
  // Each search mounts the list anew, at its top.
  useEffect(() => {
    // The old list may have left a larger offset here, with which the sheet would refuse to be
    // dragged from the new list's top.
    scrolled.current = 0;
  }, [scrolled]);

  return (
    <List
      data={options}
      keyExtractor={optionKey}
      getItemLayout={(_, index) => layouts[index] ?? { index, length: 0, offset: 0 }}
      initialNumToRender={atOnce}
      windowSize={5}
      keyboardShouldPersistTaps="handled"
      scrollEventThrottle={16}
      onScroll={({ nativeEvent }) => {
        scrolled.current = nativeEvent.contentOffset.y;
      }}
      renderItem={({ item }) =>
        item.esIdentidad ? <ItemIdentity data={item} action={action} /> : <OptionRow data={item} action={action} />
      }
      ListEmptyComponent={<Text style={styles.empty}>{t('MSG_no_hay_elementos')}</Text>}
    />
  );
});

const styles = StyleSheet.create({
  list: { flexShrink: 1 },
  empty: {
    ...AppFonts.base,
    padding: 10,
    fontSize: 18,
    lineHeight: 24,
    fontWeight: 'bold',
    textAlign: 'center',
    color: AppColors.error,
  },
});
