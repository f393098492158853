import { memo, useEffect, useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useOnReturn } from '@/components/ui/screen/useOnReturn';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { titleOf } from '@/features/tasks/components/card/parts';
import { t } from '@/i18n';
import { getWorkAreaBoardItems } from '../actions';
import type { WorkAreaColumnRecord } from '../records';
import { listsOf } from '../workAreasSlice';
import { openCardOptions } from './boardOptions';
import { CardTaskWorkArea } from './CardTaskWorkArea';
import { HeaderColumnWorkArea, type HeaderOptions } from './HeaderColumnWorkArea';
import { GAP, type Repository } from './Repository';

/**
 * Blank space on each side of a list. Whoever places lists side by side has to add it twice to the
 * list's own width.
 */
export const LIST_MARGIN = 6;
const BOARD_MARGIN = 16;

type RowProps = { id: string; idAreaTrabajo: number; repository: Repository; lifted: boolean };

/**
 * The lifted card's row shrinks to nothing but stays mounted, because its view still holds the
 * touch. Its layout is not recorded meanwhile, so `heights` keeps the size that the card had in
 * its place.
 */
const Row = memo(function Row({ id, idAreaTrabajo, repository, lifted }: RowProps) {
  const dispatch = useAppDispatch();
  const title = useAppSelector(({ tasks }) => titleOf(tasks.tasks[id] ?? { idTarea: id }));
  return (
    <View style={lifted && styles.lifted}>
      <Touchable
        testID="board-card"
        label={title}
        onPress={() => dispatch(openCardOptions(idAreaTrabajo, id))}
        onLayout={({ nativeEvent }) => !lifted && repository.heights.set(id, nativeEvent.layout.height)}
      >
        <CardTaskWorkArea id={id} />
      </Touchable>
    </View>
  );
});

type Props = HeaderOptions & { column: WorkAreaColumnRecord; repository: Repository; width: number };

/** One list. It loads its cards when it first comes near the screen. */
export const Column = memo(function Column({ column, repository, width, ...options }: Props) {
  const { idColumna } = column;
  const { idAreaTrabajo } = options;
  const load = useLoad(getWorkAreaBoardItems, { idAreaTrabajo, idColumna });
  useOnReturn(load.refresh);
  const stored = useAppSelector(({ workAreas }) => listsOf(workAreas, idAreaTrabajo)?.[idColumna]);
  // Undefined while no card is held, and then the stored list shows. The repository returns the
  // same array until the gap moves, so a finger moving within one slot renders nothing.
  const arranged = useSyncExternalStore(repository.subscribe, () => repository.rowsOf(idColumna));
  const rows = arranged ?? stored;
  const drag = arranged && repository.drag;
  const measures = repository.measuresOf(idColumna);

  // The measures outlive this component, as the repository keeps one object for each list. A list
  // that is mounted again starts at its top, so the old scroll position must go.
  useEffect(() => {
    measures.scrollY = 0;
  }, [measures]);

  // The count leaves out the lifted card but includes the gap. A list of 3 whose own card is held
  // shows 3 while the gap is in it, and 2 once the gap has moved to another list. The gap is 8
  // lower than the card because its two margins of 4 make up the rest: 142 + 8 for a card of 150.
  return (
    <View
      testID="board-list"
      role="group"
      aria-label={column.nombre}
      style={[styles.frame, { width: width - 2 * LIST_MARGIN }]}
    >
      <HeaderColumnWorkArea column={column} count={rows?.filter((row) => row !== drag?.item).length} {...options} />
      <View
        style={styles.cards}
        onLayout={({ nativeEvent: { layout } }) =>
          Object.assign(measures, { top: BOARD_MARGIN + layout.y, height: layout.height })
        }
      >
        {rows ? (
          <List
            ref={(handle) => {
              measures.handle = handle;
            }}
            data={rows}
            keyExtractor={(row) => (row === GAP ? GAP : String(row.idTarea))}
            renderItem={({ item }) =>
              item === GAP ? (
                <View testID="board-gap" style={[styles.gap, { height: (drag?.height ?? 0) - 8 }]} />
              ) : (
                <Row
                  id={item.idTarea}
                  idAreaTrabajo={idAreaTrabajo}
                  repository={repository}
                  lifted={item === drag?.item}
                />
              )
            }
            initialNumToRender={4}
            maxToRenderPerBatch={4}
            windowSize={3}
            ListFooterComponent={ListFinalMark}
            nestedScrollEnabled
            scrollEnabled={!drag}
            showsVerticalScrollIndicator={false}
            scrollEventThrottle={16}
            onScroll={({ nativeEvent }) => {
              measures.scrollY = nativeEvent.contentOffset.y;
            }}
          />
        ) : (
          <NotLoaded load={load} icon="list" failureText={t('MVL_no_se_ha_podido_cargar_la_lista')} />
        )}
      </View>
    </View>
  );
});

/**
 * The frame starts BOARD_MARGIN below the board's top, and the layout of the cards is relative to
 * the frame. That is why the margin is added to `top` above: cards laid out at 50 begin at 66 for
 * the finger.
 */
export const listFrame = {
  marginHorizontal: LIST_MARGIN,
  marginVertical: BOARD_MARGIN,
  borderRadius: 12,
  backgroundColor: AppColors.lightGray,
};

const styles = StyleSheet.create({
  frame: { ...listFrame, overflow: 'hidden' },
  cards: { flex: 1 },
  lifted: { height: 0, overflow: 'hidden', opacity: 0 },
  gap: { marginHorizontal: 8, marginVertical: 4, borderRadius: 8, backgroundColor: AppColors.actionButtonOpacity },
});
