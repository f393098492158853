/*
 * Shows a searchable list of check boxes in a modal, with one button to cancel and one to accept.
 * The typed text goes to `useSearch`, and the items it finds become the rows of the list. The
 * selection is not held here: a tap hands the caller the next set of ids, which comes back through
 * `checked`, so accepting only has to signal that it happened. While there are no items and a
 * `load` is given, the state of that load takes the place of the list.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { SearchQuelva } from '@/components/ui/screen/SearchQuelva';
import type { Load } from '@/components/ui/screen/useLoad';
import { useSearch } from '@/components/ui/select/useSearch';
import { AppStyles } from '@/components/ui/theme';
import { flipped } from '@/core/utils/flipped';
import { t } from '@/i18n';
import { CheckRow, type RowLook } from './picker/CheckRow';
import { PickerList } from './picker/PickerList';

const REST_MS = 500;
/**
 * One array for all renders, so that missing items do not look like a new list at each render.
 */
const NONE: readonly never[] = [];

type Props<Item> = {
  /** The search text outlives a closing, until a confirmation clears it. */
  visible?: boolean;
  title: string;
  /** Nothing while `load` is still fetching them. */
  items: readonly Item[] | null | undefined;
  /**
   * Without it, missing items show the same empty state as an array with nothing in it.
   */
  load?: Load;
  /**
   * Serves both as the row's key and as the value looked up in `checked`, so it must be unique
   * within the list.
   */
  idOf: (item: Item) => number;
  /** A stable function, such as `findUsers` or one made by `findBy`. */
  find: (items: readonly Item[], text: string) => readonly Item[];
  describe: (item: Item) => RowLook;
  /**
   * Goes to the list and to each row alike, so that the two agree on the height.
   */
  rowHeight?: number;
  /** The caller holds the checks, so they stay while a filter or the search hides their rows. */
  checked: ReadonlySet<number>;
  onChange: (checked: ReadonlySet<number>) => void;
  single?: boolean;
  /** Filters or a note, over the search bar. */
  above?: ReactNode;
  onConfirm: () => void;
  onClose: () => void;
};

/** A searchable list of check boxes, to confirm or cancel. */
export function CheckListModal<Item>({ visible, title, items, load, idOf, checked, single, ...props }: Props<Item>) {
  const { text, search, query, found, reset } = useSearch(items ?? NONE, props.find, REST_MS);
  const { rowHeight = 56, describe, onChange, onClose } = props;
  // In single choice a tap replaces the set and cannot empty it: from {3}, a tap on 7 gives {7},
  // and another tap on 7 gives {7} again.
  const press = (id: number) => onChange(single ? new Set([id]) : flipped(checked, id));

  return (
    <AppModal visible={visible} label={title} onClose={onClose}>
      <HeaderModal title={title} onCloseModal={onClose} />
      {props.above}
      <SearchQuelva searchText={text} handleSearch={(typed) => (typed ? search(typed) : reset())} />
      <View style={AppStyles.container}>
        {!items && load ? (
          <NotLoaded load={load} icon="list" failureText={t('MSG_se_ha_producido_un_error')} />
        ) : items?.length ? (
          <PickerList
            items={found}
            query={query}
            rowHeight={rowHeight}
            keyExtractor={(item) => String(idOf(item))}
            renderItem={({ item }) => (
              <CheckRow
                {...describe(item)}
                height={rowHeight}
                single={single}
                checked={checked.has(idOf(item))}
                onPress={() => press(idOf(item))}
              />
            )}
            ListFooterComponent={ListFinalMark}
          />
        ) : (
          <EmptyState icon="list" title={t('MSG_no_hay_elementos')} />
        )}
      </View>
      <FooterScreen
        addMarginBottom
        cancelBtnText={t('MVL_cancelar')}
        cancelBtnAction={onClose}
        confirmBtnText={t('MSG_aceptar')}
        confirmBtnAction={() => {
          reset();
          // Accepting does not call `onClose`, so the caller hides the modal itself.
          props.onConfirm();
        }}
      />
    </AppModal>
  );
}
