/*
 * Follows the local copy of one file: looks for it while no download is running, fetches and opens
 * it on request, and deletes it once confirmed. Whether a download is running is read from the
 * store, so one started elsewhere counts too. Whether there is a copy is local state, checked
 * again when the record or the download state changes, which is how a finished download comes to
 * show.
 */
import { useNavigation } from '@react-navigation/native';
import { useEffect, useRef, useState } from 'react';
import { confirm } from '@/components/ui/overlays/confirm';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { watchSession } from '@/core/sessionScope';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { checkStoragePermission } from '@/core/utils/permissions';
import { sameId } from '@/core/utils/sameId';
import { handeDownloadFile, isOnItsWay } from '@/features/files/download/downloads';
import { viewFile } from '@/features/files/download/handleFileViewer';
import { downloadManagerSlice } from '@/features/files/downloadManagerSlice';
import { getFileLocalPath, hasFreshCopy } from '@/features/files/localFiles';
import type { FileRecord } from '@/features/files/records';
import { t } from '@/i18n';
import { files } from '@/platform/files';
import { isIOS } from '@/platform/os';
import { failureText } from '@/service/ServiceFailure';
import { rereadSize } from '../actions';

const { actions } = downloadManagerSlice;

/** The app's copy of a file: whether there is one, its download, and what the person can do with it. */
export function useLocalCopy(file: FileRecord) {
  const dispatch = useAppDispatch();
  const navigation = useNavigation();
  const { idFichero, nombre: displayName = '' } = file;
  const path = getFileLocalPath({ file, isFileInfo: true });
  const isDownloading = useAppSelector(({ downloadManager }) =>
    downloadManager.downloadingFiles.some((id) => sameId(id, idFichero)),
  );
  const [hasCopy, setHasCopy] = useState(false);

  useEffect(() => {
    // Starts out false during a download, which skips the check. The cleanup sets it to false as
    // well, so a late answer about an earlier record cannot overwrite the present one.
    let isCurrent = !isDownloading;
    if (isCurrent) void hasFreshCopy(file).then((exists) => isCurrent && setHasCopy(exists));
    return () => {
      isCurrent = false;
    };
  }, [file, isDownloading]);

  const isMounted = useRef(false);
  useEffect(() => {
    // Set here and not just as the initial value, because the cleanup also runs when `idFichero`
    // changes, after which the page is still mounted.
    isMounted.current = true;
    return () => {
      isMounted.current = false;
      // A download that outlives the page is handed to the download manager, whose icon is made to
      // show.
      if (isOnItsWay(idFichero)) dispatch(actions.DOWNLOAD_MANAGER_SHOW_ICON({ show: true }));
    };
  }, [dispatch, idFichero]);

  const { whileBusy } = useSubmit();
  async function downloadAndOpen() {
    // A fresh copy opens at once, with neither a question about permissions nor a download.
    if (await hasFreshCopy(file)) return viewFile({ path, displayName });
    // Storage permission is asked for on platforms other than iOS, and any answer but 'granted'
    // ends here with an alert.
    if (!isIOS && (await checkStoragePermission()) !== 'granted') {
      return void showAlert(t('MVL_oops'), t('MVL_hubo_un_problema_para_obtener_el_permiso_DESC'), [
        { text: t('MVL_cancelar') },
      ]);
    }
    // Taken before the download, so that a change of session during the wait can be noticed after
    // it.
    const sameSession = watchSession();
    const outcome = await dispatch(handeDownloadFile(file));
    // When the downloaded copy still does not count as fresh, the size is read again. This comes
    // before the check on the page, so it happens even if the person has left, and it is not
    // awaited, so as not to delay the opening.
    if (outcome.ok && !(await hasFreshCopy(file))) void dispatch(rereadSize(file));
    if (!isMounted.current || !sameSession()) return;
    // Opens the path the download answered with, and only if this screen is in front; otherwise
    // the copy is just kept.
    if (outcome.ok) return navigation.isFocused() ? viewFile({ path: outcome.data, displayName }) : undefined;
    // Told under another screen too: the download manager follows only the downloads whose page is gone.
    const { kind, text } = outcome.failure;
    void showAlert(t('MSG_atencion'), kind === 'cancelled' ? t('MSG_descarga_cancelada') : text);
  }

  // A copy found earlier does not count while a new download is running.
  return {
    path,
    hasCopy: hasCopy && !isDownloading,
    isDownloading,

    open: () => whileBusy(downloadAndOpen),

    /** The copy among the person's downloads is theirs, and stays. */
    async remove() {
      if (
        !(await confirm('', t('MSG_eliminar_copia_local_del_archivo'), {
          acceptText: t('MSG_eliminar'),
          destructive: true,
        }))
      )
        return;
      try {
        // The state and the progress are cleared only after the deletion has succeeded. If it
        // throws, the copy still counts as present and the failure is told.
        await files.delete(path);
        setHasCopy(false);
        dispatch(actions.DOWNLOAD_MANAGER_DELETE_PROGRESS({ idFichero }));
      } catch (failure) {
        void showAlert(t('MSG_error'), failureText(failure));
      }
    },
  };
}
