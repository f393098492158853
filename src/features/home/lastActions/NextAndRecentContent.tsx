/*
 * Draws the upcoming and the recent content as two cards within one scrolling list. Two live loads
 * run here, and the data itself is read from the store. Upcoming records become lines that know
 * how to draw themselves, whereas recent records go in raw and are drawn by RecentRow. Each card
 * is closed off by a top line with the title and a bottom line that holds the placeholder when
 * there are no rows.
 */
import { useNavigation } from '@react-navigation/native';
import { type ReactElement, useEffect } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { List } from '@/components/ui/screen/List';
import { AppColors } from '@/components/ui/theme';
import { useAppSelector } from '@/core/store/hooks';
import { getRecentContent } from '@/features/recent/actions';
import type { RecentItemRecord } from '@/features/recent/records';
import { t } from '@/i18n';
import { useLiveLoad } from '../useLiveLoad';
import { ActionItem } from './ActionItem';
import { getComingSoonWidget, openUpcoming, type Upcoming } from './actions';
import { ColumnState } from './ColumnState';
import { ColumnWrapper, columnStyles } from './ColumnWrapper';
import { getDataElements, type RowItem } from './getDataElements';
import { RecentRow } from './RecentRow';
import type { ComingSoonRecord } from './widgetsSlice';

/** Both blocks share one list, so that only the rows in view are built. */
type Line = { key: string; draw: () => ReactElement; edge?: 'top' | 'bottom' };

/** Recent items stand in it as they are, for there may be thousands. */
type Entry = Line | RecentItemRecord;

/**
 * The draw property alone decides, so a recent record must not gain a field of that name.
 */
const isLine = (entry: Entry): entry is Line => 'draw' in entry;
/**
 * Keys have to be unique across both cards. Recent items give their id, such as '12', while lines
 * use words, such as 'upcoming' or 'recent:end'.
 */
const keyOf = (entry: Entry) => (isLine(entry) ? entry.key : String(entry.idReciente));

/**
 * Gives two entries more than there are rows, so three rows make five entries and an empty card
 * still has both its edges. With rows present the end line draws an empty View, because it is
 * still needed to round off the card.
 */
function block(key: string, title: string, rows: Entry[], placeholder: ReactElement): Entry[] {
  return [
    {
      key,
      edge: 'top',
      draw: () => (
        <Text role="heading" style={columnStyles.title}>
          {title}
        </Text>
      ),
    },
    ...rows,
    { key: `${key}:end`, edge: 'bottom', draw: () => (rows.length > 0 ? <View /> : placeholder) },
  ];
}

/**
 * The order of the sections here is their order on screen. Any of them may be absent, so an empty
 * record is valid and yields no lines, which makes block show its placeholder.
 */
function upcomingLines({ reuniones, tareas_expirando, eventos, tareas_proximas }: ComingSoonRecord): Line[] {
  const sections: [string, Upcoming[] | undefined][] = [
    [t('MSG_reuniones'), reuniones],
    [t('MVL_se_acaba_el_plazo'), tareas_expirando],
    [t('MSG_calendario'), eventos],
    [t('MVL_en_el_horizonte'), tareas_proximas],
  ];
  // A section without items vanishes together with its heading, since flatMap adds nothing for an
  // empty array. Two meetings and nothing else give three lines: the heading and the rows ending
  // in ':0' and ':1'.
  return sections.flatMap(([title, items]) => {
    if (!items?.length) return [];
    const rows = items.map((item, index) => ({
      key: `${title}:${index}`,
      // First and last are counted within the section, not within the whole card.
      draw: () => (
        <ActionItem
          content={getDataElements(item as RowItem)}
          isFirstElement={index === 0}
          isLastElement={index === items.length - 1}
          onPress={() => openUpcoming(item)}
        />
      ),
    }));
    // The title itself is the heading's key and the prefix of its rows' keys, so no two sections
    // may share a title.
    return [{ key: title, draw: () => <Text style={styles.section}>{title}</Text> }, ...rows];
  });
}

export function NextAndRecentContent() {
  const upcomingLoad = useLiveLoad(getComingSoonWidget);
  // No push tells of this list. The tab is drawn long before it is first looked at, so that counts as a return too.
  const navigation = useNavigation();
  // The effect depends on refresh rather than on the whole load object. addListener returns its
  // own unsubscribe function, which the effect passes on as its cleanup, so a changed refresh
  // replaces the old listener instead of adding a second one.
  const { refresh } = upcomingLoad;
  useEffect(() => navigation.addListener('focus', refresh), [navigation, refresh]);
  const recentLoad = useLiveLoad(getRecentContent);
  const upcoming = useAppSelector(({ widgets }) => widgets.comingSoonWidgetData);
  const recent = useAppSelector(({ recentContent }) => recentContent.recentContentData);

  // Until data arrives, the fallbacks produce cards without rows, and the loaded flag lets
  // ColumnState tell that from a load that brought nothing.
  const lines = [
    ...block(
      'upcoming',
      t('MSG_proximamente'),
      upcomingLines(upcoming ?? {}),
      <ColumnState load={upcomingLoad} loaded={!!upcoming} empty={t('MSG_nada_en_el_horizonte__SIDEBAR')} />,
    ),
    ...block(
      'recent',
      t('MSG_titulo_gadget_recientes__RECIENTES'),
      recent ?? [],
      <ColumnState load={recentLoad} loaded={!!recent} empty={t('MSG_no_hay_actividad_reciente__RECIENTES')} />,
    ),
  ];

  // The first and last recent rows are found by comparing with the recent array, because positions
  // in the joined list also count the upcoming lines and the edges.
  return (
    <ColumnWrapper>
      <List
        testID="next-and-recent"
        data={lines}
        keyExtractor={keyOf}
        renderItem={({ item }) =>
          isLine(item) ? (
            <View style={[styles.line, item.edge && styles[item.edge]]}>{item.draw()}</View>
          ) : (
            <View style={styles.line}>
              <RecentRow item={item} isFirst={item === recent?.[0]} isLast={item === recent?.at(-1)} />
            </View>
          )
        }
        windowSize={3}
        showsVerticalScrollIndicator={false}
      />
    </ColumnWrapper>
  );
}

/**
 * No view surrounds a card, so each line paints the background and side padding itself. The margin
 * under the bottom line is what separates the two cards.
 */
const styles = StyleSheet.create({
  line: { paddingHorizontal: 10, backgroundColor: columnStyles.content.backgroundColor },
  top: { paddingTop: 10, borderTopLeftRadius: 5, borderTopRightRadius: 5 },
  bottom: { marginBottom: 10, paddingBottom: 10, borderBottomLeftRadius: 5, borderBottomRightRadius: 5 },
  section: { paddingTop: 8, paddingBottom: 4, fontSize: 14, fontWeight: 'bold', color: AppColors.secondary },
});
