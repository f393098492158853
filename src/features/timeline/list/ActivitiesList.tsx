/*
 * Draws threads of activities as one flat, paged list in which a card, a comment, a fold and a
 * rating are each a row of their own. Ids go in, `useThreadRows` turns them into rows with the
 * activities from the store, and `PagedList` renders each through `Row`. The folding state and the
 * tools come from `shared`, and the rows reach them through `ListToolsContext`. Much of the code
 * serves to keep row objects identical between renders, so that unchanged rows can be recognised
 * by reference.
 */
import { type ReactElement, useLayoutEffect, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { shallowEqual } from 'react-redux';
import { BusyCover } from '@/components/ui/BusyCover';
import { PagedList } from '@/components/ui/screen/PagedList';
import { useOnShow } from '@/components/ui/screen/useOnShow';
import { useSettled } from '@/components/ui/screen/useSettled';
import { AppColors, AppStyles, pageColumn } from '@/components/ui/theme';
import { useAppSelector } from '@/core/store/hooks';
import type { ActivityRecord } from '@/features/activities/records';
import { t } from '@/i18n';
import { soundOnes } from '@/service/errors/soundOnes';
import { ListToolsContext, useListTools } from '../cards/ListTools';
import { PostCard } from '../cards/PostCard';
import { ShowComments } from '../cards/ShowComments';
import { SupportRating } from '../cards/SupportRating';
import { type ThreadRow, threadRows } from '../cards/threadRows';
import type { ActivitiesTools } from './useActivitiesTools';
import type { ActivityList } from './useActivityList';

type Folded = { activity: ActivityRecord; unfolded: ReadonlySet<string>; rows: ThreadRow[] };

/** Only a thread that has changed is folded again, and its rows that are as before stay the same objects. */
function useThreadRows(ids: ActivityList['ids'], unfolded: ReadonlySet<string>) {
  const activities = useAppSelector((state) => state.activities.activities);
  // A cache that outlives renders and is changed in place. It sits in state only to be created
  // once; its setter is not kept, so filling it never causes a render.
  const [folded] = useState(() => new Map<number, Folded>());
  return useMemo(
    () =>
      ids &&
      soundOnes(ids, (id) => {
        const activity = activities[id];
        const held = folded.get(id);
        // An id whose activity is not in the store adds no rows.
        if (!activity) return [];
        // Both are compared by reference. Toggling one fold yields a new `unfolded` set, so each
        // thread is computed again, and the row comparison below is what keeps the untouched ones
        // stable.
        if (held?.activity === activity && held.unfolded === unfolded) return held.rows;
        // With nothing held yet this is `new Map(undefined)`, an empty map, and all rows count as
        // new.
        const before = new Map(held?.rows.map((row) => [row.key, row]));
        const rows = threadRows(activity, unfolded).map((row) => {
          const earlier = before.get(row.key);
          // A thread of five rows in which one comment changed gives back four earlier objects and
          // one new one. `shallowEqual` compares field by field, so a row field holding a freshly
          // built object or array would defeat this.
          return earlier && shallowEqual(earlier, row) ? earlier : row;
        });
        folded.set(id, { activity, unfolded, rows });
        return rows;
      }),
    [ids, activities, unfolded, folded],
  );
}

/**
 * `PagedList` receives the rows as its `ids`, so the `id` that arrives here is a whole row and not
 * a number.
 */
function Row({ id: row }: { id: ThreadRow }) {
  const { toggleFold } = useListTools();
  const { idActividad } = row;
  return (
    <View style={[styles.row, row.type === 'activity' && styles.thread, row.dimmed && styles.dimmed]}>
      {row.type === 'activity' && <PostCard idActividad={idActividad} />}
      {row.type === 'comment' && (
        <PostCard idActividad={idActividad} idComentario={row.idComentario} position={row.position} last={row.last} />
      )}
      {row.type === 'fold' && (
        <ShowComments count={row.count} unfolded={row.unfolded} onPress={() => toggleFold(row.key)} />
      )}
      {row.type === 'rating' && <SupportRating idActividad={idActividad} />}
    </View>
  );
}

/**
 * The key must be unique across the list and stable between foldings, since it also matches a row
 * with its earlier self and names the fold to toggle.
 */
const keyOf = ({ key }: ThreadRow) => key;

type Props = ActivityList & { shared: ActivitiesTools; empty: string | ReactElement };

/** The cards of the timeline, of a person and of a single activity. */
export function ActivitiesList({ pages, ids, shared, empty }: Props) {
  // While the list is read again its threads stay in place, but they still unfold and take new comments.
  const rows = useThreadRows(useSettled(ids, pages.asking !== 'again'), shared.unfolded);
  // Without a dependency list this runs after each render and before the screen is painted, so
  // `shared` knows the rows that are really shown. Before the ids have arrived it is told of an
  // empty list.
  useLayoutEffect(() => shared.noteRows(rows ?? []));
  return (
    <ListToolsContext value={shared.tools}>
      <View style={AppStyles.container}>
        <PagedList
          {...shared.listProps}
          testID="activities"
          pages={pages}
          ids={rows}
          isSettled={useOnShow()}
          Row={Row}
          keyExtractor={keyOf}
          initialNumToRender={4}
          maxToRenderPerBatch={4}
          onEndReachedThreshold={2}
          contentContainerStyle={styles.content}
          icon="file-lines"
          empty={empty}
          failureText={t('MVL_no_se_han_podido_cargar_las_actividades')}
        />
        {shared.busy && <BusyCover />}
      </View>
    </ListToolsContext>
  );
}

const styles = StyleSheet.create({
  content: { paddingBottom: 70 },
  row: { ...pageColumn, backgroundColor: AppColors.white },
  thread: { borderTopWidth: 1, borderTopColor: AppColors.gray },
  dimmed: { opacity: 0.6 },
});
