/*
 * Lists the files attached to what is being written and changes them through the upload queue.
 * Pressing a row's options button marks that file as chosen, which opens a menu built for it; the
 * option then swaps the file in the queue for a changed copy, or for nothing when it is deleted.
 * Files are matched by object identity, so entries are replaced and not modified. Renaming and
 * choosing readers wait for their own dialogs before the queue is touched.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { OptionsButton } from '@/components/ui/controls/IconButton';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { List } from '@/components/ui/screen/List';
import { ListItemTitle } from '@/components/ui/screen/ListItemTitle';
import { ListRow } from '@/components/ui/screen/ListRow';
import { SeparatorItem } from '@/components/ui/screen/SeparatorItem';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { DefaultSelect } from '@/components/ui/select/DefaultSelect';
import { offered, option } from '@/components/ui/sheet/menuEntries';
import { AppColors } from '@/components/ui/theme';
import type { PersonRecord } from '@/core/records';
import { fileSizeForHumans } from '@/core/utils/fileSize';
import { sentenceCase } from '@/core/utils/text/letters';
import { t } from '@/i18n';
import type { ServerAction } from '@/service/callServer';
import { FileIconList } from '../components/FileIconList';
import { canShowPreview, getURLFile, type TypeFile, typeFiles } from '../FilesUtils';
import type { AttachedFile } from '../records';
import { isRestricted } from './describeFile';
import { askFileName } from './FileEditName';
import { chooseReaders } from './UsersCanShowFile';
import type { UploadQueue } from './uploadQueue';

/**
 * For users, null or undefined means that the persons are not known yet and may be asked for with
 * readUsers. An empty list means that there is nobody to choose from.
 */
type Props = {
  queue: UploadQueue;
  files: readonly AttachedFile[];
  typeFile: TypeFile;
  users?: readonly PersonRecord[] | null;
  readUsers?: ServerAction<readonly PersonRecord[]>;
  onClose: () => void;
};

/**
 * Uses || so that an empty originalFileName also falls back: with '' and a nombre of 'plan.pdf'
 * the row shows 'plan.pdf'.
 */
const nameOf = (file: AttachedFile) => file.originalFileName || file.nombre || '';

/**
 * A file with an idFichero takes its preview from the address getURLFile builds; one without it
 * uses its temporary address. An empty string stands for no picture.
 */
function pictureOf(file: AttachedFile) {
  if (!canShowPreview(file)) return '';
  return file.idFichero ? getURLFile({ file, preview: true }) : (file.urlFileTMP ?? '');
}

/** The files attached so far, each to be removed, renamed or kept from some persons. */
export function FilesSelect({ queue, files, typeFile, users, readUsers, onClose }: Props) {
  // The object itself and not its id, because replace compares with ===. If the queue has swapped
  // the entry for another object in the meantime, nothing matches and the list keeps its contents.
  const [chosen, setChosen] = useState<AttachedFile>();
  const { busy, submit } = useSubmit();
  const title = sentenceCase(t('MSG_archivos'));

  // From the queue's own list, since an upload may finish while a dialog is open.
  const replace = (file: AttachedFile, by: AttachedFile[]) =>
    queue.setFiles(queue.getState().files.flatMap((other) => (other === file ? by : [other])));

  // Gives undefined when there is no readUsers or when the call does not succeed, and restrict
  // then ends without opening its dialog.
  async function readAgain() {
    const asked = readUsers && (await submit(readUsers));
    return asked?.ok ? asked.data : undefined;
  }

  function optionsOf(file: AttachedFile) {
    const isPost = typeFile === typeFiles.activity || typeFile === typeFiles.comment;
    async function rename() {
      // Undefined when the dialog was closed or the name stayed the same, so the queue is left
      // alone in both cases.
      const originalFileName = await askFileName(nameOf(file), file.extension);
      if (originalFileName) replace(file, [{ ...file, originalFileName }]);
    }
    async function restrict() {
      const known = users ?? (await readAgain());
      const choice = known && (await chooseReaders(known, file.personasPuedenVer));
      // A choice that lets everybody see the file holds personasPuedenVer as undefined. Spreading
      // it last overwrites an earlier list, which is how a restriction is lifted.
      if (choice) replace(file, [{ ...file, ...choice }]);
    }
    // A file that has an idFichero can only be removed here. The readers are offered just for
    // activities and comments: an empty users list hides the option, while a missing one still
    // shows it if readUsers can fetch the persons.
    return offered([
      option('delete', t('MSG_eliminar'), 'trash-can', () => replace(file, [])),
      !file.idFichero && option('editName', t('MSG_cambiar_nombre'), 'pencil', rename),
      !file.idFichero &&
        isPost &&
        (users ? users.length > 0 : !!readUsers) &&
        option('show', t('MSG_quien_vera_este_archivo'), 'eye', restrict),
    ]);
  }

  return (
    <AppModal label={title} onClose={onClose}>
      <HeaderModal title={title} onCloseModal={onClose} />
      <List
        data={files}
        keyExtractor={(file) => String(file.serverFileName ?? file.idFichero)}
        ItemSeparatorComponent={SeparatorItem}
        renderItem={({ item }) => (
          <ListRow
            left={<FileIconList file={item} picture={pictureOf(item)} />}
            title={nameOf(item)}
            subtitle={
              <>
                {!!item.size && <ListItemTitle subtitle>{fileSizeForHumans(item.size)}</ListItemTitle>}
                {isRestricted(item, users) && (
                  <ListItemTitle subtitle style={styles.warning}>
                    {t('MSG_fichero_con_restricciones_de_visibilidad')}
                  </ListItemTitle>
                )}
              </>
            }
            accessory={<OptionsButton of={nameOf(item)} onPress={() => setChosen(item)} />}
          />
        )}
      />
      <DefaultSelect
        open={!!chosen}
        options={chosen && optionsOf(chosen)}
        handleClose={() => setChosen(undefined)}
        handleOption={({ run }) => {
          // The menu is closed first, since the option may open a dialog of its own and wait for
          // it.
          setChosen(undefined);
          void run();
        }}
      />
      {busy && <BusyCover />}
    </AppModal>
  );
}

const styles = StyleSheet.create({ warning: { color: AppColors.warning } });
