import { type ComponentType, memo, type ReactElement, useEffect, useMemo, useRef, useState } from 'react';
import { RefreshControl, StyleSheet, Text, View } from 'react-native';
import { t } from '@/i18n';
import { Button } from '../controls/Button';
import type { GlyphName } from '../icons/glyphs';
import { AppColors } from '../theme';
import { EmptyState } from './EmptyState';
import { List, type ListProps } from './List';
import { ListFinalMark } from './ListFinalMark';
import { LoadingMore } from './LoadingMore';
import { NotLoaded } from './NotLoaded';
import type { Pages } from './usePages';
import { useRowsInPlace } from './useRowsInPlace';
import { useSettled } from './useSettled';

type Props<Id, RowProps> = Omit<ListProps<Id>, 'data' | 'renderItem' | 'ListEmptyComponent' | 'ListFooterComponent'> & {
  pages: Pages;
  /** `pages.ids`, or a slice's list where pushes change it too. Absent while there is nothing to show yet. */
  ids: readonly Id[] | undefined;
  /**
   * False holds the rows still and asks for no page. By itself the list does so while it is read again: a slice takes
   * its pages as they come.
   */
  isSettled?: boolean;
  /** Selects its own record. It is memoised here, so keep the values of `rowProps` stable. */
  Row: ComponentType<{ id: Id } & RowProps>;
  rowProps?: RowProps;
  icon: GlyphName;
  /** The title of the empty state, or a whole one. */
  empty: string | ReactElement;
  failureText?: string;
};

const NO_IDS: never[] = [];
/** What comes in at the top must not move the row that is being read. */
const KEEP_PLACE = { minIndexForVisible: 0, autoscrollToTopThreshold: 100 };

/** A server list with all its states: first load, empty, failure with retry, pull to refresh, next page, end mark. */
export function PagedList<Id, RowProps extends object = object>({
  pages,
  ids: current,
  isSettled = pages.asking !== 'again',
  Row,
  rowProps,
  icon,
  empty,
  failureText = t('MVL_no_se_ha_podido_cargar_la_lista'),
  contentContainerStyle,
  ...list
}: Props<Id, RowProps>) {
  const { key, asking, hasMore, failure, failed, more, reload, retry } = pages;
  const settled = useSettled(current, isSettled);
  /** The query whose list is scrolled away from its start. */
  const [away, setAway] = useState<{ key?: string }>();
  const isAway = !!away && away.key === key;
  // Rows that are records, as in threads, have no names here and come in at once: they are few.
  const ids = useRowsInPlace(settled, String, isAway);
  const MemoRow = useMemo(() => memo(Row as ComponentType<{ id: Id }>), [Row]);
  const [pulled, setPulled] = useState(false);
  const [endSeen, setEndSeen] = useState<{ key?: string; count: number }>();
  const heights = useRef({ list: 0, content: 0 });
  const count = ids?.length ?? 0;
  const seeEnd = () => setEndSeen({ key, count });

  // Rows that all fit never scroll, and leave the content as high as it was: the list then tells of no end.
  function measure(measured?: Partial<typeof heights.current>) {
    const { list, content } = Object.assign(heights.current, measured);
    if (count > 0 && list > 0 && content <= list) seeEnd();
  }

  // The list tells of its end only once. That may be during a reload, or before a page whose rows the caller hides.
  const atEnd = count === 0 || (endSeen?.count === count && endSeen.key === key);
  useEffect(() => {
    if (isSettled && atEnd && pages.hasMore && !pages.asking && pages.failed !== 'more') void more();
  }, [isSettled, atEnd, pages, more]);

  async function refresh() {
    setPulled(true);
    await reload();
    setPulled(false);
  }

  const complete = !!pages.ids && !hasMore;
  function placeholder() {
    if (!ids || !complete || failure)
      return <NotLoaded load={{ failure, retry }} icon={icon} failureText={failureText} />;
    return typeof empty === 'string' ? <EmptyState icon={icon} title={empty} /> : empty;
  }
  const notice = (
    <View style={styles.failure}>
      <Text style={styles.failureText}>{failureText}</Text>
      <Button type="clear" title={t('MVL_volver_a_intentar')} onPress={retry} />
    </View>
  );
  function footer() {
    if (count === 0) return null;
    // The spinner keeps its room while no page is on its way, so that nothing jumps when one is asked for.
    const end = complete ? (
      <ListFinalMark />
    ) : (
      <View testID="next-page" style={styles.nextPage}>
        {asking && asking !== 'again' && <LoadingMore />}
      </View>
    );
    // A new one for each page: it is laid out after the page's rows, also where these change no height.
    return (
      <View key={count} onLayout={() => measure()}>
        {failed === 'more' ? notice : end}
      </View>
    );
  }

  return (
    <>
      {count > 0 && failed === 'first' && notice}
      <List<Id>
        // Another query starts at its first row.
        key={key}
        keyExtractor={String}
        windowSize={7}
        onEndReachedThreshold={1}
        keyboardShouldPersistTaps="handled"
        maintainVisibleContentPosition={KEEP_PLACE}
        {...list}
        data={ids ?? NO_IDS}
        renderItem={({ item }) => <MemoRow id={item} {...rowProps} />}
        onLayout={({ nativeEvent }) => measure({ list: nativeEvent.layout.height })}
        onContentSizeChange={(_, content) => measure({ content })}
        onEndReached={seeEnd}
        onScroll={({ nativeEvent }) => {
          const isScrolled = nativeEvent.contentOffset.y > 0;
          if (isScrolled !== isAway) setAway(isScrolled ? { key } : undefined);
        }}
        refreshControl={<RefreshControl refreshing={pulled} onRefresh={refresh} colors={[AppColors.primary]} />}
        contentContainerStyle={[styles.content, contentContainerStyle]}
        ListEmptyComponent={placeholder()}
        ListFooterComponent={footer()}
      />
    </>
  );
}

const styles = StyleSheet.create({
  content: { flexGrow: 1 },
  nextPage: { minHeight: 68 },
  failure: { alignItems: 'center', padding: 16 },
  failureText: { fontSize: 15, textAlign: 'center', color: AppColors.closeIconColor },
});
