/*
 * Shows one level of a group's folders, with the subfolders sorted ahead of the files. The route
 * holds the net, the group and the trail of folders, from which the level, the breadcrumb and the
 * query are derived. `getLevel` reads files and folders into the store, and the screen joins both
 * lists into one. Opening a folder pushes the same screen with a trail longer by one, and a filter
 * in the sidebar narrows the files to those of forms.
 */
import { useMemo, useState } from 'react';
import { View } from 'react-native';
import { Breadcrumb } from '@/components/ui/breadcrumb/Breadcrumb';
import { idAccion, typeEntities } from '@/components/ui/EntitiesUtils';
import { useHeader } from '@/components/ui/headers/useHeader';
import { PagedList } from '@/components/ui/screen/PagedList';
import { useOnReturn } from '@/components/ui/screen/useOnReturn';
import { usePages } from '@/components/ui/screen/usePages';
import { offer, option } from '@/components/ui/sheet/menuEntries';
import { SidebarItem } from '@/components/ui/sidebar/SidebarItem';
import { SidebarItemHeader } from '@/components/ui/sidebar/SidebarItemHeader';
import { SidebarWrapper } from '@/components/ui/sidebar/SidebarWrapper';
import { AppStyles } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import type { RouteParams, ScreenProps } from '@/core/navigation/params';
import { useAppSelector } from '@/core/store/hooks';
import type { Id } from '@/core/utils/sameId';
import { foldersKey, getFoldersByNetAndGroup } from '@/features/files/actions/folders';
import { FolderRow, NewFolderButton, rowLayout } from '@/features/files/components/explorerRows';
import { canCreateFolder } from '@/features/files/FilesUtils';
import type { FolderRecord } from '@/features/files/records';
import { t } from '@/i18n';
import type { ServerAction } from '@/service/callServer';
import type { Page, PageRequest } from '@/service/paging';
import { type GroupFilesQuery, getUserFilesNetGroup, groupFilesKey } from '../actions';
import { FileRow, toExplorerRoot } from '../components/FileRow';

type Place = RouteParams['folders'];

/**
 * The last folder of the trail is the one on show. A missing or empty trail leaves
 * `idCarpetaPadre` undefined, which stands for the top level of the group.
 */
const levelOf = ({ net, group, heapRoute }: Place) => ({
  idRed: net.idRed,
  idGrupo: group.idGrupo,
  idCarpetaPadre: heapRoute?.at(-1)?.idCarpeta,
});

/**
 * A nameless net, group or folder still yields an empty crumb, so the crumbs keep one position per
 * level.
 */
const routesOf = ({ net, group, heapRoute = [] }: Place) => [
  t('MSG_redes'),
  ...[net, group, ...heapRoute].map(({ nombre = '' }) => nombre),
];

/** The folders come with the first page of files: a level that lacks them would pass for a complete one. */
const getLevel =
  (page: PageRequest<Id>, query: GroupFilesQuery): ServerAction<Page<Id, Id>> =>
  async (dispatch) => {
    // The same place under other names: the files' query calls the folder `idCarpeta`, and the
    // folders' level calls it `idCarpetaPadre`.
    const level = { idRed: query.idRed, idGrupo: query.idsGrupos, idCarpetaPadre: query.idCarpeta };
    // Both are asked for at once. A page with a `mark` is a later one, for which the folders are
    // not read again.
    const [files, folders] = await Promise.all([
      dispatch(getUserFilesNetGroup(page, query)),
      page.mark ? undefined : dispatch(getFoldersByNetAndGroup(level)),
    ]);
    // A failed reading of the folders fails the page, even if the files have come. On later pages
    // `folders` is undefined, which is not `false`, and the files' answer goes through.
    return folders?.ok === false ? folders : files;
  };

