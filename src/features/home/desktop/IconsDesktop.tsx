/*
 * Shows the desktop icons in a searchable grid, once for the top level as a home tab and once for
 * the contents of a folder as a screen. Both read the same store slice, where levels lists the ids
 * under each parent and icons holds the records. The tab loads the icons and waits for them before
 * it shows the grid, whereas the folder goes straight to the grid. Typing filters the ids of the
 * level on screen, and each remaining id is drawn by a component that reads its own record.
 */
import { useDeferredValue, useMemo, useState } from 'react';
import { RefreshControl, StyleSheet, Text, View } from 'react-native';
import { BackgroundImageQuelva } from '@/components/ui/background/BackgroundImageQuelva';
import { typeEntities } from '@/components/ui/EntitiesUtils';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { PlatformAwareKeyboardSpacer } from '@/components/ui/screen/PlatformAwareKeyboardSpacer';
import { SearchQuelva } from '@/components/ui/screen/SearchQuelva';
import { useColumnScreenIcons } from '@/components/ui/screen/useColumnScreenIcons';
import { useInsets } from '@/components/ui/screen/useInsets';
import { useOnReturn } from '@/components/ui/screen/useOnReturn';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { AppColors, AppStyles } from '@/components/ui/theme';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import type { Id } from '@/core/utils/sameId';
import { sanitizeTextToSearch } from '@/core/utils/TextUtils';
import { getTextWithoutHTML } from '@/core/utils/textWithoutHtml';
import { t } from '@/i18n';
import { useOnReconnect } from '@/service/socket/useOnReconnect';
import { TAB_BAR_HEIGHT } from '../components/TabBar';
import { useLiveLoad } from '../useLiveLoad';
import { getDesktopIcons } from './actions';
import { IconDesktop } from './IconDesktop';
import { DESKTOP } from './iconsSlice';
import type { DesktopIconRecord } from './records';

/**
 * Adds the folder route to the app's typed params, which is what lets ScreenProps<'iconsFolder'>
 * below know idIcono.
 */
declare module '@/core/navigation/params' {
  interface DeclaredParams {
    iconsFolder: { idIcono: Id };
  }
}

/**
 * Keyed by the record object, so a replaced record gets its text worked out anew and the old entry
 * can be collected. A record changed in place would keep its stale text.
 */
const searchedTexts = new WeakMap<DesktopIconRecord, string>();

function searchedText(icon: DesktopIconRecord) {
  const isNote = icon.idEntidad === typeEntities.pagina;
  // Notes are searched by title and text without tags, other icons by name. An empty string in the
  // cache counts as found, since ?? passes over null and undefined alone.
  const text =
    searchedTexts.get(icon) ??
    sanitizeTextToSearch(isNote ? `${icon.titulo ?? ''}\n${getTextWithoutHTML(icon.texto)}` : icon.nombre);
  searchedTexts.set(icon, text);
  return text;
}

