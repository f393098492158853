/*
 * Lets a person choose which groups have their calendars shown. One route serves two steps:
 * without a net it lists the nets, and pressing one pushes the same route with that net, which
 * lists its groups as check boxes. Both lists are drawn by `Searchable`, which handles loading,
 * searching and emptiness. The ticks stay on this screen until the footer's button sends them,
 * after which the person returns to the calendar.
 */
import { type ReactElement, useMemo, useState } from 'react';
import { StyleSheet } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { CheckBox } from '@/components/ui/controls/CheckBox';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { ListRow } from '@/components/ui/screen/ListRow';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { SearchQuelva } from '@/components/ui/screen/SearchQuelva';
import { SeparatorItem } from '@/components/ui/screen/SeparatorItem';
import { type Load, useLoad } from '@/components/ui/screen/useLoad';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { findBy, useSearch } from '@/components/ui/select/useSearch';
import { navigatePopTo, push } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppSelector } from '@/core/store/hooks';
import { sortByKeys } from '@/core/utils/sortByKeys';
import { getGroupsByNet } from '@/features/nets/actions/groups';
import { getNets } from '@/features/nets/actions/nets';
import { NetPicture } from '@/features/nets/components/NetHeading';
import { idTipoRed } from '@/features/nets/NetUtils';
import type { GroupRecord, NetRecord } from '@/features/nets/records';
import { t } from '@/i18n';
import { getOwnCalendars } from '../actions/calendars';
import { chooseGroupCalendars, shownCalendarOf } from '../actions/groupCalendars';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    /** The groups of `net` or, without one, the nets. */
    editCalendarGroups: { net?: NetRecord; isResourceNet?: boolean } | undefined;
  }
}

export function CalendarGroupsView({ route }: ScreenProps<'editCalendarGroups'>) {
  // The route may be opened with no parameters at all, which means the ordinary nets.
  const { net, isResourceNet } = route.params ?? {};
  return net ? <Groups idRed={net.idRed} /> : <Nets isResourceNet={isResourceNet} />;
}

function Nets({ isResourceNet }: { isResourceNet?: boolean }) {
  // The two kinds of nets are held apart in the store, and the choice here has to match the
  // `idTipoRed` that is asked for below.
  const nets = useAppSelector((state) =>
    isResourceNet ? state.nets.resourceNetsToCalendar : state.nets.netsToCalendar,
  );
  const load = useLoad(getNets, {
    simplificado: 1,
    paraElegirCalendario: 1,
    idTipoRed: isResourceNet ? idTipoRed.almacen : undefined,
  });

  function row(net: NetRecord) {
    return (
      <ListRow
        left={<NetPicture net={net} size={40} />}
        title={net.nombre ?? ''}
        chevron
        onPress={() => push('editCalendarGroups', { net })}
      />
    );
  }
  // Passes on `nets` even when it is still missing, since `Searchable` tells a list not yet loaded
  // from an empty one.
  return <Searchable items={nets} load={load} idOf={({ idRed }) => idRed} row={row} />;
}

function Groups({ idRed }: { idRed: number }) {
  const calendars = useAppSelector((state) => state.calendars.calendars);
  // Held for each net by its id, so the groups of another net never show here while these load.
  const held = useAppSelector(({ groups }) => groups.groupsToCalendar?.[idRed]);
  // Group 1 comes first, as its key is 0 and that of the others is 1; the rest follow by `orden`,
  // then by name. While nothing is held the result stays empty-handed instead of becoming an empty
  // list, which would read as a net without groups.
  const groups = useMemo(
    () =>
      held &&
      sortByKeys(
        held,
        ({ idGrupo }) => Number(idGrupo !== 1),
        ({ orden }) => orden,
        ({ nombre }) => nombre,
      ),
    [held],
  );
  const load = useLoad(getGroupsByNet, { idRed, paraElegirCalendario: 1 });
  // The boxes need the person's calendars to know what is ticked already. They are loaded only if
  // the store has none.
  useLoad(calendars ? undefined : getOwnCalendars);
  // Only what the person has changed, so that nothing that arrives meanwhile wipes it.
  const [ticks, setTicks] = useState<Record<number, boolean>>({});
  const { busy, submit } = useSubmit();

  // A change by the person wins over the stored state, also when it is `false`: a group that is
  // shown and has just been unticked gives `false ?? true`, which is `false`. Without a change the
  // box follows the calendars, so it may still tick itself when they arrive.
  const row = ({ idGrupo, nombre = '' }: GroupRecord) => (
    <CheckBox
      label={nombre}
      checked={ticks[idGrupo] ?? !!shownCalendarOf(calendars, idRed, idGrupo)}
      onChange={(ticked) => setTicks({ ...ticks, [idGrupo]: ticked })}
      style={styles.group}
    />
  );
  // Only `ticks` is sent, so groups that the person never touched are not part of the request. The
  // way back to the calendar is taken once the change has succeeded.
  return (
    <>
      <Searchable items={groups} load={load} idOf={({ idGrupo }) => idGrupo} row={row} />
      <FooterScreen
        confirmBtnText={t('MSG_actualizar')}
        confirmBtnAction={() => submit(chooseGroupCalendars(idRed, ticks), () => navigatePopTo('calendar'))}
      />
      {busy && <BusyCover />}
    </>
  );
}

/**
 * One shared array, because a new `[]` at each render would look like a changed list to
 * `useSearch`.
 */
const NONE: never[] = [];
const findByName = findBy(({ nombre }: { nombre?: string }) => nombre);

type Props<Item> = {
  /**
   * Missing or null means not loaded; an empty array means loaded with nothing in it.
   */
  items?: Item[] | null;
  load: Load;
  idOf: (item: Item) => number;
  row: (item: Item) => ReactElement;
};

function Searchable<Item extends { nombre?: string }>({ items, load, idOf, row }: Props<Item>) {
  const { text, search, found } = useSearch<Item>(items ?? NONE, findByName);
  if (!items)
    return <NotLoaded load={load} icon="calendar-days" failureText={t('MVL_no_se_ha_podido_cargar_la_lista')} />;
  // The empty state covers both a list without items and a search that finds none. Taps are let
  // through while the keyboard is open, so a row found by searching reacts to the first press.
  return (
    <>
      <SearchQuelva searchText={text} handleSearch={search} />
      <List
        data={found}
        keyExtractor={(item) => String(idOf(item))}
        renderItem={({ item }) => row(item)}
        keyboardShouldPersistTaps="handled"
        ItemSeparatorComponent={SeparatorItem}
        ListEmptyComponent={<EmptyState icon="calendar-days" title={t('MSG_no_hay_elementos')} />}
        ListFooterComponent={ListFinalMark}
      />
    </>
  );
}

const styles = StyleSheet.create({
  group: { minHeight: 52, paddingHorizontal: 16 },
});