function openFolderOptions(folder: FolderRecord, place: Place) {
  const { puedeEditar, puedeCrearEnlacesPublicos } = folder.permisos ?? {};
  // `levelOf(place)` is the level that holds the folder, not the folder itself, which goes along
  // as the one to edit.
  const edit = () => push('newFolder', { ...levelOf(place), folder, breadcrumbRoutes: routesOf(place) });
  // The folder's fields are spread at the top and the whole record is repeated under `carpeta`,
  // next to its net and group.
  const entity = { ...folder, carpeta: folder, red: place.net, grupo: place.group };
  const link = () => push('newLink', { entity, idEntity: typeEntities.carpeta, idAction: idAccion.abrir });
  return offer([
    puedeEditar && option('edit', t('MSG_editar'), 'pencil', edit),
    puedeCrearEnlacesPublicos && option('link', t('MVL_crear_enlace'), 'link', link, { type: 'Glyphicons' }),
  ]);
}

function Row({ id: entry, place }: { id: Id | FolderRecord; place: Place }) {
  // The list mixes two kinds of entries: a folder comes as its record, a file as its bare id.
  if (typeof entry !== 'object') return <FileRow id={entry} />;
  const { net, group, heapRoute = [] } = place;
  return (
    <FolderRow
      name={entry.nombre}
      color={entry.color}
      onPress={() => push('folders', { net, group, heapRoute: [...heapRoute, entry] })}
      onLongPress={() => openFolderOptions(entry, place)}
    />
  );
}

/**
 * A folder without a name sorts as an empty text, instead of making the comparison throw.
 */
const byName = (a: FolderRecord, b: FolderRecord) => (a.nombre ?? '').localeCompare(b.nombre ?? '');

export function Folders({ navigation, route: { params: place } }: ScreenProps<'folders'>) {
  const [soloFormularios, setSoloFormularios] = useState(false);
  const [sidebarOpen, setSidebarOpen] = useState(false);
  const level = levelOf(place);
  // `soloFormularios` is part of the query, so switching the filter changes what is read as well
  // as the key of the list, while the folders' `level` is untouched by it.
  const query = { idRed: level.idRed, idsGrupos: level.idGrupo, idCarpeta: level.idCarpetaPadre, soloFormularios };
  const pages = usePages(getLevel, query);
  useOnReturn(pages.refresh);
  const files = useAppSelector((state) => state.files.lists[groupFilesKey(query)]);
  const folders = useAppSelector((state) => state.folders.folders[foldersKey(level)]);
  // Stays undefined until both lists are in the store, so files are never shown as if the level
  // had no folders. The folders are copied before sorting, because `sort` works in place and would
  // change the store's own array. The files keep the order they have there.
  const entries = useMemo(() => files && folders && [...[...folders].sort(byName), ...files], [files, folders]);

  // `hasNotificacion` is used here to mark that the filter is on, as the sidebar that shows it is
  // usually closed.
  useHeader({
    left: place.hideButtonGoToRoot ? undefined : toExplorerRoot,
    toggleSidebar: () => setSidebarOpen(!sidebarOpen),
    hasNotificacion: soloFormularios,
  });

  function toggleFilter() {
    setSoloFormularios(!soloFormularios);
    setSidebarOpen(false);
  }

  // Keys are prefixed by kind, because a folder and a file may have the same id: 7 gives
  // `folder-7` and `file-7`. The button for a new folder uses the level on show, and appears if
  // the group permits it.
  return (
    <SidebarWrapper
      open={sidebarOpen}
      closeDrawer={() => setSidebarOpen(false)}
      sidebarContent={
        <>
          <SidebarItemHeader text={t('MSG_acciones')} />
          <SidebarItem
            id="onlyShowFormFiles"
            name={t('MSG_solo_ficheros_de_formularios')}
            selected={soloFormularios}
            action={toggleFilter}
          />
        </>
      }
    >
      <View style={AppStyles.container}>
        <Breadcrumb routes={routesOf(place)} navigation={navigation} />
        <PagedList
          pages={pages}
          ids={entries}
          Row={Row}
          rowProps={{ place }}
          keyExtractor={(entry) => (typeof entry === 'object' ? `folder-${entry.idCarpeta}` : `file-${entry}`)}
          getItemLayout={rowLayout}
          icon="folder-open"
          empty={t('MVL_no_hay_archivos')}
        />
        {canCreateFolder(place.group) && (
          <NewFolderButton onPress={() => push('newFolder', { ...level, breadcrumbRoutes: routesOf(place) })} />
        )}
      </View>
    </SidebarWrapper>
  );
}
