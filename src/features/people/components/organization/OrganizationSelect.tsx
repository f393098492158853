/*
 * Lets the user pick one organisation from a searchable list inside a picker frame. The search
 * narrows the list by name, and a press marks the row and reports the organisation to the parent.
 * Choosing does not call onClose, so whether the picker then goes away is up to the parent.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { ListItemTitle } from '@/components/ui/screen/ListItemTitle';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import type { Load } from '@/components/ui/screen/useLoad';
import { findBy, useSearch } from '@/components/ui/select/useSearch';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { PickerFrame } from '@/containers/picker/PickerFrame';
import { PickerList, pickerStyles } from '@/containers/picker/PickerList';
import { sameId } from '@/core/utils/sameId';
import { t } from '@/i18n';
import type { OrganizationRecord } from '../../records';

/**
 * The list's rowHeight and the row style must agree, so both take it from here.
 */
const ROW_HEIGHT = 56;
/**
 * One shared array keeps the same identity between renders; a fresh literal would look like new
 * data to the search each time.
 */
const NONE: OrganizationRecord[] = [];

const findOrganizations = findBy(({ nombre }: OrganizationRecord) => nombre);

interface Props {
  /**
   * Null means not loaded and shows the loading or failure view; an empty array goes on to the
   * list.
   */
  organizations: OrganizationRecord[] | null;
  load: Load;
  current: OrganizationRecord | undefined;
  onChoose: (organization: OrganizationRecord) => void;
  onClose: () => void;
}

export function OrganizationSelect({ organizations, load, current, onChoose, onClose }: Props) {
  const { text, search, query, found } = useSearch(organizations ?? NONE, findOrganizations);
  // The current organisation only sets the starting mark. A later change of that prop does not
  // move it; a press does.
  const [markedId, setMarkedId] = useState(current?.idEntorno);

  function renderRow({ item }: { item: OrganizationRecord }) {
    const marked = sameId(item.idEntorno, markedId);
    return (
      <Touchable
        role="radio"
        aria-checked={marked}
        label={item.nombre ?? ''}
        onPress={() => {
          // Marks the row from local state, without waiting for the parent to pass a new current
          // organisation.
          setMarkedId(item.idEntorno);
          onChoose(item);
        }}
        style={[pickerStyles.row, styles.row, marked && styles.marked]}
      >
        <Icon name={marked ? 'square-check' : 'square'} size={22} color={AppColors.secondary} />
        <View style={pickerStyles.texts}>
          <ListItemTitle numberOfLines={1}>{item.nombre}</ListItemTitle>
        </View>
      </Touchable>
    );
  }

  return (
    <PickerFrame title={t('MSG_organizaciones')} onClose={onClose} searchText={text} onSearch={search}>
      {organizations ? (
        <PickerList
          items={found}
          query={query}
          rowHeight={ROW_HEIGHT}
          keyExtractor={({ idEntorno }) => String(idEntorno)}
          renderItem={renderRow}
        />
      ) : (
        <NotLoaded load={load} icon="building" failureText={t('MVL_no_se_han_podido_cargar_las_organizaciones')} />
      )}
    </PickerFrame>
  );
}

/**
 * The appended 60 is hex opacity, 96 of 255 or about 38%, which needs the primary colour to be a
 * six-digit hex value.
 */
const styles = StyleSheet.create({
  row: { height: ROW_HEIGHT },
  marked: { backgroundColor: `${AppColors.primary}60` },
});
