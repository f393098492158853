/*
 * Shows one work area as a board of lists that can be dragged, renamed and added to. The area is
 * read from the store, so changes made elsewhere are drawn too, and it is fetched again after a
 * reconnection or a return to the screen. A single state, `naming`, tells which name form is open,
 * and dragging is off meanwhile. The loaded cards are dropped from the store when the last board
 * closes.
 */
import { useCallback, useEffect, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { hexToRgbaString } from '@/components/ui/ColorUtils';
import { Button } from '@/components/ui/controls/Button';
import { useHeader } from '@/components/ui/headers/useHeader';
import { useOnReturn } from '@/components/ui/screen/useOnReturn';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { AppColors } from '@/components/ui/theme';
import { getStackRoutes } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { t } from '@/i18n';
import { useOnReconnect } from '@/service/socket/useOnReconnect';
import { addColumnWorkArea, getWorkArea, resetWorkAreaBoardItems } from '../actions';
import { openBoardOptions, openColumnOptions } from '../board/boardOptions';
import { listFrame } from '../board/Column';
import { DraggableBoard } from '../board/DraggableBoard';
import { FormNameColumn } from '../board/HeaderColumnWorkArea';
import type { WorkAreaColumnRecord, WorkAreaRecord } from '../records';
import { canEdit, shownColumns } from '../WorkAreasUtils';
import { findWorkArea, type OfArea } from '../workAreasSlice';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    workAreaBoard: { workArea: WorkAreaRecord };
  }
}

/** Each has a save of its own, so that one that was cancelled on its way closes no other form. */
function NewListForm({ idAreaTrabajo, close }: OfArea & { close: () => void }) {
  const { busy, submit } = useSubmit();
  return (
    <FormNameColumn
      busy={busy}
      onSubmit={(nombre) => submit(addColumnWorkArea({ idAreaTrabajo, nombre }), close)}
      onCancel={close}
    />
  );
}

export function WorkAreaBoard({ route }: ScreenProps<'workAreaBoard'>) {
  const dispatch = useAppDispatch();
  const { idAreaTrabajo } = route.params.workArea;
  // The record from the route only stands in while the store does not hold this area; it may be
  // older than the stored one.
  const workArea = useAppSelector(({ workAreas }) => findWorkArea(workAreas, idAreaTrabajo)) ?? route.params.workArea;
  // Keeps the same array until the area itself changes, so that typing or a busy state does not
  // hand the board new columns.
  const columns = useMemo(() => shownColumns(workArea), [workArea]);
  /** The name that is being typed: of that list, or of a new one. */
  const [naming, setNaming] = useState<number | 'new'>();
  const mayEdit = canEdit(workArea);
  // A colleague may delete the list whose form is open.
  const isNaming = naming === 'new' ? mayEdit : columns.some(({ idColumna }) => idColumna === naming);
  // `undefined` closes either form, the one for a new list as well as the one for renaming.
  const closeForm = useCallback(() => setNaming(undefined), []);
  const { busy, submit } = useSubmit();

  useHeader({
    title: `${t('MSG_area_de_trabajo')}: ${workArea.nombre ?? ''}`,
    // Built at each render, so the menu opens with the area as it is now.
    openMenu: () => openBoardOptions(workArea),
  });
  const reread = () => void dispatch(getWorkArea({ idAreaTrabajo }));
  useOnReconnect(reread);
  useOnReturn(reread);
  // Has only a cleanup, which runs when the screen is unmounted. The check counts on the closing
  // board having left the stack's routes by then; any board still there keeps the cards.
  useEffect(
    () => () => {
      // A link may have opened the same board over itself.
      if (!getStackRoutes().some(({ name }) => name === 'workAreaBoard'))
        dispatch(resetWorkAreaBoardItems({ idAreaTrabajo }));
    },
    [dispatch, idAreaTrabajo],
  );

  // Renaming happens in place: the menu only sets `naming` to the list's id, and the board draws
  // the form there. The other changes of the menu go through this screen's `submit`, whose `busy`
  // covers the board.
  const openListMenu = (column: WorkAreaColumnRecord) =>
    openColumnOptions(workArea, column, { rename: () => setNaming(column.idColumna), submit });

  // The frame stays the same whether it holds the button or the form, so the end of the board
  // keeps the measure of a list.
  const addList = (
    <View style={listFrame}>
      {naming === 'new' ? (
        <NewListForm idAreaTrabajo={idAreaTrabajo} close={closeForm} />
      ) : (
        <Button
          type="clear"
          color={AppColors.link}
          title={`+ ${t('MSG_anadir_lista')}`}
          onPress={() => setNaming('new')}
          style={styles.add}
        />
      )}
    </View>
  );

  // `draggable` follows `isNaming` and not `naming`: if list 12 is deleted while its name is being
  // typed, `naming` is still 12, but no column matches it and dragging works again.
  return (
    <View style={[styles.screen, { backgroundColor: hexToRgbaString(workArea.color ?? '', '0.7') ?? '#E0E8EF' }]}>
      <DraggableBoard
        idAreaTrabajo={idAreaTrabajo}
        columns={columns}
        draggable={!isNaming}
        renaming={naming === 'new' ? undefined : naming}
        onRenamed={closeForm}
        onMenu={mayEdit ? openListMenu : undefined}
        accessoryRight={mayEdit ? addList : undefined}
      />
      {busy && <BusyCover />}
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1 }, add: { minHeight: 50 } });
