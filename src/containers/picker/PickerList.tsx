import { StyleSheet, useWindowDimensions } from 'react-native';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { List, type ListProps } from '@/components/ui/screen/List';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';

type Props<Item> = Pick<ListProps<Item>, 'renderItem' | 'keyExtractor' | 'ListFooterComponent'> & {
  items: readonly Item[];
  rowHeight: number;
  /** The search that `items` answer. */
  query: string;
};

/** Rows of one height: the list knows where each lies without measuring, and draws one screenful first. */
export function PickerList<Item>({ items, rowHeight, query, ListFooterComponent, ...rows }: Props<Item>) {
  const { height } = useWindowDimensions();
  return (
    <List
      {...rows}
      // A new search starts at its first row.
      key={query}
      data={items}
      getItemLayout={(_, index) => ({ index, length: rowHeight, offset: rowHeight * index })}
      initialNumToRender={Math.ceil(height / rowHeight)}
      windowSize={5}
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={pickerStyles.content}
      ListFooterComponent={items.length ? ListFooterComponent : undefined}
      ListEmptyComponent={query ? <EmptyState icon="search" title={t('MSG_no_hay_elementos')} /> : undefined}
    />
  );
}

export const pickerStyles = StyleSheet.create({
  content: { flexGrow: 1 },
  row: {
    flexDirection: 'row',
    gap: 14,
    paddingHorizontal: 16,
    borderBottomWidth: 1,
    borderBottomColor: AppColors.gray,
  },
  texts: { flex: 1 },
});
