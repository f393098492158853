/*
 * Lets the person walk down a group's folders and pick one, with a detour for creating a folder on
 * the way. The overlay answers with the path walked and with what is wanted there: placing ends
 * the choice, while creating leaves for another screen and then opens the chooser again at the
 * same path. That loop is a recursive call, so the caller waits on a single promise however many
 * folders are made.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { Breadcrumb } from '@/components/ui/breadcrumb/Breadcrumb';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { type OverlayControls, openOverlay } from '@/components/ui/overlays/openOverlay';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { InfoTextBox } from '@/components/ui/screen/InfoTextBox';
import { List } from '@/components/ui/screen/List';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { useLoad } from '@/components/ui/screen/useLoad';
import { AppStyles } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import { watchSession } from '@/core/sessionScope';
import { t } from '@/i18n';
import { getFoldersByNetAndGroup, ROOT_FOLDER } from '../actions/folders';
import { FolderRow, NewFolderButton, rowLayout } from '../components/explorerRows';
import type { FolderRecord } from '../records';

type Options = { idRed: number; idGrupo: number; canCreateFolders?: boolean; textInfo?: string };

/** The folders walked into, and what the person wants at the last of them. */
type Answer = { path: readonly FolderRecord[]; wants: 'place' | 'create' };

/** Lets the person walk a group's folders. Gives the one chosen, `ROOT_FOLDER` for the top, or nothing. */
export async function chooseFolder(options: Options, start: Answer['path'] = []): Promise<FolderRecord | undefined> {
  // Taken before the first wait, so that the check after the newFolder screen compares with the
  // session in which the choice began.
  const sameSession = watchSession();
  const answer = await openOverlay<Answer>((controls) => <FolderSelector {...options} start={start} {...controls} />);
  if (!answer) return undefined;
  // An empty path has no last folder, so undefined stands for the top here: it becomes ROOT_FOLDER
  // when placing and an empty parent id when creating.
  const folder = answer.path.at(-1);
  if (answer.wants === 'place') return folder ?? ROOT_FOLDER;

  // A modal would cover the screen that makes the folder, so the chooser leaves and comes back to the same place.
  const { idRed, idGrupo } = options;
  // The promise settles when the newFolder screen calls the callback it is given; its value is not
  // used.
  await new Promise<void>((handleShowFolderSelector) =>
    push('newFolder', { idRed, idGrupo, idCarpetaPadre: folder?.idCarpeta ?? '', handleShowFolderSelector }),
  );
  // If the session has changed meanwhile, the choice ends with nothing instead of showing the old
  // group's folders.
  return sameSession() ? chooseFolder(options, answer.path) : undefined;
}

type Props = Options & OverlayControls<Answer> & { start: Answer['path'] };

function FolderSelector({ idRed, idGrupo, canCreateFolders, textInfo, start, resolve, dismiss }: Props) {
  // The top is not part of the path, though the breadcrumb puts it first. With the path A, B the
  // routes are top, A, B, so pressing index 0 keeps nothing and returns to the top, and index 1
  // keeps A.
  const [path, setPath] = useState(start);
  // The data is indexed by folder id, so walking to another folder is a lookup and not a new
  // request. An id without an entry counts as a folder with no subfolders.
  const load = useLoad(getFoldersByNetAndGroup, { idRed, idGrupo, conDescendientes: true });
  // Also used as the key of the list, which is therefore mounted anew for each folder and does not
  // keep the scroll position of the last one.
  const { idCarpeta } = path.at(-1) ?? ROOT_FOLDER;
  return (
    <AppModal label={t('MSG_seleccionar_carpeta')} onClose={dismiss}>
      <HeaderModal title={t('MSG_seleccionar_carpeta')} onCloseModal={dismiss} />
      {!!textInfo && <InfoTextBox message={textInfo} />}
      <Breadcrumb
        routes={[ROOT_FOLDER, ...path].map(({ nombre = '' }) => nombre)}
        onPress={(index) => setPath(path.slice(0, index))}
      />
      <View style={AppStyles.container}>
        {load.data ? (
          <List
            key={idCarpeta}
            data={load.data[idCarpeta] ?? []}
            keyExtractor={(folder) => String(folder.idCarpeta)}
            getItemLayout={rowLayout}
            renderItem={({ item }) => (
              <FolderRow name={item.nombre} color={item.color} onPress={() => setPath([...path, item])} />
            )}
            ListEmptyComponent={<EmptyState icon="folder-open" title={t('MVL_no_hay_carpetas')} />}
          />
        ) : (
          <NotLoaded load={load} icon="folder-open" failureText={t('MVL_no_se_ha_podido_cargar_la_lista')} />
        )}
        {canCreateFolders && <NewFolderButton onPress={() => resolve({ path, wants: 'create' })} />}
      </View>
      <FooterScreen
        addMarginBottom
        cancelBtnText={t('MSG_cerrar')}
        cancelBtnAction={dismiss}
        confirmBtnText={t('MSG_colocar_aqui')}
        confirmBtnAction={() => resolve({ path, wants: 'place' })}
      />
    </AppModal>
  );
}
