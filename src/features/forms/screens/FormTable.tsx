/*
 * Draws one table of an open form as a list of records, with buttons to add, edit and delete when
 * the table is editable. The table is read from the store by `place` and `idComponent`, and both
 * the records and the columns are derived from it, so a change in the store is what redraws the
 * rows. Adding and editing happen on the `newFormTableRecord` screen; deleting is sent from here.
 * Without a table in the store there are no records and no buttons, just the empty state.
 */
import { useEffect, useMemo, useRef } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { HeaderButton } from '@/components/ui/headers/HeaderButton';
import { FloatingActionButton } from '@/components/ui/layout/FloatingActionButton';
import { confirmDeletion } from '@/components/ui/overlays/confirm';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { List, type ListHandle } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { SeparatorItem } from '@/components/ui/screen/SeparatorItem';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { AppColors, pageColumn } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppSelector } from '@/core/store/hooks';
import { t } from '@/i18n';
import { removeRegisterTableToForm } from '../actions/rowsAndFiles';
import { filterTableRegisters, hasFormat, isKind, textProperty } from '../FormsUtils';
import { componentOf } from '../formsSlice';
import type { FormComponentRecord, FormPlace, TableRowRecord } from '../records';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    /** A table of the form that is open under it. */
    formTable: { place: FormPlace; idComponent: number };
  }
}

function cellText(column: FormComponentRecord, value: string) {
  // Only a value that parses to 1 reads as yes: '1' gives yes, '0' gives no, and '' parses to NaN
  // and so also gives no.
  if (isKind(column, 'CHECK')) return t(Number.parseInt(value, 10) === 1 ? 'MSG_si' : 'MSG_no');
  // An empty amount is falsy and shows as `0 €`, while '12.5' shows as `12.5 €`. The currency
  // format counts on text boxes alone; other kinds show their value as it is.
  return isKind(column, 'CAJA_DE_TEXTO') && hasFormat(column, 'MONEDA') ? `${value || 0} €` : value;
}

export function FormTable({ route: { params } }: ScreenProps<'formTable'>) {
  const { place, idComponent } = params;
  const table = useAppSelector(({ forms }) => componentOf(forms, { ...place, idComponent }));
  // The memo matters beyond speed. The effect below runs whenever `records` is a new array, and a
  // fresh array on each render would compare 6 with 6 and stop the list from following before it
  // reached its end.
  const records = useMemo(() => (table ? filterTableRegisters(table) : []), [table]);
  // The key of a column is also the key of its cell in `columnas` of each record, so it must be
  // kept next to the column.
  const columns = useMemo(
    () =>
      Object.entries(table?.tabla?.componentes ?? {}).map(([key, column]) => ({
        key,
        column,
        name: textProperty(column, 'NOMBRE'),
      })),
    [table],
  );
  const { busy, submit } = useSubmit();
  const list = useRef<ListHandle<TableRowRecord>>(null);

  // A new record goes last. The list follows to its end until it is there, since rows are measured as they are drawn.
  const count = useRef(records.length);
  const followsEnd = useRef(false);
  useEffect(() => {
    // Only growth starts the following: going from 5 to 6 records sets it, while a deletion (6 to
    // 5) or an edit (6 to 6) clears it. The count starts at the length of the first render, so
    // opening a long table does not jump to its end.
    followsEnd.current = records.length > count.current;
    count.current = records.length;
  }, [records]);
  // The content height is reported again as more rows are measured, so each report scrolls further
  // down. It goes without animation, so that one step does not lag behind the next.
  const follow = (_: number, height: number) =>
    followsEnd.current && list.current?.scrollToOffset({ offset: height, animated: false });
  // A touch gives the position back to the person; without this, a later measurement would pull
  // the list down under the finger. The next added record starts the following again.
  const stopFollowing = () => {
    followsEnd.current = false;
  };

  // Nothing is taken out of the list here. The row goes when the table in the store changes,
  // because the rows are derived from it.
  async function remove({ idTablaFormularioRegistro }: TableRowRecord) {
    const agreed = await confirmDeletion(t('MVL_eliminar_registro'));
    if (agreed && table) await submit(removeRegisterTableToForm(place, table, idTablaFormularioRegistro));
  }

  // A cell that the record lacks is drawn from an empty string, so a missing amount in a currency
  // column reads `0 €`.
  const row = ({ item }: { item: TableRowRecord }) => (
    <View role="group" style={styles.row}>
      <View style={styles.cells}>
        {columns.map(({ key, column, name }) => (
          <Text key={key} style={styles.cell}>
            <Text style={styles.name}>{name}: </Text>
            {cellText(column, String(item.columnas?.[key]?.Valor ?? ''))}
          </Text>
        ))}
      </View>
      {!!table?.isEditable && (
        <>
          <HeaderButton
            glyph="pencil"
            label={t('MSG_editar')}
            onPress={() => push('newFormTableRecord', { ...params, currentRecord: item })}
          />
          <HeaderButton
            glyph="trash-can"
            color={AppColors.error}
            label={t('MVL_eliminar_registro')}
            onPress={() => remove(item)}
          />
        </>
      )}
    </View>
  );

  return (
    <>
      {records.length === 0 ? (
        <EmptyState icon="table" title={t('MVL_no_hay_registros')} />
      ) : (
        <List
          ref={list}
          data={records}
          keyExtractor={({ idTablaFormularioRegistro }) => String(idTablaFormularioRegistro)}
          renderItem={row}
          initialNumToRender={6}
          windowSize={5}
          onContentSizeChange={follow}
          onTouchStart={stopFollowing}
          ItemSeparatorComponent={SeparatorItem}
          ListFooterComponent={ListFinalMark}
          contentContainerStyle={styles.list}
        />
      )}
      {!!table?.isEditable && (
        <FloatingActionButton
          label={t('MSG_anadir')}
          buttonColor={AppColors.highlight}
          onPress={() => push('newFormTableRecord', params)}
        />
      )}
      {busy && <BusyCover />}
    </>
  );
}

const styles = StyleSheet.create({
  list: { ...pageColumn, paddingBottom: 40 },
  row: { flexDirection: 'row', alignItems: 'center', paddingLeft: 16, paddingRight: 8, paddingVertical: 12 },
  cells: { flex: 1, gap: 2 },
  cell: { fontSize: 15, color: AppColors.textPrimary },
  name: { fontWeight: 'bold' },
});
