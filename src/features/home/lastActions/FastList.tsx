/*
 * Draws the fast list as a column with a title and, once there are items, a switch for sorting.
 * The items are read from the store's fastListData beside a live load, and the switch decides what
 * draws them: a plain windowed list, or a drag list for reordering. A drop dispatches the moved
 * item's id and its new index. Whether a drag is under way is passed up to the parent.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Switch } from '@/components/ui/controls/Switch';
import { DragList } from '@/components/ui/gestures/DragList';
import { List } from '@/components/ui/screen/List';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { getRecentContent, setOrdenFastList } from '@/features/recent/actions';
import type { RecentItemRecord } from '@/features/recent/records';
import { t } from '@/i18n';
import { useLiveLoad } from '../useLiveLoad';
import { ColumnState } from './ColumnState';
import { ColumnWrapper, columnStyles } from './ColumnWrapper';
import { hasOptions, RecentRow } from './RecentRow';

const EMPTY = t('MVL_aqui_se_mostraran_actividades_mensajes');

const keyOf = ({ idReciente }: RecentItemRecord) => String(idReciente);

export function FastList({ onDraggingChange }: { onDraggingChange: (dragging: boolean) => void }) {
  const dispatch = useAppDispatch();
  const load = useLiveLoad(() => getRecentContent({ getWIP: 1 }));
  const items = useAppSelector(({ recentContent }) => recentContent.fastListData);
  const [sorting, setSorting] = useState(false);

  // Both lists draw their rows through this, so a row differs only by the handle that sorting
  // adds. The last row is found by identity with the final item, which needs no length.
  const row = (item: RecentItemRecord, index: number) => (
    <RecentRow item={item} inFastList sorting={sorting} isFirst={index === 0} isLast={item === items?.at(-1)} />
  );

  // Items that are undefined have not loaded, while an empty array has loaded with nothing in it.
  // Both end in ColumnState, where the loaded flag tells them apart.
  function rows() {
    if (!items?.length) return <ColumnState load={load} loaded={!!items} empty={EMPTY} />;
    if (!sorting)
      return (
        <List data={items} keyExtractor={keyOf} renderItem={({ item, index }) => row(item, index)} windowSize={5} />
      );
    // A row without permissions cannot be dragged. The data given to onReorder is read as the
    // order after the drop: if item 7 moves from index 4 to 1, data[1] is item 7 and the action
    // gets toIndex 1. An index with no item dispatches nothing.
    return (
      <DragList
        data={items}
        keyOf={keyOf}
        renderItem={row}
        canDrag={hasOptions}
        onDraggingChange={onDraggingChange}
        onReorder={({ data, to }) =>
          data[to] && dispatch(setOrdenFastList({ idReciente: data[to].idReciente, toIndex: to }))
        }
      />
    );
  }

  return (
    <ColumnWrapper>
      <View testID="fast-list" style={[columnStyles.content, sorting && styles.whole]}>
        <View style={styles.header}>
          <Text role="heading" style={[columnStyles.title, styles.title]}>
            {t('MSG_nombre_gadget_lista_rapida__SIDEBAR')}
          </Text>
          {!!items?.length && (
            <Switch label={t('MSG_ordenar')} value={sorting} onValueChange={setSorting} style={styles.sort}>
              <Text style={columnStyles.empty}>{t('MSG_ordenar')}</Text>
            </Switch>
          )}
        </View>
        {rows()}
      </View>
    </ColumnWrapper>
  );
}

const styles = StyleSheet.create({
  whole: { flex: 1 },
  header: { flexDirection: 'row', alignItems: 'center', minHeight: 44, marginTop: -6 },
  title: { flex: 1, marginBottom: 0 },
  sort: { flexDirection: 'row', gap: 8 },
});
