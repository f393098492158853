/*
 * Shows the store's downloads in a modal, one row for each entry. The entry alone decides what its
 * row offers: an error text, a running download to cancel, or a finished one to open or take off
 * the list. Cancelling does not touch the entry here; it aborts the download, whose own end then
 * updates the store and so the row.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { RemoveButton } from '@/components/ui/controls/IconButton';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { Icon } from '@/components/ui/icons/Icon';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { UploadingProgress } from '@/components/ui/progress/UploadingProgress';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { ListItemTitle } from '@/components/ui/screen/ListItemTitle';
import { AppColors } from '@/components/ui/theme';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { t } from '@/i18n';
import { type DownloadEntryRecord, downloadManagerSlice } from '../downloadManagerSlice';
import { cancelDownload } from './downloads';
import { opensInApp, viewFile } from './handleFileViewer';

/**
 * Read once, when the module loads. The floating icon carries the same text as its label.
 */
export const DOWNLOADS_TITLE = t('MVL_gestor_de_descargas');

export function DownloadManagerModal({ onClose }: { onClose: () => void }) {
  // Entries are kept under their file's ID. `Object.values` puts keys that are whole numbers in
  // ascending order, so such rows stand by ID and not by when their download began.
  const entries = useAppSelector(({ downloadManager }) => downloadManager.downloadFiles);
  return (
    <AppModal label={DOWNLOADS_TITLE} onClose={onClose}>
      <HeaderModal title={DOWNLOADS_TITLE} onCloseModal={onClose} />
      <List
        data={Object.values(entries)}
        keyExtractor={({ file }) => String(file.idFichero)}
        renderItem={({ item }) => <DownloadRow {...item} onLeave={onClose} />}
        ListFooterComponent={ListFinalMark}
      />
    </AppModal>
  );
}

/**
 * `error` comes first and hides both bar and button. Without it, `pathToShow` tells a finished
 * download from a running one: it turns the button from cancelling to viewing and brings the
 * remove button.
 */
function DownloadRow({ file, progress, error, pathToShow, onLeave }: DownloadEntryRecord & { onLeave: () => void }) {
  const dispatch = useAppDispatch();
  // The progress bar takes its width as a number, which is known only after the first layout.
  // Until then it is 1.
  const [width, setWidth] = useState(1);
  const { idFichero, nombre: displayName = '' } = file;

  // The modal closes before the viewer is asked to open. For a file that `opensInApp` denies, it
  // stays open with its list.
  function view(path: string) {
    // The app's own viewer is a screen, which this modal would cover.
    if (opensInApp(displayName)) onLeave();
    void viewFile({ path, displayName });
  }

  return (
    <View style={styles.row}>
      <Icon name="file-download" size={36} color={AppColors.primary} />
      <View style={styles.middle} onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}>
        <ListItemTitle numberOfLines={1}>{displayName}</ListItemTitle>
        {error ? (
          <ListItemTitle subtitle style={styles.error}>
            {error}
          </ListItemTitle>
        ) : (
          <>
            <UploadingProgress
              typeProcessFile="downloading"
              uploadProgress={progress}
              showPercentageProgress
              width={width}
            />
            <Button
              type="outline"
              title={t(pathToShow ? 'MSG_ver_archivo' : 'MSG_cancelar')}
              onPress={() => (pathToShow ? view(pathToShow) : cancelDownload(idFichero))}
              style={styles.button}
            />
          </>
        )}
      </View>
      <View style={styles.end}>
        {!!pathToShow && (
          <RemoveButton
            of={displayName}
            onPress={() => dispatch(downloadManagerSlice.actions.DOWNLOAD_MANAGER_DELETE_PROGRESS({ idFichero }))}
            style={styles.end}
          />
        )}
      </View>
    </View>
  );
}

/**
 * `end` keeps its 44 points even when empty, so the middle column, and the bar measured from it,
 * stays equally wide when the remove button appears.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 12,
    borderBottomWidth: 1,
    borderBottomColor: AppColors.gray,
  },
  middle: { flex: 1, gap: 4 },
  error: { color: AppColors.error },
  button: { alignSelf: 'center' },
  end: { width: 44, alignItems: 'center' },
});
