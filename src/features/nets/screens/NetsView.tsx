/*
 * Shows the user's nets as a searchable grid of tiles, either as a main screen with filters and
 * options or as a plain picker for the file explorer. Nets come from the store, pass through
 * filtering and sorting, then through the text search, and end up in the grid. A press reads the
 * net again before opening it, except in the file explorer, which goes straight to its groups.
 * Blocked nets answer every press with an alert.
 */
import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { View } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { Breadcrumb } from '@/components/ui/breadcrumb/Breadcrumb';
import { FilterInfo } from '@/components/ui/breadcrumb/FilterInfo';
import { useHeader } from '@/components/ui/headers/useHeader';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { SearchQuelva } from '@/components/ui/screen/SearchQuelva';
import { TileGrid } from '@/components/ui/screen/TileGrid';
import { useColumnScreenIcons } from '@/components/ui/screen/useColumnScreenIcons';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useOnReturn } from '@/components/ui/screen/useOnReturn';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { findBy, useSearch } from '@/components/ui/select/useSearch';
import { SidebarWrapper } from '@/components/ui/sidebar/SidebarWrapper';
import { AppStyles } from '@/components/ui/theme';
import { closeDrawer } from '@/core/navigation/drawer';
import { push } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { getStore } from '@/core/store/store';
import { getTags } from '@/features/tags/actions';
import { tagType } from '@/features/tags/TagsUtils';
import { t } from '@/i18n';
import { toldIfFails } from '@/service/callServer';
import { getNetById, netsList } from '../actions/nets';
import { filterNets, hasFilters, type NetFilters, NO_FILTERS } from '../components/list/filterNets';
import { NetItem } from '../components/list/NetItem';
import { NetsSidebar } from '../components/list/NetsSidebar';
import { openNetOptions } from '../components/list/netOptions';
import { isNetBlocked, sortNets } from '../NetUtils';
import type { ById, NetRecord } from '../records';
import { openNet } from '../routes';

const findNets = findBy(({ nombre }: NetRecord) => nombre);
const tellBlocked = () => showAlert(t('MSG_red_bloqueada'));

/** A counter that changes moves no tile: it would move under the finger. Only their first arrival does. */
function useListedNets(filters: NetFilters, unfiltered: boolean) {
  const nets = useAppSelector((state) => state.nets.nets);
  const hasCounters = useAppSelector(({ notifications }) => !!notifications.notifications);
  // User and counters are read straight from the store, not through selectors, so they are no
  // dependencies: a counter going from 3 to 4 sorts nothing. The next change of nets or filters
  // does pick up the current values.
  return useMemo(() => {
    const state = getStore().getState();
    const { user } = state.user;
    const notifications = hasCounters ? state.notifications.notifications?.numNotificacionesPorRed : undefined;
    // The file explorer skips the filters but is still sorted.
    const kept = nets && !unfiltered ? filterNets({ nets, filters, notifications, user }) : nets;
    return sortNets(kept, { user, notifications }, filters.classify);
  }, [nets, filters, unfiltered, hasCounters]);
}

