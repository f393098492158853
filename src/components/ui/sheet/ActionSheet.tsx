import { memo, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { Animated, Easing, StyleSheet, Text, View } from 'react-native';
import { Backdrop } from '@/components/ui/overlays/Backdrop';
import { ModalLayer } from '@/components/ui/overlays/ModalLayer';
import { useDragAway } from '@/components/ui/overlays/useDragAway';
import { useSlide } from '@/components/ui/overlays/useSlide';
import { SearchQuelva } from '@/components/ui/screen/SearchQuelva';
import { useInsets } from '@/components/ui/screen/useInsets';
import { useSearch } from '@/components/ui/select/useSearch';
import { AppColors, AppFonts } from '@/components/ui/theme';
import { t } from '@/i18n';
import { List } from '../screen/List';
import { findOptions } from './findOptions';
import { ItemIdentity } from './ItemIdentity';
import { OptionRow } from './OptionRow';
import { countChoices, heightOfRows, optionKey, rowHeight } from './optionList';
import type { SheetOption } from './SheetOption';

const MOST_IN_SHORT_LIST = 10;
const SCREENFUL = 16;
const GRIP_HEIGHT = 24;
const easing = Easing.out(Easing.cubic);

type Props = {
  options: readonly SheetOption[];
  wantsSearch?: boolean;
  /** At the tap or the dismissal; the sheet then slides away and reports `onHidden`. */
  onAnswer: (chosen?: SheetOption) => void;
  onHidden: () => void;
};

export function ActionSheet({ options, wantsSearch, onAnswer, onHidden }: Props) {
  const insets = useInsets();
  const [open, setOpen] = useState(true);
  const { text, search, query, found } = useSearch(options, findOptions);
  const isLong = useMemo(() => countChoices(options) > MOST_IN_SHORT_LIST, [options]);
  // Of all options, not of those found: the search bar stays under the finger while the list shrinks.
  const listHeight = useMemo(() => heightOfRows(options), [options]);

  const answer = useCallback(
    (chosen?: SheetOption) => {
      setOpen(false);
      onAnswer(chosen);
    },
    [onAnswer],
  );
  const dismiss = () => answer();

  const height = GRIP_HEIGHT + listHeight + insets.bottom;
  const { progress, translateY } = useSlide({ open, height, duration: 200, easing, onHidden });
  const scrolled = useRef(0);
  const drag = useDragAway({
    starts: ({ dx, dy }) => scrolled.current <= 0 && dy > 6 && dy > Math.abs(dx),
    follow: ({ dy }) => ({ x: 0, y: Math.max(dy, 0) }),
    isAway: ({ dy, vy }) => dy > Math.min(height / 3, 120) || (dy > 30 && vy > 1),
    onAway: dismiss,
  });

  return (
    <ModalLayer onClose={dismiss} label={t('MSG_opciones')}>
      <Backdrop darkness={0.6} progress={progress} onPress={dismiss} />
      <View style={[styles.bottom, { paddingTop: insets.top }]}>
        <Animated.View
          style={[
            styles.sheet,
            { paddingBottom: insets.bottom, transform: [{ translateY }, { translateY: drag.offset.y }] },
          ]}
          {...drag.handlers}
        >
          <View testID="sheet-grip" style={styles.grip} {...drag.gripHandlers}>
            <View style={styles.gripBar} />
          </View>
          {wantsSearch && isLong && <SearchQuelva searchText={text} handleSearch={search} />}
          <View style={[styles.list, { height: listHeight }, drag.contentStyle]}>
            <Rows
              key={query}
              options={found}
              atOnce={isLong ? SCREENFUL : options.length}
              scrolled={scrolled}
              action={answer}
            />
          </View>
        </Animated.View>
      </View>
    </ModalLayer>
  );
}

type RowsProps = {
  options: readonly SheetOption[];
  atOnce: number;
  scrolled: { current: number };
  action: (chosen: SheetOption) => void;
};

const Rows = memo(({ options, atOnce, scrolled, action }: RowsProps) => {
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
  bottom: { flex: 1, alignItems: 'center', justifyContent: 'flex-end', overflow: 'hidden', pointerEvents: 'box-none' },
  sheet: {
    width: '100%',
    maxWidth: 640,
    maxHeight: '90%',
    borderTopLeftRadius: 16,
    borderTopRightRadius: 16,
    backgroundColor: AppColors.white,
    userSelect: 'none',
  },
  grip: { height: GRIP_HEIGHT, alignItems: 'center', justifyContent: 'center' },
  gripBar: { width: 40, height: 5, borderRadius: 3, backgroundColor: AppColors.gray },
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
