/*
 * Shows one state's column of the task board: a header with name, count and sort button above a
 * paged list of cards. Ids and counts come from the Redux store, while the board's view and the
 * paging progress come from two outside stores, the panel and the column's pager. All of them are
 * joined into one pages object for the list. A new sort order goes to the panel, and the list
 * gives way to a loading sign until that has finished.
 */
import { memo, useMemo, useSyncExternalStore } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Badge } from '@/components/ui/Badge';
import { darken } from '@/components/ui/ColorUtils';
import { type GlyphProps, Icon } from '@/components/ui/icons/Icon';
import { Loading } from '@/components/ui/Loading';
import { PagedList } from '@/components/ui/screen/PagedList';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors, pageColumn } from '@/components/ui/theme';
import { useAppSelector } from '@/core/store/hooks';
import { t } from '@/i18n';
import type { ByState } from '../../records';
import { stateColor, tasksStateValue } from '../../TasksUtils';
import { CardTask } from '../card/CardTask';
import type { TaskOperations } from '../useTaskOperations';
import type { Panel } from './createPanel';
import { SORTS, sortOf } from './panelQuery';

/**
 * Keyed by state id. A state without an entry gets the check icon where the table is read.
 */
const ICONS: ByState<GlyphProps['name']> = { 1: 'inbox', 2: 'fire', 3: 'exclamation', 4: 'check', 5: 'ban' };

type Props = Panel['columns'][number] & { panel: Panel; operations: TaskOperations };

/**
 * memo compares props by identity, so it saves work only while the parent passes the same panel
 * and operations objects.
 */
export const Column = memo(function Column({ state, pager, panel, operations }: Props) {
  // Undefined until there is an answer for this state, which is different from an empty list. The
  // sort button stays disabled for that long.
  const ids = useAppSelector(({ tasks }) => tasks.tasksByState[state]);
  const count = useAppSelector(({ tasks }) => tasks.countTasksByState[state]);
  // useSyncExternalStore compares snapshots by identity, so getView, like getState below, must
  // return the same object until something changes; a fresh object per call would make React
  // render without end.
  const view = useSyncExternalStore(panel.subscribe, panel.getView);
  const paging = useSyncExternalStore(pager.subscribe, pager.getState);
  const { busy: sorting, submit } = useSubmit();
  const { idOrden, sentido } = sortOf(view, state);
  // Gathers what decides which tasks are listed and in which order. As a string it compares by
  // value, so filters rebuilt with equal contents keep the key and leave the memo below untouched.
  const key = JSON.stringify([view.panel, view.filters, view.tags, idOrden, sentido]);
  // Before the first answer there is no column to read again by itself.
  const pages = useMemo(
    () => ({
      ...paging,
      key,
      more: pager.more,
      reload: paging.ids ? pager.reload : panel.reload,
      retry: paging.ids ? pager.retry : panel.reload,
    }),
    [paging, key, pager, panel],
  );
  // The text colour is the column's own background colour darkened by 50, so header and background
  // stay in the same tone for every state.
  const [name, icon, color] = [tasksStateValue[state], ICONS[state] ?? 'check', darken(stateColor(state), 50)];
  const sortName = SORTS.find(({ id }) => id === idOrden)?.nameShort ?? '';

  // Closing the sheet without a choice changes nothing. Otherwise submit wraps the sorting, and
  // its busy flag is what swaps the list for the loading sign.
  async function chooseSort() {
    const chosen = await chooseOption(SORTS);
    if (chosen) await submit(panel.sort(state, chosen.id));
  }

  // The badge needs both a non-empty list and a count above 0, so an empty column shows no number.
  // Cards get mode mini, and rowProps is the way operations reach them.
  return (
    <View testID={`task-column-${state}`} style={[styles.column, { backgroundColor: stateColor(state) }]}>
      <View style={styles.header}>
        <Icon name={icon} solid size={18} color={color} />
        <Text role="heading" numberOfLines={1} style={[styles.name, { color }]}>
          {name}
        </Text>
        {!!ids?.length && !!count && (
          <Badge value={count} size={22} color={color} textColor={AppColors.white} style={styles.count} />
        )}
        <Touchable label={`${name}: ${sortName}`} disabled={!ids} onPress={chooseSort} style={styles.sort}>
          <Icon name={sentido === 'desc' ? 'sort-amount-down' : 'sort-amount-up'} size={18} color={color} />
          <Text style={{ color }}>{sortName}</Text>
        </Touchable>
      </View>
      {sorting ? (
        <Loading />
      ) : (
        <PagedList
          pages={pages}
          ids={ids}
          Row={CardTask}
          rowProps={{ operations, mode: 'mini' as const }}
          icon={icon}
          empty={t('MVL_no_hay_tareas')}
          initialNumToRender={4}
          windowSize={5}
          showsVerticalScrollIndicator={false}
          contentContainerStyle={pageColumn}
        />
      )}
    </View>
  );
});

/**
 * overflow hidden cuts the scrolling cards off at the column's rounded corners. The automatic left
 * margin keeps the sort button at the right end even when the badge is absent.
 */
const styles = StyleSheet.create({
  column: { flex: 1, overflow: 'hidden', marginHorizontal: '2%', borderRadius: 12 },
  header: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 12 },
  name: { flexShrink: 1, fontSize: 16, fontWeight: 'bold' },
  count: { alignSelf: 'center' },
  sort: { flexDirection: 'row', gap: 6, marginLeft: 'auto' },
});
