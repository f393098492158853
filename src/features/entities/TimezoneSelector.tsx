/*
 * Shows the time zones as a searchable list in a picker frame, with the selected one checked. The
 * zones come from the store; while they are absent, `NotLoaded` takes the list's place and
 * `useLoad` gets the action that reads them. A press hands the whole record to `onSelectItem` and
 * does nothing else, so closing the picker afterwards is up to the caller.
 */
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { useLoad } from '@/components/ui/screen/useLoad';
import { findBy, useSearch } from '@/components/ui/select/useSearch';
import { CheckRow } from '@/containers/picker/CheckRow';
import { PickerFrame } from '@/containers/picker/PickerFrame';
import { PickerList } from '@/containers/picker/PickerList';
import { useAppSelector } from '@/core/store/hooks';
import { t } from '@/i18n';
import { getTimeZones } from './actions';
import type { TimeZoneRecord } from './records';

/**
 * The list and its rows both get this height, so they have to change together.
 */
const ROW_HEIGHT = 52;
/**
 * One shared array keeps the reference passed to `useSearch` the same between renders while there
 * are no zones.
 */
const NONE: TimeZoneRecord[] = [];

/** "Buenos Aires" finds "America/Buenos_Aires". */
const findZones = findBy(({ nombre }: TimeZoneRecord) => `${nombre}\n${nombre.replaceAll('_', ' ')}`);

type Props = { selected: string; onSelectItem: (zone: TimeZoneRecord) => void; onCloseModal: () => void };

export function TimezoneSelector({ selected, onSelectItem, onCloseModal }: Props) {
  const zones = useAppSelector((state) => state.entities.timeZones);
  const { text, search, query, found } = useSearch(zones ?? NONE, findZones);
  // An empty list from the server is truthy and counts as loaded: it gives a list without rows.
  const load = useLoad(zones ? undefined : getTimeZones);

  return (
    <PickerFrame title={t('MSG_zona_horaria')} onClose={onCloseModal} searchText={text} onSearch={search}>
      {zones ? (
        <PickerList
          items={found}
          rowHeight={ROW_HEIGHT}
          query={query}
          keyExtractor={({ nombre }) => nombre}
          renderItem={({ item }) => (
            <CheckRow
              single
              title={item.nombre}
              height={ROW_HEIGHT}
              checked={item.nombre === selected}
              onPress={() => onSelectItem(item)}
            />
          )}
        />
      ) : (
        <NotLoaded load={load} icon="globe" failureText={t('MVL_no_se_han_podido_cargar_las_zonas_horarias')} />
      )}
    </PickerFrame>
  );
}