/** The icons of one level under their search bar. */
function IconGrid({ level, bottom = 0 }: { level: Id; bottom?: number }) {
  const { numColumns, cellSize, resizeFactor, ICON_OFFSET } = useColumnScreenIcons();
  // The margin lies on both sides: a cell of 100 with an offset of 5 leaves 90 for the icon.
  const iconSize = cellSize - 2 * ICON_OFFSET;
  const refresh = useSubmit();
  const [typed, setTyped] = useState('');
  // Deferring lets the search box show a keystroke before the grid is filtered. The query goes
  // through the same clean-up as the searched texts, without which the two would not match.
  const query = sanitizeTextToSearch(useDeferredValue(typed));
  const ids = useAppSelector(({ icons }) => icons.levels?.[level]);
  // Tells a level without icons from icons that have not arrived: both leave ids undefined.
  const loaded = useAppSelector(({ icons }) => !!icons.levels);
  // Subscribes to the records only during a search, so otherwise a change to one icon does not
  // redraw the grid.
  const searched = useAppSelector(({ icons }) => (query ? icons.icons : undefined));
  // Without a query the ids pass unchanged. With one, an id without a record is left out, and the
  // contents of subfolders are not searched.
  const shown = useMemo(
    () => (ids ?? []).filter((id) => !searched || (searched[id] && searchedText(searched[id]).includes(query))),
    [ids, searched, query],
  );

  // A mounted list cannot change its number of columns, so the key makes a new one. With several
  // columns getItemLayout counts rows: row 3 of 100 high starts at 300, which holds only while
  // icon and margins add up to cellSize. The fixed wrapper width keeps a short last row aligned
  // with those above. Until the icons have loaded, the empty list shows nothing rather than
  // claiming that there are none.
  return (
    <>
      <SearchQuelva searchText={typed} handleSearch={setTyped} containerStyle={styles.search} />
      <List
        key={numColumns}
        testID="desktop-icons"
        data={shown}
        numColumns={numColumns}
        keyExtractor={String}
        renderItem={({ item }) => (
          <IconDesktop id={item} iconSize={iconSize} resizeFactor={resizeFactor} iconOffset={ICON_OFFSET} />
        )}
        getItemLayout={(_, index) => ({ index, length: cellSize, offset: cellSize * index })}
        initialNumToRender={6}
        windowSize={3}
        keyboardShouldPersistTaps="handled"
        refreshControl={
          <RefreshControl
            refreshing={refresh.busy}
            onRefresh={() => refresh.submit(getDesktopIcons())}
            colors={[AppColors.primary]}
          />
        }
        columnWrapperStyle={numColumns > 1 && { width: numColumns * cellSize, alignSelf: 'center' }}
        contentContainerStyle={{ paddingBottom: bottom }}
        ListEmptyComponent={
          loaded ? (
            <EmptyState
              icon="grid-2"
              title={t(query ? 'MSG_no_hay_elementos' : 'MVL_no_hay_iconos')}
              message={query ? undefined : t('MVL_no_hay_iconos_DESC')}
              style={styles.empty}
            />
          ) : null
        }
        ListFooterComponent={ListFinalMark}
      />
    </>
  );
}

/** The home's third tab. */
export function IconsDesktop() {
  const { top, bottom } = useInsets();
  // Its refresh also runs on coming back to the screen, and its state feeds the failure view
  // below.
  const load = useLiveLoad(getDesktopIcons);
  // A shortcut is made on other screens, and the push that tells of it may not come.
  useOnReturn(load.refresh);
  const loaded = useAppSelector(({ icons }) => !!icons.levels);
  // The tab bar lies over the page, so the grid gets the bar's height and the inset as bottom
  // padding, 50 + 34 = 84 for example, and its last row can scroll clear.
  return (
    <View style={[AppStyles.container, styles.clear, { marginTop: top }]}>
      <Text role="heading" style={styles.title}>
        {t('MVL_iconos_del_escritorio')}
      </Text>
      {loaded ? (
        <IconGrid level={DESKTOP} bottom={TAB_BAR_HEIGHT + bottom} />
      ) : (
        <View style={styles.waiting}>
          <NotLoaded load={load} icon="grid-2" failureText={t('MVL_no_se_han_podido_cargar_los_iconos')} />
        </View>
      )}
      <PlatformAwareKeyboardSpacer />
    </View>
  );
}

/**
 * Opening a folder takes its icons from the store. A reconnect or a pull on the grid fetches the
 * desktop icons again, with no folder id in the request.
 */
export function IconsFolder({ route }: ScreenProps<'iconsFolder'>) {
  const dispatch = useAppDispatch();
  useOnReconnect(() => dispatch(getDesktopIcons()));
  return (
    <BackgroundImageQuelva>
      <IconGrid level={route.params.idIcono} />
    </BackgroundImageQuelva>
  );
}

/**
 * Half-transparent white shared by the title, the search bar and the waiting view, so that the
 * background shows through while the text stays readable.
 */
const VEIL = 'rgba(255, 255, 255, 0.6)';

const styles = StyleSheet.create({
  clear: { backgroundColor: 'transparent' },
  title: {
    fontSize: 18,
    lineHeight: 35,
    fontWeight: 'bold',
    textAlign: 'center',
    color: AppColors.primary,
    backgroundColor: VEIL,
  },
  search: { marginBottom: 5, paddingHorizontal: 10, paddingVertical: 4, backgroundColor: VEIL },
  empty: { margin: 16, borderRadius: 12, backgroundColor: 'rgba(255, 255, 255, 0.85)' },
  waiting: { flex: 1, backgroundColor: VEIL },
});
