/*
 * Offers nets or groups in a searchable picker and reports the tapped one together with its
 * `keyData`. The same open picker can pass from one list to another, so it remembers the list it
 * last showed and compares ids to decide whether the search text still applies. `keyData` also
 * selects the field used as row key and the picture drawn before the name.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { FastImageQuelva } from '@/components/ui/images/FastImageQuelva';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { ListItemTitle } from '@/components/ui/screen/ListItemTitle';
import { findBy, useSearch } from '@/components/ui/select/useSearch';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import type { Flag } from '@/core/records';
import { normalizeQuelvaUrlImage } from '@/core/utils/imageUrl';
import { t } from '@/i18n';
import { PickerFrame } from './picker/PickerFrame';
import { PickerList, pickerStyles } from './picker/PickerList';

/**
 * Used for the list and for the row style, which must agree.
 */
const ROW_HEIGHT = 65;
/**
 * Has to be one constant array: a fresh one at each render would always differ from `listed` below
 * and set the state again without end.
 */
const NONE: readonly never[] = [];

type KeyData = 'idRed' | 'idGrupo';
type Place = { idRed?: number; idGrupo?: number; nombre?: string; urlImagen?: string; favorita?: Flag };

type Props<Item> = {
  modalVisible: boolean;
  title: string;
  /**
   * While it is undefined the list is shown without rows; the empty state needs an array of length
   * 0.
   */
  data?: readonly Item[];
  /** Whether `data` holds nets or groups. */
  keyData?: KeyData;
  /** The picker stays until the screen hides it, or goes on with the net's groups. */
  onSelectItem: (choice: { data: Item; keyData?: KeyData }) => void;
  onCloseModal: () => void;
};

/**
 * The state lives in the inner component, which is unmounted while the picker is hidden, so each
 * opening starts with no search and no remembered list.
 */
export function NetGroupSelect<Item extends Place>(props: Props<Item>) {
  return props.modalVisible ? <OpenSelect {...props} /> : null;
}

/**
 * Made once, outside the components, so that `useSearch` gets the same function at every render.
 */
const findPlaces = findBy(({ nombre }: Place) => nombre);

function OpenSelect<Item extends Place>({ title, data: given, keyData, onSelectItem, onCloseModal }: Props<Item>) {
  const data = given ?? NONE;
  const { text, search, query, found, reset } = useSearch(data, findPlaces);
  // The list of the previous render. Setting it during the render makes React render again at
  // once, and the comparison that guards it is then false, which ends the cycle.
  const [listed, setListed] = useState(data);
  if (listed !== data) {
    setListed(data);
    // Only another list ends the search: one that is filtered or read anew must not wipe what is being typed.
    const idOf = (item: Item) => (keyData ? item[keyData] : item);
    // If nets 1, 2 and 3 shrink to 2, an id is shared and the text stays; if groups 10 and 11
    // replace them, none is shared and the text goes. An earlier list that was empty never resets,
    // so text typed while the data was on its way survives. Without `keyData` the items themselves
    // are compared.
    const before = new Set(listed.map(idOf));
    if (before.size && !data.some((item) => before.has(idOf(item)))) reset();
  }

  return (
    <PickerFrame title={title} onClose={onCloseModal} searchText={text} onSearch={search}>
      {given?.length === 0 ? (
        <EmptyState icon="list" title={t('MSG_no_hay_elementos')} />
      ) : (
        <PickerList
          key={keyData}
          items={found}
          query={query}
          rowHeight={ROW_HEIGHT}
          keyExtractor={(item, index) => String((keyData && item[keyData]) ?? `row-${index}`)}
          renderItem={({ item }) => (
            <Touchable
              label={item.nombre ?? ''}
              onPress={() => onSelectItem({ data: item, keyData })}
              style={[pickerStyles.row, styles.row]}
            >
              {keyData === 'idRed' && <NetPicture net={item} />}
              {keyData === 'idGrupo' && (
                <View style={styles.area}>
                  <Icon font="glyphicons" name="record" size={25} color={AppColors.primary} />
                </View>
              )}
              <View style={pickerStyles.texts}>
                <ListItemTitle numberOfLines={1}>{item.nombre}</ListItemTitle>
              </View>
            </Touchable>
          )}
          ListFooterComponent={ListFinalMark}
        />
      )}
    </PickerFrame>
  );
}

/**
 * Falls back to an icon when the net has no image. The star comes last so that it lies over the
 * picture, and `!!` keeps a falsy flag such as 0 from being rendered as a child itself.
 */
export function NetPicture({ net }: { net: Place }) {
  return (
    <View style={styles.area}>
      {net.urlImagen ? (
        <FastImageQuelva source={{ uri: normalizeQuelvaUrlImage(net.urlImagen) }} style={styles.picture} />
      ) : (
        <Icon font="glyphicons" name="cluster" size={30} color={AppColors.primary} />
      )}
      {!!net.favorita && (
        <Icon font="glyphicons" name="star" size={15} color={AppColors.favorite} style={styles.star} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { height: ROW_HEIGHT },
  area: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center' },
  picture: { width: 34, height: 34, backgroundColor: AppColors.white },
  star: { position: 'absolute', top: -4, left: -4 },
});
