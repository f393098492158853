/*
 * Lists files in an overlay and opens the one that is pressed. A press runs `fetchFile` through
 * `useSubmit`, which hands the path it yields to the viewer.
 */
import { BusyCover } from '@/components/ui/BusyCover';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { openOverlay } from '@/components/ui/overlays/openOverlay';
import { showToast } from '@/components/ui/overlays/showToast';
import { List } from '@/components/ui/screen/List';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { existsFile } from '@/features/files/actions/files';
import { ExplorerRow } from '@/features/files/components/explorerRows';
import { FileIconList } from '@/features/files/components/FileIconList';
import { handeDownloadFile } from '@/features/files/download/downloads';
import { viewFileOrAlert } from '@/features/files/download/handleFileViewer';
import type { FileRecord } from '@/features/files/records';
import { t } from '@/i18n';
import { type ServerAction, toldIfFails } from '@/service/callServer';

/**
 * Yields the path of the downloaded file. The existence check comes first and its failure ends the
 * work before any download starts.
 */
const fetchFile =
  (file: FileRecord): ServerAction<string> =>
  async (dispatch) => {
    const exists = await dispatch(toldIfFails(existsFile(file)));
    if (!exists.ok) return exists;
    const outcome = await dispatch(handeDownloadFile(file));
    // The check above is wrapped in `toldIfFails`, but the download is not, so its failure is
    // shown here. A cancelled download stays silent, since the user asked for it.
    if (!outcome.ok && outcome.failure.kind !== 'cancelled') showToast(outcome.failure.text);
    return outcome;
  };

function FilesSelect({ files, onClose }: { files: FileRecord[]; onClose: () => void }) {
  const { busy, submit } = useSubmit();
  // The list closes only when the viewer reports success; otherwise it stays, and another file can
  // be chosen.
  const open = (file: FileRecord) =>
    submit(
      fetchFile(file),
      async (path) => (await viewFileOrAlert({ path, displayName: file.nombre ?? '' })) && onClose(),
    );
  return (
    <AppModal label={t('MSG_archivos')} onClose={onClose}>
      <HeaderModal title={t('MSG_archivos')} onCloseModal={onClose} />
      <List
        data={files}
        keyExtractor={({ idFichero }) => String(idFichero)}
        renderItem={({ item }) => (
          <ExplorerRow
            name={item.nombre}
            picture={<FileIconList file={item} iconSize={40} />}
            onPress={() => open(item)}
          />
        )}
      />
      {busy && <BusyCover />}
    </AppModal>
  );
}

export const showFiles = (files: FileRecord[]) =>
  openOverlay(({ dismiss }) => <FilesSelect files={files} onClose={dismiss} />);
