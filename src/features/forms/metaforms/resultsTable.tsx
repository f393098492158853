/*
 * Draws the results of a metaform as a table of fixed-width cells: a heading row, and body rows
 * whose cells depend on the kind of component that was answered. Columns come from the metaform
 * and answers from the row, and the two meet through the column's _id. The heading and the body
 * share the same cell styles, so they line up as long as both get the same columns and agree on
 * whether there is an actions cell.
 */
import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';
import { formComponents } from '../FormsUtils';
import type { MetaformRecord } from '../records';
import { showFiles } from './FilesSelect';
import { type ResultRow, shownText } from './runMetaform';

export type Column = NonNullable<MetaformRecord['campos']>[string];

/**
 * Body rows keep this height whatever they hold, which is why the cells cut long text by lines
 * instead of growing.
 */
export const ROW_HEIGHT = 60;
const ACTIONS_WIDTH = 85;
const COLUMN_WIDTH = 150;

/**
 * Must agree with the widths in the cell styles: four columns with actions take 4 * 150 + 85 =
 * 685.
 */
export const tableWidth = (columns: Column[], hasActions: boolean) =>
  columns.length * COLUMN_WIDTH + (hasActions ? ACTIONS_WIDTH : 0);

/**
 * The empty first cell stands over the actions of the rows and keeps the titles above their own
 * columns. The head style comes after the row style, so its height of 40 wins over ROW_HEIGHT.
 */
export function HeadRow({ columns, hasActions }: { columns: Column[]; hasActions: boolean }) {
  return (
    <View style={[styles.row, styles.head]}>
      {hasActions && <View style={[styles.cell, styles.actions]} />}
      {columns.map(({ _id, nombre }) => (
        <View key={_id} style={styles.cell}>
          <Text numberOfLines={2} style={[styles.text, styles.title]}>
            {nombre}
          </Text>
        </View>
      ))}
    </View>
  );
}

type RowProps = { row: ResultRow; columns: Column[]; tinted: boolean; onActions?: (row: ResultRow) => void };

/**
 * Memo compares the props by reference, so a row is spared a new render only while the caller
 * passes the same columns array and the same onActions function.
 */
export const TableRow = memo(({ row, columns, tinted, onActions }: RowProps) => (
  <View testID="result-row" style={[styles.row, tinted && styles.tinted]}>
    {onActions && (
      <Touchable label={t('MSG_acciones')} onPress={() => onActions(row)} style={[styles.cell, styles.actions]}>
        <Text style={[styles.text, styles.link]}>{t('MSG_acciones')}</Text>
      </Touchable>
    )}
    {columns.map((column) => (
      <View key={column._id} style={styles.cell}>
        <Value row={row} column={column} />
      </View>
    ))}
  </View>
));

/**
 * The kind stored with the answer decides the drawing, not the column, so an absent answer falls
 * through to the plain text at the end.
 */
function Value({ row, column }: { row: ResultRow; column: Column }) {
  const value = row.datos?.[column._id];
  const text = shownText(row, column._id);
  if (value?.idFormularioComponente === formComponents.FORMULARIO_COMPONENTE_CHECK) {
    // The text '0' is truthy in JavaScript and has to be ruled out by itself; the number 0, null
    // and undefined already count as unticked.
    const set = !!value.valor && value.valor !== '0';
    return (
      <Icon
        name={set ? 'check-square' : 'square'}
        solid={set}
        size={22}
        color={set ? AppColors.success : AppColors.darkGray}
        label={t(set ? 'MSG_si' : 'MSG_no')}
      />
    );
  }
  // One file is labelled with its name, or with the cell's text if it has none; three files give
  // "3" and the translated word. A files field without files is drawn as plain text.
  const files = value?.ficheros ?? [];
  if (value?.idFormularioComponente === formComponents.FORMULARIO_COMPONENTE_FICHEROS && files.length > 0) {
    const label = files.length > 1 ? `${files.length} ${t('MSG_ficheros').toLowerCase()}` : files[0]?.nombre || text;
    return (
      <Touchable label={label} onPress={() => showFiles(files)}>
        <Text numberOfLines={3} style={[styles.text, styles.link]}>
          {label}
        </Text>
      </Touchable>
    );
  }
  // The struck-through style marks a field that the answer does not have at all. A field that
  // exists but is blank shows an empty cell without it.
  return (
    <Text numberOfLines={3} style={[styles.text, !value && styles.missing]}>
      {text}
    </Text>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', height: ROW_HEIGHT },
  head: { height: 40, backgroundColor: AppColors.primary },
  tinted: { backgroundColor: AppColors.fileForm },
  cell: {
    alignItems: 'center',
    justifyContent: 'center',
    width: COLUMN_WIDTH,
    paddingHorizontal: 6,
    borderRightWidth: 1,
    borderRightColor: AppColors.sidebarHeaderSection,
  },
  actions: { width: ACTIONS_WIDTH },
  text: { fontSize: 13, textAlign: 'center', color: AppColors.textPrimary },
  title: { fontWeight: '500', color: AppColors.white },
  link: { fontWeight: '500', color: AppColors.link },
  missing: { color: AppColors.error, textDecorationLine: 'line-through' },
});
