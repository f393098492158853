import { StyleSheet, Text } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { useLoad } from '@/components/ui/screen/useLoad';
import { findBy, useSearch } from '@/components/ui/select/useSearch';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { PickerFrame } from '@/containers/picker/PickerFrame';
import { PickerList, pickerStyles } from '@/containers/picker/PickerList';
import { useAppSelector } from '@/core/store/hooks';
import { t } from '@/i18n';
import { getTimeZones } from './actions';
import type { TimeZoneRecord } from './records';

const ROW_HEIGHT = 52;
const NONE: TimeZoneRecord[] = [];

/** "Buenos Aires" finds "America/Buenos_Aires". */
const findZones = findBy(({ nombre }: TimeZoneRecord) => `${nombre}\n${nombre.replaceAll('_', ' ')}`);

type Props = { selected: string; onSelectItem: (zone: TimeZoneRecord) => void; onCloseModal: () => void };

export function TimezoneSelector({ selected, onSelectItem, onCloseModal }: Props) {
  const zones = useAppSelector((state) => state.entities.timeZones);
  const { text, search, query, found } = useSearch(zones ?? NONE, findZones);
  const load = useLoad(zones ? undefined : getTimeZones);

  const row = ({ item }: { item: TimeZoneRecord }) => {
    const isSelected = item.nombre === selected;
    return (
      <Touchable
        role="radio"
        aria-checked={isSelected}
        label={item.nombre}
        onPress={() => onSelectItem(item)}
        style={[pickerStyles.row, styles.row]}
      >
        <Text numberOfLines={1} style={[styles.name, isSelected && styles.selected]}>
          {item.nombre}
        </Text>
        {isSelected && <Icon name="check" size={20} color={AppColors.primary} />}
      </Touchable>
    );
  };

  return (
    <PickerFrame title={t('MSG_zona_horaria')} onClose={onCloseModal} searchText={text} onSearch={search}>
      {zones ? (
        <PickerList
          items={found}
          rowHeight={ROW_HEIGHT}
          query={query}
          keyExtractor={({ nombre }) => nombre}
          renderItem={row}
        />
      ) : (
        <NotLoaded load={load} icon="globe" failureText={t('MVL_no_se_han_podido_cargar_las_zonas_horarias')} />
      )}
    </PickerFrame>
  );
}

const styles = StyleSheet.create({
  row: { height: ROW_HEIGHT, borderBottomColor: AppColors.lightGray },
  name: { flex: 1, fontSize: 16, color: AppColors.textPrimary },
  selected: { fontWeight: '600', color: AppColors.primary },
});
