/*
 * The home of the work areas: a grid of tiles that can be searched, where a press opens the board
 * and a long press the menu of options. The areas come from the store and pass through two
 * filters, first the switch for the hidden ones and then the search text. They are fetched on
 * opening and again on returning to the screen. The kinds of area are needed only to create a new
 * one.
 */
import { useMemo, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { PersonPicture } from '@/components/ui/avatar/PersonPicture';
import { BusyCover } from '@/components/ui/BusyCover';
import { useHeader } from '@/components/ui/headers/useHeader';
import { Icon } from '@/components/ui/icons/Icon';
import { FloatingActionButton } from '@/components/ui/layout/FloatingActionButton';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { SearchQuelva } from '@/components/ui/screen/SearchQuelva';
import { TileGrid, tileStyles } from '@/components/ui/screen/TileGrid';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useOnReturn } from '@/components/ui/screen/useOnReturn';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { findBy, useSearch } from '@/components/ui/select/useSearch';
import { SidebarItemHeader } from '@/components/ui/sidebar/SidebarItemHeader';
import { SidebarItemSwitch } from '@/components/ui/sidebar/SidebarItemSwitch';
import { SidebarWrapper } from '@/components/ui/sidebar/SidebarWrapper';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import { useAppSelector } from '@/core/store/hooks';
import { sameId } from '@/core/utils/sameId';
import { canCreateWorkArea } from '@/core/utils/UserUtils';
import { t } from '@/i18n';
import { getTypesWorkAreas, getWorkAreas } from '../actions';
import { openWorkAreaOptions } from '../components/workAreaOptions';
import type { WorkAreaRecord } from '../records';

/**
 * The search looks at the name alone.
 */
const findWorkAreasByText = findBy<WorkAreaRecord>(({ nombre }) => nombre);

/**
 * An area hidden by this person and one archived for all its members are treated alike: both are
 * left out until the switch includes them.
 */
const isPutAway = ({ oculta, archivada }: WorkAreaRecord) => !!(oculta || archivada);

/**
 * The owner's picture is drawn only on areas of other people, so one's own are told by its
 * absence. The faded style can only be seen with the switch on, since the tiles it applies to are
 * filtered out otherwise.
 */
function WorkAreaTile({ workArea, onLongPress }: { workArea: WorkAreaRecord; onLongPress: () => void }) {
  const { nombre = '', color, favorita, persona: owner } = workArea;
  // Compared inside the selector, so the tile depends on a plain boolean and is not drawn again
  // for other changes of the user's record.
  const isOwn = useAppSelector(({ user }) => sameId(owner?.idPersona, user.idPersona));
  return (
    <Touchable
      label={nombre}
      onPress={() => push('workAreaBoard', { workArea })}
      onLongPress={onLongPress}
      style={[tileStyles.tile, styles.tile, isPutAway(workArea) && styles.putAway]}
    >
      <Icon name="chalkboard" solid size={68} color={color || AppColors.primary} />
      <Text numberOfLines={2} style={[tileStyles.name, styles.name]}>
        {nombre}
      </Text>
      {!!favorita && <Icon name="star" solid size={15} color={AppColors.favorite} style={styles.star} />}
      {owner && !isOwn && (
        <View style={styles.owner}>
          <PersonPicture size={30} person={owner} />
        </View>
      )}
    </Touchable>
  );
}

export function WorkAreas() {
  const workAreas = useAppSelector(({ workAreas }) => workAreas.workAreas);
  const types = useAppSelector(({ workAreas }) => workAreas.typesWorkAreas);
  const mayCreate = useAppSelector(({ user }) => canCreateWorkArea(user.user));
  const load = useLoad(getWorkAreas);
  useOnReturn(load.refresh);
  // The kinds are asked for only while the store has none; with them there, the hook gets no
  // action to run.
  const typesLoad = useLoad(types ? undefined : getTypesWorkAreas);
  const [showHidden, setShowHidden] = useState(false);
  const [sidebarOpen, setSidebarOpen] = useState(false);
  // Areas that are not loaded yet count as an empty list, and `nothing` then says whether they are
  // missing or there are none. Remembered so that the search gets a new list only when the areas
  // or the switch change.
  const visible = useMemo(
    () => workAreas?.filter((workArea) => showHidden || !isPutAway(workArea)) ?? [],
    [workAreas, showHidden],
  );
  const { text, search, query, found, reset } = useSearch(visible, findWorkAreasByText, 500);
  // One `submit` for the menus of all the tiles, so a change to any area covers the whole screen
  // while it runs.
  const { busy, submit } = useSubmit();
  // New areas are of the first kind the server gives. Until it is there, the button that creates
  // them is not drawn.
  const typeWorkArea = types?.[0];

  useHeader({ toggleSidebar: () => setSidebarOpen((open) => !open) });

  function showWithHidden(shown: boolean) {
    setShowHidden(shown);
    reset();
  }
  // The screen has a single retry for two loads. Repeating only the areas could leave it without a
  // kind, and so without the button to create one.
  function retry() {
    load.retry();
    typesLoad.retry();
  }

  const sidebar = (
    <>
      <SidebarItemHeader text={t('MSG_mostrar')} />
      <SidebarItemSwitch text={t('MVL_incluir_ocultas')} isActive={showHidden} handleToggle={showWithHidden} />
    </>
  );
  const nothingFound = <EmptyState icon="search" title={t('MSG_no_se_han_encontrado_resultados_para_su_busqueda')} />;
  // `retry` has to come after the spread, or the one inside `load` would replace it. With data but
  // no visible tile the first text is shown, also when all the areas are hidden and the switch is
  // off.
  const nothing = load.data ? (
    <EmptyState icon="chalkboard" title={t('MVL_no_hay_areas_de_trabajo')} />
  ) : (
    <NotLoaded load={{ ...load, retry }} icon="chalkboard" failureText={t('MVL_no_se_ha_podido_cargar_la_lista')} />
  );
  // `empty` depends on the query: with one, an empty grid means that nothing matches; without one,
  // that there is nothing to show or that it could not be loaded.
  return (
    <SidebarWrapper open={sidebarOpen} closeDrawer={() => setSidebarOpen(false)} sidebarContent={sidebar}>
      <SearchQuelva searchText={text} handleSearch={search} />
      <TileGrid
        items={found}
        keyOf={({ idAreaTrabajo }) => idAreaTrabajo}
        renderTile={(workArea) => (
          <WorkAreaTile workArea={workArea} onLongPress={() => openWorkAreaOptions(workArea, submit)} />
        )}
        roomForButton
        empty={query ? nothingFound : nothing}
      />
      {mayCreate && typeWorkArea && <FloatingActionButton onPress={() => push('newWorkArea', { typeWorkArea })} />}
      {busy && <BusyCover />}
    </SidebarWrapper>
  );
}

/**
 * Star and owner are placed absolutely in opposite corners, so the icon and the name stay where
 * they are with or without them.
 */
const styles = StyleSheet.create({
  tile: { justifyContent: 'flex-start', gap: 0, paddingTop: 10 },
  putAway: { opacity: 0.6, backgroundColor: AppColors.lightGray },
  name: { textAlign: 'center' },
  star: { position: 'absolute', top: 6, left: 8 },
  owner: { position: 'absolute', top: 2, right: 4 },
});