export function NetsView({ route }: ScreenProps<'nets'>) {
  const fileExplorer = route.params?.fileExplorer === true;
  const dispatch = useAppDispatch();
  const hasNets = useAppSelector(({ nets }) => !!nets.nets);
  const load = useLoad(netsList.load);
  useOnReturn(load.refresh);
  useLoad(getTags, { tipo: tagType.nets });
  const [filters, setFilters] = useState(NO_FILTERS);
  const { text, search, found, reset } = useSearch(useListedNets(filters, fileExplorer), findNets);
  const [sidebarOpen, setSidebarOpen] = useState(false);
  // Read marks set from the options of a tile, kept by `idRed`. They reach the tile as `isRead`
  // and leave the order of the grid alone.
  const [readHere, setReadHere] = useState<ById<boolean>>({});
  // Kept apart from `refreshing` because the two show differently: opening a net covers the
  // screen, while a pull to refresh just turns the grid's own indicator.
  const opening = useSubmit();
  const refreshing = useSubmit();
  // Shrinks the tile pictures from a base of 60: a factor of 0.25 gives 60 * 0.75 = 45.
  const { resizeFactor } = useColumnScreenIcons();

  useHeader(
    fileExplorer
      ? { shape: 'back' }
      : { shape: 'dock', goToTop: () => dispatch(closeDrawer()), toggleSidebar: () => setSidebarOpen(!sidebarOpen) },
  );

  // Some personal states empty the slice, so that the nets are asked for again.
  const wasEmptied = !hasNets && !load.loading && !load.failure;
  // A failed load is left out of `wasEmptied`, or each failure would set off the next try without
  // end. After a failure the retry is up to the user.
  useEffect(() => {
    if (wasEmptied) load.retry();
  }, [wasEmptied, load.retry]);

  // Reads the net again because the one in the list may be out of date, so the block is checked a
  // second time on the fresh record. An empty answer means the net is gone: the list is reloaded
  // and the user told.
  async function open({ idRed }: NetRecord) {
    await opening.submit(toldIfFails(getNetById({ idRed })), (net) => {
      if (net) return isNetBlocked(net) ? tellBlocked() : openNet(net);
      load.retry();
      void showAlert(t('MVL_la_red_ya_no_esta_disponible'));
    });
  }

  // The tiles are memoised, so what they call must keep its identity.
  const openFresh = useRef(open).current;
  // `openFresh` is the `open` of the first render, so that function must not come to depend on
  // values that change later, such as the filters or the search text.
  const press = useCallback(
    (net: NetRecord) => (isNetBlocked(net) ? tellBlocked() : fileExplorer ? push('groups', { net }) : openFresh(net)),
    [fileExplorer, openFresh],
  );
  // The callback merges over the latest marks, since it may be called well after the menu was
  // opened.
  const offerOptions = useCallback(
    (net: NetRecord) =>
      isNetBlocked(net)
        ? tellBlocked()
        : dispatch(openNetOptions(net, (read) => setReadHere((before) => ({ ...before, [net.idRed]: read })))),
    [dispatch],
  );

  // Choosing a filter also clears the search and closes the sidebar, so the result is seen whole
  // and at once.
  function change(to: Partial<NetFilters>) {
    setFilters((before) => ({ ...before, ...to }));
    reset();
    setSidebarOpen(false);
  }

  // Depends on the store and not on the load, so a refresh that fails leaves the tiles already
  // there on screen.
  const body = hasNets ? (
    <View style={AppStyles.container}>
      {fileExplorer && <Breadcrumb routes={[t('MSG_redes')]} />}
      <SearchQuelva searchText={text} handleSearch={(typed) => (typed ? search(typed) : reset())} />
      {hasFilters(filters) && <FilterInfo text={t('MVL_hay_filtros_aplicados')} />}
      <TileGrid
        items={found}
        keyOf={({ idRed }) => idRed}
        renderTile={(net) => (
          <NetItem
            net={net}
            pictureSize={60 * (1 - resizeFactor)}
            isRead={!!readHere[net.idRed]}
            onPress={press}
            onLongPress={fileExplorer ? undefined : offerOptions}
          />
        )}
        empty={<EmptyState icon="search" title={t('MSG_no_hay_elementos')} />}
        refreshing={refreshing.busy}
        onRefresh={() => refreshing.submit(toldIfFails(netsList.load()))}
      />
      {opening.busy && <BusyCover />}
    </View>
  ) : (
    <NotLoaded load={load} icon="share-nodes" failureText={t('MVL_no_se_han_podido_cargar_las_redes')} />
  );

  // The file explorer has no filters to offer, so it goes without the sidebar.
  if (fileExplorer) return body;
  return (
    <SidebarWrapper
      open={sidebarOpen}
      closeDrawer={() => setSidebarOpen(false)}
      sidebarContent={<NetsSidebar filters={filters} change={change} />}
    >
      {body}
    </SidebarWrapper>
  );
}
